#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include <glm/vec2.hpp>

namespace engine {

/// Reads pictures and sound out of a video, just as far as it is asked to.
class VideoDecoder {
public:
    /// Samples a second in each of two channels, as `Voice` streams them.
    static constexpr int soundRate = 48000;

    /// Opens a path or an address; throws with a message when there is no video to read. Another thread can end a
    /// long wait for an answer by setting `cancelled`, which must outlive the decoder.
    explicit VideoDecoder(const std::string& source, const std::atomic<bool>* cancelled = nullptr);
    ~VideoDecoder();

    /// Whether a server has to be asked for the video.
    static bool isRemote(const std::string& source);

    glm::ivec2 size() const;
    /// Seconds; 0 when the video does not tell.
    double duration() const;

    /// Goes on to the picture that shows at this time, in seconds; true when it is another one than before. Throws when
    /// the video turns out to be damaged.
    bool advanceTo(double time);
    /// The current picture, RGBA from the bottom row up, as textures hold them.
    std::span<const std::uint8_t> pixels() const;
    /// No picture comes after the current one.
    bool atLastPicture() const;

    /// The next samples of the first sound track; fewer than asked at its end.
    std::size_t readSound(std::span<std::int16_t> samples);
    /// Makes the next samples those of this time, with silence where the track has none.
    void alignSound(double time);

    void seek(double time);

private:
    class Reader;
    std::unique_ptr<Reader> reader_;
};

}  // namespace engine
