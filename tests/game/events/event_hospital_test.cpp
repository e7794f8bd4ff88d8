/*
 * Plays a game during the winter event and checks that journeys between the hospital and the event
 * world keep rooms, missions and gifts intact. The fixture moves the clock to a day of the event,
 * marks one story mission as done and runs frames until an event is active. Each test then crosses
 * over with visitEvent and returns with goHome or through a mission's call to action, and await
 * holds it until the wanted screen is up. The managers are singletons shared by whatever game is
 * running, so one game has to close before another opens on the same folder.
 */
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "game/events/grounds/event_department_grid_logic.h"
#include "game/events/grounds/event_department_logic.h"
#include "game/events/grounds/event_hospital_main_view_controller.h"
#include "game/events/mission_event_manager.h"
#include "game/events/mission_event_mission_manager.h"
#include "game/events/screens/event_pending_rewards_checker.h"
#include "game/hospital/simulation/hospital_floor_manager.h"
#include "game/missions/mission_hospital.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/records/mission_event_profile_data.h"
#include "tests/game/hospital/open_hospital.h"

using namespace game;
using engine::DateTime;
using engine::NetworkReachability;
using engine::TimeSpan;
using engine::World;

namespace {

/// One run of the game during the winter event, which ends like a kill.
struct EventfulHospital : OpenHospital {
    using OpenHospital::department, OpenHospital::give, OpenHospital::http, OpenHospital::pass, OpenHospital::profile,
        OpenHospital::profiles, OpenHospital::settle, OpenHospital::uiFrame;

    // The clock is moved by the difference to the wanted moment, so it does not matter at which
    // time the base fixture starts. This comes before the wait for an event, because the date
    // decides which event runs.
    explicit EventfulHospital(const TemporaryFolder& data, DateTime moment = DateTime::onDay(2026, 12, 13))
        : OpenHospital(data.path()) {
        pass((moment - TimeManager::Instance()->CurrentTime()).totalSeconds());
        // The reference is to the slot in the profile. With a copy, the new record would never
        // reach the profile and the mission would not count as done.
        auto& story = profile().MissionStates.findOrAdd("MI013");
        story = std::make_shared<ProfileMissionData>();
        story->missionState = MissionStates::Killed;
        // At most 200 frames are run, so a game without an event cannot hang here. CurrentEvent is
        // used right after and must exist by then.
        for (int i = 0; i < 200 && !events().IsAnyEventActive(); ++i) uiFrame();
        // The story and the greeting are told elsewhere.
        events().CurrentEvent()->SetSeenCurrentEventNarrative();
        events().CurrentEvent()->SetSeenTodayEventStartPopUp();
        // The game is reopened only after the marks are set, so the session that the tests see
        // starts with the story and the greeting behind it.
        reopen();
        settle();
    }
    // GoogleTest leaves TestBody pure virtual. An empty one lets a test create this struct as an
    // ordinary local object, even two in a row.
    void TestBody() override {}

