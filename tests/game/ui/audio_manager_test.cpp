/*
 * Plays sounds through an offscreen output and measures what comes out, so that choice, loudness,
 * fades and ends are checked by the sound as well as by the state of the manager. The fixture
 * builds the managers with their audio sources and writes a short wav for each event; load makes
 * the events of some areas available, and listen moves the time on and returns the peak of the
 * last frame. Waits are counted in frames of 0.02 seconds: 10 of them take 0.2 off a tone of one
 * second.
 */
#include "game/ui/audio_manager.h"

#include "engine/audio/audio_output.h"
#include "engine/scene/component_types.h"
#include "engine/ui/button.h"
#include "game/data/data_manager.h"
#include "game/data/rows/audio_tables.h"
#include "game/hospital/screen/scene_music_controller.h"
#include "game/profile/profile_manager.h"
#include "game/ui/auto_fade_in_audio_source.h"
#include "tests/engine/audio/sound_file.h"
#include "tests/engine/ui/ui_fixture.h"

using namespace game;
using enum AudioEventsType;

namespace {

/// There is always something to celebrate.
struct FestiveMusicController : SceneMusicController {
    bool CanPlayEventMusic() const override { return true; }
};
// Lets the templates below name the type as a component.
const Registered<FestiveMusicController> registered;

struct AudioManagerTest : UiTest {
    AudioManagerTest() {
        write("templates/Managers.json", R"({"name": "Managers", "DataManager": {}, "ProfileManager": {},
            "SceneTransitionManager": {}, "children": [
                {"name": "Music", "AudioSource": {}}, {"name": "Ambience", "AudioSource": {}},
                {"name": "Effects", "AudioSource": {"mixer": "effects"}}, {"name": "Queued", "AudioSource": {}},
                {"name": "Narrative", "AudioSource": {"loop": true}}, {"name": "Looping", "LoopingMusicPlayer": {}}],
            "AudioManager": {"_musicAudioSource": "Music", "_ambienceAudioSource": "Ambience",
                "_sfxAudioSource": "Effects", "_sfxAudioSourceQueued": "Queued", "_narrativeAudioSource": "Narrative",
                "_loopingMusicPlayer": "Looping", "_defaultSnapshot": "Default"}})");
        SceneObject& managers = world.instantiate("Managers");
        audio = managers.component<AudioManager>();
        output.mixer("effects").setFloat("MasterVolume", 0);
        auto& data = *managers.component<DataManager>();
        addSound(data.SfxForAllScenes, ButtonSelectHospital);
        addSound(data.SfxForAllScenes, ButtonClaim);
        addSound(data.SfxForSurgery, UseLaserIntro);
        addSound(data.SfxForSurgery, UseLaserLoop);
        addSound(data.SfxForNarrative, NarrativeGood);
        addSound(data.SfxForNarrative, NarrativeFunny);
        // Only what a test itself sets off may count for log::contains.
        log::clear();
    }

    // Makes a wav of 0.1 seconds, which is 5 frames, and a row that leads to it. The table it goes
    // into decides which area must be loaded before the event can be heard.
    void addSound(DataManager::SoundEvents& events, AudioEventsType type) {
        AudioConfigurationEntriesData row;
        row.AUDIOEVENTSTYPE = type;
        row.Assetbundlename = "None";
        row.Audioassetname = fmt::format("sounds/{}.wav", enumName(type));
        writeSound(folder() / row.Audioassetname, 0.1);
        events.add(type, std::make_shared<AudioConfigurationEntriesData>(row));
    }

    /// How loud the last of the frames is.
    float listen(int frames = 1) {
        while (frames-- > 0) uiFrame();
        // The highest sample of the last frame alone, which is 0 in silence. Earlier frames are
        // played but not looked at.
        return *std::ranges::max_element(output.heard());
    }
    void load(std::vector<AudioEventAreaType> areas) {
        audio->start(audio->LoadSFXForScene(std::move(areas)));
        listen();
    }

    AudioOutput output{AudioOutput::Device::Offscreen};
    AudioManager* audio = nullptr;
};

TEST_F(AudioManagerTest, OnlySoundsOfTheSceneAreHeard) {
    load({AudioEventAreaType::COMMON, AudioEventAreaType::NARRATIVE});
    audio->PlaySFX(UseLaserIntro);
    EXPECT_EQ(listen(), 0);
    EXPECT_TRUE(log::contains("event UseLaserIntro has not been made available for current scene"));
    audio->PlaySFX(ButtonClaim);
    EXPECT_GT(listen(), 0);
    EXPECT_TRUE(audio->IsPlayingSFX(ButtonClaim));
    // Loading surgery takes the common sounds away again. The stop below is needed because
    // ButtonClaim from above may still be playing and would spoil the check.
    load({AudioEventAreaType::SURGERY});
    audio->StopCurrentSFX();
    audio->PlaySFX(ButtonClaim);
    EXPECT_FALSE(audio->IsPlayingSFX(ButtonClaim));
}

