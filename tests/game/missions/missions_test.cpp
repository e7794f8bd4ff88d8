#include "engine/text/localisation.h"
#include "game/data/mission_tables.h"
#include "game/data/side_mission_tables.h"
#include "game/events/disaster_manager.h"
#include "game/missions/mission_manager.h"
#include "game/missions/passive_mission_manager.h"
#include "game/missions/statistic_manager.h"
#include "game/staff/used_staff_manager.h"
#include "tests/game/profile/profile_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;

namespace {

/// The rules of missions without any screen.
struct MissionsTest : ProfileTest {
    ~MissionsTest() override {
        MissionManager::isStoryOn = false;
        for (int id = 0; id < 10; ++id)
            if (const auto task = UsedStaffManager::Instance().GetStaffAsignationData(id); !task.id.empty())
                UsedStaffManager::Instance().Remove(id, task.type);
    }

    void start() {
        missions.isStoryOn = true;
        missions.startMissionData();
        passives.startPassiveMissionData();
        missions.updateSeasonEpisodeProgress();
        missions.checkNewMissionsActivation(true);
        passives.checkForActivation();
    }
    /// Rows say only what differs.
    void fillWith(const std::string& table, const std::string& defaults, const std::string& rows) {
        engine::Json all = engine::Json::parse("[" + rows + "]");
        const engine::Json usual = engine::Json::parse(defaults);
        for (engine::Json& row : all)
            for (const auto& [column, cell] : usual.items())
                if (!row.contains(column)) row[column] = cell;
        fill(table, all.dump());
    }
    /// Missions that always start and ask for discharged patients, unless they say otherwise.
    void fillMissions(const std::string& rows) {
        fillWith("MissionDataEntries",
                 R"({"appearsinlist": true, "hasaward": true, "conditionid": "Always", "objectivefamily": "Statistics",
                     "objectiveid": "PatientsDischarged", "objectiveamount": 5, "objectiveamounttype": "Local",
                     "objectiveamountdirection": "Up", "grouptype": "Undefined"})",
                 rows);
    }
    void fillConditions(const std::string& rows) {
        fill("ConditionDataEntries", R"([{"entryid": "Always"})" + (rows.empty() ? "" : ", " + rows) + "]");
    }

    std::vector<std::string> listed() const {
        std::vector<std::string> ids;
        for (const auto& mission : missions.InListMissions()) ids.push_back(mission->id);
        return ids;
    }
    MissionStates stateOf(const std::string& id) const { return missions.MissionStatus.get(id)->missionState; }
    void discharge(int patients) {
        profile.PatientsDischarged += patients;
        missions.checkMissionsCompletion(false);
    }
    void claim(const std::string& id) {
        for (const auto& mission : std::vector(missions.InListMissions()))
            if (mission->id == id) missions.giveListMissionReward(mission, nullptr);
    }
    RecordPtr<ProfileDepartmentData> addWard(int room, int level) {
        profiles.CreateNewDepartmentEntry(0, room, DepartmentType::WARD);
        profile.FinishConstructionInDepartment(0, room);
        profiles.GetDepartmentData(0, room)->Level = level;
        return profiles.GetDepartmentData(0, room);
    }

    engine::Localisation texts{contentFolder() / "texts"};
    MissionManager& missions = root.add<MissionManager>();
    PassiveMissionManager& passives = root.add<PassiveMissionManager>();
    DisasterManager& disasters = root.add<DisasterManager>();
};

TEST_F(MissionsTest, TheListHasRoomForSixAndTheStoryComesFirst) {
    fillConditions("");
    std::string rows;
    for (const int priority : {80, 10, 20, 30, 40, 50, 60, 70})
        rows += fmt::format(R"({{"entryid": "M{0}", "priority": {0}, "grouptype": "{1}"}},)", priority,
                            priority == 30 ? "Main" : "Undefined");
    rows.pop_back();
    fillMissions(rows);
    start();
    EXPECT_THAT(listed(), ElementsAre("M30", "M10", "M20", "M40", "M50", "M60"));

    discharge(5);
    EXPECT_EQ(missions.missionsReadyToClaim(), 6);
    claim("M10");
    EXPECT_EQ(stateOf("M10"), MissionStates::Killed);
    EXPECT_THAT(listed(), ElementsAre("M30", "M20", "M40", "M50", "M60", "M70"));
}

