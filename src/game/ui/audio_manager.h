#pragma once

#include "game/core/singleton.h"
#include "game/ui/audio_events_type.h"

#include <cstdint>
#include <map>
#include <string>

namespace engine {
class AudioSource;
class Control;
}  // namespace engine

namespace game {

/// Plays the game's sounds by event, and answers every tap on a control.
///
/// For now its scene names the files of the few events that have a sound, and nothing loops or queues.
class AudioManager : public Singleton<AudioManager> {
public:
    void describe(Fields& fields) override;

    void PlaySFX(AudioEventsType sfxEventToPlay, bool mustLoop = false,
                 AudioEventsType sfxEventToQueue = AudioEventsType::None, bool mustLoopQueuedEvent = false,
                 bool forceSingleFrameInstance = false);
    /// Whether the event is the last one started and still sounds.
    bool IsPlayingSFX(AudioEventsType sfxEvent) const;
    void StopCurrentSFX();

protected:
    void OnAwake() override;

private:
    void answerTap(Control& control);

    Ref<AudioSource> _sfxAudioSource;
    std::map<std::string, std::string> _sounds;
    AudioEventsType _currentSfxAudioEvent = AudioEventsType::None;
    std::uint64_t _startFrame = 0;
};

}  // namespace game
