/*
 * Runs the managers of story missions, care and tasks on small tables written by each test, with
 * no screen involved. A test fills conditions and missions, calls start(), changes the profile by
 * discharges, surgeries or time, and has the managers check what that completes or activates. The
 * managers share the profile, which holds states, counts, episode and staff, so starting one again
 * on the same profile stands for a new launch. A mission passes from dormant to listed or hidden,
 * then to completed, and ends as killed, or waits to be repeated.
 */
#include "engine/text/localisation.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/disasters/disaster_manager.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/mission_progress.h"
#include "game/missions/mission_surgery.h"
#include "game/missions/statistic_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/tasks/patients_generator.h"
#include "game/missions/tasks/secondary_mission_manager.h"
#include "game/services/used_staff_manager.h"
#include "tests/game/profile/profile_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;

namespace {

/// The rules of missions without any screen.
struct MissionsTest : ProfileTest {
    // The register of used staff is a single instance that lasts longer than one test, so
    // assignments left in it would make staff busy in the next. Ids 0 to 9 cover the few people
    // that the tests hire; an empty task id means that the person is free.
    ~MissionsTest() override {
        for (int id = 0; id < 10; ++id)
            if (const auto task = UsedStaffManager::Instance().GetStaffAsignationData(id); !task.id.empty())
                UsedStaffManager::Instance().Remove(id, task.type);
    }

