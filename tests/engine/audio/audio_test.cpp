/*
 * Drives voices by a clock that the tests turn themselves, and reads the mixed samples from an
 * offscreen output, so nothing waits for real time or needs speakers. Most clips are constant
 * tones: any gap, overlap or change of gain then shows as a change in the lowest or highest
 * sample.
 */
#include "engine/audio/audio_output.h"
#include "engine/base/clock.h"
#include "engine/storage/files.h"
#include "tests/engine/audio/sound_file.h"
#include "tests/temporary_folder.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

struct AudioTest : testing::Test {
    // A step is 0.02 s, so the counts below are times: five steps play 0.1 s. The clock moves
    // first, as the output plays up to its time.
    void step(int frames = 1) {
        for (; frames > 0; --frames) {
            clock.advance(0.02);
            output.update();
        }
    }
    // The lowest signed sample, not the smallest loudness; for a steady tone it equals the
    // highest.
    float quietest() const { return *std::ranges::min_element(output.heard()); }
    float loudest() const { return *std::ranges::max_element(output.heard()); }

    Clock clock;
    AudioOutput output{AudioOutput::Device::Offscreen};
    Voice voice;
};

TEST_F(AudioTest, ClipEndsWithTheSteppedClock) {
    voice.clip = tone(0.1);
    voice.play();
    // Four steps reach 0.08 s of 0.1 s. Two more pass the end, where the position goes back to 0.
    step(4);
    EXPECT_TRUE(voice.isPlaying());
    EXPECT_NEAR(voice.position(), 0.08, 0.001);
    step(2);
    EXPECT_FALSE(voice.isPlaying());
    EXPECT_EQ(voice.position(), 0);
}

TEST_F(AudioTest, LoopFlagActsOnTheRunningClip) {
    voice.clip = tone(0.1);
    voice.loop = true;
    voice.play();
    step(20);
    EXPECT_TRUE(voice.isPlaying());
    voice.loop = false;
    // 0.12 s is more than one round of 0.1 s, so the clip must end wherever in its round it was
    // when the flag changed.
    step(6);
    EXPECT_FALSE(voice.isPlaying());
}

TEST_F(AudioTest, OneShotsCountAsPlayingAndStopEndsThem) {
    voice.playOneShot(tone(0.1));
    step();
    EXPECT_TRUE(voice.isPlaying());
    voice.stop();
    EXPECT_FALSE(voice.isPlaying());
    step(3);  // in which it fades
    EXPECT_EQ(loudest(), 0);

    voice.playOneShot(tone(0.1));
    step(6);
    EXPECT_FALSE(voice.isPlaying());
}

TEST_F(AudioTest, ScheduledLoopFollowsAStartSoundWithoutAGap) {
    Voice next;
    voice.playOneShot(tone(0.05));
    next.clip = tone(0.03);
    next.loop = true;
    // The start sound ends at 0.05 s, inside the third step, so the join lies within a mixed piece
    // and not at its edge. A gap would lower the quietest sample, an overlap would raise the
    // loudest.
    next.playAt(clock.realTime() + 0.05);
    step();
    const float level = loudest();
    EXPECT_GT(level, 0.1);
    for (int frame = 0; frame < 10; ++frame) {
        step();
        EXPECT_NEAR(quietest(), level, 0.001);
        EXPECT_NEAR(loudest(), level, 0.001);
    }
}

TEST_F(AudioTest, MixerMutesRestoresAndMovesToSnapshots) {
    output.configureMixers(nlohmann::ordered_json::parse(
        R"({"music": {"MasterVolume": -3, "snapshots": {"Calm": {"song": -6}, "Plain": {}}}})"));
    AudioMixer& mixer = output.mixer("music");
    voice.mixer = "music";
    voice.group = "song";
    voice.clip = tone(10);
    voice.play();
    step(10);
    const float level = loudest();

    EXPECT_EQ(mixer.getFloat("MasterVolume"), -3);
    EXPECT_TRUE(mixer.setFloat("MasterVolume", AudioMixer::off));
    step(10);
    EXPECT_EQ(loudest(), 0);
    mixer.setFloat("MasterVolume", -3);

    mixer.transitionTo("Calm", 0.4f);
    // Ten steps are 0.2 s, half of the move; the twenty after them pass its end.
    step(10);
    EXPECT_NEAR(mixer.gain("song"), std::pow(10, -6 / 20.), 0.01);
    step(20);
    // -6 dB is a factor of about 0.501. The master volume of -3 is in both levels and cancels out.
    EXPECT_NEAR(loudest(), level / 2, 0.01);
    mixer.transitionTo("Plain", 0);
    step(10);
    EXPECT_NEAR(loudest(), level, 0.001);
}

