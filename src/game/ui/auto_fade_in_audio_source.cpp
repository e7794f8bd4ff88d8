/*
 * Moves an audio source between silence and the volume it had when created() ran, with a routine
 * that sets the volume once a frame. created() has to come before either fade, as it finds the
 * source and stores that volume.
 */
#include "game/ui/auto_fade_in_audio_source.h"

#include "engine/audio/audio_source.h"
#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

#include <cmath>

namespace game {
namespace {

const Registered<AutoFadeInAudioSource> registered;

}  // namespace

void AutoFadeInAudioSource::describe(Fields& fields) { describeMembers(fields, MEMBERS(_fadeTime, _playOnStart)); }

void AutoFadeInAudioSource::created() {
    _audioSource = &object().require<AudioSource>();
    _initialVolume = _audioSource->volume;
}

void AutoFadeInAudioSource::started() {
    if (_playOnStart) PlayFadeIn();
}

bool AutoFadeInAudioSource::IsPlaying() const { return _audioSource->isPlaying(); }

void AutoFadeInAudioSource::PlayFadeIn() {
    // Silence comes before play(), or the sound could start at full volume.
    _audioSource->volume = 0;
    if (!IsPlaying()) _audioSource->play();
    start(FadeAudioSourceOverTime(0, _initialVolume, _fadeTime, false));
}

void AutoFadeInAudioSource::PlayFadeOut() {
    if (!IsPlaying()) _audioSource->play();
    start(FadeAudioSourceOverTime(_initialVolume, 0, _fadeTime, true));
}

Routine AutoFadeInAudioSource::FadeAudioSourceOverTime(float initValue, float endValue, float seconds,
                                                       bool stopWhenFinish) {
    // A fade time of 0 skips the loop, so nothing divides by 0. Going from 0 to 0.8 in 2 seconds,
    // the volume is 0.2 after half a second.
    for (float elapsed = 0; elapsed < seconds; elapsed += Clock::get().delta()) {
        _audioSource->volume = std::lerp(initValue, endValue, elapsed / seconds);
        co_await nextFrame();
    }
    // The loop stops short of the end value, since `elapsed` stays below `seconds` inside it.
    _audioSource->volume = endValue;
    if (stopWhenFinish) _audioSource->stop();
}

}  // namespace game