    // Both managers load their saved states before anything is activated, and the season and
    // episode are updated before conditions are checked, since conditions can ask for an episode.
    // Tasks are not started here; their test does it itself.
    void start() {
        missions.startMissionData();
        passives.startPassiveMissionData();
        missions.updateSeasonEpisodeProgress();
        missions.checkNewMissionsActivation(true);
        passives.checkForActivation();
    }
    /// Rows say only what differs.
    void fillWith(const std::string& table, const std::string& defaults, const std::string& rows) {
        // The rows come as objects separated by commas, without brackets. A default fills a column
        // only where the row doesn't have it, so a row can override any of them.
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
    // "Always" has no requirement at all. The comma is added only if more rows follow, because
    // JSON allows none at the end.
    void fillConditions(const std::string& rows) {
        fill("ConditionDataEntries", R"([{"entryid": "Always"})" + (rows.empty() ? "" : ", " + rows) + "]");
    }

    // The order of the list is kept, so ElementsAre also checks the sorting.
    std::vector<std::string> listed() const {
        std::vector<std::string> ids;
        for (const auto& mission : missions.InListMissions()) ids.push_back(mission->id);
        return ids;
    }
    // The mission needs an entry in MissionStatus, since the result isn't checked for null.
    MissionStates stateOf(const std::string& id) const { return missions.MissionStatus.get(id)->missionState; }
    std::vector<std::string> listedTasks() const {
        std::vector<std::string> ids;
        for (const auto& mission : tasks.InListMissions()) ids.push_back(mission->id);
        return ids;
    }
    // This only writes the record. The caller has to check completion afterwards, unlike with
    // discharge().
    void operate(const std::string& mission, bool failed, OperationTypes type = OperationTypes::Polyp) {
        const auto record = std::make_shared<ProfileSurgeryData>();
        record->missionId = mission;
        record->type = type;
        record->failed = failed;
        profile.addSurgeryData(record);
    }
    // The amount is added to what has been counted so far, and story missions are checked at once.
    // Tasks and care are not checked here.
    void discharge(int patients) {
        profile.PatientsDischarged += patients;
        missions.checkMissionsCompletion(false);
    }
    // The loop runs over a copy because the reward removes the mission from the list. An id that
    // isn't listed does nothing.
    void claim(const std::string& id) {
        for (const auto& mission : std::vector(missions.InListMissions()))
            if (mission->id == id) missions.giveListMissionReward(mission, nullptr);
    }
    // The ward is entered in wing 0 and its construction finished; only then is the level set. The
    // record is the live one, so a test can raise the level later.
    RecordPtr<ProfileDepartmentData> addWard(int room, int level) {
        profiles.CreateNewDepartmentEntry(0, room, DepartmentType::WARD);
        profile.FinishConstructionInDepartment(0, room);
        profiles.GetDepartmentData(0, room)->Level = level;
        return profiles.GetDepartmentData(0, room);
    }

    // The texts are declared before the managers, and members are built in that order, so texts
    // are there when the first manager is added.
    engine::Localisation texts{contentFolder() / "texts"};
    MissionManager& missions = root.add<MissionManager>();
    SecondaryMissionManager& tasks = root.add<SecondaryMissionManager>();
    PassiveMissionManager& passives = root.add<PassiveMissionManager>();
    DisasterManager& disasters = root.add<DisasterManager>();
};

TEST_F(MissionsTest, TheListHasRoomForSixAndTheStoryComesFirst) {
    fillConditions("");
    std::string rows;
    // Eight missions compete for six places. They are given out of order, so the list has to sort
    // them itself, and only M30 belongs to the main story.
    for (const int priority : {80, 10, 20, 30, 40, 50, 60, 70})
        rows += fmt::format(R"({{"entryid": "M{0}", "priority": {0}, "grouptype": "{1}"}},)", priority,
                            priority == 30 ? "Main" : "Undefined");
    // The comma after the last row has to go, or the table would not be valid JSON.
    rows.pop_back();
    fillMissions(rows);
    start();
    // M30 leads although 10 and 20 are lower. The others follow by rising priority, and M70 and
    // M80 have to wait.
    EXPECT_THAT(listed(), ElementsAre("M30", "M10", "M20", "M40", "M50", "M60"));

    const int nurse = profile.AddNewStaff("Nurse", 0, 0, 0);
    // Index 1 is M10, the mission that is claimed below.
    missions.InListMissions()[1]->staffIds[0] = nurse;
    discharge(5);
    // All six ask for five patients, so they are done together. They keep their places until they
    // are claimed.
    EXPECT_EQ(missions.missionsReadyToClaim(), 6);
    EXPECT_TRUE(MissionManager::isStaffAssigned(nurse));
    claim("M10");
    EXPECT_FALSE(MissionManager::isStaffAssigned(nurse));
    EXPECT_EQ(stateOf("M10"), MissionStates::Killed);
    // The claim frees the nurse and one place, which M70 takes as the next in priority.
    EXPECT_THAT(listed(), ElementsAre("M30", "M20", "M40", "M50", "M60", "M70"));
}

TEST_F(MissionsTest, WhoLeavesBeforeTheEndOfAStoryHearsItNextTime) {
    fillConditions("");
    fill("NarrativeDataEntries", R"([{"entryid": "End", "screentext": ["Story/MI002_End1"]}])");
    // Only one of the two missions has an ending to tell, so the quiet one must not turn up below.
    fillMissions(R"({"entryid": "Told", "endnarrativeids": ["End"]}, {"entryid": "Quiet"})");
    start();
    discharge(5);
    claim("Told");
    claim("Quiet");

    // Loading again stands for the next launch. The mission is already claimed, but its ending was
    // never reported as told, so it has to be offered.
    missions.startMissionData();
    const auto story = missions.getBestNarrativeMission();
    ASSERT_TRUE(story.mission);
    EXPECT_EQ(std::pair(story.mission->id, story.isEnd), std::pair(std::string("Told"), true));
    // Once the ending is reported, another launch offers nothing.
    missions.endingIsTold("Told");
    missions.startMissionData();
    EXPECT_FALSE(missions.getBestNarrativeMission().mission);
}

TEST_F(MissionsTest, CountsKeepWhatWasReached) {
    fill("GeneralData", "[]");
    // The count is said to have started at 10 with 3 reached, while the profile below has 9
    // patients. Such a start can't be right.
    int initial = 10, progress = 3;
    bool mustSave = false;
    const MissionGoal up(ObjectiveFamily::Statistics, "PatientsDischarged", ObjectiveAmountType::Local,
                         ObjectiveAmountDirection::Up, 5);
    profile.PatientsDischarged = 9;
    // The start moves so that the 3 already reached stay: 9 - 3 = 6. The changed value has to be
    // saved.
    EXPECT_FALSE(MissionGoals::checkCompletition(up, initial, progress, mustSave));
    EXPECT_EQ(std::tuple(initial, progress, mustSave), std::tuple(6, 3, true));
    profile.PatientsDischarged = 11;
    // 11 - 6 = 5, exactly the amount of the goal.
    EXPECT_TRUE(MissionGoals::checkCompletition(up, initial, progress, mustSave));

    // A global goal looks at the value itself and not at the start. With the direction Down, 11 is
    // still within a limit of 11.
    const MissionGoal down(ObjectiveFamily::Statistics, "PatientsDischarged", ObjectiveAmountType::Global,
                           ObjectiveAmountDirection::Down, 11);
    EXPECT_TRUE(MissionGoals::checkCompletition(down, initial, progress, mustSave));

    // A surgery counts for the mission that it was played for.
    const MissionGoal surgery(ObjectiveFamily::SurgeriesSucceed, "Polyp", ObjectiveAmountType::Local,
                              ObjectiveAmountDirection::Up, 1);
    initial = progress = 0;
    // Three surgeries of the right type: one won for another mission, one lost for this mission,
    // and one won for it. Only the last may count.
    operate("Other", false);
    EXPECT_FALSE(MissionGoals::checkCompletition("M1", surgery, initial, progress, mustSave));
    operate("M1", true);
    EXPECT_FALSE(MissionGoals::checkCompletition("M1", surgery, initial, progress, mustSave));
    operate("M1", false);
    EXPECT_TRUE(MissionGoals::checkCompletition("M1", surgery, initial, progress, mustSave));
}

TEST_F(MissionsTest, AGoalIsReachedOnceNothingOfItIsLeft) {
    fill("DepartmentDataEntries",
         R"([{"departmenttype": "WARD", "departmentlogictype": "CashLimiter", "logicentryid": "Ward"}])");
    // The ward can't go beyond level 3, so from level 2 a single upgrade is left.
    fill("CashLimiterEntries", R"([{"entryid": "Ward", "maxlevel": 3}])");
    const auto ward = addWard(101, 2);
    int initial = 1, progress = 0;
    bool mustSave = false;
    // The goal wants 3 more upgrades, which this house can't give. It is reached at level 3 all
    // the same because nothing is left to upgrade; otherwise the player would be stuck with it.
    const MissionGoal upgrades(ObjectiveFamily::Statistics, "TotalUpgrades", ObjectiveAmountType::Local,
                               ObjectiveAmountDirection::Up, 3);
    EXPECT_FALSE(MissionGoals::checkCompletition(upgrades, initial, progress, mustSave));
    ward->Level = 3;
    EXPECT_TRUE(MissionGoals::checkCompletition(upgrades, initial, progress, mustSave));
}

TEST_F(MissionsTest, HiddenMissionsLeadOnInOneGoAndRepeatAfterTheirPause) {
    // AfterB also names a mission that isn't in the tables. It must not hold C back forever.
    fillConditions(R"({"entryid": "AfterA", "missionidssucceed": ["A"]},
                      {"entryid": "AfterB", "missionidssucceed": ["B", "GoneFromTheTables"]})");
    // A repeats once, two days after its end, and leads to B, which leads to C. C kills D when it
    // starts, and D could never start by itself since its condition doesn't exist.
    fillMissions(R"({"entryid": "A", "appearsinlist": false, "hasaward": false, "repeatetimes": 1, "daystorepeat": 2},
                    {"entryid": "B", "appearsinlist": false, "hasaward": false, "conditionid": "AfterA",
                     "objectiveamounttype": "Global"},
                    {"entryid": "C", "conditionid": "AfterB", "missionstokillonstart": ["D"]},
                    {"entryid": "D", "conditionid": "NoSuchCondition"})");
    start();
    EXPECT_THAT(listed(), ElementsAre());
    // One check runs through the whole chain. A reaches 5 and, as it may repeat, rests as
    // Completed. B counts globally, finds the 5 patients already there and ends at once. C then
    // starts and is listed.
    discharge(5);
    EXPECT_EQ(stateOf("A"), MissionStates::Completed);
    EXPECT_EQ(stateOf("B"), MissionStates::Killed);
    EXPECT_EQ(stateOf("D"), MissionStates::Killed);
    EXPECT_THAT(listed(), ElementsAre("C"));

    // Two days are 172,800 seconds. One second before that A still rests, and with the last second
    // it becomes active again, still hidden.
    pass(2 * 86400 - 1);
    missions.checkNewMissionsActivation(true);
    EXPECT_EQ(stateOf("A"), MissionStates::Completed);
    pass(1);
    missions.checkNewMissionsActivation(true);
    EXPECT_EQ(stateOf("A"), MissionStates::ActiveHidden);
    // The repeated A counts locally, so it needs five new patients. Its one repetition is then
    // used up, and it is killed instead of resting.
    discharge(5);
    EXPECT_EQ(stateOf("A"), MissionStates::Killed) << "it comes again only once";
}

TEST_F(MissionsTest, WhatWaitsForALevelCountsFromThereOn) {
    fillConditions("");
    // The mission is listed from the start, but it counts nothing until the player has level 3.
    fillMissions(R"({"entryid": "M", "playerlevelrequired": 3, "objectiveamount": 1500})");
    start();
    // These 20 patients come too early. If they counted, the text below would not show 1,499 after
    // 1499 more.
    discharge(20);
    EXPECT_EQ(stateOf("M"), MissionStates::InList);
    profile.PlayerRankAndLevel->Level = 3;
    // The level is set in the profile first; this call then tells the missions, and their count
    // starts from the patients there are now.
    missions.checkMissionActivationByPlayerLevel(3);
    discharge(1499);
    EXPECT_EQ(missions.getProgressText(missions.InListMissions().front()), "1,499/1,500");
    discharge(1);
    EXPECT_EQ(missions.getProgressText(missions.InListMissions().front()), "1,500/1,500");
}

TEST_F(MissionsTest, ALimitIsFullOnceItIsKept) {
    const MissionGoal noMoreThanTwo(ObjectiveFamily::Statistics, "EmptyDepartments", ObjectiveAmountType::Global,
                                    ObjectiveAmountDirection::Down, 2);
    // Above the limit the share is limit / value: 2 / 8 = 0.25 and 2 / 4 = 0.5. At or below the
    // limit it is 1, and that includes 0, where a division would fail.
    const std::map<int, float> shares{{8, 0.25f}, {4, 0.5f}, {2, 1.f}, {0, 1.f}};
    for (const auto& [empty, share] : shares) EXPECT_EQ(missionShare(noMoreThanTwo, empty), share) << empty;
}

TEST_F(MissionsTest, AnEpisodeLeadsToTheNextAndASeasonEndsOnce) {
    // Each season has a single episode, so the end of episode 1 is also the end of S1.
    fill("MissionSeasonsEntries", R"([{"entryid": "S1", "minimumepisodenumber": 1, "maximumepisodenumber": 1},
                                      {"entryid": "S2", "minimumepisodenumber": 2, "maximumepisodenumber": 2}])");
    fillConditions(R"({"entryid": "E1", "containerepisode": 1}, {"entryid": "E2", "containerepisode": 2})");
    fillMissions(R"({"entryid": "A", "conditionid": "E1"}, {"entryid": "B", "conditionid": "E1", "objectiveamount": 9},
                    {"entryid": "C", "conditionid": "E2"})");
    start();
    EXPECT_FALSE(missions.checkForQueuedSeasonEndPopUp());
    EXPECT_THAT(listed(), ElementsAre("A", "B"));
    // Five patients complete A but not B, which asks for 9. One of two missions gives the progress
    // of 0.5.
    discharge(5);
    claim("A");
    EXPECT_FLOAT_EQ(missions.CurrentSeasonEpisodeProgress(), 0.5f);
    EXPECT_FALSE(missions.HasSeasonEpisodeChanged);
    // 5 + 4 = 9 completes B. It isn't claimed yet, but the episode already moves on.
    discharge(4);
    missions.updateSeasonEpisodeProgress();
    EXPECT_EQ(profile.CurrentMissionContainerEpisode, 2) << "whoever is done may claim it later";
    EXPECT_EQ(profile.LastToldSeasonFinale, 0) << "The player hasn't been shown the end yet";
    EXPECT_TRUE(missions.HasSeasonEpisodeChanged);
    EXPECT_EQ(missions.CurrentSeasonData()->Entryid, "S2");
    claim("B");
    EXPECT_THAT(listed(), ElementsAre("C"));