TEST_F(AudioManagerTest, WhatManyAskForAtOnceSoundsOnce) {
    load({AudioEventAreaType::COMMON});
    // Turned down, so that three copies at once would measure louder than one and not just reach
    // the limit of the output.
    output.mixer("effects").setFloat("MasterVolume", -20);
    audio->PlaySFX(ButtonClaim);
    const float once = listen();
    audio->StopCurrentSFX();
    listen(5);
    for (int i = 0; i < 3; ++i) audio->PlaySFX(ButtonClaim, false, None, false, true);
    EXPECT_NEAR(listen(), once, 0.001);
    // Eight frames are 0.16 seconds, longer than the sound, so it has ended and may sound again.
    listen(8);
    audio->PlaySFX(ButtonClaim, false, None, false, true);
    EXPECT_NEAR(listen(), once, 0.001);
}

TEST_F(AudioManagerTest, QueuedSoundGoesOnUntilItIsStopped) {
    load({AudioEventAreaType::SURGERY});
    audio->PlaySFX(UseLaserIntro, false, UseLaserLoop, true);
    // The intro alone would end after 5 frames. Sound in all 30 means that the loop follows
    // without a gap and repeats itself.
    for (int i = 0; i < 30; ++i) EXPECT_GT(listen(), 0.1) << i;
    audio->StopCurrentSFX();
    EXPECT_EQ(listen(5), 0);
}

TEST_F(AudioManagerTest, TapsSoundUnlessWhatTheyDoSounds) {
    load({AudioEventAreaType::COMMON});
    auto& button =
        show(R"({"name": "B", "Place": {"anchor": "Center", "size": [100, 100]}, "Image": {}, "Button": {}})")
            .find("B")
            ->require<Button>();
    listen();
    tap({640, 360});
    EXPECT_TRUE(audio->IsPlayingSFX(ButtonSelectHospital));
    button.onClick.add([this] { audio->PlaySFX(ButtonClaim); });
    tap({640, 360});
    EXPECT_TRUE(audio->IsPlayingSFX(ButtonClaim));

    // It lies in the same place as the first button and takes the tap. Its controller is disabled
    // and so doesn't play its event; if the tap reached the first button instead, ButtonClaim
    // would sound from there.
    show(R"({"name": "Silent", "Place": {"anchor": "Center", "size": [100, 100]}, "Image": {}, "Button": {},
             "CustomSFXController": {"_audioEventsType": "ButtonClaim", "enabled": false}})");
    audio->StopCurrentSFX();
    tap({640, 360});
    EXPECT_FALSE(audio->IsPlayingSFX(ButtonClaim));
}

TEST_F(AudioManagerTest, SwitchesMuteAndRestoreTheirMixers) {
    const auto level = [&] { return *output.mixer("effects").getFloat("MasterVolume"); };
    auto& profile = *ProfileManager::Instance()->LocalProfileData;
    audio->ToggleSfx();
    EXPECT_EQ(level(), AudioMixer::off);
    EXPECT_FALSE(profile.IsSfxEnabled);
    EXPECT_TRUE(profile.IsMusicEnabled);
    audio->ToggleSfx();
    EXPECT_EQ(level(), 0);
}

TEST_F(AudioManagerTest, MusicGivesWayOnlyWhenAsked) {
    const auto song = tone(1), other = tone(1);
    audio->PlayMusic(song, false, false, true);
    // The calls for the other tone differ in their last two arguments: false, true leaves the song
    // alone, and true, false puts the other in its place.
    audio->PlayMusic(other, false, false, true);
    EXPECT_TRUE(audio->IsPlayingAudio(song));
    audio->PlayMusic(other, false, true, false);
    EXPECT_TRUE(audio->IsPlayingAudio(other));
    listen(10);
    EXPECT_NEAR(audio->GetTimeRemainingForMusicClip(), 0.8, 0.01);
    audio->StopCurrentMusic(false);
    EXPECT_EQ(audio->GetTimeRemainingForMusicClip(), 0);
}

TEST_F(AudioManagerTest, StoryMusicReplacesTheMusicAndFades) {
    const auto song = tone(60);
    audio->PlayMusic(song, false, true, true);
    audio->start(audio->LoadMusicForNarrative(NarrativeGood));
    EXPECT_FALSE(audio->IsPlayingAudio(song));
    // The second story starts without a stop of the first. Its wav has only 0.1 seconds and is
    // still heard because the narrative source loops.
    audio->start(audio->LoadMusicForNarrative(NarrativeFunny));
    const float full = listen(5);
    EXPECT_GT(full, 0.1);
    audio->StopMusicForNarrative();
    // 25 frames are half of the fade of one second, and 30 more go past its end.
    EXPECT_NEAR(listen(25), full / 2, full / 10);
    EXPECT_EQ(listen(30), 0);
}

