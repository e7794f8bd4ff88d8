/*
 * Turns requests for sound events and music into playback on a few audio sources, each with its
 * own role. Loading fills _sfxsInScene, and PlaySFX can sound only what is found there, so a
 * scene's areas must be loaded first. Taps are merely noted when they happen and answered in
 * lateStep, unless PlaySFX has started something in between. Story music has a source of its own,
 * and its start and end are announced by events. The switches need the mixer levels that Init
 * reads once the game is ready.
 */
#include "game/ui/audio_manager.h"

#include "engine/assets/content.h"
#include "engine/audio/audio_output.h"
#include "engine/audio/audio_source.h"
#include "engine/audio/looping_music_player.h"
#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/ui/ui.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/loading_screen_logic.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/audio_tables.h"
#include "game/profile/profile_manager.h"
#include "game/ui/custom_sfx_controller.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<AudioManager> registered;

constexpr float loopingMusicFade = 0.25;
constexpr double secondsAfterStory = 0.8;

// Early in the start there may be no Initialization or no loading screen yet; either counts as not
// shown.
bool isLoadingScreenShown() {
    const auto initialization = Initialization::Instance();
    return initialization && initialization->LoadingScreenLogic() && initialization->LoadingScreenLogic()->isActive();
}

}  // namespace

void AudioManager::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_masterMusicMixer, _masterSfxMixer, _musicAudioSource, _ambienceAudioSource,
                                    _sfxAudioSource, _sfxAudioSourceQueued, _narrativeAudioSource, _loopingMusicPlayer,
                                    _defaultSnapshot, _secondsToFadeOutMusic));
}

void AudioManager::OnAwake() {
    AudioOutput::get().configureMixers(Content::get().json("config/mixers.json"));
    if (Ui::exists()) {
        Ui::get().onTap.add(this, &AudioManager::answerTap);
        Ui::get().onRefusedTap.add(this, &AudioManager::answerRefusedTap);
    }
    // The profile isn't there yet at this point, so the switches are applied later, by Init.
    start(WaitForGameInitialization());
}

void AudioManager::started() {
    PopUpManager::Instance()->OnPopUpShown.add(this, [this](PopUpSceneIndex popUp) {
        if (popUp == PopUpSceneIndex::RankUpPopUpScene) PlaySFX(AudioEventsType::GachaCardReveal);
    });
}

Routine AudioManager::WaitForGameInitialization() {
    co_await Initialization::untilReady();
    Init();
}

// The player's switches

void AudioManager::Init() {
    const auto profiles = ProfileManager::Instance();
    // Without a ready profile the mixers keep their configured levels.
    if (!profiles || !profiles->IsInitialized()) return;
    _maximumMusicMixerVolume = startMixer(_masterMusicMixer, profiles->LocalProfileData->IsMusicEnabled);
    _maximumSfxMixerVolume = startMixer(_masterSfxMixer, profiles->LocalProfileData->IsSfxEnabled);
}

float AudioManager::startMixer(const std::string& mixer, bool isOn) {
    // Read before switchMixer can lower it, or the silent level would be remembered as the one for
    // on. A mixer configured at -6 and switched off goes to -80, but -6 is returned, and
    // ToggleMusic or ToggleSfx brings that back.
    const float maximum = AudioOutput::get().mixer(mixer).getFloat(c_mixerVolumeParameter).value_or(0);
    switchMixer(mixer, isOn, maximum);
    return maximum;
}

void AudioManager::switchMixer(const std::string& mixer, bool isOn, float maximum) {
    // Off only lowers the level. The sources play on, so IsPlayingSFX and IsPlayingAudio answer as
    // before.
    AudioOutput::get().mixer(mixer).setFloat(c_mixerVolumeParameter, isOn ? maximum : c_minimumMixerVolume);
}

void AudioManager::ToggleMusic() {
    // A reference into the profile, so the flip below changes the stored switch itself.
    bool& isOn = ProfileManager::Instance()->LocalProfileData->IsMusicEnabled;
    isOn = !isOn;
    switchMixer(_masterMusicMixer, isOn, _maximumMusicMixerVolume);
}

