/*
 * Checks the hospital's main screen: pop-ups, the bars with their buttons, edit mode, the choice
 * of a place for a new room, and the camera that shows the house. The tests change the profile or
 * balances directly, act through controllers, buttons or touches, and run frames where the outcome
 * needs them. Much of it is about what lies on top: pop-ups, pages and modes cover the hospital
 * and have to give way in the right order. Edit mode and the choice of a place exclude each other.
 */
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/place.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "game/backend/bridge/free_screen.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/input/input_camera.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/screen/hospital_info_logic.h"
#include "game/hospital/screen/hospital_name_pop_up_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/missions/care/rush_passive_mission_pop_up_controller.h"
#include "game/missions/films/video_scene_model.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/records/profile_mission_data.h"
#include "game/store/purchases/purchase_reward_pop_up_controller.h"
#include "game/store/store_controller.h"
#include "game/store/store_room_offers.h"
#include "game/surgery/brief/surgery_menu_logic.h"
#include "game/ui/highlight_manager.h"
#include "game/ui/models/rank_pop_up_model.h"
#include "game/ui/models/store_scene_model.h"
#include "platform/publisher_server.h"
#include "tests/game/hospital/open_hospital.h"

#include <map>

using namespace game;

namespace {

struct HospitalScreenTest : PlayerFolder, OpenHospital {
    HospitalScreenTest() : OpenHospital(data.path()) {}

    static int gems() { return GameData::Currencies()->get(CurrencyTypes::HardCurrency)->FetchNewestBalance(); }
    // Sets the balance rather than adding to it: own(49) after own(50) leaves 49. Frames run
    // afterwards so that the screen can take up the new amount.
    void own(int amount) {
        GameData::Currencies()->get(CurrencyTypes::HardCurrency)->ForceBalance(amount, "Test", "Test");
        settle();
    }
    void back() {
        hospital().OnBackTransition();
        settle();
    }
    // Null means that no pop-up is open, so tests can use the result as a condition; whoever
    // dereferences it needs an open one.
    static Ref<PopUpController> popUp() {
        const auto popUps = PopUpManager::Instance();
        return popUps->IsAnyActivePopUp() ? popUps->CurrentPopUpController() : nullptr;
    }

