/*
 * Plays the scheduled events by moving the clock and checks scores, gifts and what is left when an
 * event ends. A mission goes from Dormant to InList, CompletedWaitPrize and Killed, and play takes
 * it through these steps and adds its score. The event manager decides from the clock which event
 * is current, so setClock runs frames after each jump to let it catch up. Some tests call
 * Initialize again to see whether the state can be restored from the profile.
 */
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/rows/live_event_tables.h"
#include "game/events/mission_event_manager.h"
#include "game/events/mission_event_mission_manager.h"
#include "game/events/screens/event_end_scene_controller.h"
#include "game/missions/mission_goals.h"
#include "platform/publisher/publisher.h"
#include "tests/game/books.h"
#include "tests/game/hospital/open_hospital.h"

#include <gtest/gtest.h>

#include <set>

using namespace game;

namespace {

// The bases are built in this order, so the folder exists before OpenHospital gets its path, and
// it outlives the game when both are destroyed.
class LiveEventsTest : PlayerFolder, public OpenHospital {
protected:
    using Mission = RecordPtr<MissionEvent::MissionStatus>;

    LiveEventsTest() : OpenHospital(data.path()) {
        // The chained assignment puts the new record into the profile and leaves story pointing to
        // the same one, so the state set next is the profile's own.
        const auto story = profile().MissionStates.findOrAdd("MI013") = std::make_shared<ProfileMissionData>();
        story->missionState = MissionStates::Killed;
    }

    static MissionEventManager& events() { return *MissionEventManager::Instance(); }
    static MissionEventMissionManager& missions() { return *MissionEventMissionManager::Instance(); }
    static DateTime now() { return TimeManager::Instance()->CurrentTime(); }
    // Gives an empty string while no event is running, so tests can compare without a null check.
    static std::string current() { return events().CurrentEvent() ? events().CurrentEvent()->status.Id : ""; }
    static RowPtr<EventScheduleDataEntriesData> row(const std::string& id) {
        return DataManager::Instance()->EventScheduleDataMap.get(id);
    }

    // The difference may be negative, in which case the clock goes back. Tests that only want to
    // move on use waitUntil.
    void setClock(DateTime moment) {
        pass((moment - now()).totalSeconds());
        // One event ends, and a second later the next one begins.
        for (int i = 0; i < 130; ++i) uiFrame();
    }
    // Never turns the clock back: for a moment that has passed only the frames are run.
    void waitUntil(DateTime moment) { setClock(std::max(moment, now())); }
    // The condition is asked before each frame and once more at the end, so one with side effects
    // has to bear being called again, even after it was true.
    bool waitFor(const std::function<bool()>& condition) {
        for (int i = 0; i < 300 && !condition(); ++i) uiFrame();
        return condition();
    }
    // Arrives a day after the start: an event that starts on 2027-01-10 is entered on 2027-01-11.
    // If that day has passed, the clock stays where it is.
    void enter(const std::string& event) {
        waitUntil(*DateTime::parse(row(event)->Startdate) + TimeSpan::fromHours(24));
    }