void AudioManager::ToggleSfx() {
    bool& isOn = ProfileManager::Instance()->LocalProfileData->IsSfxEnabled;
    isOn = !isOn;
    switchMixer(_masterSfxMixer, isOn, _maximumSfxMixerVolume);
}

// Sounds

Routine AudioManager::LoadSFXForScene(std::vector<AudioEventAreaType> areas) {
    // Kept meanwhile, so that what both scenes use isn't read again.
    const auto before = std::exchange(_sfxsInScene, {});
    const auto data = DataManager::Instance();
    // The areas load one after another. An event that occurs in two of them ends up with the clip
    // of the later one.
    for (const AudioEventAreaType area : areas) {
        if (area == AudioEventAreaType::COMMON) co_await InstantiateClips(data->SfxForAllScenes);
        if (area == AudioEventAreaType::HOSPITAL) co_await InstantiateClips(data->SfxForHospital);
        if (area == AudioEventAreaType::SURGERY) co_await InstantiateClips(data->SfxForSurgery);
    }
}

// The index is taken by value, because the loop runs across waits and the caller's copy could be
// gone by then.
Routine AudioManager::InstantiateClips(RowIndex<AudioEventsType, AudioConfigurationEntriesData> events) {
    for (const auto& [type, row] : events) {
        std::shared_ptr<const SoundAsset> sound;
        // An asset that fails to load leaves the pointer null; it is logged, and the other events
        // still load.
        co_await AssetLoaderAsyncOperation::LoadAsset(row->Audioassetname, row->Assetbundlename, sound);
        if (sound)
            _sfxsInScene[type] = sound->clip;
        else
            GameLog::LogError("The target asset:{} is null! Bundle path {}", row->Audioassetname, row->Assetbundlename);
    }
}

// Null means that the event isn't loaded for this scene.
AudioManager::Clip AudioManager::clipInScene(AudioEventsType sfxEvent) const {
    const auto found = _sfxsInScene.find(sfxEvent);
    return found == _sfxsInScene.end() ? nullptr : found->second;
}

void AudioManager::PlaySFX(AudioEventsType sfxEventToPlay, bool mustLoop, AudioEventsType sfxEventToQueue,
                           bool mustLoopQueuedEvent, bool forceSingleFrameInstance) {
    if (isLoadingScreenShown()) return;
    const Clip clip = clipInScene(sfxEventToPlay);
    if (!clip)
        return GameLog::LogWarning("AudioManager PlaySFX: event {} has not been made available for current scene.",
                                   enumName(sfxEventToPlay));
    // Cleared only now that a clip is found: a tap whose event isn't loaded still gets its answer
    // from lateStep.
    _tapAwaitsSound = false;
    _sfxAudioSource->loop = mustLoop;
    if (mustLoop) {
        _sfxAudioSource->clip = clip;
        _sfxAudioSource->play();
    } else {
        if (forceSingleFrameInstance) {
            // A repeated request ends here, before it could touch the current event or the queue.
            if (std::ranges::find(_currentFrameRequestedAudioClips, clip) != _currentFrameRequestedAudioClips.end())
                return;
            _currentFrameRequestedAudioClips.push_back(clip);
            // One reset serves all clips of a frame. If two different clips are asked for in frame
            // 10, both are listed and the list is emptied in frame 11.
            _singleFrameReset.stop();
            _singleFrameReset = start(SingleFrameOneShotReset());
        }
        // Esc asks for a button's sound, and then the button does. Both at once would only be louder.
        const std::pair now(clip.get(), Clock::get().frame());
        // Stores the new pair and compares it with the one before. The same clip twice in frame
        // 120 sounds once, but A, B, A sounds three times, as only the last is remembered.
        if (std::exchange(_lastOneShot, now) != now) _sfxAudioSource->playOneShot(clip);
    }
    _currentSfxAudioEvent = sfxEventToPlay;
    // The start is reckoned from the first clip's length: asked for at 10 s with a clip of 1.5 s,
    // the queued one begins at 11.5 s.
    if (sfxEventToQueue != AudioEventsType::None)
        PlayQueuedSFX(sfxEventToQueue, Clock::get().realTime() + clip->length(), mustLoopQueuedEvent);
}

