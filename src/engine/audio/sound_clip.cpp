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

/// What follows the loop's end only helped to compress it.
void findLoop(const char* comment, SoundClip& clip) {
    std::size_t start = 0, end = 0;
    if (std::sscanf(comment, "loop %zu %zu", &start, &end) != 2) return;
    const auto channels = static_cast<std::size_t>(clip.channels);
    if (start >= end || end > clip.samples.size() / channels) return;
    clip.loopStart = static_cast<int>(start);
    clip.samples.resize(end * channels);
}

std::shared_ptr<const SoundClip> readClip(SndfileHandle handle, const std::string& name) {
    if (handle.error()) throw std::runtime_error(fmt::format("cannot read sound {}: {}", name, handle.strError()));
    if (handle.channels() > 2)
        throw std::runtime_error(fmt::format("sound {} has {} channels, more than two", name, handle.channels()));

    auto clip = std::make_shared<SoundClip>();
    clip->channels = handle.channels();
    clip->rate = handle.samplerate();
    // Read as whole numbers, compressed sounds would all become as loud as can be.
    std::vector<float> samples(static_cast<std::size_t>(handle.frames() * handle.channels()));
    samples.resize(static_cast<std::size_t>(handle.read(samples.data(), static_cast<sf_count_t>(samples.size()))));
    clip->samples.reserve(samples.size());
    for (const float sample : samples)
        clip->samples.push_back(static_cast<std::int16_t>(std::clamp(std::lround(sample * 32768), -32768l, 32767l)));
    if (const char* comment = handle.getString(SF_STR_COMMENT)) findLoop(comment, *clip);
    if (clip->samples.empty()) throw std::runtime_error(fmt::format("sound {} is empty", name));
    return clip;
}

}  // namespace

std::shared_ptr<const SoundClip> SoundClip::load(const std::filesystem::path& file) {
    return readClip(SndfileHandle(file.string()), file.string());
}

std::shared_ptr<const SoundClip> SoundClip::decode(std::string_view file, const std::string& name) {
    MemoryFile memory{file};
    SF_VIRTUAL_IO io{&MemoryFile::size, &MemoryFile::seek, &MemoryFile::read, &MemoryFile::write, &MemoryFile::tell};
    return readClip(SndfileHandle(io, &memory), name);
}

}  // namespace engine
