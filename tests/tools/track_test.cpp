/*
 * Saves a one-second tone as a loop behind a soft start, loads it again, and checks its length,
 * loudness and seam.
 */
#include "media/track.h"
#include "engine/audio/sound_clip.h"
#include "tests/temporary_folder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numbers>

namespace tools {
namespace {

TEST(Track, ACompressedLoopIsAsLoudAsBeforeAndHasNoSeam) {
    const double frequency = 440;
    Tone tone;
    // 440 whole waves fit the second, so the last sample leads straight on to the first.
    for (int i = 0; i < soundRate; ++i)
        tone.push_back(static_cast<float>(std::sin(2 * std::numbers::pi * frequency * i / soundRate)));
    Track loop = Track::looping(1);
    loop.add(0, tone, 0.5);
    const TemporaryFolder folder;
    Track::join(Track(Track::softStart), loop).save(folder / "hum.ogg");

    const auto clip = engine::SoundClip::load(folder / "hum.ogg");
    const auto& samples = clip->samples();
    const auto start = static_cast<std::size_t>(clip->loopStart());
    // Samples of two channels alternate, so each moment counts twice.
    ASSERT_EQ(samples.size(), 2 * (start + soundRate));
    const int loudest = *std::ranges::max_element(samples);
    // Half volume times the square root of one half gives about 11585 on each side.
    EXPECT_NEAR(loudest, 0.5 * std::sqrt(0.5) * 32767, 300);
    // From one sample to the next, a sine can go only so far.
    const double steepest = 0.5 * std::sqrt(0.5) * 32767 * 2 * std::numbers::pi * frequency / soundRate;
    EXPECT_LT(std::abs(samples[2 * start] - samples[samples.size() - 2]), 1.3 * steepest);
}

}  // namespace
}  // namespace tools