    // An empty value, unlike 0, means that the save never recorded any finale. The update then
    // takes season 1 as told, so that no late ending pops up.
    profile.LastToldSeasonFinale.reset();
    missions.updateSeasonEpisodeProgress();
    EXPECT_FALSE(missions.checkForQueuedSeasonEndPopUp()) << "an old save doesn't tell what has been seen";
    EXPECT_EQ(profile.LastToldSeasonFinale, 1);
}

TEST_F(MissionsTest, CareTakesAFreeDepartmentAndItsStaffUntilTheClaim) {
    fillConditions("");
    // Care needs a ward of level 2 or more, one nurse with an energy of 5, and 60 minutes.
    fillWith("PassiveMissionEntries",
             R"({"conditionid": "Always", "departmenttype": "WARD", "mindepartmentlevel": 2, "time": 60,
                 "staff": ["NURSE"], "staffenergyrequired": [5]})",
             R"({"entryid": "P1"}, {"entryid": "P2"}, {"entryid": "P3"})");
    start();
    // Three are possible, but the list takes two; P3 has to wait for a place.
    ASSERT_EQ(passives.InListMissions().size(), 2U);
    const auto mission = passives.InListMissions().front();
    const auto state = [&] { return passives.statusOf(mission)->passiveMissionState; };

    const int nurse = profile.AddNewStaff("Nurse", 0, 0, 0);
    // Exactly the required energy, which must be enough.
    profile.GetStaffProfileDataByID(nurse)->EnergyCurrentFloat = 5;
    mission->staffIds[0] = nurse;
    addWard(101, 1);
    passives.startPassiveMission(mission);
    EXPECT_EQ(state(), PassiveMissionStates::InList) << "the ward is too small";
    // Both new wards are big enough. Room 103 with level 2 is taken before 102 with level 3, so
    // the bigger one stays free.
    addWard(102, 3);
    addWard(103, 2);
    passives.startPassiveMission(mission);
    EXPECT_EQ(mission->roomNumber, 103);
    EXPECT_TRUE(MissionManager::isStaffAssigned(nurse));
    const auto next = passives.InListMissions().back();
    // The second patient brings other staff, as the nurse is busy. Room 103 is taken too, which
    // leaves 102.
    next->staffIds[0] = profile.AddNewStaff("Other", 0, 0, 0);
    profile.GetStaffProfileDataByType("Other")->EnergyCurrentFloat = 5;
    passives.startPassiveMission(next);
    EXPECT_EQ(next->roomNumber, 102) << "each patient has a room of their own";

    // A start of the game knows only the profile.
    UsedStaffManager::Instance().Remove(nurse, StaffAssignationType::PassiveMission);
    // The assignment was removed from the register, which doesn't survive a launch. Loading has to
    // enter it again from the staff ids in the saved mission.
    passives.startPassiveMissionData();
    EXPECT_TRUE(MissionManager::isStaffAssigned(nurse));

    // A bonus of 0.25 shortens the 60 minutes to 60 * (1 - 0.25) = 45. One second earlier the care
    // still goes on.
    mission->totalEmpathySkillBonusFactor = 0.25f;
    pass(45 * 60 - 1);
    passives.updatePassiveMissionData(mission);
    EXPECT_EQ(state(), PassiveMissionStates::Processing);
    pass(1);
    passives.updatePassiveMissionData(mission);
    EXPECT_EQ(state(), PassiveMissionStates::CompletedWaitPrize);
    // A finished mission keeps its place and its staff. P3 is listed only after the claim, which
    // also frees the nurse.
    EXPECT_FALSE(passives.isMissionInList("P3"));
    passives.giveListMissionReward(mission);
    EXPECT_TRUE(passives.isMissionInList("P3"));
    EXPECT_FALSE(MissionManager::isStaffAssigned(nurse));
}

