/*
 * Checks the messages that remind a player of something in the game, and the gifts that arrive by
 * message. The tests start a whole game in a temporary folder, hold the device's clock, and end
 * and start the game again with relaunch to see what was kept. Messages are judged by what waits
 * in the push service, gifts by what is in the books. Requests run in the background, so settle
 * comes before a result is read.
 */
#include "game/backend/bridge/game_data.h"
#include "game/backend/bridge/push_rewards.h"
#include "game/profile/profile_manager.h"
#include "game/services/game_notifications.h"
#include "game/services/push_notification_handler.h"
#include "platform/publisher/publisher.h"
#include "platform/publisher_server.h"
#include "tests/engine/net/one_answer_server.h"
#include "tests/full_disk.h"
#include "tests/game/books.h"
#include "tests/game/played_game.h"

#include <gmock/gmock.h>

using namespace game;
using platform::PublisherServer;
using platform::PushService;
using platform::ServerMood;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class RemindedGame : public PlayedGame {
public:
    using PlayedGame::PlayedGame;
    // Moves the clock first, then lets the game deal with what has become due.
    void pass(TimeSpan time) {
        device_clock::pass(time);
        settle();
    }
    using LaunchedGame::uiFrame, LaunchedGame::http;
};

/// A room that is being built, and the messages about it.
class NotificationsTest : public testing::Test {
protected:
    NotificationsTest() {
        // With the clock standing still, due times come out as exact hours.
        device_clock::holdAt(DateTime::onDay(2026, 3, 1));
        relaunch();
    }
    ~NotificationsTest() override {
        // The game ends before its settings go. They belong to the whole process and would
        // otherwise reach the next test.
        play.reset();
        for (const char* name : {"WHISKERFIELD_PUSH_URL", "WHISKERFIELD_PUSH_APP_ID", "WHISKERFIELD_PUSH_KEY"})
            unsetenv(name);
    }
    void relaunch() {
        // The old game must be gone before the new one is built; a plain assignment would build
        // the new one first, and both would use the same folder.
        play.reset();
        play = std::make_unique<RemindedGame>(data.path());
    }
    // Looked up at each call, because a relaunch replaces the profile and its rooms.
    static RecordPtr<ProfileDepartmentData> room() { return ProfileManager::Instance()->GetDepartmentData(0, 0); }
    static void remind(int hours) {
        GameNotifications::Remind(room(), &ProfileDepartmentData::UpgradePushNotificationId,
                                  PushNotificationIdentifier::RoomUpgradeEnded, hours * 3600, {"Ward"});
    }
    static void forget() { GameNotifications::Forget(room(), &ProfileDepartmentData::UpgradePushNotificationId); }
    /// When the waiting messages are due, in hours from the beginning.
    static std::vector<double> waiting() {
        // Delivered messages are left out. The rest keep the order of the service's list, not that
        // of their due times.
        std::vector<double> due;
        for (const auto& notice : PushService::get().notices())
            if (!notice.isDelivered) due.push_back((notice.due - DateTime::onDay(2026, 3, 1)).totalHours());
        return due;
    }

    // Declared before the game, so that the folder is removed after it.
    const TemporaryFolder data;
    std::unique_ptr<RemindedGame> play;
};

TEST_F(NotificationsTest, MessagesGoWithTheirReason) {
    ProfileManager::Instance()->CreateNewDepartmentEntry(0, 0, DepartmentType::WARD);
    remind(5);
    // Nothing has settled yet, so the first message is taken back while it is still being booked.
    // Only that for 7 hours may remain.
    forget();
    remind(7);
    play->settle();
    EXPECT_THAT(waiting(), ElementsAre(7));
    ProfileManager::Instance()->SaveProfile();

    // It stays over a restart, and can be taken back after it.
    relaunch();
    // The id was saved with the room, so reminding again after the restart does not lead to a
    // second message.
    remind(7);
    play->settle();
    EXPECT_THAT(waiting(), ElementsAre(7));
    // While the service refuses, the message stays. Later it is cancelled within a few frames
    // without another call of forget.
    PushService::refuses = true;
    forget();
    play->settle();
    EXPECT_THAT(waiting(), ElementsAre(7));
    PushService::refuses = false;
    for (int i = 0; i < 11; ++i) play->uiFrame(1);
    EXPECT_THAT(waiting(), IsEmpty());

    // The game ends before it could save that there is a message.
    ProfileManager::Instance()->SaveProfile();
    // The profile on disk knows nothing of this message. The next start finds it waiting without a
    // reason and takes it back.
    remind(9);
    play->settle();
    EXPECT_THAT(waiting(), ElementsAre(9));
    relaunch();
    EXPECT_THAT(waiting(), IsEmpty());
}

TEST_F(NotificationsTest, OnAFullDiskTheyStillGoWithTheirReason) {
    ProfileManager::Instance()->CreateNewDepartmentEntry(0, 0, DepartmentType::WARD);
    // From here to the end of the test nothing can be written, so the id is known in memory alone,
    // which has to be enough to cancel.
    const FullDisk full;
    remind(5);
    play->settle();
    EXPECT_THAT(waiting(), ElementsAre(5));
    forget();
    play->settle();
    EXPECT_THAT(waiting(), IsEmpty());
}

