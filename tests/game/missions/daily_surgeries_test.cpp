/*
 * Follows an emergency room through its round: it cycles, calls with a mission, waits for the
 * surgery, is locked as completed or failed, and cycles again once the mission is settled. The
 * room holds the state, while the manager holds the missions and decides on completion and
 * deadlines when it is asked. The tests move the clock, let a frame run and then ask the manager.
 * No surgery is played; a record in the profile stands for it.
 */
#include "game/data/rows/side_mission_tables.h"
#include "game/missions/daily/daily_grind_room.h"
#include "game/missions/daily/grind_mission_manager.h"
#include "tests/game/hospital/open_hospital.h"

using namespace game;
using enum GrindRoomState;

namespace {

/// An emergency room with one nurse or vet in it.
class DailySurgeriesTest : PlayerFolder, public OpenHospital {
protected:
    // The hospital is opened again after the room is given and before a test asks for its
    // behaviour. The record is kept for the whole test, also across later reopenings.
    DailySurgeriesTest() : OpenHospital(data.path()) {
        record_ = give(number, DepartmentType::EMERGENCY_ROOM);
        reopen();
    }

    static GrindMissionManager& missions() { return *GrindMissionManager::Instance(); }
    // The room is looked up on every call, so tests can go on using it after reopen(). The cast
    // throws if the room has another behaviour.
    DailyGrindRoom& room() const { return dynamic_cast<DailyGrindRoom&>(*department(number)->RoomBehaviour()); }
    RecordPtr<ProfileStaffData> nurse() const { return profile().GetStaffProfileDataByID(record_->StaffData.front()); }
    /// It calls within one cycle.
    RecordPtr<ProfileActiveGrindMissionData> awaitMission() {
        // A full cycle goes by and one frame lets the room act on it. The result is null if nobody
        // called, for instance without rested staff.
        pass(room().CycleTime());
        uiFrame();
        return missions().InListRoomByMissionData(number);
    }
    static void win(const RecordPtr<ProfileActiveGrindMissionData>& mission) {
        const auto surgery = std::make_shared<ProfileSurgeryData>();
        // The id ties the surgery to this mission; the type is the one that its row asks for, so
        // the row's objective has to name an operation.
        surgery->missionId = mission->id;
        surgery->type = *enumValue<OperationTypes>(missions().rowOf(mission)->Objectiveid);
        profile().addSurgeryData(surgery);
    }