TEST_F(MissionsTest, WhatNoTableKnowsAnyMoreLeavesTheListUntilItComesBack) {
    fillConditions("");
    fillMissions(R"({"entryid": "M"})");
    // Both missions are saved in the list and with a state, but the table knows only M.
    for (const char* id : {"Gone", "M"}) {
        profile.ListMissions.push_back(std::make_shared<ProfileActiveMissionData>());
        profile.ListMissions.back()->id = id;
        profile.MissionStates.set(id, std::make_shared<ProfileMissionData>());
        profile.MissionStates.get(id)->missionState = MissionStates::CompletedWaitPrize;
    }
    profile.MissionStates.get("Gone")->missionState = MissionStates::InList;
    // Care has a state but no entry in the saved list, so nothing tells which room or staff it
    // had.
    profile.PassiveMissionStates.set("Care", std::make_shared<ProfilePassiveMissionData>());
    profile.PassiveMissionStates.get("Care")->passiveMissionState = PassiveMissionStates::Processing;
    start();
    // Gone isn't shown while its row is missing, and M can still be claimed.
    EXPECT_THAT(listed(), ElementsAre("M"));
    EXPECT_EQ(missions.missionsReadyToClaim(), 1);

    fillMissions(R"({"entryid": "M"}, {"entryid": "Gone"})");
    fill("PassiveMissionEntries", R"([{"entryid": "Care", "conditionid": "Always"}])");
    // With its row back, Gone returns behind M, so its saved data was not thrown away.
    start();
    EXPECT_THAT(listed(), ElementsAre("M", "Gone"));
    ASSERT_TRUE(passives.isMissionInList("Care"));
    // It can't go on as Processing without a room and staff, so it is offered anew.
    EXPECT_EQ(passives.PassiveMissionStatus.get("Care")->passiveMissionState, PassiveMissionStates::InList);
}

