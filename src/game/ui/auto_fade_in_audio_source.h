#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace engine {
class AudioSource;
}

namespace game {

/// Lets the sound of its object come out of silence, and go again.
class AutoFadeInAudioSource : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void started() override;

    bool IsPlaying() const;
    void PlayFadeIn();
    void PlayFadeOut();

private:
    Routine FadeAudioSourceOverTime(float initValue, float endValue, float seconds, bool stopWhenFinish);

    /// In seconds.
    float _fadeTime = 1;
    bool _playOnStart = false;
    Ref<AudioSource> _audioSource;
    float _initialVolume = 1;
};

}  // namespace game
