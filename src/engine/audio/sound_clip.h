#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A recorded sound, in mono or stereo, whole in memory.
struct SoundClip {
    /// Reads any format that libsndfile knows; throws with a message when the file is missing or unusable. A comment
    /// such as "loop 480 96480" in the file tells the first sample of its loop and the one after the last.
    static std::shared_ptr<const SoundClip> load(const std::filesystem::path& file);
    /// The same for a file that was downloaded; `name` serves messages.
    static std::shared_ptr<const SoundClip> decode(std::string_view file, const std::string& name);

    /// Seconds.
    double length() const { return static_cast<double>(samples.size()) / channels / rate; }

    int channels = 1;
    int rate = 48000;
    /// Where a loop goes on after its end, in samples of one channel. What lies before is an intro, heard once.
    int loopStart = 0;
    std::vector<std::int16_t> samples;
};

}  // namespace engine
