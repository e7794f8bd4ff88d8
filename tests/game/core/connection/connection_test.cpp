/*
 * Checks how the game's clock and its messages follow the connection to the server.
 * WebRequestManager runs a connection test as a routine, and its outcome sets the offline state
 * and, on an answer, the time of TimeManager. Tests choose the server's mood or switch the network
 * off, then let frames pass. The device's clock is held and moves only when told, apart from the
 * frame time that drives the game's own clock.
 */
#include "game/backend/sdk/tarvo_sdk_initializer.h"
#include "game/backend/web_request_manager.h"
#include "game/core/connection/time_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/core/version_number.h"
#include "game/startup/initialization_manager.h"
#include "game/ui/internet_not_detected_pop_up_controller.h"
#include "tests/game/core/connection/online_fixture.h"

using namespace game;
using platform::PublisherServer;
using platform::ServerMood;

namespace {

class ConnectionTest : public OnlineTest {
protected:
    // With the device's clock held, the server's answer is exactly noon until a test moves it.
    ConnectionTest() { device_clock::holdAt(noon); }

    RoutineHandle test() { return server->start(server->connectionTest()); }
    void setNetwork(bool on) {
        http.reachability = on ? NetworkReachability::Reachable : NetworkReachability::NotReachable;
    }
    double sinceNoon() const { return (clockOfGame->CurrentTime() - noon).totalSeconds(); }

    const DateTime noon = DateTime::onDay(2030, 1, 1) + TimeSpan::fromHours(12);
    const Ref<WebRequestManager> server = WebRequestManager::Instance();
    const Ref<TimeManager> clockOfGame = TimeManager::Instance();
};

TEST_F(ConnectionTest, ATestThatGivesUpDoesNotAnswerForAnother) {
    PublisherServer::mood = ServerMood::Silent;
    const RoutineHandle first = test();
    pass(3);
    const RoutineHandle second = test();
    // The first test has now waited 4.5 seconds and given up; the second has waited 1.5 and must
    // not be ended along with it.
    pass(1.5);
    EXPECT_FALSE(first.isRunning());
    EXPECT_TRUE(second.isRunning());
    pass(3);
    EXPECT_FALSE(second.isRunning());
    EXPECT_TRUE(server->ServerIsOffline());
    // Without an answer the clock keeps its empty value and takes nothing from the device.
    EXPECT_EQ(clockOfGame->CurrentTime(), DateTime());

    PublisherServer::mood = ServerMood::Answers;
    test();
    pass(0.5);
    EXPECT_FALSE(server->ServerIsOffline());
    EXPECT_EQ(clockOfGame->CurrentTime(), noon);

    PublisherServer::mood = ServerMood::Fails;
    test();
    pass(0.5);
    EXPECT_TRUE(server->ServerIsOffline());
}

TEST_F(ConnectionTest, TheClockStandsStillUntilTheServerIsBack) {
    test();
    pass(0.5);
    clockOfGame->startUpdate();
    pass(600);
    EXPECT_NEAR(sinceNoon(), 600, 0.2);
    const double held = sinceNoon();
    pass(5);  // an ask is due, and forbidden
    // Exactly equal: the clock has stopped rather than slowed down, and without leave to ask there
    // is no message either.
    EXPECT_EQ(sinceNoon(), held);
    EXPECT_EQ(popUp(), "");

    setNetwork(false);
    clockOfGame->CanCheckConnection = true;
    pass(5);
    EXPECT_EQ(popUp(), "BaseSmallPopUpNotClose");
    // The message comes back when it goes with a scene.
    write("scenes/Next.json", R"({"objects": []})");
    // Loading a scene takes the pop-up away; while the network is off it has to return by itself.
    world.loadScene("Next");
    pass(0.3);
    EXPECT_EQ(popUp(), "");
    pass(1);
    EXPECT_EQ(popUp(), "BaseSmallPopUpNotClose");
    EXPECT_EQ(sinceNoon(), held);

    setNetwork(true);
    device_clock::pass(TimeSpan::fromHours(1));
    PopUpManager::Instance()->CurrentPopUpController()->OnAcceptButton();
    pass(1);
    EXPECT_EQ(popUp(), "");
    // The answer replaces the held time. Of the device's hour nothing is added to the 600 seconds
    // counted before, so this is about 3600 and not 4200.
    EXPECT_NEAR(sinceNoon(), 3600, 1);
}

TEST_F(ConnectionTest, TheClockLosesNothingOfAHalt) {
    test();
    pass(0.5);
    clockOfGame->startUpdate();
    const double before = sinceNoon();
    clock.halt(20);
    pass(1);
    // A halt of 20 seconds and one second of frames give 21; a long gap isn't cut short.
    EXPECT_NEAR(sinceNoon() - before, 21, 0.01);
}

TEST_F(ConnectionTest, TheOfflinePopUpTriesAgainByItself) {
    setNetwork(false);
    int reconnections = 0;
    const auto model = std::make_shared<InternetNotConnectedPopUpModel>();
    model->onReconnectAction = [&] { ++reconnections; };
    model->onDeclineAction = [] {};
    PopUpManager::Instance()->ShowPopUp(model);
    pass(1);
    PopUpManager::Instance()->CurrentPopUpController()->OnAcceptButton();
    pass(1);
    EXPECT_EQ(popUp(), "InternetNotDetectedPopUp");
    setNetwork(true);
    // The retry goes by the device's clock, which frames don't move: at 9 seconds nothing happens,
    // at 10 it reconnects and closes the pop-up.
    device_clock::pass(TimeSpan::fromSeconds(9));
    pass(1);
    EXPECT_EQ(reconnections, 0);
    device_clock::pass(TimeSpan::fromSeconds(1));
    pass(1);
    EXPECT_EQ(reconnections, 1);
    EXPECT_EQ(popUp(), "");
}

TEST_F(ConnectionTest, TheGameMayCloseWhileTheServerIsAsked) {
    const auto initialization = InitializationManager::Instance();
    // Each call gives a hold of its own, and the overlay stays until the last one is let go.
    Hold first = initialization->ShowServerLoadingOverlay(), second = initialization->ShowServerLoadingOverlay();
    first = {};
    EXPECT_TRUE(initialization->IsServerLoadingOverlayShowing());
    // Destroys the owner of the overlay while a hold is still out; letting go of it afterwards
    // must still work.
    TarvoSDKInitializer::Instance()->object().destroy();
    pass(0.1);
    second = {};
    EXPECT_FALSE(initialization->IsServerLoadingOverlayShowing());
}

TEST(VersionNumber, PartsThatAreMissingAreLower) {
    const auto version = [](const char* text) { return VersionNumber::parse(text); };
    // A part that is missing is lower than one that is 0, and parts compare as numbers, so 10
    // comes after 9.
    EXPECT_GT(*version("1.2.0"), *version("1.2"));
    EXPECT_EQ(*version("1.2"), *version("1.2"));
    EXPECT_GT(*version("1.10"), *version("1.9.9.9"));
    // Two to four parts are allowed, each of digits alone: signs, blanks, letters and empty parts
    // give no version.
    for (const char* text : {"", "1", "1.", ".1", "1..2", "1.-2", "1.2.3.4.5", "1.x", "1.2 "})
        EXPECT_FALSE(version(text)) << text;
}

}  // namespace
