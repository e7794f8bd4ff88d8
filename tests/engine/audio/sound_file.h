#pragma once

#include "engine/audio/sound_clip.h"

#include <sndfile.hh>

#include <filesystem>

/// A clip that stays at one level, so that tests hear what plays.
inline std::shared_ptr<const engine::SoundClip> tone(double seconds, std::int16_t level = 16000) {
    auto clip = std::make_shared<engine::SoundClip>();
    clip->samples.assign(static_cast<std::size_t>(seconds * clip->rate), level);
    return clip;
}

/// The same as a file. After an intro it goes on at half the level, and repeats that part.
inline void writeSound(const std::filesystem::path& file, double seconds, double introSeconds = 0) {
    std::filesystem::create_directories(file.parent_path());
    engine::SoundClip sound = *tone(seconds);
    const auto introLength = static_cast<std::uint32_t>(introSeconds * sound.rate);
    SndfileHandle handle(file.string(), SFM_WRITE, SF_FORMAT_WAV | SF_FORMAT_PCM_16, 1, sound.rate);
    if (introLength > 0) {
        std::fill(sound.samples.begin() + introLength, sound.samples.end(), std::int16_t{8000});
        const std::string comment = "loop " + std::to_string(introLength) + " " + std::to_string(sound.samples.size());
        handle.setString(SF_STR_COMMENT, comment.c_str());
    }
    handle.write(sound.samples.data(), static_cast<sf_count_t>(sound.samples.size()));
}