void AudioManager::PlayQueuedSFX(AudioEventsType sfxEvent, double startTime, bool mustLoop) {
    const Clip clip = clipInScene(sfxEvent);
    // A queued event that isn't loaded is dropped without a warning, and the first sound is
    // unaffected.
    if (!clip) return;
    _sfxAudioSourceQueued->clip = clip;
    _sfxAudioSourceQueued->playAt(startTime);
    _sfxAudioSourceQueued->loop = mustLoop;
}

Routine AudioManager::SingleFrameOneShotReset() {
    co_await nextFrame();
    _currentFrameRequestedAudioClips.clear();
}

bool AudioManager::IsPlayingSFX(AudioEventsType sfxEvent) const {
    // The event stays set after its sound has ended or was stopped, so the source must be asked as
    // well.
    return _currentSfxAudioEvent == sfxEvent && _sfxAudioSource->isPlaying();
}

void AudioManager::StopCurrentSFX() {
    _sfxAudioSource->stop();
    _sfxAudioSourceQueued->stop();
    // Forgotten, so that the same clip can be started again within the frame in which it was
    // stopped.
    _lastOneShot = {};
}

void AudioManager::answerTap(Control& control) {
    _tapAwaitsSound = true;
    // Null for a control without a sound of its own, which then gets the common one in lateStep.
    _tapSound = control.object().component<CustomSFXController>();
}

void AudioManager::answerRefusedTap(Control&) {
    // Asked beforehand, since PlaySFX would log a warning in scenes without this sound.
    if (clipInScene(AudioEventsType::ButtonCancel)) PlaySFX(AudioEventsType::ButtonCancel);
}

void AudioManager::lateStep() {
    // What the tap did may have sounded already.
    if (!std::exchange(_tapAwaitsSound, false)) return;
    if (_tapSound) {
        // One that is switched off leaves the sound to what follows the tap.
        if (_tapSound->isEnabled()) _tapSound->PlaySFX();
    } else if (clipInScene(AudioEventsType::ButtonSelectHospital)) {
        PlaySFX(AudioEventsType::ButtonSelectHospital);
    }
}

// Music

void AudioManager::PlayMusic(const Clip& clip, bool isAmbienceSound, bool canInterruptCurrentMusic, bool canLoop) {
    if (!clip) return;
    // Story music always counts as other music. The same clip on the music source doesn't, so
    // asking for it again goes through.
    const bool otherMusicPlays =
        _narrativeAudioSource->isPlaying() || (_musicAudioSource->isPlaying() && _musicAudioSource->clip != clip);
    if (!canInterruptCurrentMusic && otherMusicPlays) return;
    // Ambience has its own source and can sound along with music, yet the check above holds for it
    // too.
    AudioSource& source = isAmbienceSound ? *_ambienceAudioSource : *_musicAudioSource;
    source.clip = clip;
    source.loop = canLoop;
    source.play();
}

void AudioManager::PlayMusic(const LoopingMusic& music, bool canInterruptCurrentMusic) {
    if (!music.clip) return;
    // Stricter than for a plain clip: whatever the music source plays is in the way.
    if (!canInterruptCurrentMusic && (_narrativeAudioSource->isPlaying() || _musicAudioSource->isPlaying())) return;
    // Looping music runs in its own player, so the source would otherwise sound along with it.
    _musicAudioSource->stop();
    _loopingMusicPlayer->play(music, loopingMusicFade);
}

void AudioManager::LoopCurrentMusic(bool canLoop) { _musicAudioSource->loop = canLoop; }

void AudioManager::StopCurrentMusic(bool stopAmbience) {
    // Music may be in either place, so both are stopped. Story music is left alone.
    _musicAudioSource->stop();
    _loopingMusicPlayer->stop();
    if (stopAmbience) StopCurrentAmbience();
}

