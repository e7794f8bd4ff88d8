/*
 * Decodes sound files with libsndfile into 16-bit samples, short ones whole and long ones piece by
 * piece. load() reads on another thread and decode() on the caller's, but both leave a shared
 * future, and recording() waits for it if need be. A long sound keeps its compressed bytes, and
 * each call of readFromStart() makes a Playback with its own place in them, which decodes one
 * piece ahead.
 */
#include "engine/audio/sound_clip.h"

#include "engine/base/log.h"
#include "engine/storage/files.h"

#include <fmt/format.h>
#include <array>
#include <sndfile.hh>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <optional>
#include <span>
#include <utility>

namespace engine {
namespace {

/// A file in memory, as libsndfile reads it.
class MemoryFile {
public:
    // Only views the bytes, so their owner must outlive this object.
    explicit MemoryFile(std::string_view bytes) : bytes_(bytes) {}
    // The handle from open() holds this object's address, so it must neither be copied nor moved.
    MemoryFile(const MemoryFile&) = delete;
    MemoryFile& operator=(const MemoryFile&) = delete;

    SndfileHandle open() {
        SF_VIRTUAL_IO io{&size, &seek, &read, &write, &tell};
        return {io, this};
    }

private:
    static MemoryFile& of(void* file) { return *static_cast<MemoryFile*>(file); }
    static sf_count_t size(void* file) { return std::ssize(of(file).bytes_); }
    static sf_count_t tell(void* file) { return of(file).at_; }
    static sf_count_t seek(sf_count_t offset, int from, void* file) {
        const sf_count_t start = from == SEEK_CUR ? tell(file) : from == SEEK_END ? size(file) : 0;
        // Keeps at_ between 0 and the size, whatever a damaged file asks for, so that the rest
        // worked out in read() is never negative.
        return of(file).at_ = std::clamp(start + offset, sf_count_t{0}, size(file));
    }
    static sf_count_t read(void* to, sf_count_t count, void* file) {
        const sf_count_t copied = std::min(count, size(file) - tell(file));
        std::copy_n(of(file).bytes_.data() + tell(file), copied, static_cast<char*>(to));
        of(file).at_ += copied;
        return copied;
    }
    static sf_count_t write(const void*, sf_count_t, void*) { return 0; }

    std::string_view bytes_;
    sf_count_t at_ = 0;
};

/// Some nine minutes in stereo. Small files can unpack to much more, or say so.
constexpr std::size_t mostSamples = 50'000'000;

/// Returns how many samples came.
std::size_t readSamples(SndfileHandle& file, std::span<std::int16_t> samples) {
    // Read as whole numbers, compressed sounds would all become as loud as can be.
    std::array<float, 4096> piece;
    std::size_t read = 0;
    while (read < samples.size()) {
        // libsndfile wants whole frames here; 4096 is even and so fits mono and stereo.
        const auto wanted = static_cast<sf_count_t>(std::min(piece.size(), samples.size() - read));
        const sf_count_t came = file.read(piece.data(), wanted);
        if (came <= 0) break;
        for (const float sample : std::span(piece.data(), static_cast<std::size_t>(came))) {
            // A sample of 1.0 would become 32768, one more than 16 bits hold. The cast below cuts
            // off decimals, so half a step is added away from zero first: -2.6 becomes -3.1 and
            // then -3.
            const float scaled = std::clamp(sample * 32768, -32768.f, 32767.f);
            samples[read++] = static_cast<std::int16_t>(scaled + std::copysign(0.5f, scaled));
        }
    }
    return read;
}

/// The first sample of the loop and the one after the last.
std::optional<std::pair<std::size_t, std::size_t>> loopOf(const SndfileHandle& file) {
    std::size_t start = 0, end = 0;
    const char* comment = file.getString(SF_STR_COMMENT);
    if (!comment || std::sscanf(comment, "loop %zu %zu", &start, &end) != 2) return std::nullopt;
    // An empty, reversed or overlong loop is ignored, and then the whole sound repeats.
    if (start >= end || end > static_cast<std::size_t>(file.frames())) return std::nullopt;
    return std::pair(start, end);
}

// A future that has its value already, so that recording() treats clips made on the spot like
// those that load in the background.
template <class T>
std::shared_future<T> ready(T value) {
    std::promise<T> promise;
    promise.set_value(std::move(value));
    return promise.get_future().share();
}

}  // namespace

SoundClip::SoundClip(Samples samples, int channels, int rate) {
    // A frame has one sample for each channel: 9600 samples in stereo are 4800 frames. The number
    // of channels must not be 0.
    const std::size_t frames = samples.size() / static_cast<std::size_t>(channels);
    recording_ = ready(Recording{channels, rate, 0, frames, std::move(samples), {}, {}});
}

SoundClip::Recording SoundClip::read(std::string bytes, const std::string& name) {
    MemoryFile memory(bytes);
    SndfileHandle file = memory.open();
    if (file.error()) throw std::runtime_error(fmt::format("cannot read sound {}: {}", name, file.strError()));
    if (file.channels() > 2)
        throw std::runtime_error(fmt::format("sound {} has {} channels, more than two", name, file.channels()));
    if (file.frames() <= 0) throw std::runtime_error(fmt::format("sound {} is empty", name));

    Recording recording{file.channels(), file.samplerate(), 0, static_cast<std::size_t>(file.frames()), {}, {}, {}};
    // What follows the loop's end only helped to compress it.
    if (const auto loop = loopOf(file)) {
        recording.loopStart = static_cast<int>(loop->first);
        recording.frames = loop->second;
    }
    const auto channels = static_cast<std::size_t>(recording.channels);
    // Dividing the limit avoids a product that could overflow for a huge frame count. Stereo may
    // have 25 million frames, counted after the cut at the loop's end.
    if (recording.frames > mostSamples / channels) throw std::runtime_error(fmt::format("sound {} is too long", name));

    constexpr std::size_t longFile = 90000;  // some ten seconds
    if (bytes.size() > longFile) {
        // memory and file still view the moved bytes, so nothing may be read through them from
        // here on; a Playback opens its own handle.
        recording.file = std::move(bytes);
    } else {
        recording.samples.resize(recording.frames * channels);  // what a damaged file lacks is silence
        readSamples(file, recording.samples);
    }
    return recording;
}

std::shared_ptr<const SoundClip> SoundClip::load(const std::filesystem::path& file) {
    if (!exists(file)) throw std::runtime_error(fmt::format("cannot read sound {}: it is missing", file.string()));
    const std::shared_ptr<SoundClip> clip(new SoundClip);
    clip->name_ = file.stem().string();
    // The path is captured by copy, as the caller's may be gone before the thread reads it.
    // Letting go of the last reference to this future waits until the thread has ended.
    clip->recording_ = std::async(std::launch::async, [file] {
        try {
            return read(readFile(file), file.string());
        } catch (const std::exception& error) {
            // An exception left in the future would be thrown again at each use of the clip. One
            // silent frame with a fault lets callers go on and gives the clip a length above 0.
            Recording silence;
            silence.samples.resize(silence.frames = 1);
            silence.fault = error.what();
            return silence;
        }
    });
    return clip;
}

std::shared_ptr<const SoundClip> SoundClip::decode(std::string_view bytes, const std::string& name) {
    const std::shared_ptr<SoundClip> clip(new SoundClip);
    clip->name_ = std::filesystem::path(name).stem().string();
    // read() runs before the future is made, so its exceptions go straight to the caller.
    clip->recording_ = ready(read(std::string(bytes), name));
    return clip;
}

const SoundClip::Recording& SoundClip::recording() const {
    const Recording& recording = recording_.get();
    // Here, as the log is the main thread's.
    if (!recording.fault.empty() && !std::exchange(isFaultTold_, true)) log::error("{}", recording.fault);
    return recording;
}

/// A long sound that is being played. The next piece is decoded in the background, so that no frame has to do it.
class SoundClip::Playback {
public:
    // The members are set up in the order of their declaration, and each leans on the one before:
    // the recording owns the bytes, memory_ views them and file_ reads through memory_.
    explicit Playback(std::shared_future<Recording> recording)
        : recording_(std::move(recording)), memory_(recording_.get().file), file_(memory_.open()) {
        // Whether it loops only matters to a piece that begins at the end, which the first never
        // does.
        decodeNext(false);
    }

