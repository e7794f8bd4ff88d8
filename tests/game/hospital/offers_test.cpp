/*
 * Checks when the hospital shows its splash screens, daily bonus, offers and videos, and what a
 * press on them leaves in the profile. A test sets the level or the clock first, returns to the
 * hospital, lets frames of 0.1 seconds run, and looks for the awaited screen by name in the loaded
 * scenes. Network, clock and profile are shared by the game and the test, which changes them
 * between two presses to provoke a case.
 */
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/bridge/splash_screen.h"
#include "game/backend/sdk/tarvo.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/hospital/screen/offers/billboard_ui_config.h"
#include "game/hospital/screen/offers/vending_machine_ui_config.h"
#include "game/startup/initialization_manager.h"
#include "platform/publisher_server.h"
#include "tests/game/hospital/open_hospital.h"

using namespace game;
using engine::Json;
using engine::NetworkReachability;
using engine::TimeSpan;
using platform::PublisherServer;

namespace {

// Stands before OpenHospital among the bases of the tests, so the patch is in place when that
// constructor launches the game.
struct PublisherWithScreens : PlayerFolder {
    explicit PublisherWithScreens(const Json& splashScreens) {
        PublisherServer::configurationPatch = {{"startupSplashScreens", splashScreens}};
    }
};

struct HospitalOffersTest : PublisherWithScreens, OpenHospital {
    explicit HospitalOffersTest(const Json& splashScreens = Json::array())
        : PublisherWithScreens(splashScreens), OpenHospital(data.path()) {}