TEST_F(AudioManagerTest, OnlyTheLastOfSeveralStoriesBringsTheMusicBack) {
    int returns = 0;
    audio->OnNarrativeMusicEnd.add(audio, [&] { ++returns; });
    audio->start(audio->LoadMusicForNarrative(NarrativeGood));
    audio->StopMusicForNarrative();
    // The end is reported with a delay: not yet after 80 frames or 1.6 seconds, but by 120 frames
    // or 2.4. A story that starts in that time calls off the report of the one before.
    listen(80);
    audio->start(audio->LoadMusicForNarrative(NarrativeFunny));
    listen(80);
    EXPECT_EQ(returns, 0);
    audio->StopMusicForNarrative();
    listen(120);
    EXPECT_EQ(returns, 1);
}

TEST_F(AudioManagerTest, FestivalMusicPlaysOnceBeforeTheUsual) {
    writeSound(folder() / "sounds/usual.wav", 0.5);
    writeSound(folder() / "sounds/festival.wav", 2);
    write("templates/Hospital.json", R"({"name": "Hospital", "FestiveMusicController": {
        "_normalMusic": "sounds/usual.wav", "_eventMusic": "sounds/festival.wav", "_secondsUntilMusicRestarts": 1}})");
    auto& music = world.instantiate("Hospital").require<FestiveMusicController>();
    const auto usual = contentClip("sounds/usual.wav"), festival = contentClip("sounds/festival.wav");
    for (const auto& clip : {usual, festival}) clip->samples();  // waits for what comes in the background
    music.PlayMusic();
    // This is 1.8 of the 2 seconds. Had the second PlayMusic begun the festival music anew, it
    // would still play after 20 more frames; as it goes on instead, it is over at 2.2 seconds.
    listen(90);
    music.PlayMusic();  // as after a story scene: the same music goes on
    EXPECT_TRUE(audio->IsPlayingAudio(festival));
    listen(20);
    EXPECT_FALSE(audio->IsPlayingAudio(festival));
    listen(200);
    EXPECT_TRUE(audio->IsPlayingAudio(usual));
}

/// It repeats at the festival, but not in the hospital. Its last seconds are read ahead, and take no change.
TEST_F(AudioManagerTest, FestivalMusicGoesOnForWhoeverComesAtItsEnd) {
    writeSound(folder() / "sounds/usual.wav", 0.5);
    writeSound(folder() / "sounds/festival.wav", 5);
    write("templates/Hospital.json", R"({"name": "Hospital", "FestiveMusicController": {
        "_normalMusic": "sounds/usual.wav", "_eventMusic": "sounds/festival.wav"}})");
    write("templates/Festival.json", R"({"template": "Hospital",
        "FestiveMusicController": {"_playOneAfterAnother": false}})");
    const auto usual = contentClip("sounds/usual.wav"), festival = contentClip("sounds/festival.wav");
    for (const auto& clip : {usual, festival}) clip->samples();  // waits for what comes in the background

    audio->PlayMusic(festival, false, true, false);
    // At 3.2 of 5 seconds the grounds take over. 150 frames later, at 6.2, the music would have
    // ended if it didn't repeat.
    listen(160);
    SceneObject& grounds = world.instantiate("Festival");
    grounds.require<FestiveMusicController>().PlayMusic();
    listen(150);
    EXPECT_TRUE(audio->IsPlayingAudio(festival));
    grounds.destroy();

    audio->PlayMusic(festival, false, true, true);
    // Again 3.2 seconds in, but now the hospital takes over. At 7.2 the music is 2.2 seconds into
    // its second round, which it plays to its end at 10; at 11.2 the usual music has followed.
    listen(160);
    world.instantiate("Hospital").require<FestiveMusicController>().PlayMusic();
    listen(200);
    EXPECT_TRUE(audio->IsPlayingAudio(festival)) << "it has begun anew, and isn't broken off";
    listen(200);
    EXPECT_TRUE(audio->IsPlayingAudio(usual));
}

TEST_F(AudioManagerTest, SoundComesOutOfSilence) {
    writeSound(folder() / "sounds/wind.wav", 10);
    write("templates/Wind.json", R"({"name": "Wind", "AudioSource": {"clip": "sounds/wind.wav", "volume": 0.5},
        "AutoFadeInAudioSource": {"_fadeTime": 1, "_playOnStart": true}})");
    const auto sound = contentClip("sounds/wind.wav");
    sound->samples();  // waits for what comes in the background
    auto& wind = world.instantiate("Wind").require<AutoFadeInAudioSource>();
    // These end at 0.1, 0.5 and 1.7 seconds. The fade takes one second, so the last is heard at
    // full volume.
    const float begin = listen(5), middle = listen(20), full = listen(60);
    EXPECT_LT(begin, middle);
    EXPECT_LT(middle, full);
    wind.PlayFadeOut();
    // 1.2 seconds are longer than the fade, while the wav of 10 seconds is far from its own end,
    // so it is the fade that stops it.
    listen(60);
    EXPECT_FALSE(wind.IsPlaying());
}

}  // namespace