    static constexpr int number = 203;
    RecordPtr<ProfileDepartmentData> record_;
};

TEST_F(DailySurgeriesTest, ARoomCallsAndWaitsUntilTheSurgeryIsClaimed) {
    ASSERT_EQ(room().State(), Cycling);
    const float energy = nurse()->EnergyCurrentFloat;
    const auto mission = awaitMission();
    ASSERT_TRUE(mission);
    EXPECT_EQ(room().State(), WaitMissionToFinsh);
    EXPECT_LT(nurse()->EnergyCurrentFloat, energy);

    // Without a surgery the check must leave the mission open.
    missions().checkMissionsCompletion();
    EXPECT_EQ(mission->missionState, MissionStates::InList);
    win(mission);
    // It is won although the player came back late.
    pass(room().MaxTimeWaitMissionStatus());
    // The completion is checked before the deadline. The time is up by now, but a mission already
    // won must not turn into a failed one.
    missions().checkMissionsCompletion();
    missions().checkDeadline(mission);
    EXPECT_EQ(room().State(), LockedCompleted);

    reopen();
    EXPECT_EQ(room().State(), LockedCompleted);
    missions().giveListMissionReward(mission);
    EXPECT_EQ(room().State(), Cycling);
    // The mission is already claimed. A late deadline check and a second claim must neither lock
    // the room again nor bring the mission back.
    missions().checkDeadline(mission);
    missions().giveListMissionReward(mission);
    EXPECT_EQ(room().State(), Cycling);
    EXPECT_TRUE(missions().InListAllMissions().empty());
}

TEST_F(DailySurgeriesTest, AnEmergencyThatComesAgainWantsASurgeryOfItsOwn) {
    // Each mission that an emergency room can have gets a won surgery in advance, so whichever one
    // is called next already has an old record under its id.
    const auto former = std::make_shared<ProfileActiveGrindMissionData>();
    for (const auto& [id, row] : DataManager::Instance()->GrindMissionDataMap)
        if (row->Roomidrequire == "EMERGENCY_ROOM") {
            former->id = id;
            win(former);
        }
    const auto mission = awaitMission();
    ASSERT_TRUE(mission);
    // This surgery has the right type but no mission id, so it must not count either.
    const auto other = std::make_shared<ProfileSurgeryData>();
    other->type = *enumValue<OperationTypes>(missions().rowOf(mission)->Objectiveid);
    profile().addSurgeryData(other);
    missions().checkMissionsCompletion();
    EXPECT_EQ(mission->missionState, MissionStates::InList);
}

TEST_F(DailySurgeriesTest, WhoComesTooLateGetsTheNextOne) {
    const auto mission = awaitMission();
    // One second before the deadline the mission is still open, and dismissing it then does not
    // free the room.
    pass(room().MaxTimeWaitMissionStatus() - 1);
    missions().checkDeadline(mission);
    EXPECT_EQ(mission->missionState, MissionStates::InList);
    missions().onMissionDismissed(mission);
    EXPECT_EQ(room().State(), WaitMissionToFinsh) << "there is still time";
    pass(1);
    missions().checkDeadline(mission);
    EXPECT_EQ(room().State(), LockedFail);
    // A failed call is both claimed and dismissed; one frame later the room has to cycle again
    // instead of staying locked.
    missions().giveListMissionReward(mission);
    missions().onMissionDismissed(mission);
    uiFrame();
    EXPECT_EQ(room().State(), Cycling);
}

TEST_F(DailySurgeriesTest, APatientAlsoComesWhileTheGameIsClosed) {
    const auto startTime = record_->WorkingStartTime;
    // One second into the cycle the game is opened again. If that set a new start time, a player
    // who often comes back would hardly get a call.
    pass(1);
    reopen();
    EXPECT_EQ(record_->WorkingStartTime, startTime) << "the cycle goes on";
    pass(room().CycleTime());
    reopen();
    uiFrame();
    EXPECT_TRUE(missions().InListRoomByMissionData(number));
}

TEST_F(DailySurgeriesTest, NobodyCallsWithoutFreshStaff) {
    // The id is kept because nurse() reads the first entry of StaffData, which is gone once the
    // nurse has left the room.
    const int id = record_->StaffData.front();
    const float energy = nurse()->EnergyCurrentFloat;
    nurse()->EnergyCurrentFloat = 0;
    EXPECT_FALSE(awaitMission());
    EXPECT_EQ(room().State(), LowEnergyStaff);
    EXPECT_EQ(department(number)->GetLastDiagnosticWarning(), RoomDiagnosticWarning::StaffEnergy);
    // Restored energy is noticed in the next frame, whereas removing or adding staff changes the
    // state at once.
    nurse()->EnergyCurrentFloat = energy;
    uiFrame();
    EXPECT_EQ(room().State(), Cycling);
    department(number)->RemoveStaffToDepartment(id);
    EXPECT_EQ(room().State(), NoStaffAssigned);
    EXPECT_FALSE(awaitMission());
    department(number)->AddCharacterToRoom(id);
    EXPECT_EQ(room().State(), Cycling);
}

TEST_F(DailySurgeriesTest, ASavedStateWithoutItsMissionLocksNoRoom) {
    // None of these states has a mission in the profile to go with it. A room that kept one would
    // wait for something that can't come, so it starts to cycle.
    for (const GrindRoomState saved : {StartCycle, GenerateMission, LockedFail, LockedCompleted, WaitMissionToFinsh}) {
        profile().GrindState.set(std::to_string(number), saved);
        reopen();
        EXPECT_EQ(room().State(), Cycling) << enumName(saved);
    }
}

}  // namespace
