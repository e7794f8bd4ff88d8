/*
 * Runs the game's first scene until it hands over to SceneLoader, and checks what can hold it up:
 * a silent or slow server, the privacy policy and Android permissions. The fixture starts with the
 * policy accepted, launch loads the scene, and pass moves time on frame by frame while noting when
 * user data was requested. PublisherServer's mood and delay are set before the step they should
 * affect. The last test checks the choice of policy language by itself.
 */
#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/net/http.h"
#include "engine/storage/key_value_store.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/toggle.h"
#include "game/backend/sdk/privacy_policy_helper.h"
#include "game/backend/sdk/tarvo.h"
#include "game/backend/sdk/tarvo_events_listener.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "platform/android_version.h"
#include "platform/publisher/publisher.h"
#include "platform/publisher_server.h"
#include "tests/engine/ui/ui_fixture.h"
#include "tests/temporary_folder.h"

#include <gmock/gmock.h>

using namespace game;
using platform::Publisher;
using platform::PublisherServer;
using platform::ServerMood;
using testing::DoubleNear;
using testing::ElementsAre;

namespace {

/// The game's first scene, up to the next one.
class StartUpTest : public UiTest {
protected:
    StartUpTest() {
        events.setEnabled(false);
        write("scenes/SceneLoader.json", R"({"objects": []})");
        store.setInteger(PrivacyPolicyHelper::acceptedKey, 1);
        log::clear();
    }

    void launch() {
        world.loadScene("TarvoSDKInitializer");
        pass(0.1);
    }
    // Time passes in whole frames, so it may run slightly over. The log is read and emptied after
    // each frame, so a request is counted once and stamped with the time of its frame.
    void pass(double time) {
        for (double end = clock.realTime() + time; clock.realTime() < end;) {
            uiFrame();
            for (const auto& line : log::recent())
                if (line.text.ends_with("requestUserData")) requests.push_back(clock.realTime());
            log::clear();
        }
    }
    bool isStarted() const { return world.activeScene().name == "SceneLoader"; }
    // The privacy screen must be open and the path must exist, as both are dereferenced.
    SceneObject& screen(std::string_view path) { return *world.find<PrivacyPolicyHelper>()->object().find(path); }
    void press(std::string_view path) {
        screen(path).require<Button>().onPointerClick(0);
        pass(0.1);
    }
    std::string lastTracked() const {
        const auto& all = Publisher::get().trackedEvents();
        return all.empty() ? "" : all.back().parameters;
    }

