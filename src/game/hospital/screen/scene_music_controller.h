#pragma once

#include "engine/audio/clip_field.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// Chooses a hospital's music: while something is celebrated, the event's music plays first, once.
class SceneMusicController : public Component {
public:
    using Clip = std::shared_ptr<const SoundClip>;

    void describe(Fields& fields) override;

    /// Whether a festival (a live event) runs, or a season decorates the hospital.
    virtual bool CanPlayEventMusic() const;
    const Clip& CurrentMusicClip() const;
    /// Music that plays already goes on.
    void PlayMusic() { PlayMusic(CurrentMusicClip()); }
    void PlayMusic(Clip currentClip);
    void SwitchMusic() { PlayMusic(_playingMusic == _eventMusic ? _normalMusic : _eventMusic); }
    /// Chooses anew when the event's music is over.
    virtual Routine WaitForMusicEnd();

private:
    Clip _eventMusic, _normalMusic;
    /// No music repeats.
    bool _playOnce = false;
    /// The usual music follows the event's.
    bool _playOneAfterAnother = true;
    float _secondsUntilMusicRestarts = 0;
    Clip _playingMusic;
    bool _eventMusicPlayed = false;
};

}  // namespace game