    std::size_t read(std::span<std::int16_t> samples, bool loops) {
        std::size_t written = 0;
        while (written < samples.size()) {
            if (used_ == piece_.size()) {
                if (!next_.valid()) break;
                // Waits if the piece isn't ready. After it no thread uses file_ or frame_, so the
                // next decoding may start.
                piece_ = next_.get();
                used_ = 0;
                // An empty piece marks the end: nothing more is decoded, next_ stays invalid, and
                // this and later reads stop there. As `loops` is passed on one piece ahead, a
                // change of it at the very end can come too late.
                if (!piece_.empty()) decodeNext(loops);
            }
            const std::size_t count = std::min(samples.size() - written, piece_.size() - used_);
            std::copy_n(piece_.data() + used_, count, samples.data() + written);
            written += count;
            used_ += count;
        }
        return written;
    }

private:
    void decodeNext(bool loops) {
        next_ = std::async(std::launch::async, [this, loops] { return decode(loops); });
    }
    /// A second, or less at the end.
    Samples decode(bool loops) {
        const Recording& recording = recording_.get();
        const auto channels = static_cast<std::size_t>(recording.channels);
        // With a rate of 48000 and a loop from 480 to 96480, the pieces have 48000, 48000 and 480
        // frames; then frame_ equals the end, and the next piece starts at 480. Without a loop
        // that next piece is empty.
        if (frame_ == recording.frames && loops) {
            frame_ = static_cast<std::size_t>(recording.loopStart);
            file_.seek(recording.loopStart, SEEK_SET);
        }
        const std::size_t frames = std::min(static_cast<std::size_t>(recording.rate), recording.frames - frame_);
        Samples samples(frames * channels);  // what a damaged file lacks is silence
        readSamples(file_, samples);
        frame_ += frames;
        return samples;
    }

    std::shared_future<Recording> recording_;
    MemoryFile memory_;
    SndfileHandle file_;
    std::size_t frame_ = 0;

    Samples piece_;
    std::size_t used_ = 0;
    std::future<Samples> next_;  // last, as it uses the others until its end
};

SoundClip::Reader SoundClip::readFromStart() const {
    // A std::function must be copyable, which a Playback is not, so it is held by a shared
    // pointer; copies of one reader therefore share their place in the sound.
    return [playback = std::make_shared<Playback>(recording_)](std::span<std::int16_t> samples, bool loops) {
        return playback->read(samples, loops);
    };
}

}  // namespace engine