TEST_F(MissionsTest, TheStoryLeapsAheadAndBeginsAgain) {
    fill("MissionSeasonsEntries", R"([{"entryid": "S1", "minimumepisodenumber": 1, "maximumepisodenumber": 3}])");
    // Episode -1 ties AnyTime to no episode. Only the last two conditions name a narrative thread,
    // 5 and 4.
    fillConditions(R"({"entryid": "First", "containerepisode": 1}, {"entryid": "Second", "containerepisode": 2},
                      {"entryid": "Third", "containerepisode": 3, "mainnarrativethread": 5},
                      {"entryid": "AnyTime", "containerepisode": -1, "mainnarrativethread": 4})");
    fillMissions(R"({"entryid": "A", "conditionid": "First"}, {"entryid": "B", "conditionid": "Second"},
                    {"entryid": "C", "conditionid": "Third"}, {"entryid": "Daily", "conditionid": "AnyTime"})");
    fill("PassiveMissionEntries", R"([{"entryid": "CareA", "conditionid": "First"},
        {"entryid": "CareB", "conditionid": "Second"}, {"entryid": "CareC", "conditionid": "Third"}])");
    // The states come as one line: the missions A, B, C and Daily, then CareA, CareB and CareC.
    const auto saved = [&] {
        std::string states;
        for (const auto& [id, mission] : profile.MissionStates) states += enumName(mission->missionState) + " ";
        for (const auto& [id, care] : profile.PassiveMissionStates) states += enumName(care->passiveMissionState) + " ";
        return states;
    };
    start();
    const std::string atFirst = saved();

    // B and CareB belong to episode 2 and die unseen. A and CareA are on the list and stay. Daily
    // stays too, since -1 isn't taken for an episode before 3.
    missions.killMissionsBeforeEpisode(3);
    passives.killMissionsBeforeEpisode(3);
    EXPECT_EQ(saved(), "InList Killed Dormant Dormant InList Killed Dormant ") << "what the player sees stays";
    // Thread 4 lies before 5, so Daily ends now, while C on thread 5 itself is kept.
    missions.KillMissionsBeforeNarrative(5);
    passives.forceCompleteListMission("CareA");
    EXPECT_EQ(saved(), "InList Killed Dormant Killed CompletedWaitPrize Killed Dormant ");
    // "Nobody" and "NONE" match no mission and are passed over. CareA ends although its prize is
    // waiting; CareC was never started and stays Dormant.
    passives.killMissions({"Nobody", "CareA", "NONE", "CareC"});
    EXPECT_EQ(saved(), "InList Killed Dormant Killed Killed Killed Dormant ");
    EXPECT_FALSE(passives.isMissionInList("CareA"));

    discharge(5);
    claim("A");
    // With B killed, nothing is left in episode 2, so the claim of A leads straight to episode 3.
    EXPECT_EQ(profile.CurrentMissionContainerEpisode, 3);
    // C also asks for thread 5, so the jump has to come before missions are added.
    profile.JumpToMainNarrativeThread(5);
    missions.forceAddMissions();
    EXPECT_THAT(listed(), ElementsAre("C"));

    // After both resets the states are the same as after the first start, including those that
    // were killed.
    passives.resetMissionData();
    missions.resetMissionData();
    EXPECT_EQ(saved(), atFirst);
    EXPECT_THAT(listed(), ElementsAre("A"));
}

