/*
 * Checks how the state of an event department follows from its missions and the time since the
 * event began. The fixture collects the department's missions from the filled tables, and look
 * asks a fresh runtime status for its outlook at a chosen moment. The saved record is shared
 * between looks, so the stage reached in one carries over to the next.
 */
#include "game/data/rows/live_event_tables.h"
#include "game/events/grounds/event_department_status.h"
#include "game/profile/records/mission_event_profile_data.h"
#include "tests/game/data/our_tables.h"

using namespace game;
using engine::DateTime;
using engine::TimeSpan;
using enum EventDepartmentState;

namespace {

/// The ice rink: two patients for each of its new stages, which take one minute and two to build.
struct EventDepartmentsTest : OurTables {
    EventDepartmentsTest() {
        // Missions keep the order of the table, and the tests rely on it when they use an index.
        for (const auto& [id, row] : filledData().EventMissionDataMap.get(event)) {
            if (row->Departmentid != department) continue;
            missions.push_back(std::make_shared<MissionEvent::MissionStatus>());
            missions.back()->id = id;
            missions.back()->missionData = row;
        }
    }
    EventDepartmentRuntimeStatus::Outlook look(TimeSpan sinceStart) {
        return EventDepartmentRuntimeStatus(saved, event, department).advance(missions, start, start + sinceStart);
    }
    TimeSpan releaseOf(std::size_t mission) const {
        return TimeSpan::fromHours(static_cast<double>(missions.at(mission)->missionData->Releasetime));
    }

    const std::string event = "SnowLights", department = "IceRink";
    const DateTime start = DateTime::onDay(2026, 12, 12);
    RecordPtr<EventDepartmentProfileStatus> saved = std::make_shared<EventDepartmentProfileStatus>();
    EventDepartmentRuntimeStatus::Missions missions;
};

TEST_F(EventDepartmentsTest, GrowWithThePatientsWhoWereHelped) {
    auto now = look(releaseOf(0));
    EXPECT_EQ(now.state, Available);
    EXPECT_EQ(now.mission, missions[0]);
    missions[0]->missionState = MissionStates::CompletedWaitPrize;
    EXPECT_EQ(look(releaseOf(0)).state, ReadyToClaim);

    // A Killed mission is done with, so the next one takes its place.
    missions[0]->missionState = MissionStates::Killed;
    EXPECT_EQ(look(releaseOf(0)).mission, missions[1]);

    missions[1]->missionState = MissionStates::Killed;
    // One tick before the third release the department is still Locked, though both earlier
    // patients are done.
    now = look(releaseOf(2) - TimeSpan(1));
    EXPECT_EQ(now.state, Locked) << "it is built when somebody comes";
    EXPECT_EQ(now.to, start + releaseOf(2));
    now = look(releaseOf(2));
    EXPECT_EQ(now.state, Upgrading);
    // The building time is taken from the outlook itself, so both sides of its end can be tested
    // without repeating the table's number.
    const TimeSpan building = now.to - now.from;
    EXPECT_EQ(look(releaseOf(2) + building - TimeSpan(1)).state, Upgrading);
    EXPECT_EQ(saved->currentEvo, 1);
    EXPECT_EQ(look(releaseOf(2) + building).state, Available);
    EXPECT_EQ(saved->currentEvo, 2);

    for (const auto& mission : missions) mission->missionState = MissionStates::Killed;
    EXPECT_EQ(look(TimeSpan::fromDays(40)).state, Ended);
    EXPECT_EQ(saved->currentEvo, 2);
    // Without any missions the department counts as Ended too.
    missions.clear();
    EXPECT_EQ(look(TimeSpan::fromDays(40)).state, Ended);
}

TEST_F(EventDepartmentsTest, ShowTheirFirstOpenPatient) {
    missions[0]->missionState = MissionStates::InList;
    missions[1]->missionState = MissionStates::CompletedWaitPrize;
    EXPECT_EQ(look(TimeSpan::fromDays(40)).state, Available);
    // ActiveHidden doesn't count as open, so the second mission moves up.
    missions[0]->missionState = MissionStates::ActiveHidden;
    EXPECT_EQ(look(TimeSpan::fromDays(40)).mission, missions[1]);
}

}  // namespace