    static MissionEventManager& events() { return *MissionEventManager::Instance(); }
    static SceneIndexEnum screen() { return SceneTransitionManager::Instance()->GetLastSceneIndexOnScreen(); }
    // The right screen alone is not enough: the transition has to be over too, or the next request
    // for a scene would come while the last one is still running. A failed assertion leaves only
    // this method, so the calling test goes on.
    void await(SceneIndexEnum wanted) {
        const auto flow = SceneTransitionManager::Instance();
        for (int i = 0; i < 300 && (screen() != wanted || !flow->IsAvailableForTransition()); ++i) uiFrame();
        ASSERT_EQ(screen(), wanted);
        settle();
    }
    void visitEvent() {
        MissionManager::Instance()->TriggerCallToActionMethod(CallToActionType::GoToEventWorld, false, {}, nullptr,
                                                              false);
        await(SceneIndexEnum::EventHospital);
    }
    /// Like somebody who can't wait.
    void goHome() {
        // Two clicks on the icon and a step back arrive within one frame, so competing requests
        // for a scene meet. Whatever comes of them, the player has to end up at home.
        const auto view = World::get().find<SceneController>();
        auto& icon = view->object().find("Hud/EventIcon")->require<engine::Button>();
        icon.onPointerClick(0);
        icon.onPointerClick(0);
        view->OnBackTransition();
        uiFrame();
        // The view may be gone after the frame. The handle is tested first, so that the second
        // step back reaches only a living view.
        if (view) view->OnBackTransition();
        await(SceneIndexEnum::HospitalMainView);
        EXPECT_FALSE(events().IsInEventWorld());
    }
    // Puts number, type, level and staff of the rooms into one string, so a single comparison
    // finds any change, even of order. A ward of level 2 in room 201 with staff 7 and 9 reads "201
    // WARD 2: 7 9; ".
    static std::string rooms() {
        std::string all;
        for (const auto& room : profile().DepartmentsOwned)
            all += fmt::format("{} {} {}: {}; ", room->RoomNumber, enumName(room->Type), room->Level,
                               fmt::join(room->StaffData, " "));
        return all;
    }
};

// Makes three round trips, the middle one without a network, and then saves during a fourth visit
// to see where the next start leads.
TEST(EventHospitalTest, TheWayThereAndBackLeavesTheHospitalAsItWas) {
    const TemporaryFolder data;
    std::string rooms;
    {
        EventfulHospital game(data);
        game.give(201, DepartmentType::WARD, 2);
        game.give(202, DepartmentType::EXAMINATION_ROOM);
        rooms = game.rooms();
        for (int journey = 0; journey < 3; ++journey) {
            game.http.reachability = journey == 1 ? NetworkReachability::NotReachable : NetworkReachability::Reachable;
            game.visitEvent();
            // The hospital is taken down during the visit, so neither its rooms nor its floor
            // manager may be found.
            EXPECT_FALSE(game.department(201));
            EXPECT_FALSE(HospitalFloorManager::Instance());
            // Ten minutes go by while no room is loaded. Back home the simulation has to be within
            // a second of the clock, which shows that this time was made up for.
            game.pass(600);
            game.settle();
            game.goHome();
            ASSERT_TRUE(game.department(201));
            EXPECT_EQ(game.rooms(), rooms);
            EXPECT_LT(
                TimeManager::Instance()->CurrentTime() - HospitalSimulationManager::Instance()->CurrentSimulationTime(),
                TimeSpan::fromSeconds(1))
                << "the rooms have worked meanwhile";
        }
        // The profile is saved while the event world is on the screen. The next game on this
        // folder still has to open in the hospital with its ward.
        game.visitEvent();
        game.profiles().SaveProfile();
    }
    EventfulHospital game(data);
    EXPECT_EQ(game.screen(), SceneIndexEnum::HospitalMainView);
    ASSERT_TRUE(game.department(201));
    EXPECT_EQ(game.department(201)->DepartmentType(), DepartmentType::WARD);
    game.visitEvent();
}

// Each call is made from the event world and has to leave it before it reaches its own screen.
TEST(EventHospitalTest, GoalsOfTheRoomsLeadHome) {
    const TemporaryFolder data;
    EventfulHospital game(data);
    game.give(202, DepartmentType::EXAMINATION_ROOM);
    const std::pair<CallToActionType, SceneIndexEnum> calls[]{
        {CallToActionType::Manage, SceneIndexEnum::HospitalMainView},
        {CallToActionType::UpgradeShop, SceneIndexEnum::HospitalMainView},
        {CallToActionType::SkinChange, SceneIndexEnum::SkinScene}};
    for (const auto& [type, goal] : calls) {
        game.visitEvent();
        MissionManager::Instance()->TriggerCallToActionMethod(type, false, "EXAMINATION_ROOM", nullptr, false);
        game.await(goal);
        EXPECT_FALSE(game.events().IsInEventWorld());
    }
    const std::pair<const char*, SceneIndexEnum> pages[]{
        {"ItemEnergyNormalSpent", SceneIndexEnum::StaffCollectionScene},
        {"PatientsDischarged", SceneIndexEnum::StoreScene}};
    // The event is visited only once for both pages, so the second call starts from the page that
    // the first one opened.
    game.visitEvent();
    for (const auto& [goal, page] : pages) {
        MissionManager::Instance()->TriggerCallToActionMethod(CallToActionType::Manage, false, goal, nullptr, false);
        game.await(page);
    }
}

// Sends a nurse off and adds a floor while the hospital is not loaded. Both changes go into the
// records and have to show once the rooms are built again.
TEST(EventHospitalTest, WhatHappensThereToRoomsWaitsAtHome) {
    const TemporaryFolder data;
    EventfulHospital game(data);
    const int nurse = game.give(201, DepartmentType::WARD)->StaffData.front();
    game.profile().PlayerRankAndLevel->Level = 9;
    game.visitEvent();
    MissionHospital::sendOff(nurse);
    EXPECT_FALSE(game.profiles().IsStaffAssignedToAnyDepartment(nurse));
    MissionHospital::addFloor();
    // Read after the floor was added and before the return, so the last check fails if coming home
    // adds places a second time.
    const int places = game.profile().HospitalDepartmentSlots;
    game.goHome();
    EXPECT_EQ(game.department(201)->CurrentCharacterNumber(), 0);
    EXPECT_EQ(game.department(401)->DepartmentType(), DepartmentType::EXPANSION_FLOOR);
    EXPECT_EQ(game.profile().HospitalDepartmentSlots, places);
}

TEST(EventHospitalTest, APatientLeadsToAGiftAndTheEndLeadsHome) {
    const TemporaryFolder data;
    EventfulHospital game(data);
    game.visitEvent();
    const auto missions = MissionEventMissionManager::Instance();
    const auto first = missions->MissionsByDepartment.get("IceRink").front();
    // By id, the ice rink is the second.
    const auto rink = World::get().find<EventDepartmentGridLogic>();
    // The click has to put the first mission of the rink on the list as well as open its scene.
    rink->ClickOnDepartment(1);
    game.await(SceneIndexEnum::EventMissionScene);
    EXPECT_EQ(first->missionState, MissionStates::InList);
    missions->forceCompleteListMission(first->id);
    // The panel is looked up anew for each press, because the controller on the screen may have
    // changed since the last one.
    const auto press = [] {
        const auto panel = SceneTransitionManager::Instance()->GetLastSceneControllerOnScreen();
        panel->object().find("Content/Mission/Description/Start")->require<engine::Button>().onPointerClick(0);
    };
    for (int i = 0; i < 60; ++i) game.uiFrame();
    // No frame runs between the two presses. After both, the mission has to be finished and the
    // score has to be 10, so the points are not counted twice.
    press();
    press();
    EXPECT_EQ(first->missionState, MissionStates::Killed);
    EXPECT_EQ(game.events().CurrentEvent()->playerProgress.Score(), 10);
    EXPECT_TRUE(game.events().CurrentEvent()->rewardsManager.HasPendingRewards());
    game.await(SceneIndexEnum::EventHospital);
    game.goHome();
    const auto sign = World::get().find<EventPendingRewardsChecker>();
    // An alpha of 1 means that the sign is fully visible.
    EXPECT_EQ(sign->object().require<engine::CanvasGroup>().alpha(), 1) << "nobody learns of the gift";
    game.visitEvent();

    // Whoever is still there when it is over can go home.
    game.pass(90. * 24 * 3600);
    // The event runs out while the player is still in its world. ChangeGameWorld has to succeed
    // even though no event is active any more.
    for (int i = 0; i < 100 && game.events().IsAnyEventActive(); ++i) game.uiFrame();
    EXPECT_TRUE(game.events().ChangeGameWorld(true));
    game.await(SceneIndexEnum::HospitalMainView);
}

}  // namespace