TEST_F(MissionsTest, TasksFollowTheStoryAndComeInTurns) {
    // Tasks stay away until the mission "Gate" is done, and surgeries among them come at least 10
    // minutes apart.
    fill("GeneralData", R"([{"generaldataentriesid": "MissionNeededToShowSecondaryMissions", "stringvalue": "Gate"},
                            {"generaldataentriesid": "MinToNextOperationSecondaryMission", "floatvalue": 10}])");
    fillConditions("");
    fillMissions(R"({"entryid": "Gate"}, {"entryid": "Story", "objectivefamily": "SurgeriesSucceed",
                     "objectiveid": "Tumor", "objectiveamount": 1, "playerlevelrequired": 9})");
    // From level 1 there is room for one surgery, from level 5 for one surgery and one other task.
    fill("SecondaryMissionConfigEntries", R"([{"minlevel": 1, "operationmissionsamount": 1},
        {"minlevel": 5, "operationmissionsamount": 1, "managementmissionsamount": 1}, {"minlevel": 10}])");
    // "NONE" among the preconditions means that there is none. "Then" waits for "Once" and also
    // names itself, which must not block it.
    fillWith("SecondaryMissionDataEntries",
             R"({"objectivefamily": "SurgeriesSucceed", "objectiveamount": 1, "unlocklevel": 1, "dropofflevel": 20,
                 "repeatable": true, "missiontitle": ["Title"]})",
             R"({"entryid": "Polyp", "objectiveid": "Polyp", "missionrewardtype": ["SoftCurrency"],
                 "missionrewardamount": ["100"]},
                {"entryid": "Stitch", "objectiveid": "Stitch", "unlocklevel": 5},
                {"entryid": "Tumor", "objectiveid": "Tumor"},
                {"entryid": "Once", "objectivefamily": "Statistics", "objectiveid": "PatientsDischarged",
                 "repeatable": false, "missionidsprecondition": ["NONE"]},
                {"entryid": "Then", "objectivefamily": "Statistics", "objectiveid": "PatientsDischarged",
                 "repeatable": false, "missionidsprecondition": ["Once", "Then"]})");
    start();
    tasks.startSecondaryMissionData();
    tasks.checkNewMissionsActivation();
    EXPECT_THAT(listedTasks(), ElementsAre()) << "the story comes first";
    discharge(5);
    claim("Gate");
    tasks.checkNewMissionsActivation();
    // Tumor is left out because the story asks for it, Stitch needs level 5, and the other two are
    // no surgeries, which level 1 has no room for.
    EXPECT_THAT(listedTasks(), ElementsAre("Polyp")) << "the story has the other surgery";

    const auto polyp = tasks.InListMissions().front();
    // A surgery won for the story and one lost for the task must not complete the task.
    operate("Story", false);
    operate("Polyp", true);
    EXPECT_FALSE(tasks.checkMissionsCompletion());
    operate("Polyp", false);
    EXPECT_TRUE(tasks.checkMissionsCompletion());
    // The bonus raises the reward to 100 * (1 + 0.25) = 125. The second claim of the same task
    // must not pay again, so one reward is owed.
    polyp->totalStaffSkillBonusFactor = 0.25f;
    tasks.giveListMissionReward(polyp);
    tasks.giveListMissionReward(polyp);
    ASSERT_EQ(profile.OwedRewards.size(), 1U);
    EXPECT_EQ(profile.OwedRewards.front()->amount, 125);

    profile.PlayerRankAndLevel->Level = 5;
    // After exactly 600 seconds the pause still holds, and one second more ends it. "Once" is no
    // surgery and doesn't wait for it.
    pass(10 * 60);
    tasks.checkNewMissionsActivation();
    EXPECT_THAT(listedTasks(), ElementsAre("Once")) << "there is a pause between surgeries";
    pass(1);
    tasks.checkNewMissionsActivation();
    // Polyp may be repeated but was the last surgery, so Stitch comes instead.
    EXPECT_THAT(listedTasks(), ElementsAre("Once", "Stitch")) << "not the same twice";
    profile.PatientsDischarged += 1;
    tasks.checkMissionsCompletion();
    // "Once" is first in the list. Its claim alone brings "Then", with no further check for new
    // tasks.
    tasks.giveListMissionReward(tasks.InListMissions().front());
    EXPECT_THAT(listedTasks(), ElementsAre("Stitch", "Then"));
}

