/*
 * Runs the film downloader against a local one-answer server and checks what it leaves on disk.
 * The constructor fills the episode table and the server address before begin() calls Init;
 * passUntil then advances the game until the server's thread has been heard. The tests swap the
 * server's answer or limit the file size to make a download fail.
 */
#include "engine/base/log.h"
#include "engine/storage/files.h"
#include "game/core/assets/asset_bundle_manager.h"
#include "game/data/data_manager.h"
#include "game/data/table_steps.h"
#include "game/missions/films/video_download_manager.h"
#include "tests/engine/net/one_answer_server.h"
#include "tests/game/core/connection/online_fixture.h"

#include <gmock/gmock.h>

#include <sys/resource.h>

#include <algorithm>
#include <csignal>

using namespace game;

namespace {

const std::string film = "....ftyp and so on";

// Takes the length apart from the body so that an answer can promise more than it sends: 500
// announced for the 18 bytes of film makes a broken transfer.
std::string answer(const std::string& status, const std::string& body, std::size_t length) {
    return "HTTP/1.0 " + status + "\r\nContent-Length: " + std::to_string(length) + "\r\n\r\n" + body;
}
std::string whole(const std::string& body) { return answer("200 OK", body, body.size()); }

class VideoDownloadTest : public OnlineTest {
protected:
    VideoDownloadTest() {
        auto& data = root.add<DataManager>();
        const auto step = std::ranges::find(tableSteps(), "MovieEpisodesDataEntries", &TableStep::table);
        step->index(data, Table(step->table, Json::parse(R"([{"movieepisodeid": "A", "filenamebase": "A_",
            "filenameendsuffix": "_2", "pathtovideo": "Episodes/"}, {"movieepisodeid": "B", "filenamebase": "../B"}])")));
        AssetBundleManager::Instance()->AssetServerUrl = server.url();
        std::filesystem::create_directories(application.dataFolder);
    }
    VideoDownloadManager& begin() {
        auto& manager = root.addChild("Downloads").add<VideoDownloadManager>();
        manager.Init();
        return manager;
    }
    /// The server answers on a thread of its own.
    template <class Condition>
    void passUntil(Condition condition) {
        for (int i = 0; i < 100000 && !condition(); ++i) pass(0.1);
        EXPECT_TRUE(condition());
    }

    OneAnswerServer server{whole(film)};
    const std::filesystem::path file = application.dataFolder / "A_LANG-en_2.mp4";
};

TEST_F(VideoDownloadTest, AFilmIsThereWholeOrNotAtAll) {
    // A finished film under another suffix: the table now says _2, so begin() has to delete this
    // _1 file.
    writeFile(application.dataFolder / "A_LANG-en_1.mp4", film);
    const struct {
        std::string answer, reason;
    } troubles[] = {{answer("200 OK", film, 500), "transfer closed"},
                    {whole("<html>Please log in</html>"), "this is no film"},
                    {answer("404 Not Found", "", 0), "will try to download the english version"}};
    // Set before begin(), or the first request could get the whole film the server starts with.
    server.setAnswer(troubles[0].answer);
    const VideoDownloadManager& manager = begin();
    EXPECT_FALSE(std::filesystem::exists(application.dataFolder / "A_LANG-en_1.mp4"));
    for (const auto& [trouble, reason] : troubles) {
        SCOPED_TRACE(reason);
        server.setAnswer(trouble);
        log::clear();
        passUntil([&] { return log::contains(reason); });
        EXPECT_FALSE(std::filesystem::exists(file));
        EXPECT_TRUE(manager.IsAnyDownloadRunning());
    }
    server.setAnswer(whole(film));
    passUntil([&] { return manager.IsDownloadReady(); });
    EXPECT_EQ(readFile(file), film);
    // B's base name climbs out of the data folder; the manager gets ready without a file there.
    EXPECT_FALSE(std::filesystem::exists(application.dataFolder / "../B"));

    manager.object().destroy();
    uiFrame();
    log::clear();
    EXPECT_FALSE(begin().IsAnyDownloadRunning());
    EXPECT_TRUE(log::contains("already available"));
}

TEST_F(VideoDownloadTest, AFullDeviceIsToldAndKeepsNoHalfFilm) {
    const auto& manager = begin();
    rlimit unlimited{};
    getrlimit(RLIMIT_FSIZE, &unlimited);
    // A write past RLIMIT_FSIZE raises SIGXFSZ, which kills the process by default. Ignored, it
    // lets the write fail with EFBIG instead.
    const auto signalBefore = std::signal(SIGXFSZ, SIG_IGN);
    // One byte is the soft limit; the hard one stays, since an unprivileged process couldn't raise
    // it again.
    const rlimit full{1, unlimited.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    passUntil([] { return PopUpManager::Instance()->IsLoading() || !popUp().empty(); });
    // The limit goes back before the signal handler, so no write can meet it with the deadly
    // default in place.
    setrlimit(RLIMIT_FSIZE, &unlimited);
    std::signal(SIGXFSZ, signalBefore);
    EXPECT_FALSE(std::filesystem::exists(file));
    EXPECT_FALSE(manager.IsDownloadReady());
}

}  // namespace
