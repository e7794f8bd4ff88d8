#include "engine/audio/audio_source.h"
#include "engine/audio/audio_output.h"
#include "tests/engine/scene/world_fixture.h"

#include <sndfile.hh>

namespace engine {
namespace {

struct AudioSourceTest : WorldTest {
    AudioOutput output{AudioOutput::Device::Offscreen};
};

TEST_F(AudioSourceTest, SoundsWhileItsObjectIsActive) {
    write("sounds/bell.wav", "");
    const std::vector<short> samples(24000, 1000);
    SndfileHandle(content.path("sounds/bell.wav").string(), SFM_WRITE, SF_FORMAT_WAV | SF_FORMAT_PCM_16, 1, 48000)
        .write(samples.data(), 24000);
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

}  // namespace
}  // namespace engine
