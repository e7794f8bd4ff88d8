#pragma once

#include "engine/scene/routine.h"
#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/data/types/audio_event_area_type.h"
#include "game/data/types/audio_events_type.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class AudioSource;
class Control;
class LoopingMusicPlayer;
struct LoopingMusic;
class SoundClip;
}  // namespace engine

namespace game {

class CustomSFXController;
struct AudioConfigurationEntriesData;

/// Plays all sounds and all music, and answers every tap that makes no sound of its own.
///
/// Sounds are asked for by event. A scene loads those of its areas when it starts; others stay silent in it.
class AudioManager : public Singleton<AudioManager> {
public:
    using Clip = std::shared_ptr<const SoundClip>;

    void describe(Fields& fields) override;
    void started() override;
    void lateStep() override;

    // Sounds
    /// Replaces the sounds of the scene before.
    Routine LoadSFXForScene(std::vector<AudioEventAreaType> areas);
    /// The queued event begins when the first has ended. With `forceSingleFrameInstance`, what many ask for in the same
    /// frame sounds once.
    void PlaySFX(AudioEventsType sfxEventToPlay, bool mustLoop = false,
                 AudioEventsType sfxEventToQueue = AudioEventsType::None, bool mustLoopQueuedEvent = false,
                 bool forceSingleFrameInstance = false);
    /// Whether the event is the last one started and still sounds.
    bool IsPlayingSFX(AudioEventsType sfxEvent) const;
    void StopCurrentSFX();

    // Music
    /// Without `canInterruptCurrentMusic` the new music gives way to other music that plays.
    void PlayMusic(const Clip& clip, bool isAmbienceSound, bool canInterruptCurrentMusic, bool canLoop);
    void PlayMusic(const LoopingMusic& music, bool canInterruptCurrentMusic);
    /// Whether music that plays already begins anew at its end.
    void LoopCurrentMusic(bool canLoop);
    void StopCurrentMusic(bool stopAmbience);
    void StopCurrentAmbience();
    bool IsPlayingAudio(const Clip& clip) const;
    /// The seconds that are left of the music; 0 when none plays.
    float GetTimeRemainingForMusicClip() const;
    /// Balances music and ambience for a mood; no name means the usual balance, at once.
    void TransitionToSnapshot(const std::string& snapshot, float transitionTime);

    // Music of the story's scenes
    Routine LoadMusicForNarrative(AudioEventsType mood);
    void StopMusicForNarrative();

    // The player's switches, which the profile keeps
    void ToggleMusic();
    void ToggleSfx();

    /// A story scene's music takes the place of the screen's below, which goes on with its own at the end.
    Event<> OnNarrativeMusicStart, OnNarrativeMusicEnd;

protected:
    void OnAwake() override;

private:
    Routine WaitForGameInitialization();
    void Init();
    Routine InstantiateClips(RowIndex<AudioEventsType, AudioConfigurationEntriesData> events);
    Clip clipInScene(AudioEventsType sfxEvent) const;
    void PlayQueuedSFX(AudioEventsType sfxEvent, double startTime, bool mustLoop);
    Routine SingleFrameOneShotReset();
    Routine FadeOutNarrativeMusic();
    void OnFadeOutNarrativeEnd();
    void RestartMusicAfterNarrative();
    void answerTap(Control& control);
    void answerRefusedTap(Control& control);

    /// In decibels.
    static constexpr float c_minimumMixerVolume = -80;
    static constexpr const char* c_mixerVolumeParameter = "MasterVolume";

    /// Reads a mixer's level as the one that counts as on, and turns it off when the player wants that.
    static float startMixer(const std::string& mixer, bool isOn);
    static void switchMixer(const std::string& mixer, bool isOn, float maximum);

    std::string _masterMusicMixer = "music", _masterSfxMixer = "effects";
    Ref<AudioSource> _musicAudioSource, _ambienceAudioSource, _sfxAudioSource, _sfxAudioSourceQueued;
    Ref<AudioSource> _narrativeAudioSource;
    Ref<LoopingMusicPlayer> _loopingMusicPlayer;
    std::string _defaultSnapshot;
    float _secondsToFadeOutMusic = 1;
    float _maximumMusicMixerVolume = 0, _maximumSfxMixerVolume = 0;

    std::vector<Clip> _currentFrameRequestedAudioClips;
    RoutineHandle _singleFrameReset;
    /// With the frame in which it began.
    std::pair<const SoundClip*, std::uint64_t> _lastOneShot;
    std::map<AudioEventsType, Clip> _sfxsInScene;
    AudioEventsType _currentNarrativeAudioEvent = AudioEventsType::None;
    AudioEventsType _currentSfxAudioEvent = AudioEventsType::None;
    RoutineHandle _narrativeFade;

    /// A control was tapped in this frame, and nothing has sounded since.
    bool _tapAwaitsSound = false;
    /// The tapped control's own sound.
    Ref<CustomSFXController> _tapSound;
};

}  // namespace game
