/*
 * Plays a generated clip, whose pictures tell their number by their brightness, and checks
 * pictures, sound and events against a clock that the tests advance by hand. One step of 0.1
 * seconds is one picture. Preparing, starting again and seeking each take up a step, which is why
 * expected picture numbers often lag one behind the steps. Errors arrive through onError during a
 * step, not from the call that caused them.
 */
#include <gmock/gmock.h>

#include "engine/audio/audio_output.h"
#include "engine/base/clock.h"
#include "engine/net/http.h"
#include "engine/storage/files.h"
#include "engine/video/video_player.h"
#include "media/video_writer.h"
#include "tests/engine/net/one_answer_server.h"
#include "tests/engine/scene/world_fixture.h"
#include "tests/temporary_folder.h"

#include <atomic>
#include <fstream>
#include <future>

namespace engine {
namespace {

// 20 pictures at 10 a second last 2 seconds. The brightest has 20 + 10 * 19 = 210, which still
// fits into a byte.
constexpr int width = 64, height = 48, rate = 10, pictures = 20;

/// Two seconds whose pictures grow brighter by 10 each, with a steady level as their sound from one second on.
std::string makeClip() {
    // Static, so that the folder is still there when the caller opens the returned path.
    static const TemporaryFolder folder;  // others may run this test at the same time
    const auto file = folder / "brighter clip.mp4";
    // Two seconds of two channels, so the second half of the samples is the second second.
    std::vector<float> sound(2 * 2 * VideoDecoder::soundRate);
    for (std::size_t i = sound.size() / 2; i < sound.size(); ++i) sound[i] = (i / 100) % 2 ? 0.5f : -0.5f;
    tools::VideoWriter writer(file, width, height, rate, sound);
    for (int picture = 0; picture < pictures; ++picture)
        writer.add(std::vector<std::uint8_t>(4 * width * height, static_cast<std::uint8_t>(20 + 10 * picture)));
    writer.finish();
    return file;
}

// Adding 5 before dividing rounds to the nearest picture, as encoding may change the brightness a
// little: 95 to 104 all give 8.
int pictureNumber(std::span<const std::uint8_t> pixels) { return (pixels[0] - 20 + 5) / 10; }

struct VideoTest : testing::Test {
    static void SetUpTestSuite() { clip = makeClip(); }
    VideoTest() {
        video.onPrepared.add([this] { ++prepared; });
        video.onEnded.add([this] { ++ended; });
        video.onError.add([this](const std::string& message) { error = message; });
    }
    // The clock goes first, so that the video and then the sound see the new time.
    void step(int frames = 1, double seconds = 0.1) {
        for (; frames > 0; --frames) {
            clock.advance(seconds);
            video.update();
            output.update();
        }
    }
    // The clip's sound is at 0.5 or at nothing, so 0.2 leaves room for what encoding changes.
    bool isLoud() const { return *std::ranges::max_element(output.heard()) > 0.2; }