TEST_F(MissionsTest, CountsKeepWhatWasReached) {
    fill("GeneralData", "[]");
    int initial = 10, progress = 3;
    bool mustSave = false;
    const MissionGoal up(ObjectiveFamily::Statistics, "PatientsDischarged", ObjectiveAmountType::Local,
                         ObjectiveAmountDirection::Up, 5);
    profile.PatientsDischarged = 9;
    EXPECT_FALSE(MissionGoals::checkCompletition(up, initial, progress, mustSave));
    EXPECT_EQ(std::tuple(initial, progress, mustSave), std::tuple(6, 3, true));
    profile.PatientsDischarged = 11;
    EXPECT_TRUE(MissionGoals::checkCompletition(up, initial, progress, mustSave));

    const MissionGoal down(ObjectiveFamily::Statistics, "PatientsDischarged", ObjectiveAmountType::Global,
                           ObjectiveAmountDirection::Down, 11);
    EXPECT_TRUE(MissionGoals::checkCompletition(down, initial, progress, mustSave));

    // A surgery counts for the mission that it was played for.
    const MissionGoal surgery(ObjectiveFamily::SurgeriesSucceed, "Polyp", ObjectiveAmountType::Local,
                              ObjectiveAmountDirection::Up, 1);
    const auto operate = [&](const char* mission, bool failed) {
        const auto record = std::make_shared<ProfileSurgeryData>();
        record->missionId = mission;
        record->type = OperationTypes::Polyp;
        record->failed = failed;
        profile.addSurgeryData(record);
    };
    initial = progress = 0;
    operate("Other", false);
    EXPECT_FALSE(MissionGoals::checkCompletition("M1", surgery, initial, progress, mustSave));
    operate("M1", true);
    EXPECT_FALSE(MissionGoals::checkCompletition("M1", surgery, initial, progress, mustSave));
    operate("M1", false);
    EXPECT_TRUE(MissionGoals::checkCompletition("M1", surgery, initial, progress, mustSave));
}

TEST_F(MissionsTest, HiddenMissionsLeadOnInOneGoAndRepeatAfterTheirPause) {
    fillConditions(R"({"entryid": "AfterA", "missionidssucceed": ["A"]},
                      {"entryid": "AfterB", "missionidssucceed": ["B", "GoneFromTheTables"]})");
    fillMissions(R"({"entryid": "A", "appearsinlist": false, "hasaward": false, "repeatetimes": 1, "daystorepeat": 2},
                    {"entryid": "B", "appearsinlist": false, "hasaward": false, "conditionid": "AfterA",
                     "objectiveamounttype": "Global"},
                    {"entryid": "C", "conditionid": "AfterB", "missionstokillonstart": ["D"]},
                    {"entryid": "D", "conditionid": "NoSuchCondition"})");
    start();
    EXPECT_THAT(listed(), ElementsAre());
    discharge(5);
    EXPECT_EQ(stateOf("A"), MissionStates::Completed);
    EXPECT_EQ(stateOf("B"), MissionStates::Killed);
    EXPECT_EQ(stateOf("D"), MissionStates::Killed);
    EXPECT_THAT(listed(), ElementsAre("C"));

    pass(2 * 86400 - 1);
    missions.checkNewMissionsActivation(true);
    EXPECT_EQ(stateOf("A"), MissionStates::Completed);
    pass(1);
    missions.checkNewMissionsActivation(true);
    EXPECT_EQ(stateOf("A"), MissionStates::ActiveHidden);
    discharge(5);
    EXPECT_EQ(stateOf("A"), MissionStates::Killed) << "it comes again only once";
}

TEST_F(MissionsTest, WhatWaitsForALevelCountsFromThereOn) {
    fillConditions("");
    fillMissions(R"({"entryid": "M", "playerlevelrequired": 3})");
    start();
    discharge(20);
    EXPECT_EQ(stateOf("M"), MissionStates::InList);
    profile.PlayerRankAndLevel->Level = 3;
    missions.checkMissionActivationByPlayerLevel(3);
    discharge(4);
    EXPECT_EQ(missions.getProgressText(missions.InListMissions().front()), "4/5");
    discharge(1);
    EXPECT_EQ(missions.getProgressText(missions.InListMissions().front()), "5/5");
}