    /// Long enough for what is for sale.
    void idle() {
        for (int i = 0; i < 60; ++i) uiFrame(0.1);
    }
    /// Comes back to the hospital at another level.
    void returnAtLevel(int level) {
        profile().PlayerRankAndLevel->Level = level;
        reopen();
        idle();
    }
    // Goes through the loaded scenes and returns the first match, a root before what lies below
    // it, or null. Inactive objects are found too: a closed screen gives null, while a hidden
    // button is there with isActive false. The scene owns the object, so look it up again after
    // frames that may close it.
    static engine::SceneObject* find(const std::string& name) {
        for (const auto& scene : engine::World::get().scenes())
            for (const auto& object : scene->objects()) {
                if (object->name == name) return object.get();
                if (engine::SceneObject* below = object->findDescendant(name)) return below;
            }
        return nullptr;
    }
    // Runs no frame, so the caller decides how much time the answer gets. The screen must be open,
    // as a null from find isn't caught.
    static void touch(const std::string& screen, const std::string& button) {
        find(screen)->findDescendant(button)->require<engine::Button>().onPointerClick(0);
    }
    void press(const std::string& screen, const std::string& button) {
        touch(screen, button);
        idle();
    }
    void watchVideo() {
        PopUpManager::Instance()->CurrentPopUpController()->OnAcceptButton();
        for (int i = 0; i < 60; ++i) uiFrame(0.1);
    }
};

struct AbsentSplashScreensTest : HospitalOffersTest {
    AbsentSplashScreensTest() : HospitalOffersTest({"A", "B", "C"}) {}
};

TEST_F(AbsentSplashScreensTest, AreAskedForOnceAround) {
    returnAtLevel(3);
    // Starting at 0, the names 0, 1 and 2 and then 0 again are asked for, which leaves 1 as the
    // next.
    EXPECT_EQ(profile().NextStartupSplashScreen, 1) << "each of them, and the first again";
    returnAtLevel(3);
    EXPECT_EQ(profile().NextStartupSplashScreen, 1) << "no more in this run";
}

struct SplashScreensTest : HospitalOffersTest {
    SplashScreensTest() : HospitalOffersTest({"A", "B", "News"}) {}
};

TEST_F(SplashScreensTest, TakeTurnsFromALevelOn) {
    // Lies beyond the three names. News, at index 2, is still reached, and the next index wraps
    // round to 0.
    profile().NextStartupSplashScreen = 7;
    returnAtLevel(2);
    EXPECT_FALSE(find("SplashScreen"));
    returnAtLevel(3);
    ASSERT_TRUE(find("SplashScreen"));
    EXPECT_EQ(profile().NextStartupSplashScreen, 0);
    press("SplashScreen", "Close");
    EXPECT_FALSE(find("SplashScreen"));
    returnAtLevel(3);
    EXPECT_FALSE(find("SplashScreen")) << "these are no news any more";
}

TEST_F(SplashScreensTest, WaitUntilNothingElseIsOpen) {
    // Points at News, so it could open at once; the daily bonus, due after a day, holds it back
    // until it is collected.
    profile().NextStartupSplashScreen = 2;
    engine::device_clock::pass(TimeSpan::fromDays(1));
    returnAtLevel(3);
    EXPECT_FALSE(find("SplashScreen"));
    press("DailyBonus", "Collect");
    rest();
    EXPECT_TRUE(find("SplashScreen"));
}

TEST_F(HospitalOffersTest, TheDailyBonusComesBeforeTheWelcomeOffer) {
    engine::device_clock::pass(TimeSpan::fromDays(1));
    returnAtLevel(8);
    ASSERT_TRUE(find("DailyBonus"));
    EXPECT_FALSE(InputManager::Instance()->IsInputActive()) << "the hospital stands still behind it";
    EXPECT_FALSE(find("WelcomeOffer"));
    press("DailyBonus", "Close");
    EXPECT_TRUE(find("WelcomeOffer"));
    EXPECT_FALSE(find("DailyBonus")) << "the answer that it still waits opens nothing";
    EXPECT_TRUE(find("Bonus")->isActive()) << "there is a button for it";
    SceneTransitionManager::Instance()->CloseCurrentAdditiveScene();
    rest();
    EXPECT_TRUE(InputManager::Instance()->IsInputActive());
    press("Hud", "Bonus");
    // A single frame after the touch shows that the screen closes at once; press would idle for
    // six seconds and hide a delay.
    touch("DailyBonus", "Collect");
    uiFrame();
    EXPECT_FALSE(find("DailyBonus"));
    rest();
    EXPECT_FALSE(find("Bonus")->isActive());
    EXPECT_FALSE(find("WelcomeOffer")) << "once is enough";
}

TEST_F(HospitalOffersTest, TheDailyBonusClosesAlsoAfterOtherNews) {
    engine::device_clock::pass(TimeSpan::fromDays(1));
    returnAtLevel(2);
    // Announces that a splash screen has closed while the bonus is open; the bonus must still
    // react to its own Close button.
    SplashScreen::OnClosed.raise();
    press("DailyBonus", "Close");
    rest();
    EXPECT_FALSE(find("DailyBonus"));
}

TEST_F(HospitalOffersTest, ABonusThatCantBeFetchedIsStillThere) {
    engine::device_clock::pass(TimeSpan::fromDays(1));
    returnAtLevel(2);
    // Collecting fails from here until the network is back, so the bonus must stay due and be
    // fetched later through the button of the Hud.
    engine::Http::get().reachability = NetworkReachability::NotReachable;
    press("DailyBonus", "Collect");
    EXPECT_TRUE(find("BasePopUp")) << "the player hears of it";
    engine::Http::get().reachability = NetworkReachability::Reachable;
    PopUpManager::Instance()->CurrentPopUpController()->OnAcceptButton();
    rest();
    press("Hud", "Bonus");
    press("DailyBonus", "Collect");
    EXPECT_FALSE(find("Bonus")->isActive());
}

TEST_F(HospitalOffersTest, NothingIsBoughtByWhoStillTapsWhenOffersCome) {
    // The corner of the screen at first, later the pixel of the Buy button. The lambda below holds
    // a reference, so the same tap then hits the goods.
    glm::vec2 price{0};
    const auto tap = [&] {
        input.touchBegins(0, price);
        uiFrame();
        input.touchEnds(0, price);
        uiFrame();
    };
    // With nothing to pay with, a tap on Buy that counts leads to the store, which tells it from
    // one that is ignored.
    GameData::Currencies()->get(CurrencyTypes::HardCurrency)->ForceBalance(0, "Test", "Test");
    profile().PlayerRankAndLevel->Level = 8;
    reopen();
    for (int i = 0; i < 5; ++i) {
        // Each round waits 0.6 seconds and taps. Five rounds last three seconds, but a tap starts
        // the wait for a quiet moment again, so no offer comes.
        for (int pause = 0; pause < 6; ++pause) uiFrame(0.1);
        tap();
        EXPECT_FALSE(find("WelcomeOffer"));
    }
    for (int i = 0; i < 100 && !find("WelcomeOffer"); ++i) uiFrame(0.1);
    for (int i = 0; i < 5; ++i) uiFrame(0.1);
    engine::SceneObject& stall = *find("WelcomeOffer");
    auto& canvas = stall.require<engine::Canvas>();
    canvas.refresh();
    price = *canvas.pixelOf(stall.findDescendant("Goods")->findDescendant("Buy")->position());
    const auto top = [] { return SceneTransitionManager::Instance()->GetLastSceneIndexOnScreen(); };
    // The offer is about half a second old, and the tap is ignored. After two seconds of rest and
    // 2.5 more, the same tap is taken.
    tap();
    rest();
    EXPECT_EQ(top(), SceneIndexEnum::WelcomeOffer);
    for (int i = 0; i < 25; ++i) uiFrame(0.1);
    tap();
    rest();
    EXPECT_EQ(top(), SceneIndexEnum::StoreScene) << "the player can't pay the price";
}

TEST_F(HospitalOffersTest, TheWelcomeOfferFollowsTheBonus) {
    engine::device_clock::pass(TimeSpan::fromDays(1));
    returnAtLevel(8);
    EXPECT_FALSE(find("WelcomeOffer"));
    press("DailyBonus", "Collect");
    rest();
    EXPECT_TRUE(find("WelcomeOffer"));
}

TEST_F(HospitalOffersTest, TheBasketIsSoldOnce) {
    returnAtLevel(8);
    EXPECT_TRUE(find("SpecialOffer")->isActive());
    const std::string basket = "whiskerfield.pack.starter";
    profile().increaseIapPurchasedAmount(basket);
    returnAtLevel(8);
    EXPECT_FALSE(find("SpecialOffer")->isActive());
    SceneTransitionManager::Instance()->CloseAllAditiveScenes();
    rest();
    Tarvo::Instance()->OnIAPRequestPurchase.raise(basket);
    EXPECT_TRUE(PopUpManager::Instance()->IsLoading()) << "a late request is refused";
}

TEST_F(HospitalOffersTest, ThePresentOfTheBillboardWaitsForThePlayer) {
    returnAtLevel(9);
    const auto flow = SceneTransitionManager::Instance();
    flow->CloseAllAditiveScenes();
    rest();
    BillboardUiConfig::Instance()->OnBillboardClick();
    rest();
    // Another scene is opened before the video is accepted, so the present has to wait until that
    // one is closed.
    flow->AddSceneAsync(std::make_shared<SceneModel>(SceneIndexEnum::StaffCollectionScene));
    watchVideo();
    EXPECT_EQ(profile().BillboardVideoAdsCurrentWatchedAmount, 1);
    EXPECT_EQ(flow->GetLastSceneIndexOnScreen(), SceneIndexEnum::StaffCollectionScene);
    flow->CloseCurrentAdditiveScene();
    rest();
    EXPECT_EQ(flow->GetLastSceneIndexOnScreen(), SceneIndexEnum::GachaScene);
}

TEST_F(HospitalOffersTest, AVideoFeedsTheStaff) {
    returnAtLevel(6);
    EXPECT_FALSE(find("VendingMachine")->find("Display")->isActive());
    returnAtLevel(7);
    const auto boosts = GameBoostsManager::Instance();
    const auto open = [&] {
        VendingMachineUiConfig::Instance()->OnVendingMachineClick();
        rest();
    };
    open();
    watchVideo();
    EXPECT_TRUE(boosts->IsBoostActive("BRK01"));
    EXPECT_EQ(profile().BreakRoomAdsCurrentWatchedAmount, 1);

    // A lost connection keeps the player waiting for some seconds only, and the snacks come in the end.
    boosts->EndGameBoost("BRK01");
    // Both traces of the first video are wiped, so the 1 at the end can come only from the second.
    profile().BreakRoomAdsCurrentWatchedAmount = 0;
    for (int i = 0; i < 20; ++i) uiFrame(0.1);
    open();
    PopUpManager::Instance()->CurrentPopUpController()->OnAcceptButton();
    rest();
    // The video was accepted two seconds ago. Seven seconds after the loss the overlay still
    // shows, after seventeen it is gone without a boost, and five seconds after the connection is
    // back the boost is there.
    engine::Http::get().reachability = NetworkReachability::NotReachable;
    for (int i = 0; i < 70; ++i) uiFrame(0.1);
    EXPECT_TRUE(InitializationManager::Instance()->IsServerLoadingOverlayShowing());
    for (int i = 0; i < 100; ++i) uiFrame(0.1);
    EXPECT_FALSE(InitializationManager::Instance()->IsServerLoadingOverlayShowing());
    EXPECT_FALSE(boosts->IsBoostActive("BRK01"));
    engine::Http::get().reachability = NetworkReachability::Reachable;
    for (int i = 0; i < 50; ++i) uiFrame(0.1);
    EXPECT_TRUE(boosts->IsBoostActive("BRK01"));
    EXPECT_EQ(profile().BreakRoomAdsCurrentWatchedAmount, 1);
}

}  // namespace