    /// What the player has to do, as the rest of the game notes it.
    void fulfil(const Mission& mission) {
        const MissionGoal goal(*mission->missionData);
        // The goal's family decides how it is met. A donation is completed by force, an operation
        // needs a surgery record with the mission's id, and the rest are counted from an initial
        // amount.
        if (goal.family == ObjectiveFamily::Donation) {
            EXPECT_TRUE(missions().forceCompleteListMission(mission->id));
        } else if (MissionGoals::isOperationMission(goal.family)) {
            const auto surgery = std::make_shared<ProfileSurgeryData>();
            surgery->missionId = mission->id;
            // value() throws if the goal's id names no type of operation, so a wrong table row
            // ends the test here.
            surgery->type = enumValue<OperationTypes>(goal.id).value();
            profile().addSurgeryData(surgery);
        } else {
            // The start is moved back instead of the counter forward. With a goal of 20, an
            // initial amount of 50 becomes 30, and the progress measured from it grows by 20.
            mission->profileData->initialAmount -= goal.amount;
        }
        // Completion is noticed only by this check, which moves the mission on to
        // CompletedWaitPrize.
        missions().checkMissionsCompletion();
    }
    // Takes a mission from Dormant or InList to its reward. The score is added last, once the
    // reward has been given. A failed assertion ends only this call, and the mission's id in the
    // message tells which one it was.
    void play(const Mission& mission) {
        if (mission->missionState == MissionStates::Dormant) missions().AddOneMissionToList(*mission);
        ASSERT_EQ(mission->missionState, MissionStates::InList) << mission->id;
        fulfil(mission);
        ASSERT_EQ(mission->missionState, MissionStates::CompletedWaitPrize) << mission->id;
        ASSERT_TRUE(missions().giveListMissionReward(mission->profileData)) << mission->id;
        events().AddEventScore(*mission);
    }
    /// Those that have come by now.
    void playWhatIsThere() {
        const auto& event = *events().CurrentEvent();
        const auto departments = DataManager::Instance()->EventDepartmentsDataMap.get(event.status.Id);
        for (const auto& [id, mission] : missions().MissionStatus) {
            // A mission's hours count from the release of its department: 24 for the department
            // and 12 for the mission make it playable 36 hours into the event.
            const float hours = departments.get(mission->missionData->Departmentid).front()->Releasetime +
                                mission->missionData->Releasetime;
            if (mission->missionState != MissionStates::Killed && event.status.ElapsedTime().totalHours() >= hours)
                play(mission);
        }
    }
    // Closing one pop-up may let the next one open, so the game settles before each look.
    void closePopUps() {
        settle();
        while (PopUpManager::Instance()->IsAnyActivePopUp()) {
            PopUpManager::Instance()->CloseCurrentPopUp();
            settle();
        }
    }
};

// Plays one event for each variant until no gift is left to reach, then claims all its gifts and
// compares the gems with the tables.
TEST_F(LiveEventsTest, AllFiveArePlayedToTheLastGift) {
    for (const StaffCategory kind :
         {StaffCategory::NURSE, StaffCategory::NURSE, StaffCategory::SURGEON, StaffCategory::SURGEON})
        recruit(kind);
    std::set<std::string> places;
    for (const auto& [id, event] : DataManager::Instance()->EventScheduleDataMap) {
        // Events that share an Abvariant are played once. The set also counts the variants for the
        // last check.
        if (!places.insert(event->Abvariant).second) continue;
        enter(id);
        ASSERT_EQ(current(), id);
        const auto playing = events().CurrentEvent();
        // Goes on day by day, because missions are released over time. It also stops when the
        // event gives way to another, which the next check reports as too little time.
        while (current() == id && playing->playerProgress.PointsToNextReward() > 0) {
            playWhatIsThere();
            waitUntil(now() + TimeSpan::fromDays(1));
        }
        EXPECT_EQ(current(), id) << "there was no time for the last gift";
        EXPECT_EQ(playing->playerProgress.ProgressPercent(), 1);
        settle();
        // Read after the missions are paid and before the first claim, so the difference at the
        // end comes from the gifts alone.
        const int gems = inBooks("HardCurrency");
        int gemsInGifts = 0;
        for (const auto& gift : playing->rewardsManager.EventRewards) {
            EXPECT_TRUE(playing->ClaimReward(gift->Id)) << gift->Id;
            // A second claim of the same gift has to be refused, and the sum of gems would show it
            // if it paid anyway.
            EXPECT_FALSE(playing->ClaimReward(gift->Id)) << gift->Id;
            if (gift->Missionrewardtype == "HardCurrency") gemsInGifts += std::stoi(gift->Missionrewardamount);
            closePopUps();
        }
        EXPECT_FALSE(playing->rewardsManager.HasPendingRewards());
        EXPECT_EQ(inBooks("HardCurrency"), gems + gemsInGifts) << id;
    }
    EXPECT_EQ(places.size(), 5U);
}

// Leaves one mission completed but not collected and another still on the list, lets the event
// end, and expects the farewell to pay for both.
TEST_F(LiveEventsTest, WhatWasLeftBehindComesAtTheEnd) {
    profile().PlayerRankAndLevel->Level = 9;  // the next one, which would pay too, is far away
    enter("SnowLights");
    const auto playing = events().CurrentEvent();
    const Mission mission = missions().MissionStatus.get("SnowLights_IceRink_4");
    missions().AddOneMissionToList(*mission);
    fulfil(mission);
    ASSERT_EQ(mission->missionState, MissionStates::CompletedWaitPrize);
    EXPECT_FALSE(playing->rewardsManager.HasPendingRewards());
    const int coins = inBooks("SoftCurrency");
    const Mission surgery = missions().MissionStatus.get("SnowLights_IceRink_1");
    missions().AddOneMissionToList(*surgery);

    // Another event has passed and a third has begun when the player comes back, or is done with the patient.
    enter("GardenShow");
    // This surgery is finished when its event is already over. It still has to count for that
    // event and must not change the current one.
    fulfil(surgery);
    EXPECT_EQ(current(), "GardenShow");
    ASSERT_TRUE(events().IsEventEndDue());
    events().ShowEventEndPopUp();
    const auto flow = SceneTransitionManager::Instance();
    const auto isFarewell = [&] { return flow->GetLastSceneIndexOnScreen() == SceneIndexEnum::EventEnd; };
    // It waits until the player has seen what else there is on a new day.
    ASSERT_TRUE(waitFor([&] {
        // Nothing is judged or closed during a transition, since the screen may be about to
        // change.
        if (!flow->IsAvailableForTransition()) return false;
        EXPECT_NE(flow->GetLastSceneIndexOnScreen(), SceneIndexEnum::EventStart) << "the next one greets too early";
        // Other scenes on top are closed one at a time, as a player would do, until the farewell
        // has its turn.
        if (!isFarewell() && flow->IsAnyAdditiveSceneActive()) flow->CloseCurrentAdditiveScene();
        return isFarewell();
    }));
    // Stepping back must not close the farewell while there is something to claim.
    flow->GetLastSceneControllerOnScreen()->OnBackTransition();
    settle();
    ASSERT_TRUE(isFarewell()) << "the player would lose what is left";
    auto* const card = dynamic_cast<EventEndSceneController*>(flow->GetLastSceneControllerOnScreen().get());
    // Claimed twice without a frame between. The 2000 coins expected below are the sum of one
    // payment: 500 for each patient and 1000 for the gift.
    card->ClaimAllPendingRewards();
    card->ClaimAllPendingRewards();
    ASSERT_TRUE(waitFor([] { return PopUpManager::Instance()->IsAnyActivePopUp(); }));
    closePopUps();
    EXPECT_TRUE(waitFor([&] { return !isFarewell(); }));
    EXPECT_EQ(inBooks("SoftCurrency"), coins + 500 + 500 + 1000)
        << "both patients' rewards, and the first gift for the points of both, once";
    EXPECT_FALSE(events().IsEventEndDue());
    EXPECT_EQ(current(), "GardenShow");
}

// Moves the start of one event into the time of another and checks that the running one keeps its
// place and its score until it ends.
TEST_F(LiveEventsTest, OfTwoAtATimeTheSecondWaitsForTheEndOfTheFirst) {
    // The row is copied before its start is changed, and the copy takes its place in the table.
    // Initialize then makes the manager read the schedule again.
    const auto early = std::make_shared<EventScheduleDataEntriesData>(*row("CircusInTown"));
    early->Startdate = "2027-01-10";
    DataManager::Instance()->EventScheduleDataMap.set("CircusInTown", early);
    events().Initialize();
    enter("SnowLights");
    events().AddEventScore(40);
    enter("CircusInTown");
    // The second event has been due for a day by now, but the first is not over.
    EXPECT_EQ(current(), "SnowLights");
    // As after a restart
    events().Initialize();
    ASSERT_EQ(current(), "SnowLights");
    EXPECT_EQ(events().CurrentEvent()->playerProgress.Score(), 40);

    waitUntil(*DateTime::parse(row("SnowLights")->Enddate) + TimeSpan::fromHours(24));
    ASSERT_EQ(current(), "CircusInTown");
    // The new event starts from nothing: the 40 points stay with the event that earned them.
    EXPECT_EQ(events().CurrentEvent()->playerProgress.Score(), 0);
    EXPECT_TRUE(missions().MissionsByDepartment.contains("BigTop"));
    EXPECT_EQ(events().PreviousEvent()->status.Id, "SnowLights");
    EXPECT_TRUE(events().IsEventEndDue());
}

// Earns points and claims one gift, goes on to a later event and then back in time. The points and
// the claim have to be there again.
TEST_F(LiveEventsTest, AClockThatIsSetBackLosesNothing) {
    enter("SnowLights");
    events().AddEventScore(35);
    events().CurrentEvent()->ClaimReward("SnowLights_Reward_1");
    closePopUps();
    const DateTime during = now();
    enter("CircusInTown");
    setClock(during);
    ASSERT_EQ(current(), "SnowLights");
    // Its farewell was still open, and is closed now.
    events().ResetEventProgress("SnowLights");
    // As after a restart
    events().Initialize();
    // The reset came while this event was current again, so it must not have cost any points. The
    // first gift stays claimed and the second can still be had.
    EXPECT_EQ(events().CurrentEvent()->playerProgress.Score(), 35);
    EXPECT_FALSE(events().CurrentEvent()->ClaimReward("SnowLights_Reward_1"));
    EXPECT_TRUE(events().CurrentEvent()->ClaimReward("SnowLights_Reward_2"));
    // So long before the start no event is running, and none may count as ended.
    setClock(*DateTime::parse(row("SnowLights")->Startdate) - TimeSpan::fromDays(300));
    EXPECT_EQ(current(), "");
    EXPECT_FALSE(events().IsEventEndDue());
}

}  // namespace
