#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <vector>

namespace tools {

/// Writes an MP4 with a sound track. Rates of sound are 48000 samples a second, in stereo.
class VideoWriter {
public:
    /// `loss` is what the pictures may lose for a smaller file: 18 can't be seen, 28 can.
    VideoWriter(const std::filesystem::path& file, int width, int height, int picturesPerSecond,
                std::vector<float> sound, int loss = 18);
    ~VideoWriter();

    /// The next picture: RGBA from the top row down.
    void add(std::span<const std::uint8_t> pixels);
    void finish();

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace tools
