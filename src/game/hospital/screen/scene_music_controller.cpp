#include "game/hospital/screen/scene_music_controller.h"

#include "engine/scene/component_types.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/screen/seasonal_decorations_manager.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<SceneMusicController> registered;

}  // namespace

void SceneMusicController::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(_eventMusic, _normalMusic, _playOnce, _playOneAfterAnother, _secondsUntilMusicRestarts));
}

bool SceneMusicController::CanPlayEventMusic() const {
    const auto seasons = SeasonalDecorationsManager::Instance();
    const auto events = MissionEventManager::Instance();
    return (seasons && seasons->IsAnySeasonDecorationActive()) || (events && events->IsAnyEventActive());
}

const SceneMusicController::Clip& SceneMusicController::CurrentMusicClip() const {
    const bool isOver = _eventMusicPlayed && _playOneAfterAnother;
    return CanPlayEventMusic() && !isOver ? _eventMusic : _normalMusic;
}

void SceneMusicController::PlayMusic(Clip currentClip) {
    _playingMusic = std::move(currentClip);
    const auto audio = AudioManager::Instance();
    const bool canLoop = !_playOnce && (_playingMusic == _normalMusic || !_playOneAfterAnother);
    // The hospital and the festival share a piece, which goes on from one to the other.
    if (audio->IsPlayingAudio(_playingMusic))
        audio->LoopCurrentMusic(canLoop);
    else
        audio->PlayMusic(_playingMusic, false, true, canLoop);
    stopRoutines();
    // Also where it repeats: whoever comes there in its last seconds still hears it end.
    if (_playingMusic == _eventMusic && (canLoop || _playOneAfterAnother)) start(WaitForMusicEnd());
}

Routine SceneMusicController::WaitForMusicEnd() {
    const Clip clip = CurrentMusicClip();
    const auto audio = AudioManager::Instance();
    if (!audio->IsPlayingAudio(clip)) co_return;
    co_await seconds(1);
    co_await seconds(audio->GetTimeRemainingForMusicClip());
    // Where the player comes from, it repeats, and may just have begun anew.
    co_await until([audio, clip] { return !audio->IsPlayingAudio(clip); });
    if (clip == _eventMusic) _eventMusicPlayed = true;
    co_await seconds(_secondsUntilMusicRestarts);
    PlayMusic();
}

}  // namespace game
