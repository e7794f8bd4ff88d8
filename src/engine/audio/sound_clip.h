#pragma once

#include <cstdint>
#include <filesystem>
#include <future>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class SndfileHandle;

namespace engine {

/// A recorded sound, in mono or stereo, whole in memory.
class SoundClip {
public:
    using Samples = std::vector<std::int16_t>;

    explicit SoundClip(Samples samples, int channels = 1, int rate = 48000);

    /// Reads any format that libsndfile knows; throws with a message when the file is missing or unusable. A comment
    /// such as "loop 480 96480" in the file tells the first sample of its loop and the one after the last. The
    /// samples come in the background, as no screen should wait for them.
    static std::shared_ptr<const SoundClip> load(const std::filesystem::path& file);
    /// The same for a file that was downloaded; `name` serves messages.
    static std::shared_ptr<const SoundClip> decode(std::string_view file, const std::string& name);

    int channels() const { return channels_; }
    int rate() const { return rate_; }
    /// Seconds.
    double length() const { return static_cast<double>(frames_) / rate_; }
    /// Where a loop goes on after its end, in samples of one channel. What lies before is an intro, heard once.
    int loopStart() const { return loopStart_; }

    /// Long music that would take a while; other sounds are there as soon as they are asked for.
    bool isComing() const;
    /// Waits for them if need be.
    const Samples& samples() const { return samples_.get(); }

private:
    explicit SoundClip(SndfileHandle& file);
    void findLoop(const char* comment);

    int channels_, rate_, loopStart_ = 0;
    /// Samples of one channel.
    std::size_t frames_;
    std::shared_future<Samples> samples_;
};

}  // namespace engine
