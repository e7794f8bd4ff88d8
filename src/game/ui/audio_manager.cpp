#include "game/ui/audio_manager.h"

#include "engine/audio/audio_source.h"
#include "engine/audio/clip_field.h"
#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/ui/ui.h"
#include "game/ui/custom_sfx_controller.h"

#include <utility>

namespace game {
namespace {

const Registered<AudioManager> registered;

}  // namespace

void AudioManager::describe(Fields& fields) {
    fields("_sfxAudioSource", _sfxAudioSource);
    fields("_sounds", _sounds);
}

void AudioManager::OnAwake() {
    if (Ui::exists()) Ui::get().onTap.add(this, &AudioManager::answerTap);
}

void AudioManager::answerTap(Control& control) {
    if (!control.object().component<CustomSFXController>()) PlaySFX(AudioEventsType::ButtonSelectHospital);
}

void AudioManager::PlaySFX(AudioEventsType sfxEventToPlay, bool, AudioEventsType, bool, bool) {
    const auto sound = _sounds.find(enumName(sfxEventToPlay));
    if (sound == _sounds.end()) return;
    // A tap and what it does may ask for the same sound.
    const std::uint64_t lastStart = std::exchange(_startFrame, Clock::get().frame());
    if (std::exchange(_currentSfxAudioEvent, sfxEventToPlay) == sfxEventToPlay && lastStart == _startFrame) return;
    _sfxAudioSource->playOneShot(contentClip(sound->second));
}

bool AudioManager::IsPlayingSFX(AudioEventsType sfxEvent) const {
    return _currentSfxAudioEvent == sfxEvent && _sfxAudioSource && _sfxAudioSource->isPlaying();
}

void AudioManager::StopCurrentSFX() {
    if (_sfxAudioSource) _sfxAudioSource->stop();
}

}  // namespace game
