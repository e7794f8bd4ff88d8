#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <vector>

namespace engine {

/// A recorded sound, in mono or stereo, whole in memory.
struct SoundClip {
    /// Reads any format that libsndfile knows; throws with a message when the file is missing or unusable.
    static std::shared_ptr<const SoundClip> load(const std::filesystem::path& file);

    /// Seconds.
    double length() const { return static_cast<double>(samples.size()) / channels / rate; }

    int channels = 1;
    int rate = 48000;
    std::vector<std::int16_t> samples;
};

}  // namespace engine
