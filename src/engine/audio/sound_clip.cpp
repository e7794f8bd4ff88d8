#include "engine/audio/sound_clip.h"

#include <fmt/format.h>
#include <sndfile.hh>

namespace engine {

std::shared_ptr<const SoundClip> SoundClip::load(const std::filesystem::path& file) {
    SndfileHandle handle(file.string());
    if (handle.error())
        throw std::runtime_error(fmt::format("cannot read sound {}: {}", file.string(), handle.strError()));
    if (handle.channels() > 2)
        throw std::runtime_error(
            fmt::format("sound {} has {} channels, more than two", file.string(), handle.channels()));

    auto clip = std::make_shared<SoundClip>();
    clip->channels = handle.channels();
    clip->rate = handle.samplerate();
    clip->samples.resize(static_cast<std::size_t>(handle.frames() * handle.channels()));
    handle.command(SFC_SET_SCALE_FLOAT_INT_READ, nullptr, SF_TRUE);
    const sf_count_t read = handle.read(clip->samples.data(), static_cast<sf_count_t>(clip->samples.size()));
    clip->samples.resize(static_cast<std::size_t>(read));
    if (clip->samples.empty()) throw std::runtime_error(fmt::format("sound {} is empty", file.string()));
    return clip;
}

}  // namespace engine
