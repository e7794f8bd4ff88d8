#pragma once

#include "game/core/singleton.h"
#include "game/ui/audio_events_type.h"

namespace game {

/// Plays the game's sounds by event. For now no event has a sound.
class AudioManager : public Singleton<AudioManager> {
public:
    void PlaySFX(AudioEventsType sfxEventToPlay, bool mustLoop = false,
                 AudioEventsType sfxEventToQueue = AudioEventsType::None, bool mustLoopQueuedEvent = false,
                 bool forceSingleFrameInstance = false);
    /// Whether the event is the last one started and still sounds.
    bool IsPlayingSFX(AudioEventsType sfxEvent) const;
    void StopCurrentSFX();
};

}  // namespace game