TEST_F(MissionsTest, PatientsOfTasksKeepTheirNames) {
    // Both cats match the wanted fur, but Star is special and must never be drawn, which leaves
    // Face.
    fill("PatientsInfo", R"([{"entryid": "Face", "animaltype": "Cat", "furtype": "Calico"},
                             {"entryid": "Star", "animaltype": "Cat", "furtype": "Calico", "isspecial": true}])");
    fill("PatientsNamesPool", R"([{"catnames": "Fig", "ownernames": "Agnes"}, {"catnames": "Moss"},
                                  {"catnames": "Soot"}, {"catnames": "Juno"}])");
    // With one flavour text the only number is 0, which the format turns into "Patients/Cat_0".
    fill("PatientsRandomConfig", R"([{"patientsconfigid": "catFlavorKeyCount", "intvalue": 1},
                                     {"patientsconfigid": "catFlavorKeyFormat", "stringvalue": "Patients/Cat_"},
                                     {"patientsconfigid": "catMaxAge", "intvalue": 1}])");
    std::set<std::string> names;
    std::vector<std::shared_ptr<PatientsInfoData>> patients;
    // Fifty draws from four names make it practically impossible that they are all the same by
    // chance.
    for (int i = 0; i < 50; ++i) {
        patients.push_back(PatientsGenerator::GenerateRandomPatient(AnimalType::Cat, FurType::Calico));
        names.insert(patients.back()->Petkey);
        EXPECT_EQ(patients.back()->Entryid, "Face");
        EXPECT_EQ(patients.back()->Flavorkey, "Patients/Cat_0");
    }
    EXPECT_GT(names.size(), 1U);
    // The name is given to a copy; the row in the table has to stay without one, or later patients
    // would inherit it.
    EXPECT_EQ(data.PatientsInfoDataMap.get("Face")->Petkey, "");
    // No dog is in the tables. The generator still returns a patient, only without a name.
    EXPECT_EQ(PatientsGenerator::GenerateRandomPatient(AnimalType::Dog, FurType::Calico)->Petkey, "");
}

TEST_F(MissionsTest, NoOperationComesAfterOneThatIsLeftOut) {
    SecondaryMissionDataEntriesData row;
    // Each list holds the choices for one step of the surgery, and the mission's numbers are
    // positions in them, counted from 0.
    row.Operationid1st = {"A", "B"};
    row.Operationid2nd = {"None", "C"};
    row.Operationid3rd = {"D"};
    ProfileActiveSecondaryMissionData mission;
    // Position 1 of the first step is B. The second step is still at 0, which is "None", so the
    // surgery ends there and D is left out although it has an entry.
    mission.operation1Number = 1;
    EXPECT_THAT(MissionSurgery::operationsOf(row, mission), ElementsAre("B"));
    // With C in the second step the chain is unbroken, and D follows from position 0.
    mission.operation2Number = 1;
    EXPECT_THAT(MissionSurgery::operationsOf(row, mission), ElementsAre("B", "C", "D"));
    // Position 7 lies beyond the two entries of the first step. A saved mission must still get an
    // operation, here B.
    mission.operation1Number = 7;
    EXPECT_THAT(MissionSurgery::operationsOf(row, mission), ElementsAre("B", "C", "D"))
        << "the table has become shorter";
}

}  // namespace
