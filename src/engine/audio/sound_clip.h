#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <future>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A recorded sound, in mono or stereo. Short ones are decoded once; long ones, such as music, as they play.
class SoundClip {
public:
    using Samples = std::vector<std::int16_t>;

    explicit SoundClip(Samples samples, int channels = 1, int rate = 48000);

    /// Reads any format that libsndfile knows, in the background, as no screen should wait for it; throws with a
    /// message when the file is missing. One that turns out to be unusable is silent, and the log tells. A comment such
    /// as "loop 480 96480" in the file tells the first sample of its loop and the one after the last.
    static std::shared_ptr<const SoundClip> load(const std::filesystem::path& file);
    /// Reads a downloaded file at once; `name` serves messages. Throws for an unusable one, too.
    static std::shared_ptr<const SoundClip> decode(std::string_view file, const std::string& name);

    /// The name of its file, without folder and ending; empty for a clip that is made of samples.
    const std::string& name() const { return name_; }
    int channels() const { return recording().channels; }
    int rate() const { return recording().rate; }
    /// Seconds.
    double length() const { return static_cast<double>(recording().frames) / rate(); }
    /// Where a loop goes on after its end, in samples of one channel. What lies before is an intro, heard once.
    int loopStart() const { return recording().loopStart; }
    /// All of a short sound.
    const Samples& samples() const { return recording().samples; }

    bool isLong() const { return !recording().file.empty(); }
    /// Writes the next samples of a long sound, in its own rate and channels, and returns how many it wrote. At the end
    /// it goes on where the loop starts, if it `loops`, else it writes no more.
    using Reader = std::function<std::size_t(std::span<std::int16_t> samples, bool loops)>;
    Reader readFromStart() const;

private:
    struct Recording {
        int channels = 1, rate = 48000, loopStart = 0;
        /// Samples of one channel.
        std::size_t frames = 0;
        Samples samples;
        /// A long sound as it came, still compressed.
        std::string file;
        std::string fault;
    };
    class Playback;
    SoundClip() = default;
    /// Throws for an unusable file.
    static Recording read(std::string bytes, const std::string& name);
    /// Waits until the file has been read, if need be.
    const Recording& recording() const;

    std::string name_;
    std::shared_future<Recording> recording_;
    mutable bool isFaultTold_ = false;
};

}  // namespace engine