    const TemporaryFolder data;
    KeyValueStore store{":memory:"};
    Application application{"1.0", data.path()};
    Http http;
    Localisation texts{contentFolder() / "texts"};
    std::vector<double> requests;
};

TEST_F(StartUpTest, AsksFourTimesAndThenThePlayer) {
    PublisherServer::mood = ServerMood::Silent;
    launch();
    const double start = clock.realTime();
    pass(30);
    // Times become relative to the launch, so that the gaps of about five seconds can be read off.
    // A later request is noted in clock time again, which is why only the count is checked below.
    for (double& each : requests) each -= start;
    EXPECT_THAT(requests,
                ElementsAre(DoubleNear(0, 0.2), DoubleNear(5, 0.2), DoubleNear(10.2, 0.2), DoubleNear(15.4, 0.3)));
    const auto message = PopUpManager::Instance()->CurrentPopUpController();
    ASSERT_TRUE(message);
    // Accepting tries just once more, so after ten silent seconds there are five requests and the
    // pop-up is still there.
    message->OnAcceptButton();
    pass(10);
    EXPECT_EQ(requests.size(), 5);
    EXPECT_TRUE(message);

    PublisherServer::mood = ServerMood::Answers;
    message->OnAcceptButton();
    pass(1);
    EXPECT_FALSE(message);
    EXPECT_TRUE(isStarted());
}

TEST_F(StartUpTest, ASlowAnswerIsEnough) {
    PublisherServer::seconds = 3;
    launch();
    // With launch's 0.1 seconds this makes 2.6, short of the 3 the answer takes. The next second
    // passes it, still before a second request would be due at 5.
    pass(2.5);
    EXPECT_FALSE(isStarted());
    pass(1);
    EXPECT_TRUE(isStarted());
    EXPECT_EQ(requests.size(), 1);
}

TEST_F(StartUpTest, ANewPlayerAgreesFirst) {
    // Takes back the acceptance that the fixture stored, so that the scene stops at the policy.
    store.erase(PrivacyPolicyHelper::acceptedKey);
    launch();
    pass(1);
    press("Main/Buttons/Choices");
    EXPECT_TRUE(screen("Settings/Content/Switch").require<Toggle>().isOn());
    screen("Settings/Ads/Switch").require<Toggle>().setIsOn(false);
    press("Settings/Buttons/Save");
    // Saving the choices is not yet agreeing: the value stays at -1 and no user data is requested
    // until Accept is pressed.
    EXPECT_EQ(Tarvo::Instance()->GetPrivValue(), -1);
    EXPECT_TRUE(requests.empty());
    press("Main/Buttons/Accept");
    pass(0.5);
    EXPECT_TRUE(isStarted());
    // The value is 1 with contents alone, and 3 at the end of the test, when ads are allowed too.
    EXPECT_EQ(Tarvo::Instance()->GetPrivValue(), 1);
    EXPECT_EQ(lastTracked(), R"({"personalizedAds":false,"personalizedContents":true,"location":"StartScreen",)"
                             R"("acceptGDPR":true})");

    // Later on, only a change is worth a word.
    const std::size_t tracked = Publisher::get().trackedEvents().size();
    Tarvo::Instance()->ShowPrivacyPolicySettings();
    // Nothing was changed, so the screen closes at once and no event is tracked. After a real
    // change an Info page follows, which has to be confirmed.
    press("Settings/Buttons/Save");
    EXPECT_FALSE(world.find<PrivacyPolicyHelper>());
    EXPECT_EQ(Publisher::get().trackedEvents().size(), tracked);
    Tarvo::Instance()->ShowPrivacyPolicySettings();
    EXPECT_FALSE(screen("Settings/Ads/Switch").require<Toggle>().isOn());
    screen("Settings/Ads/Switch").require<Toggle>().setIsOn(true);
    press("Settings/Buttons/Save");
    EXPECT_THAT(lastTracked(), testing::HasSubstr("GeneralSettingsScreen"));
    press("Info/Ok");
    EXPECT_FALSE(world.find<PrivacyPolicyHelper>());
    EXPECT_EQ(Tarvo::Instance()->GetPrivValue(), 3);
}

TEST_F(StartUpTest, AGiftIsToldOnceUnlessItsClaimFails) {
    launch();
    pass(1);
    const auto listener = TarvoEventsListener::Instance();
    Publisher::get().send("RewardTokenReceived", R"({"token": "t", "reward": []})");
    pass(0.02);
    // Asking also clears the answer, so the second call gives false for the same gift.
    EXPECT_TRUE(listener->ReceivedDeeplinkReward());
    EXPECT_FALSE(listener->ReceivedDeeplinkReward());
    PublisherServer::mood = ServerMood::Fails;
    Publisher::get().send("RewardTokenReceived", R"({"token": "u", "reward": []})");
    pass(0.2);
    EXPECT_FALSE(listener->ReceivedDeeplinkReward());
}

TEST_F(StartUpTest, OldDevicesAskForPermissionsFirst) {
    struct Case {
        std::vector<const char*> answers;
        bool starts, quits;
    };
    const char *granted = R"({"granted": true})", *refused = "{}", *never = R"({"permanentlyDenied": true})";
    launch();
    platform::androidApiLevel = 23;
    // Without answers Init keeps waiting, and with two it finishes. A plain refusal of the second
    // permission is accepted, but a permanent one, or a refusal of the first, makes the
    // application quit.
    for (const auto& [answers, starts, quits] : std::vector<Case>{
             {{}, false, false},
             {{granted, refused}, true, false},
             {{granted, never}, true, true},
             {{refused, granted}, true, true},
         }) {
        // A new application for each case, so that quitting in one does not show in the next.
        Application fresh{"1.0", data.path()};
        auto& listener = world.activeScene().addObject("Listener").add<TarvoEventsListener>();
        // Init has to be running before the answers are fired, since it is what waits for them.
        const RoutineHandle init = listener.start(listener.Init());
        for (const char* answer : answers) Tarvo::Instance()->fire("PermissionResponse", answer);
        uiFrame();
        EXPECT_EQ(!init.isRunning(), starts);
        EXPECT_EQ(fresh.isQuitting(), quits);
        listener.object().destroy();
        uiFrame();
    }
}

TEST(PrivacyPolicyTexts, ComeInTheDevicesLanguageOrInEnglish) {
    PrivacyPolicyConfiguration texts;
    for (const char* locale : {"de", "en", "in", "zh"}) texts.privacyPolicies.emplace_back().locale = locale;
    // A region is dropped for de_AT, which finds de, but zh_CN does not fall back to zh and gets
    // English. Indonesian is listed under its older code in, so id_ID has to be translated to it.
    for (const auto& [device, expected] : std::vector<std::pair<const char*, const char*>>{
             {"de_AT", "de"}, {"fr", "en"}, {"id_ID", "in"}, {"zh", "zh"}, {"zh_CN", "en"}, {"", "en"}})
        EXPECT_EQ(texts.policyFor(device).locale, expected) << device;
    // With no policies at all, not even English, the texts are empty and the lookup still returns.
    EXPECT_EQ(PrivacyPolicyConfiguration().policyFor("en").main.accept, "");
}

}  // namespace
