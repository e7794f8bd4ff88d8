#pragma once

#include "engine/audio/sound_clip.h"

#include <sndfile.hh>

#include <filesystem>

/// A clip that stays at one level, so that tests hear what plays.
inline std::shared_ptr<const engine::SoundClip> tone(double seconds, std::int16_t level = 16000) {
    constexpr int rate = 48000;
    return std::make_shared<engine::SoundClip>(
        engine::SoundClip::Samples(static_cast<std::size_t>(seconds * rate), level));
}

/// The same as a file. After an intro it goes on at half the level, and repeats that part.
inline void writeSound(const std::filesystem::path& file, double seconds, double introSeconds = 0) {
    std::filesystem::create_directories(file.parent_path());
    const auto sound = tone(seconds);
    engine::SoundClip::Samples samples = sound->samples();
    const auto introLength = static_cast<std::uint32_t>(introSeconds * sound->rate());
    SndfileHandle handle(file.string(), SFM_WRITE, SF_FORMAT_WAV | SF_FORMAT_PCM_16, 1, sound->rate());
    if (introLength > 0) {
        std::fill(samples.begin() + introLength, samples.end(), std::int16_t{8000});
        const std::string comment = "loop " + std::to_string(introLength) + " " + std::to_string(samples.size());
        handle.setString(SF_STR_COMMENT, comment.c_str());
    }
    handle.write(samples.data(), static_cast<sf_count_t>(samples.size()));
}