TEST_F(AudioTest, StreamSoundsWithoutGapsUntilItEnds) {
    // Counts stereo frames, of two samples each, hence the doubling and halving in the callback.
    // Half a second is 25 steps: the 21 steps up to the end of the loop stay within it, and five
    // more go beyond. Returning fewer samples than asked for, at last none, tells the voice that
    // the stream is over.
    int left = Voice::streamRate / 2;
    voice.playStream([&](std::span<std::int16_t> samples) {
        const std::size_t count = std::min(samples.size(), 2 * static_cast<std::size_t>(left));
        std::ranges::fill(samples.first(count), std::int16_t{16000});
        left -= static_cast<int>(count / 2);
        return count;
    });
    step();
    for (int frame = 0; frame < 20; ++frame) {
        step();
        EXPECT_GT(quietest(), 0.3);
    }
    step(5);
    EXPECT_FALSE(voice.isPlaying());
}

TEST_F(AudioTest, TwentySoundsAtOnceDontClip) {
    SoundClip::Samples hum;
    // One hum peaks at 16000 of 32768, about 0.49, so twenty simply added could reach nearly 9.8.
    // The mix has to stay within 1 and still be louder than one hum alone.
    for (int i = 0; i < 48000; ++i) hum.push_back(static_cast<std::int16_t>(16000 * std::sin(i * 0.05)));
    const auto clip = std::make_shared<const SoundClip>(hum);
    voice.playOneShot(clip);
    step(5);
    const float alone = loudest();
    for (int i = 1; i < 20; ++i) voice.playOneShot(clip);
    for (int frame = 0; frame < 20; ++frame) {
        step();
        EXPECT_LT(loudest(), 1.001);
        EXPECT_GT(quietest(), -1.001);
        EXPECT_GT(loudest(), alone);
    }
}

/// A short sound lies in memory, a long one is decoded as it plays.
TEST_F(AudioTest, IntroIsHeardOnceHoweverLongTheSong) {
    const TemporaryFolder folder;
    for (const double seconds : {0.2, 2.}) {
        writeSound(folder / "song.wav", seconds, seconds / 2);
        voice.clip = SoundClip::load(folder / "song.wav");
        EXPECT_EQ(voice.clip->isLong(), seconds > 1);
        voice.loop = true;
        voice.play();
        step(3);
        const float intro = loudest();
        // After 0.06 s in the intro this goes on by the intro's whole length, 0.1 s or 1 s, and so
        // ends 0.06 s into the repeated half.
        step(static_cast<int>(seconds / 2 / 0.02));
        // Three seconds, which cross the seam about 30 times in the short song and 3 times in the
        // long one. The position must never fall back into the intro.
        for (int frame = 0; frame < 150; ++frame) {
            step();
            ASSERT_NEAR(loudest(), intro / 2, 0.01);
            ASSERT_GT(voice.position(), seconds / 2 - 0.001);
            ASSERT_LT(voice.position(), seconds + 0.001);
        }
        voice.loop = false;
        step(200);
        EXPECT_FALSE(voice.isPlaying());
    }
}

/// Lost speakers come back as a new one.
TEST_F(AudioTest, LoopsGoOnAtANewDevice) {
    const TemporaryFolder folder;
    for (const double seconds : {0.2, 2.}) {
        writeSound(folder / "song.wav", seconds);
        voice.clip = SoundClip::load(folder / "song.wav");
        voice.loop = true;
        voice.play();
        step(3);
        const float level = loudest();
        output.reopen();
        step(3);
        EXPECT_NEAR(loudest(), level, 0.01);
        voice.stop();
        // Reopened before any step, so the fade that stop() began has had no time to finish.
        output.reopen();
        step();
        EXPECT_EQ(loudest(), 0) << "what was just fading is over";
    }
}

TEST(SoundClip, ReportsAMissingFile) { EXPECT_THROW(SoundClip::load("nothing/here.wav"), std::runtime_error); }

TEST(SoundClipTest, AFileThatSaysItLastsForDaysIsRefused) {
    const TemporaryFolder folder;
    const std::vector<std::int16_t> samples(5000);
    SndfileHandle((folder / "short.flac").string(), SFM_WRITE, SF_FORMAT_FLAC | SF_FORMAT_PCM_16, 1, 48000)
        .write(samples.data(), 5000);
    std::string file = readFile(folder / "short.flac");
    EXPECT_EQ(SoundClip::decode(file, "short")->samples().size(), 5000u);
    // In a FLAC header the low 32 bits of the sample count begin here. All set, they claim over
    // 4.29 billion samples, more than 24 hours at 48000 Hz, while the sound data stays the same.
    constexpr std::size_t lengthInHead = 22;
    file.replace(lengthInHead, 4, "\xff\xff\xff\xff");
    EXPECT_THROW(SoundClip::decode(file, "long"), std::runtime_error);
}

}  // namespace
}  // namespace engine