    /// The pop-up in which the player changes the name, with something written in it.
    HospitalNamePopUpController& write(const std::string& name) {
        hospital().HospitalInfoMenuLogic()->OnHospitalNameChangeButton();
        settle();
        // The cast to a reference throws if another kind of pop-up is in front, so a test can't go
        // on with the wrong one.
        auto& question = dynamic_cast<HospitalNamePopUpController&>(*popUp());
        question.object().find("Card/Content/Name")->require<InputField>().setText(name);
        return question;
    }
    static bool canPress(const PopUpController& question, const std::string& button) {
        const auto* found = question.object().find("Card/Buttons/" + button);
        return found->isActive() && found->component<Button>()->isInteractable();
    }
};

/// Biscuit's surgeon has to leave the operating room first, if she works there.
TEST_F(HospitalScreenTest, MarksPassOverTheWayToStaffWhoAreFreeAlready) {
    const auto firstMark = [] {
        const auto marks = HighlightManager::Instance();
        marks->RequestHighlightSequence("MI011", 1);
        return marks->NextHighlightID();
    };
    profile().MissionStates.remove("MI011");
    EXPECT_EQ(firstMark(), "TOPBAR_EDITMODE") << "she isn't hired";
    profile().AddNewStaff("Surgeon_Morvane", 0, 0, 0);
    EXPECT_EQ(firstMark(), "MISSION_STAFF_SLOT");
    // At work in a room she is no longer free, so the way starts at edit mode again, as it did
    // before she was hired.
    profile().DepartmentsOwned.front()->StaffData.push_back(
        profile().GetStaffProfileDataByType("Surgeon_Morvane")->StaffID);
    EXPECT_EQ(firstMark(), "TOPBAR_EDITMODE");
}

/// The server of these tests has no films.
TEST_F(HospitalScreenTest, ASnippetThatIsMissingLeadsBackAndTheStoryGoesOnOnce) {
    // A list and not a flag: a story that went on twice would leave two entries.
    std::vector<SceneIndexEnum> wentOnIn;
    const auto flow = SceneTransitionManager::Instance();
    const auto film = std::make_shared<VideoSceneModel>();
    film->IsFullEpisodeVideo = false;
    film->episodeSnippetID = "SN_MI017";
    film->VideoToPlay = DataManager::Instance()->GetVideofilenameFromMovieEpisodeSnippetId("SN_MI017");
    // Notes the scene in front at the moment of the call, because the story may go on only once
    // the hospital is back.
    film->OnSnippetFinished = [&] { wentOnIn.push_back(flow->CurrentSceneController()->sceneIndex()); };
    flow->LoadSceneAsync(SceneIndexEnum::VideoScene, film);
    // The limit lets the test fail and not hang if the call doesn't come. The frames after the
    // loop leave time for an unwanted second one.
    for (int i = 0; i < 1000 && wentOnIn.empty(); ++i) uiFrame();
    settle();
    EXPECT_EQ(wentOnIn, std::vector{SceneIndexEnum::HospitalMainView});
}

TEST_F(HospitalScreenTest, APaidNameSurvivesAClosedPopUpAndARefusalChangesNothing) {
    own(100);
    hospital().ShowHospitalInfoMenu();
    // The full stop and the exclamation mark are dropped on the way, so "Villa Wau" is what gets
    // stored.
    auto& first = write("Villa Wau.!");
    EXPECT_TRUE(canPress(first, "Change"));
    first.OnHospitalInfoChangeRequestButton();
    EXPECT_FALSE(canPress(first, "Change")) << "nothing is paid twice";
    // A second request while the first is under way must not cost anything: 100 gems less one
    // price of 50 leave 50.
    first.OnHospitalInfoChangeRequestButton();
    // Closes the pop-up before the test has run a frame since the request; name and payment must
    // still arrive.
    first.OnPassButton();
    settle();
    EXPECT_FALSE(popUp());
    EXPECT_EQ(profile().HospitalName, "Villa Wau");
    EXPECT_EQ(gems(), 50);

    auto& second = write("Villa Miau");
    platform::PublisherServer::mood = platform::ServerMood::Refuses;
    // After the refusal the name and the balance are as they were, and the button works again so
    // that the player can retry.
    second.OnHospitalInfoChangeRequestButton();
    settle();
    EXPECT_EQ(profile().HospitalName, "Villa Wau");
    EXPECT_TRUE(canPress(second, "Change"));
    EXPECT_EQ(gems(), 50);
}

TEST_F(HospitalScreenTest, ANameNeedsLettersAndAChange) {
    // Exactly the price, so a name refused below isn't refused for lack of gems.
    own(50);
    auto& question = write("Villa ");
    const auto accepts = [&](const char* name) {
        question.object().find("Card/Content/Name")->require<InputField>().setText(name);
        return canPress(question, "Change");
    };
    EXPECT_FALSE(accepts("Villa "));
    EXPECT_FALSE(accepts("  "));
    EXPECT_FALSE(accepts("!"));
    EXPECT_TRUE(accepts("  Café_7"));
    question.object().find("Card/Content/Logos/Cat")->require<Toggle>().setIsOn(true);
    EXPECT_EQ(question.GetCurrentLogo(), "Cat");
    question.OnPassButton();
    settle();

    // One gem short of the price: the change is barred and the way to more gems is offered.
    own(49);
    EXPECT_FALSE(canPress(write("Villa"), "Change"));
    EXPECT_TRUE(canPress(*popUp(), "GetMore"));
}

TEST_F(HospitalScreenTest, BothNamesAreAskedForOneAfterTheOther) {
    // The game has ended while the story asked for them.
    profile().PlayerNamePopUpDisplayed = profile().HospitalNamePopUpDisplayed = false;
    profile().HospitalName = profile().HospitalLogo = "";
    // Coming back to the screen asks for what is still missing, the player's name first.
    hospital().OnFocus();
    rest();
    ASSERT_EQ(popUp()->popUpIndex, PopUpSceneIndex::PlayerNamePopUp);
    popUp()->OnAcceptButton();
    rest();
    ASSERT_EQ(popUp()->popUpIndex, PopUpSceneIndex::HospitalNamePopUp);
    // The back key mustn't get rid of this question. Accepting it untouched is enough, since a
    // name and the logo "Paw" are filled in.
    back();
    ASSERT_TRUE(popUp()) << "the hospital needs a name";
    popUp()->OnAcceptButton();
    rest();
    EXPECT_FALSE(popUp());
    EXPECT_FALSE(profile().HospitalName.empty());
    EXPECT_EQ(profile().HospitalLogo, "Paw");
    hospital().OnFocus();
    rest();
    EXPECT_FALSE(popUp());
}

TEST_F(HospitalScreenTest, TheBackKeyLeavesOneThingAtATime) {
    // Four layers are opened from the bottom up: edit mode, the info page, its credits and the
    // name pop-up. The back key takes them off in reverse, one press for each.
    hospital().ToggleEditMode();
    hospital().ShowHospitalInfoMenu();
    const auto page = hospital().HospitalInfoMenuLogic();
    auto* credits = page->object().find("Content/Credits");
    credits->setActive(true);
    page->OnHospitalNameChangeButton();
    settle();

    back();
    EXPECT_FALSE(popUp());
    EXPECT_TRUE(credits->isActive());
    back();
    EXPECT_FALSE(credits->isActive());
    EXPECT_TRUE(page->IsActive());
    back();
    EXPECT_FALSE(page->IsActive());
    EXPECT_TRUE(hospital().IsInEditMode());
    back();
    EXPECT_FALSE(hospital().IsInEditMode());
    EXPECT_FALSE(popUp());
    back();
    EXPECT_TRUE(popUp()) << "asks whether to leave";
}

TEST_F(HospitalScreenTest, EveryButtonLeadsSomewhereAndTheBackKeyBack) {
    using enum HospitalTopBarButtons;
    const auto flow = SceneTransitionManager::Instance();
    // The order matters: pages and modes that belong to the hospital are asked about first, since
    // the name of the last scene alone would not tell them apart.
    const auto where = [&]() -> std::string {
        if (world.find<SurgeryMenuLogic>() && world.find<SurgeryMenuLogic>()->IsActive()) return "practice";
        if (hospital().HospitalInfoMenuLogic()->IsActive()) return "page";
        if (hospital().IsInEditMode()) return "team";
        if (hospital().Limits()->IsInSelectionState()) return "building";
        if (isEveryScreenCovered()) return "publisher";
        return enumName(flow->GetLastSceneIndexOnScreen());
    };
    // The first button of the type is pressed and ends the search; FAIL() is reached only if there
    // is none. It leaves this lambda and not the test, and works here because the lambda returns
    // nothing.
    const auto press = [&](HospitalTopBarButtons type) {
        for (auto* button : hospital().object().componentsBelow<HospitalTopBarButtonLogic>())
            if (button->buttonType == type) {
                button->object().require<Button>().clicked({});
                return rest();
            }
        FAIL() << "there is no button for " << enumName(type);
    };
    const std::map<HospitalTopBarButtons, std::string> ways{{OPERATIONS, "practice"},
                                                            {SOCIAL, "FacebookInviteFriendsPopup"},
                                                            {MISSIONS, "MissionMainScene"},
                                                            {SHOP, "StoreScene"},
                                                            {INFO, "page"},
                                                            {STAFFCOLLECTION, "StaffCollectionScene"},
                                                            {EPISODECOLLECTION, "EpisodeCollectionScene"},
                                                            {EDITMODE, "team"},
                                                            {SPECIALOFFERIAP, "publisher"},
                                                            {RESEARCH, "MedicalResearchScene"},
                                                            {POPUPOFFER, "WelcomeOffer"},
                                                            {SKINS, "SkinScene"},
                                                            {DISASTER, "DisasterMainPanel"},
                                                            {DAILYBONUS, "publisher"}};
    for (const auto& [type, place] : ways) {
        press(type);
        EXPECT_EQ(where(), place) << enumName(type);
        input.pressBack();
        rest();
        // Stops the test here, as the next button would otherwise be pressed from the wrong place.
        ASSERT_EQ(where(), "HospitalMainView") << enumName(type);
    }

    press(NARRATIVE);
    EXPECT_EQ(where(), "HospitalMainView") << "the story has nothing to tell";
    // The other two lead back themselves.
    press(SKINS);
    press(DEPARTMENTS);
    EXPECT_EQ(where(), "HospitalMainView");
    hospital().Limits()->SetSelectionState(DepartmentType::WARD);
    ASSERT_EQ(where(), "building");
    press(CANCEL);
    EXPECT_EQ(where(), "HospitalMainView");
    // The 14 ways of the map and NARRATIVE, DEPARTMENTS and CANCEL make 17, which has to equal
    // MAX.
    EXPECT_EQ(ways.size() + 3, static_cast<std::size_t>(MAX)) << "a new button needs its way here";
}

TEST_F(HospitalScreenTest, ANewLevelBringsTheOfferWithoutLeavingTheHospital) {
    const auto* offer = hospital().HudLogic()->object().find("Right/Offer");
    EXPECT_FALSE(offer->isActive());
    // The level is raised in the profile directly; the offer has to be there once the news is
    // accepted, without the screen being opened again.
    profile().PlayerRankAndLevel->Level = 8;
    const auto news = std::make_shared<RankPopUpModel>();
    news->CurrentPlayerRankAndLevel = profile().PlayerRankAndLevel;
    PopUpManager::Instance()->ShowPopUp(news);
    settle();
    popUp()->OnAcceptButton();
    settle();
    EXPECT_TRUE(offer->isActive());
}

TEST_F(HospitalScreenTest, WhoRatherWaitsForACurePaysNothing) {
    own(100);
    const auto question = std::make_shared<RushPassiveMissionPopUpModel>();
    question->passiveMission = std::make_shared<ProfileProcessingPassiveMissionData>();
    // With an hour left and a price per hour there is something to pay, so an unchanged balance
    // means that declining cost nothing.
    question->pricePerHour = GameData::Bundles()->get("RushPassiveMissionPerHour")->BundlePrice();
    question->ProcessRemainingTime = engine::TimeSpan::fromHours(1);
    PopUpManager::Instance()->ShowPopUp(question);
    settle();
    popUp()->OnDeclineButton();
    settle();
    EXPECT_FALSE(popUp());
    EXPECT_EQ(gems(), 100);
}

TEST_F(HospitalScreenTest, ABoughtPackShowsWhatWasInIt) {
    const auto reward = std::make_shared<PurchaseRewardPopUpModel>();
    const auto add = [&](const char* type, int id, const char* amount) {
        reward->packageItems.push_back(
            std::make_shared<PackageItemData>(PackageItemData{std::to_string(id), type, amount}));
    };
    const auto item = [](const char* name) { return GameData::Items()->get(name)->Data.id; };
    add("CURRENCY", GameData::Currencies()->get(CurrencyTypes::HardCurrency)->Data.id, "1500");
    add("ITEM", item("Campaign"), "1440");
    add("ITEM", item("Insurance"), "1440");
    add("ITEM", item("Empathy"), "150");
    add("ITEM", item("DEFAULT_WARD"), "1");
    add("ITEM", item("Nurse_Lindle"), "1");
    add("GACHA", 1, "1");
    PopUpManager::Instance()->ShowPopUp(reward);
    settle();

    auto* content = popUp()->object().find("Card/Content");
    std::vector<std::string> amounts;
    for (const auto& tile : content->find("Items")->children())
        amounts.push_back(tile->find("Amount")->require<Text>().text());
    // The currency gets a thousands separator, and the same 1440 reads "1" for one item and "1d"
    // for another, a day having 1440 minutes. The nurse isn't among these tiles but has her place
    // under Staff.
    EXPECT_EQ(amounts, (std::vector<std::string>{"1,500", "1", "1d", "150", "1"}));
    EXPECT_EQ(content->find("Staff")->children().size(), 1u);
    back();
    EXPECT_FALSE(popUp());
}

TEST_F(HospitalScreenTest, AProfileThatIsResetOpensAnEmptyHospitalAlsoWithoutARowForTheFirstDay) {
    // An empty hospital after the reset proves something only if there were rooms before.
    ASSERT_FALSE(profile().DepartmentsOwned.empty());
    DataManager::Instance()->FTUEConfigurationData.clear();
    // The start has to act on this flag and clear it even though the table for the first day is
    // empty.
    profile().InitializeFTUE = true;
    profiles().start(profiles().ResetProfile(true));
    EXPECT_EQ(wayToHospital().back(), "HospitalMainView");
    EXPECT_TRUE(profile().DepartmentsOwned.empty());
    EXPECT_FALSE(profile().InitializeFTUE);
}

TEST_F(HospitalScreenTest, EveryFloorCanBeMovedClearOfTheBars) {
    // Heights in the viewport run from 0 at the bottom to 1 at the top; the counters take what is
    // above 0.9 and the menu what is below 0.114.
    constexpr float floorHeight = 3.5f, counters = 0.9f, menu = 0.114f;
    const auto view = grid().InputCamera();
    const auto heightAfterDragTo = [&](float y, float heightInWorld) {
        engine::Input::get().touchBegins(0, {640, 360});
        for (int i = 0; i < 15; ++i) uiFrame();
        // The finger moves 40 pixels first and then far past the edge of the screen, so the camera
        // goes as far as its limits let it.
        for (const float pixel : {320.f, y}) engine::Input::get().touchMoves(0, {640, pixel}), uiFrame();
        engine::Input::get().touchEnds(0, {640, y});
        settle();
        return view->GetMainCamera()->worldToViewport({0, heightInWorld, 54}).y;
    };
    float roof = hospital().object().find("House/Top")->position().y;
    // Roof and camera grow in the same step, or the test would look for a roof the camera doesn't
    // know. After two rounds the roof is 7 higher; nine heights are tried.
    for (int added = 0; added <= 8; ++added, roof += floorHeight, view->addFloor(floorHeight)) {
        view->ZoomOutInstantly();
        EXPECT_LT(heightAfterDragTo(-2000, roof), counters) << added;
        EXPECT_GT(heightAfterDragTo(3000, -4.3f), menu) << added;
    }
}

TEST_F(HospitalScreenTest, WhatAFingerHoldsStaysUnderItAndOnePinchMakesATallHouseLegible) {
    const auto view = grid().InputCamera();
    for (int added = 0; added < 8; ++added) view->addFloor(3.5f);
    view->ZoomOutInstantly();
    const auto& camera = *view->GetMainCamera();
    const glm::vec3 room(0, 3, 54);
    // Taken after zooming out, since the pinch has to start where the room's point is on screen
    // then.
    const glm::vec2 finger = camera.worldToScreen(room);
    constexpr int oneSecond = 60;
    engine::Input::get().pinch(finger, oneSecond);
    for (int i = 0; i < oneSecond; ++i) uiFrame();
    EXPECT_GT(camera.object().position().z, 5);
    EXPECT_LT(glm::distance(glm::vec2(camera.worldToScreen(room)), finger), 5);

    // Lets the pinch die down, so that the drag is measured alone.
    settle();
    const glm::vec2 moved = finger + glm::vec2(0, 90);
    engine::Input::get().touchBegins(0, finger);
    uiFrame();
    engine::Input::get().touchMoves(0, moved);
    // The finger isn't lifted: the point has to catch up with it while it is held, to within 5
    // pixels.
    for (int i = 0; i < oneSecond / 2; ++i) uiFrame();
    EXPECT_LT(glm::distance(glm::vec2(camera.worldToScreen(room)), moved), 5);
}

TEST_F(HospitalScreenTest, SignsStayLegibleAndInTheirCornerFromAfar) {
    const auto camera = engine::World::get().find<InputCamera>();
    engine::SceneObject& signs = *department(101)->object().find("Signs/DepartmentSigns");
    auto& facts = engine::Place::of(*signs.find("Facts"));
    const auto lookFrom = [&](float z) {
        camera->SetCameraToPosition({0, 5, z});
        settle();
        return facts.corners();
    };
    constexpr int bottomLeft = 0, topLeft = 3;
    const auto isSame = [](const glm::vec3& a, const glm::vec3& b) { return glm::distance(a, b) < 0.001f; };
    const auto fromNear = lookFrom(11);
    EXPECT_TRUE(signs.find("Facts/Name/Words")->isActive());
    const auto fromAfar = lookFrom(-30);
    EXPECT_FALSE(signs.find("Facts/Name/Words")->isActive());
    // From afar the sign loses its words and grows out of its top left corner: that corner stays,
    // while the bottom one sinks by more than 0.5.
    EXPECT_TRUE(isSame(fromNear[topLeft], fromAfar[topLeft]));
    EXPECT_GT(fromNear[bottomLeft].y - fromAfar[bottomLeft].y, 0.5f);
    // Coming near again brings back the first size, so the growth doesn't add up from look to
    // look.
    EXPECT_TRUE(isSame(lookFrom(11)[bottomLeft], fromNear[bottomLeft]));
}

TEST_F(HospitalScreenTest, WhoeverChoosesAPlaceOnlySeesWhatBelongsToIt) {
    const auto shows = [&](const char* part) { return hospital().HudLogic()->object().find(part)->isActive(); };
    profile().PlayerRankAndLevel->Level = 9;
    // Makes the bars take up the level written into the profile; at the end, level 1 takes the
    // offer away in the same way.
    hospital().OnFocus();
    EXPECT_TRUE(shows("Right/Offer"));
    hospital().Limits()->SetSelectionState(DepartmentType::WARD);
    EXPECT_TRUE(shows("Building"));
    EXPECT_FALSE(shows("Left"));
    EXPECT_FALSE(shows("Right/Store"));
    EXPECT_FALSE(shows("Right/Offer"));
    // Edit mode can't be entered while a place is being chosen, and CANCEL has to bring back what
    // was hidden.
    EXPECT_FALSE(hospital().ToggleEditMode());
    hospital().HudLogic()->OnButtonClick(HospitalTopBarButtons::CANCEL);
    EXPECT_FALSE(shows("Building"));
    EXPECT_TRUE(shows("Left"));
    EXPECT_TRUE(shows("Right/Store"));
    profile().PlayerRankAndLevel->Level = 1;
    hospital().OnFocus();
    EXPECT_FALSE(shows("Right/Offer"));
}

TEST_F(HospitalScreenTest, WhoeverGoesOnToSomethingElseDoesNotBuildTheFirstRoom) {
    const auto limits = hospital().Limits();
    limits->SetSelectionState(DepartmentType::WARD);
    const auto store = std::make_shared<StoreSceneModel>();
    store->hospitalController = &hospital();
    SceneTransitionManager::Instance()->AddSceneAsync(store);
    settle();
    for (auto* offer : engine::World::get().find<StoreController>()->object().componentsBelow<StoreRoomOffer>())
        if (offer->OfferId() == "Room_Examination") offer->buy();
    settle();
    ASSERT_TRUE(limits->IsInSelectionState());
    EXPECT_EQ(limits->SelectionTargetRoom(), DepartmentType::EXAMINATION_ROOM);

    // Following a call to action ends the choice, which also frees edit mode: the toggle refuses
    // as long as a place is being chosen.
    MissionManager::Instance()->TriggerCallToActionMethod(CallToActionType::Manage, false, {}, nullptr, false);
    EXPECT_FALSE(limits->IsInSelectionState());
    EXPECT_TRUE(hospital().ToggleEditMode());

    limits->SetSelectionState(DepartmentType::WARD);
    EXPECT_TRUE(limits->IsInSelectionState());
    EXPECT_FALSE(hospital().IsInEditMode());

    const auto reception = hospital().GridLogic()->GetFirstDepartmentOfType(DepartmentType::RECEPTION);
    // Assigning staff happens in edit mode, so it takes over from the choice begun above.
    reception->CurrentDepartment()->assignStaff();
    EXPECT_TRUE(hospital().IsInEditMode());
}

TEST_F(HospitalScreenTest, WhoeverHasSpentTheMoneyForARoomMayStillBuildIt) {
    const auto money = GameData::Currencies()->get(CurrencyTypes::SoftCurrency);
    const auto placesTaken = [] { return profiles().DepartmentsByWingMap.at(0).size(); };
    const std::size_t before = placesTaken();
    const auto site = grid().GetFirstDepartmentOfType(DepartmentType::COVERED);
    hospital().Limits()->SetSelectionState(DepartmentType::WARD);
    // With no money the site opens the store and builds nothing.
    money->ForceBalance(0, "Test", "Test");
    site->SelectAndBuildRoom();
    settle();
    ASSERT_TRUE(engine::World::get().find<StoreController>());
    money->ForceBalance(100'000, "Test", "Test");
    // Leaving the store keeps the choice alive, but must not build by itself though the money is
    // there now: the number of places taken is still the same.
    SceneTransitionManager::Instance()->GetLastSceneControllerOnScreen()->OnBackTransition();
    settle();
    ASSERT_TRUE(hospital().Limits()->IsInSelectionState());
    EXPECT_EQ(placesTaken(), before);
    site->SelectAndBuildRoom();
    settle();
    EXPECT_GT(placesTaken(), before);
}

}  // namespace
