#pragma once

#include "engine/audio/clip_field.h"
#include "engine/audio/voice.h"
#include "engine/scene/component.h"

#include <array>

namespace engine {

/// Music that goes on until something else is played: `"_warningMusic": {"clip": "sounds/surgery_warning.ogg"}`
struct LoopingMusic {
    std::shared_ptr<const SoundClip> clip;

    DESCRIBE(clip)
};

/// Plays one piece of music after another and fades from each to the next.
class LoopingMusicPlayer : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;
    void disabled() override { stop(); }

    /// Music that plays already goes on.
    void play(const LoopingMusic& music, float fadeSeconds);
    void stop();
    bool isPlaying() const { return newer().isPlaying(); }

private:
    Voice& newer() { return voices_[newer_]; }
    const Voice& newer() const { return voices_[newer_]; }
    Voice& older() { return voices_[1 - newer_]; }

    std::string mixer_, group_;
    float volume_ = 1;
    std::array<Voice, 2> voices_;
    std::size_t newer_ = 0;
    float fade_ = 0;
};

}  // namespace engine