TEST_F(NotificationsTest, TheServiceIsAskedToCancelWithAKeyThatNoLogShows) {
    OneAnswerServer service("HTTP/1.1 401 Unauthorized\r\nContent-Length: 0\r\n\r\n");
    setenv("WHISKERFIELD_PUSH_URL", service.address().c_str(), 1);
    setenv("WHISKERFIELD_PUSH_APP_ID", "our app&more", 1);
    setenv("WHISKERFIELD_PUSH_KEY", "c2VjcmV0", 1);
    // The variables are set before the game starts, so that it starts with them.
    relaunch();
    std::string id;
    GameNotifications::Push(PushNotificationIdentifier::RoomUpgradeEnded, std::string("Ward"), 5 * 3600,
                            [&](const std::string& given) { id = given; });
    play->settle();
    const auto isCancelled = [&] {
        // Empty until one of the two callbacks has run. They write to this local variable, so the
        // loop must not end before that.
        std::optional<bool> answer;
        PushNotificationHandler::Instance()->CancelNotification(
            id, [&](const auto&) { answer = true; }, [&](const auto&) { answer = false; });
        // The server answers in its own time; that of the game stands still meanwhile.
        while (!answer) {
            play->http.update();
            play->uiFrame(0);
        }
        return *answer;
    };

    // A refusal by the server leaves the message waiting here, too. Only its consent removes it.
    EXPECT_FALSE(isCancelled());
    EXPECT_THAT(waiting(), ElementsAre(5));
    service.setAnswer("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
    EXPECT_TRUE(isCancelled());
    EXPECT_THAT(waiting(), IsEmpty());
    // The space and the & in the app's id are escaped, or the & would begin another parameter. The
    // key travels in the header and nowhere in the log.
    EXPECT_THAT(service.lastRequest(),
                testing::AllOf(testing::StartsWith("DELETE /api/v1/notifications/" + id + "?app_id=our%20app%26more "),
                               testing::HasSubstr("\r\nAuthorization: Basic c2VjcmV0\r\n")));
    EXPECT_FALSE(log::contains("c2VjcmV0"));
}

TEST_F(NotificationsTest, TheyComeInTimeAndNotTooMany) {
    std::vector<std::string> came;
    PushNotificationHandler::Instance()->OnNotificationReceived.add(
        [&](const PushService::Notice& notice) { came.push_back(notice.message); });
    const auto push = [&](double hours) {
        GameNotifications::Push(PushNotificationIdentifier::RoomConstructionEnded, std::string("Ward"),
                                static_cast<int>(hours * 3600), {});
        play->settle();
    };
    push(0.01);  // too soon to be told
    // Those at 0.5 and 0.75 hours are the two that fit into one hour; the one at 3 hours lies
    // outside. The one at 0.01 hours, 36 seconds, is dropped before that.
    push(0.5);
    push(3);
    push(0.75);
    push(0.9);  // the third within an hour
    EXPECT_THAT(waiting(), ElementsAre(0.5, 3, 0.75));
    play->pass(TimeSpan::fromHours(0.6));
    EXPECT_THAT(came, ElementsAre("Ward: the builders are done, and the paint is dry. Come and see!"));
    // A player's ban stops new messages, but those already waiting stay.
    PushService::isForbidden = true;
    push(9);
    EXPECT_THAT(waiting(), ElementsAre(3, 0.75));
}

TEST_F(NotificationsTest, AGameOnAFullDiskCanBeMinimised) {
    const FullDisk disk;
    // Going into the background must not fail when nothing can be saved.
    EXPECT_NO_THROW(Application::get().setPaused(true));
}

TEST_F(NotificationsTest, GiftsStayDueUntilTheyAreBooked) {
    const auto gems = [] { return inBooks("HardCurrency"); };
    const int before = gems();
    // The payment fails, so the gift stays due. The restart pays it without being asked, and a
    // further payOut finds nothing left to pay.
    PublisherServer::mood = ServerMood::Refuses;
    PushRewards::keep({"HardCurrency", GameData::Currencies()->get(CurrencyTypes::HardCurrency)->Data.id, 5});
    PushRewards::payOut();
    play->settle();
    EXPECT_EQ(gems(), before);
    PublisherServer::mood = ServerMood::Answers;
    relaunch();
    EXPECT_EQ(gems(), before + 5);
    PushRewards::payOut();
    play->settle();
    EXPECT_EQ(gems(), before + 5);

    // They may come while the player is busy, and the game may end before the hospital opens again.
    for (const int amount : {2, 3})
        platform::Publisher::get().send(
            "OnResponseReceived",
            fmt::format(
                R"({{"type": "notificationReward", "data": {{"eventData": {{"currencyId": {}, "reward": {}}}}}}})",
                GameData::Currencies()->get(CurrencyTypes::HardCurrency)->Data.id, amount));
    play->settle();
    relaunch();
    EXPECT_EQ(gems(), before + 10);
}

}  // namespace
