#include "engine/audio/sound_clip.h"

#include <fmt/format.h>
#include <sndfile.hh>

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace engine {
namespace {

/// A file in memory, as libsndfile reads it.
struct MemoryFile {
    std::string_view bytes;
    sf_count_t at = 0;

    static MemoryFile& of(void* file) { return *static_cast<MemoryFile*>(file); }
    static sf_count_t size(void* file) { return std::ssize(of(file).bytes); }
    static sf_count_t tell(void* file) { return of(file).at; }
    static sf_count_t seek(sf_count_t offset, int from, void* file) {
        const sf_count_t start = from == SEEK_CUR ? tell(file) : from == SEEK_END ? size(file) : 0;
        return of(file).at = std::clamp(start + offset, sf_count_t{0}, size(file));
    }
    static sf_count_t read(void* to, sf_count_t count, void* file) {
        const sf_count_t copied = std::min(count, size(file) - tell(file));
        std::copy_n(of(file).bytes.data() + tell(file), copied, static_cast<char*>(to));
        of(file).at += copied;
        return copied;
    }
    static sf_count_t write(const void*, sf_count_t, void*) { return 0; }
};

SndfileHandle usable(SndfileHandle file, const std::string& name) {
    if (file.error()) throw std::runtime_error(fmt::format("cannot read sound {}: {}", name, file.strError()));
    if (file.channels() > 2)
        throw std::runtime_error(fmt::format("sound {} has {} channels, more than two", name, file.channels()));
    if (file.frames() <= 0) throw std::runtime_error(fmt::format("sound {} is empty", name));
    return file;
}

SoundClip::Samples readSamples(SndfileHandle& file, std::size_t count) {
    // Read as whole numbers, compressed sounds would all become as loud as can be.
    std::vector<float> read(count);
    const sf_count_t came = file.read(read.data(), static_cast<sf_count_t>(count));
    // What a damaged file lacks is silence.
    SoundClip::Samples samples(count);
    std::transform(read.begin(), read.begin() + came, samples.begin(), [](float sample) {
        return static_cast<std::int16_t>(std::clamp(std::lround(sample * 32768), -32768l, 32767l));
    });
    return samples;
}

std::shared_future<SoundClip::Samples> ready(SoundClip::Samples samples) {
    std::promise<SoundClip::Samples> promise;
    promise.set_value(std::move(samples));
    return promise.get_future().share();
}

}  // namespace

SoundClip::SoundClip(Samples samples, int channels, int rate)
    : channels_(channels),
      rate_(rate),
      frames_(samples.size() / static_cast<std::size_t>(channels)),
      samples_(ready(std::move(samples))) {}

SoundClip::SoundClip(SndfileHandle& file)
    : channels_(file.channels()), rate_(file.samplerate()), frames_(static_cast<std::size_t>(file.frames())) {
    if (const char* comment = file.getString(SF_STR_COMMENT)) findLoop(comment);
}

/// What follows the loop's end only helped to compress it.
void SoundClip::findLoop(const char* comment) {
    std::size_t start = 0, end = 0;
    if (std::sscanf(comment, "loop %zu %zu", &start, &end) != 2) return;
    if (start >= end || end > frames_) return;
    loopStart_ = static_cast<int>(start);
    frames_ = end;
}

std::shared_ptr<const SoundClip> SoundClip::load(const std::filesystem::path& path) {
    SndfileHandle file = usable(SndfileHandle(path.string()), path.string());
    const std::shared_ptr<SoundClip> clip(new SoundClip(file));
    const std::size_t count = clip->frames_ * static_cast<std::size_t>(clip->channels_);
    clip->samples_ = std::async(std::launch::async, [file, count]() mutable { return readSamples(file, count); });
    return clip;
}

std::shared_ptr<const SoundClip> SoundClip::decode(std::string_view bytes, const std::string& name) {
    MemoryFile memory{bytes};
    SF_VIRTUAL_IO io{&MemoryFile::size, &MemoryFile::seek, &MemoryFile::read, &MemoryFile::write, &MemoryFile::tell};
    SndfileHandle file = usable(SndfileHandle(io, &memory), name);
    const std::shared_ptr<SoundClip> clip(new SoundClip(file));
    clip->samples_ = ready(readSamples(file, clip->frames_ * static_cast<std::size_t>(clip->channels_)));
    return clip;
}

bool SoundClip::isComing() const {
    constexpr double longSeconds = 10;
    return length() > longSeconds && samples_.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

}  // namespace engine