TEST_F(MissionsTest, AnEpisodeLeadsToTheNextAndASeasonEndsOnce) {
    fill("MissionSeasonsEntries", R"([{"entryid": "S1", "minimumepisodenumber": 1, "maximumepisodenumber": 1},
                                      {"entryid": "S2", "minimumepisodenumber": 2, "maximumepisodenumber": 2}])");
    fillConditions(R"({"entryid": "E1", "containerepisode": 1}, {"entryid": "E2", "containerepisode": 2})");
    fillMissions(R"({"entryid": "A", "conditionid": "E1"}, {"entryid": "B", "conditionid": "E1", "objectiveamount": 9},
                    {"entryid": "C", "conditionid": "E2"})");
    start();
    EXPECT_THAT(listed(), ElementsAre("A", "B"));
    discharge(5);
    claim("A");
    EXPECT_FLOAT_EQ(missions.CurrentSeasonEpisodeProgress(), 0.5f);
    EXPECT_FALSE(missions.HasSeasonEpisodeChanged);
    discharge(4);
    claim("B");
    EXPECT_EQ(profile.CurrentMissionContainerEpisode, 2);
    EXPECT_TRUE(missions.HasSeasonEpisodeChanged);
    EXPECT_EQ(missions.CurrentSeasonData()->Entryid, "S2");
    EXPECT_THAT(listed(), ElementsAre("C"));
}

TEST_F(MissionsTest, CareTakesAFreeDepartmentAndItsStaffUntilTheClaim) {
    fillConditions("");
    fillWith("PassiveMissionEntries",
             R"({"conditionid": "Always", "departmenttype": "WARD", "mindepartmentlevel": 2, "time": 60,
                 "staff": ["NURSE"], "staffenergyrequired": [5]})",
             R"({"entryid": "P1"}, {"entryid": "P2"}, {"entryid": "P3"})");
    start();
    ASSERT_EQ(passives.InListMissions().size(), 2U);
    const auto mission = passives.InListMissions().front();
    const auto state = [&] { return passives.statusOf(mission)->passiveMissionState; };

    const int nurse = profile.AddNewStaff("Nurse", 0, 0, 0);
    profile.GetStaffProfileDataByID(nurse)->EnergyCurrentFloat = 5;
    mission->staffIds[0] = nurse;
    addWard(101, 1);
    passives.startPassiveMission(mission);
    EXPECT_EQ(state(), PassiveMissionStates::InList) << "the ward is too small";
    addWard(102, 3);
    addWard(103, 2);
    passives.startPassiveMission(mission);
    EXPECT_EQ(mission->roomNumber, 103);
    EXPECT_TRUE(MissionManager::isStaffAssigned(nurse));

    mission->totalEmpathySkillBonusFactor = 0.25f;
    pass(45 * 60 - 1);
    passives.updatePassiveMissionData(mission);
    EXPECT_EQ(state(), PassiveMissionStates::Processing);
    pass(1);
    passives.updatePassiveMissionData(mission);
    EXPECT_EQ(state(), PassiveMissionStates::CompletedWaitPrize);
    EXPECT_FALSE(passives.isMissionInList("P3"));
    passives.giveListMissionReward(mission);
    EXPECT_TRUE(passives.isMissionInList("P3"));
    EXPECT_FALSE(MissionManager::isStaffAssigned(nurse));
}

TEST_F(MissionsTest, WhatNoTableKnowsAnyMoreLeavesTheList) {
    fillConditions("");
    fillMissions(R"({"entryid": "M"})");
    for (const char* id : {"Gone", "M"}) {
        profile.ListMissions.push_back(std::make_shared<ProfileActiveMissionData>());
        profile.ListMissions.back()->id = id;
        profile.MissionStates.set(id, std::make_shared<ProfileMissionData>());
        profile.MissionStates.get(id)->missionState = MissionStates::CompletedWaitPrize;
    }
    start();
    EXPECT_THAT(listed(), ElementsAre("M"));
    EXPECT_EQ(missions.missionsReadyToClaim(), 1);
    EXPECT_TRUE(profile.MissionStates.contains("Gone")) << "it may come back";
}

}  // namespace