void AudioManager::StopCurrentAmbience() { _ambienceAudioSource->stop(); }

bool AudioManager::IsPlayingAudio(const Clip& clip) const {
    // Knows only the music source, not ambience, looping music or story music.
    return _musicAudioSource->clip == clip && _musicAudioSource->isPlaying();
}

float AudioManager::GetTimeRemainingForMusicClip() const {
    if (!_musicAudioSource->isPlaying()) return 0;
    // A clip of 90 s at position 30 gives 60, even if it is set to loop.
    return static_cast<float>(_musicAudioSource->clip->length() - _musicAudioSource->position());
}

void AudioManager::TransitionToSnapshot(const std::string& snapshot, float transitionTime) {
    AudioMixer& mixer = AudioOutput::get().mixer(_masterMusicMixer);
    if (snapshot.empty())
        mixer.transitionTo(_defaultSnapshot, 0);
    else
        mixer.transitionTo(snapshot, transitionTime);
}

// Music of the story's scenes

Routine AudioManager::LoadMusicForNarrative(AudioEventsType mood) {
    if (mood == AudioEventsType::None) co_return;
    // A fade still running would turn down the new music and then announce the story's end.
    _narrativeFade.stop();
    // The mood before is ended at once, without a fade and without raising OnNarrativeMusicEnd.
    if (_currentNarrativeAudioEvent != AudioEventsType::None) OnFadeOutNarrativeEnd();
    // Set before the wait, so that the check after it can tell whether this mood is still wanted.
    _currentNarrativeAudioEvent = mood;
    GameLog::Log("Loading narrative audio: {}", enumName(mood));
    DataManager::SoundEvents events;
    if (const auto row = DataManager::Instance()->SfxForNarrative.get(mood)) events.add(mood, row);
    co_await InstantiateClips(events);

    const Clip clip = clipInScene(mood);
    // The story may have ended, or changed its mood, while the music was fetched.
    if (!clip || _currentNarrativeAudioEvent != mood) co_return;
    // The end of the story before has left the volume at 0.
    _narrativeAudioSource->volume = 1;
    _narrativeAudioSource->clip = clip;
    // Ambience goes on under the story.
    StopCurrentMusic(false);
    OnNarrativeMusicStart.raise();
    _narrativeAudioSource->play();
}

void AudioManager::StopMusicForNarrative() {
    // With no mood set there is nothing to fade, so the end is announced at once. A further call
    // during the fade doesn't begin a second one.
    if (_currentNarrativeAudioEvent == AudioEventsType::None)
        RestartMusicAfterNarrative();
    else if (!_narrativeFade.isRunning())
        _narrativeFade = start(FadeOutNarrativeMusic());
}

Routine AudioManager::FadeOutNarrativeMusic() {
    while (_narrativeAudioSource->volume > 0) {
        // Falls evenly by the time passed: with a fade of 2 s, a frame of 0.02 s takes away 0.01.
        _narrativeAudioSource->volume -= Clock::get().delta() / _secondsToFadeOutMusic;
        co_await nextFrame();
    }
    OnFadeOutNarrativeEnd();
    // Where another story follows at once, nothing else is to be heard between them.
    co_await seconds(secondsAfterStory);
    // Not reached if LoadMusicForNarrative is called with a new mood during the pause, as that
    // stops this routine.
    RestartMusicAfterNarrative();
}

void AudioManager::OnFadeOutNarrativeEnd() {
    // The last step of the fade may have gone below 0.
    _narrativeAudioSource->volume = 0;
    _narrativeAudioSource->stop();
    _narrativeAudioSource->clip = nullptr;
    // Must come before the mood is reset, which is the key of the entry.
    _sfxsInScene.erase(_currentNarrativeAudioEvent);
    // This also makes a LoadMusicForNarrative that still waits for its clip give up.
    _currentNarrativeAudioEvent = AudioEventsType::None;
}

void AudioManager::RestartMusicAfterNarrative() { OnNarrativeMusicEnd.raise(); }

}  // namespace game
