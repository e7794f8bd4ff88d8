/*
 * Plays sounds into an offscreen output inside a test world. One test switches a scene's sounding
 * object off and on, the other crosses from one constant tone to another and reads the loudness.
 */
#include "engine/audio/audio_source.h"
#include "engine/audio/audio_output.h"
#include "engine/audio/looping_music_player.h"
#include "tests/engine/audio/sound_file.h"
#include "tests/engine/scene/world_fixture.h"

namespace engine {
namespace {

struct AudioSourceTest : WorldTest {
    AudioOutput output{AudioOutput::Device::Offscreen};
};

TEST_F(AudioSourceTest, SoundsWhileItsObjectIsActive) {
    writeSound(folder() / "sounds/bell.wav", 0.5);
    write("scenes/Room.json",
          R"({"objects": [{"name": "Bell", "AudioSource": {"clip": "sounds/bell.wav", "playOnEnable": true}}]})");
    const auto load = world.addScene("Room");
    while (!load->isDone) frame();

    auto* source = world.find<AudioSource>();
    EXPECT_DOUBLE_EQ(source->clip->length(), 0.5);
    EXPECT_TRUE(source->isPlaying());
    source->object().setActive(false);
    EXPECT_FALSE(source->isPlaying());
    source->object().setActive(true);
    EXPECT_TRUE(source->isPlaying());
}

TEST_F(AudioSourceTest, MusicFadesIntoTheNext) {
    const LoopingMusic calm{tone(0.1, 4000)}, wild{tone(0.1, 16000)};
    auto& player = root.add<LoopingMusicPlayer>();
    // Lets the world and then the output go on by the given frames of 0.02 s, and returns the
    // highest sample heard after the last.
    const auto level = [&](int frames) {
        while (frames-- > 0) {
            frame(0.02);
            output.update();
        }
        return *std::ranges::max_element(output.heard());
    };
    player.play(calm, 0);
    const float calmLevel = level(5);
    player.play(wild, 0.2f);
    // Five frames are 0.1 s, half of the fade. Ten more pass its end, where 16000 against 4000
    // gives four times the level.
    EXPECT_GT(level(5), calmLevel * 1.5f);
    EXPECT_NEAR(level(10), calmLevel * 4, 0.01);
    player.stop();
    EXPECT_EQ(level(5), 0);
}

}  // namespace
}  // namespace engine