    Clock clock;
    AudioOutput output{AudioOutput::Device::Offscreen};
    // Declared after the clock and the output, and so destroyed before them.
    VideoPlayback video;
    int prepared = 0, ended = 0;
    std::string error;
    static inline std::string clip;
};

TEST_F(VideoTest, PlaysByTheClockToItsEnd) {
    video.setSource("file://" + clip);
    video.prepare();
    EXPECT_EQ(prepared, 0);
    step();
    EXPECT_EQ(prepared, 1);
    EXPECT_EQ(video.size(), glm::ivec2(width, height));
    EXPECT_NEAR(video.length(), 2, 0.05);

    video.play();
    step(8);
    EXPECT_EQ(pictureNumber(video.pixels()), 8);
    EXPECT_FALSE(isLoud());
    // 0.81 seconds still belong to picture 8, which lasts until 0.9.
    step(1, 0.01);
    EXPECT_FALSE(video.hasNewPicture());
    step(5);
    EXPECT_TRUE(isLoud());
    EXPECT_EQ(ended, 0);
    step(10);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(video.isPlaying());
    EXPECT_EQ(pictureNumber(video.pixels()), pictures - 1);

    video.play();
    // Playing again starts from the beginning: the first step goes into that, and two more lead to
    // picture 2.
    step(3);
    EXPECT_EQ(pictureNumber(video.pixels()), 2);
}

TEST_F(VideoTest, PausesAndSeeksWithItsSound) {
    video.setSource(clip);
    video.play();
    step(4);
    video.pause();
    step(5);
    EXPECT_EQ(pictureNumber(video.pixels()), 3);

    video.play();
    video.seek(1.5);
    // 1.5 seconds is picture 15. One step is spent on the seek and one is played, which gives 16;
    // in the same way 0.2 leads to 3 below.
    step(2);
    EXPECT_EQ(pictureNumber(video.pixels()), 16);
    EXPECT_TRUE(isLoud());
    video.seek(0.2);
    step(2);
    EXPECT_EQ(pictureNumber(video.pixels()), 3);
    EXPECT_FALSE(isLoud());
    EXPECT_EQ(error, "");
}

TEST_F(VideoTest, ReportsFilesThatCannotBePlayed) {
    const auto broken = std::filesystem::path(testing::TempDir()) / "broken.mp4";
    std::ofstream(broken) << "no video at all";
    for (const std::string& source : {std::string("missing.mp4"), broken.string()}) {
        error.clear();
        video.setSource(source);
        video.play();
        EXPECT_EQ(error, "");
        step();
        EXPECT_THAT(error, testing::HasSubstr(source));
        EXPECT_FALSE(video.isPlaying());
    }
    EXPECT_EQ(prepared, 0);
}

TEST_F(VideoTest, RefusesAFilmWhosePicturesAreAllDueAtOnce) {
    const TemporaryFolder folder;
    // 1000 pictures at 100,000 a second last 0.01 seconds, a tenth of a single step.
    tools::VideoWriter writer(folder / "flood.mp4", width, height, 100'000, {});
    for (int picture = 0; picture < 1000; ++picture) writer.add(std::vector<std::uint8_t>(4 * width * height));
    writer.finish();
    video.setSource(folder / "flood.mp4");
    video.play();
    step(2);
    EXPECT_THAT(error, testing::HasSubstr("at once"));
}

TEST_F(VideoTest, StandsStillWhileItsServerIsSilentAndNeverWaitsForIt) {
    const std::string film = readFile(clip);
    const std::size_t half = film.size() / 2;
    std::promise<void> sendsOn;
    std::atomic<bool> isSilent = false;
    // The future is shared because several requests may wait for it. Once the promise is kept,
    // waiting returns at once and requests are answered to the end of the film.
    const OneAnswerServer server([&, rest = sendsOn.get_future().share()](const std::string& request) {
        const std::size_t from = std::stoul(request.substr(request.find("bytes=") + 6));
        // The first answers announce everything up to the end but stop at the half, so the player
        // has to ask again for the rest. That request falls silent.
        const bool isFirstHalf = from < half && !isSilent;
        if (!isFirstHalf) {
            isSilent = true;
            rest.wait();
        }
        return fmt::format("HTTP/1.1 206 Partial Content\r\nContent-Length: {}\r\n\r\n{}", film.size() - from,
                           film.substr(from, isFirstHalf ? half - from : film.npos));
    });
    Http http;
    video.setSource(server.url());
    video.play();
    while (!isSilent) step();
    // Ten seconds pass for a film of two. If an update waited for the server, the test would hang
    // here, because the promise is kept only afterwards.
    step(100);
    EXPECT_EQ(ended, 0);
    sendsOn.set_value();
    while (ended == 0 && error.empty()) step();
    EXPECT_EQ(error, "");
    EXPECT_EQ(pictureNumber(video.pixels()), pictures - 1);

    video.setSource("http://example.org/film.mp4");
    video.play();
    while (error.empty()) step();
    EXPECT_THAT(error, testing::HasSubstr("can't be trusted"));
}

struct VideoPlayerTest : WorldTest {
    AudioOutput output{AudioOutput::Device::Offscreen};
};

TEST_F(VideoPlayerTest, ShowsOnItsImageAndHeedsTheVolumeOfItsSource) {
    write("scenes/Cinema.json", R"({"objects": [{"name": "Screen", "Image": {}, "AudioSource": {"volume": 0},
        "VideoPlayer": {"target": ".", "audioSource": "."}}]})");
    const auto load = world.addScene("Cinema");
    while (!load->isDone) frame();
    auto* player = world.find<VideoPlayer>();
    player->setSource(makeClip());
    player->play();
    for (int i = 0; i < 15; ++i) {
        frame();
        output.update();
        for (const float sample : output.heard()) ASSERT_EQ(sample, 0);
    }
    const auto texture = player->target->texture();
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->pixel(0, 0).r, player->pixels()[0]);
}

}  // namespace
}  // namespace engine
