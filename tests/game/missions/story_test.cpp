/*
 * Plays the mission story through in simulated time and checks that it can be finished, at a
 * reasonable pace and with different building habits. A visit moves the clock on, books what the
 * rooms are reckoned to have earned meanwhile, then works through missions, purchases and staffing
 * with the game's own managers. That reckoning has a test of its own against simulated rooms,
 * because the long playthroughs rest on it. Most state lives in the profile and the manager
 * singletons, which the helpers read and change directly. The player object keeps what they lack,
 * such as fractional counters and the income per episode.
 */
#include "game/backend/bridge/game_data.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/data_manager.h"
#include "game/data/naming.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/disaster_tables.h"
#include "game/data/rows/general_tables.h"
#include "game/data/rows/live_event_tables.h"
#include "game/data/rows/logic_rows.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/operation_tables.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/rows/surgery_tuning_tables.h"
#include "game/data/types/donation_types.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/department_prerequisite_validation_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/mission_surgery.h"
#include "game/missions/statistic_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_topic_manager.h"
#include "game/services/used_staff_manager.h"
#include "game/staff/recruitment_reward_flow_handler.h"
#include "game/staff/staff_training.h"
#include "game/store/store_room_offers.h"
#include "game/surgery/score/surgery_score.h"
#include "tests/game/hospital/open_hospital.h"

#include <algorithm>
#include <cmath>
#include <map>

using namespace game;
using engine::TimeSpan;

namespace {

/// What the rooms get done while the player is away.
struct HospitalWork {
    // Fractions are kept, because a room may get through less than one cycle in a short absence.
    double earned = 0, discharged = 0;
    // Summed over the rooms of a type, and filled just for types that have a row in the cash
    // table. `collect()` counts wards, receptions and ambulances in another way.
    std::map<DepartmentType, double> cycles;
};

/// In one go: as fast as the slowest of those who send, treat and discharge patients. Staff are tired for part of the
/// time. `ReckonedWorkTest` holds this against the real rooms.
HospitalWork reckonWork(double hours) {
    // Scales the rate of each room alike, so it cancels out of the ratios in `flow` below. It does
    // change how soon a room reaches its pool capacity.
    constexpr double staffShare = 0.62;
    const auto tables = DataManager::Instance();
    // Cycles per hour at the room's level and efficiency. A 60 second cycle at efficiency 50 gives
    // 0.62 * 50 / 100 * 3600 / 60 = 18.6. A cycle time of zero counts as no work, which also
    // avoids dividing by it.
    const auto perHour = [](const ProfileDepartmentData& room, const DepartmentDataEntriesData& row) {
        const float cycle = DepartmentObjectLogic::getCycleTime(row, room.Level);
        return cycle > 0 ? staffShare * room.Efficiency / 100 * 3600 / static_cast<double>(cycle) : 0;
    };
    // A negative start time means that no building is under way. Rooms being built or upgraded are
    // left out for the whole absence, which is why `visit()` finishes due work before it reckons.
    const auto forEachRoom = [&](auto&& act) {
        for (const auto& room : profile().DepartmentsOwned) {
            const auto row = tables->RoomsTypeDataMap.get(room->Type);
            const bool works = room->ConstructionStartTime < 0 && room->UpgradeStartTime < 0;
            if (works && !row->Logicentryid.empty()) act(*room, *row);
        }
    };
    std::map<DepartmentLogicType, double> patients;
    // Rates are added up by logic type, not by room type, so two examination rooms raise the same
    // total.
    forEachRoom([&](const auto& room, const auto& row) { patients[row.DEPARTMENTLOGICTYPE] += perHour(room, row); });
    const double treated = patients[DepartmentLogicType::CashGenerator];
    // The share of the treating capacity that gets patients. If rooms can treat 10 an hour, but 8
    // arrive and 6 can be discharged, the flow is min(1, 0.8, 0.6) = 0.6. A hospital without
    // senders or dischargers gets 0, since a missing map entry reads as zero.
    const double flow = treated <= 0 ? 0
                                     : std::min({1., patients[DepartmentLogicType::PatientGenerator] / treated,
                                                 patients[DepartmentLogicType::CashLimiter] / treated});
    HospitalWork work;
    // This needs a second pass, because the flow is known only after the rates of all working
    // rooms have been added up.
    forEachRoom([&](const auto& room, const auto& row) {
        const auto money = tables->CashGeneratorDataMap.get(row.Logicentryid);
        if (!money) return;
        const bool takesPatients = row.DEPARTMENTLOGICTYPE == DepartmentLogicType::CashGenerator;
        // A full pool ends a room's work, so a longer absence brings nothing more. At 6 cycles an
        // hour, a flow of 0.5 and 5 hours, 15 cycles would be possible; a pool of 12 cuts them to
        // 12. Rooms that earn without treating patients aren't slowed by the flow.
        const double cycles = std::min(perHour(room, row) * (takesPatients ? flow : 1) * hours,
                                       static_cast<double>(DepartmentObjectLogic::getPoolCapacity(row, room.Level)));
        work.earned += cycles * money->Cashgenerated;
        work.cycles[room.Type] += cycles;
        if (takesPatients) work.discharged += cycles;
    });
    return work;
}

// `PlayerFolder` has to stay the first base: bases are constructed in this order, and the
// constructor of `OpenHospital` is handed the folder's path.
struct ReckonedWorkTest : PlayerFolder, OpenHospital {
    ReckonedWorkTest() : OpenHospital(data.path()) {}
};

// Runs one fixed hospital through the simulation and compares it with the estimate. Five hours is
// also the length of the daytime absences in `playDay()`.
TEST_F(ReckonedWorkTest, IsAboutWhatTheRealRoomsEarnInFiveHours) {
    using enum DepartmentType;
    constexpr double hours = 5;
    // The rooms, the wing's map and the staff assignments are emptied together, so that nothing
    // still refers to a room that is gone and both sides of the comparison see just the seven
    // rooms below.
    profile().DepartmentsOwned.clear();
    profiles().DepartmentsByWingMap.assign(1, {});
    profiles().StaffUsedByDepartments.clear();
    for (const auto& [room, type] : std::map<int, DepartmentType>{{101, RECEPTION},
                                                                  {102, WARD},
                                                                  {103, EXAMINATION_ROOM},
                                                                  {104, EXAMINATION_ROOM},
                                                                  {201, WARD},
                                                                  {202, OPERATING_ROOM},
                                                                  {203, PHARMACY}})
        give(room, type, 4);
    reopen();
    // The estimate reads the profile as it is now, so it has to be made before `pass()` lets the
    // simulation change it.
    const HospitalWork reckoned = reckonWork(hours);
    const int patientsBefore = profile().PatientsDischarged;
    const auto cash = GameData::Currencies()->get(CurrencyTypes::SoftCurrency);
    const int cashBefore = cash->FetchNewestBalance();

    pass(hours * 3600);
    settle();
    // Money that still lies in the rooms is missing from the balance, while the estimate counts it
    // as earned. Collecting it makes the two comparable.
    for (const auto& place : grid().DepartmentContainerList())
        if (place->CurrentDepartment()) place->CurrentDepartment()->forceCashCollection();
    settle();
    // With an estimate of zero the tolerance below would be zero too, and a hospital where nothing
    // works would pass.
    ASSERT_GT(reckoned.earned, 0);
    // The tolerance is 15 percent of the estimate: with 2000 reckoned, the balance may have grown
    // by 1700 to 2300.
    EXPECT_NEAR(cash->FetchNewestBalance() - cashBefore, reckoned.earned, 0.15 * reckoned.earned);
    EXPECT_NEAR(profile().PatientsDischarged - patientsBefore, reckoned.discharged, 0.15 * reckoned.discharged);
}

/// Somebody who starts with 40 minutes, and then looks in three times a day for about 8. He does what the missions ask,
/// with the real rules, tables and prices; only the hospital's work between his visits is reckoned in one go.
class DiligentPlayer : TemporaryFolder, public LaunchedGame {
protected:
    /// What he spends his money on first. The contrary one fills the house with rooms that no mission asks for.
    enum class Taste { WhatMissionsAsk, WhatIsCheapest, WhatNobodyAsks };

    // The folder is the first base and so exists before the game is launched on its path. The
    // clock for `day()` starts after the way to the hospital, so launching doesn't count as
    // playing time.
    DiligentPlayer() : LaunchedGame(TemporaryFolder::path()) {
        // Who joins would introduce themselves; nobody looks.
        write("scenes/GachaScene.json", R"({"objects": [{"name": "Prizes", "PanelController": {}}]})");
        wayToHospital();
        startedAt_ = now();
        profiles().SetProfileForFTUE();
        settle();
    }

    void playFirstSession() {
        // Eight visits, 5 minutes apart, make up the 40 minutes. Each allows one story surgery and
        // no side missions.
        for (int i = 0; i < 8; ++i) visit(5. / 60, 1, 0);
    }
    void playDay() {
        // The gaps add up to 24 hours, so one call is one day. It allows up to six story
        // surgeries; the last argument is the number of side missions of each kind, with and
        // without surgery, per visit.
        for (const double hoursAway : {5, 5, 14}) visit(hoursAway, 2, 2);
    }

    // A fraction of days since the start: after the first session it is about 0.03.
    double day() const { return (now() - startedAt_).totalSeconds() / 86400; }
    int episode() const { return profile().CurrentMissionContainerEpisode; }
    int level() const { return profile().PlayerRankAndLevel->Level; }
    // Goes by the same text that a failing test prints, so the verdict and the message can't
    // disagree.
    bool hasFinishedStory() const { return unfinishedMissions().empty(); }
    /// Those of the story's episodes, with what the first of them wait for.
    std::string unfinishedMissions() const {
        std::string text;
        // Missions without an episode don't belong to the story. One that waits for its prize
        // still counts as unfinished; it has to be claimed and reach `Killed`.
        for (const auto& [id, status] : missions().MissionStatus)
            if (status->missionCondition->Containerepisode > 0 && status->missionState != MissionStates::Killed)
                text += describe(id, enumName(status->missionState), status->missionData->Playerlevelrequired);
        for (const auto& [id, status] : passives().PassiveMissionStatus)
            if (status->missionCondition->Containerepisode > 0 &&
                status->passiveMissionState != PassiveMissionStates::Killed)
                text += describe(id, enumName(status->passiveMissionState),
                                 status->passiveMissionData->Playerlevelrequired);
        return text;
    }

    /// What stands in the hospital.
    static std::string rooms() {
        std::string text;
        for (const auto& room : profile().DepartmentsOwned)
            text += fmt::format("{} {} {}{}, ", room->RoomNumber, enumName(room->Type), room->Level,
                                room->ConstructionStartTime >= 0 ? " (being built)" : "");
        text += fmt::format("{} floors; in the list: ", DepartmentGridLogic::HospitalFloorCount());
        for (const auto& mission : missions().InListMissions())
            text += fmt::format("{} {}, ", mission->id, missions().getProgressText(mission));
        return text;
    }

    /// Those that the tables allow, and that don't stand.
    static std::string missingRooms() {
        // The hospital starts with this many floors, and they aren't expansions: with 5 floors, 2
        // expansions have been built.
        constexpr int firstFloors = 3;
        std::string text;
        for (const auto& [type, row] : tables().RoomsTypeDataMap) {
            const bool isFloor = type == DepartmentType::EXPANSION_FLOOR;
            const int built = isFloor ? DepartmentGridLogic::HospitalFloorCount() - firstFloors
                                      : profile().GetOwnedRoomAmount(type, onlyWing);
            // The table has one reputation limit per copy of a room, so the length of the list is
            // the number allowed. With 4 limits and 3 rooms the text says "3 of 4"; a type without
            // limits isn't mentioned.
            const int allowed = static_cast<int>(row->Reputationlimits.size());
            if (built < allowed) text += fmt::format("{} of {} {}, ", built, allowed, enumName(type));
        }
        return text;
    }

    Taste taste = Taste::WhatMissionsAsk;
    /// By episode. Tasks count as missions.
    std::map<int, double> earnedByRooms, earnedByMissions;

private:
    static std::string describe(const std::string& id, const std::string& state, int playerLevel) {
        return fmt::format("{} ({}, from level {}) ", id, state, playerLevel);
    }

    static ProfileManager& profiles() { return *ProfileManager::Instance(); }
    static LocalProfileData& profile() { return *profiles().LocalProfileData; }
    static MissionManager& missions() { return *MissionManager::Instance(); }
    static PassiveMissionManager& passives() { return *PassiveMissionManager::Instance(); }
    static DataManager& tables() { return *DataManager::Instance(); }
    static engine::DateTime now() { return TimeManager::Instance()->CurrentTime(); }
    static Ref<GameCurrency> cash() { return GameData::Currencies()->get(CurrencyTypes::SoftCurrency); }

    /// The publisher answers.
    void settle() {
        for (int i = 0; i < 3; ++i) uiFrame();
    }
    // Books the price as a negative amount and runs some frames, so that the next look at the
    // balance sees it gone.
    void pay(int amount) {
        cash()->Balance(-amount, "Test", "Test");
        settle();
    }

    // The order matters. The clock moves first, because building and energy are measured against
    // it. Finished rooms come before `collect()`, which skips those under construction, and the
    // income comes before the missions and purchases that need it. Staffing comes last, since it
    // sets the efficiency from which the next absence is reckoned.
    void visit(double hoursAway, int surgeries, int sideMissions) {
        TimeManager::Instance()->setTimeFromServer(now() + TimeSpan::fromHours(hoursAway));
        finishBuilding();
        rest();
        collect(hoursAway);
        // Set anew at each visit: surgeries that weren't played don't carry over.
        surgeriesLeft_ = surgeries;
        playSideMissions(sideMissions);
        // As the list of missions does when it opens.
        missions().checkNewMissionsActivation(true);
        // Claiming a mission or gaining a level may open others, hence the repeated rounds. They
        // end early when a round brings nothing; the limit of six is needed because some goals
        // answer true however often they are played.
        for (int round = 0; round < 6 && playMissions(); ++round) reachLevels();
        // Before the staffing, so that newly hired people and rooms that are ready at once are
        // included.
        spend();
        putStaffToWork();
    }

    // ---- Missions ----

    /// Answers whether he got on.
    bool playMissions() {
        // Notices what has been reached since the last round, such as by room income or purchases,
        // so that `play()` leaves those missions alone.
        missions().checkMissionsCompletion(false);
        bool hasDoneSomething = false;
        // Hidden missions are played too, though the prizes below are taken just from the visible
        // list. The loop runs over lists made beforehand, so that changes in the manager don't
        // disturb it.
        for (const auto& list :
             {RecordList<ProfileActiveMissionData>(missions().HiddenMissions()), missions().InListMissions()})
            for (const auto& mission : list) hasDoneSomething |= play(mission);
        // Checked again, so that a goal reached a moment ago can be claimed in this same round.
        missions().checkMissionsCompletion(false);
        // Works on a copy, because claiming a prize changes the manager's list.
        for (const auto& mission : std::vector(missions().InListMissions())) {
            if (missions().statusOf(mission)->missionState != MissionStates::CompletedWaitPrize) continue;
            // Fetched before the claim, since the amount of the reward is still read from it
            // afterwards.
            const auto row = missions().statusOf(mission)->missionData;
            // As in the hospital, the floor is there before the claim lets other missions start.
            if (MissionManager::isHospitalExpansionMission(row)) takeNewFloor();
            missions().giveListMissionReward(mission, nullptr);
            settle();
            earnedByMissions[episode()] += MissionManager::amountOf(MissionRewardType::SoftCurrency, *row);
            hasDoneSomething = true;
        }
        // The call stands first on purpose: the other way round, progress above would
        // short-circuit it and the passive missions would be skipped for this round.
        return playPassiveMissions() || hasDoneSomething;
    }

    bool play(const MissionManager::ActiveMission& mission) {
        const auto status = missions().statusOf(mission);
        // Nothing can be done for a mission above the player's level, and one that waits for its
        // prize is claimed by `playMissions()`.
        if (missions().isMissionBlockedByPlayerLevel(*status) ||
            status->missionState == MissionStates::CompletedWaitPrize)
            return false;
        const auto& row = *status->missionData;
        // Tested before the switch, so that families which count as operations don't end in its
        // default branch.
        if (MissionGoals::isOperationMission(row.OBJECTIVEFAMILY)) return operate(mission, row);
        switch (row.OBJECTIVEFAMILY) {
            case ObjectiveFamily::Donation:
                // The donation is made in one sum. With 1500 in hand and 2000 asked, he waits for
                // a later round or visit.
                if (cash()->CurrentAmount() < row.Objectiveamount) return false;
                missions().donationCallToAction(row.Objectiveid, row.Objectiveamount, row.Entryid);
                settle();
                return true;
            case ObjectiveFamily::ResearchActive: return research(row.Objectiveid);
            case ObjectiveFamily::Episodes: profile().SetMovieEpisodeAsWatched(row.Objectiveid); return true;
            case ObjectiveFamily::StaffInBreakRoom:
                return bringTo(DepartmentType::BREAK_ROOM, memberOf(row.Objectiveid));
            case ObjectiveFamily::Special: return doSpecial(row.Objectiveid);
            case ObjectiveFamily::Statistics:
                // Hiring serves both goals: `fillRooms()` puts the new people into empty places,
                // and that raises the efficiency of the rooms.
                if (row.Objectiveid == "TotalStaff" || row.Objectiveid == "AverageEfficiency") return hire();
                if (row.Objectiveid == "TrainingUsed") return train();
                return false;
            // Goals about rooms and upgrades aren't acted on here. `spend()` sees to them, guided
            // by `isWanted()`.
            default: return false;
        }
    }

    bool operate(const MissionManager::ActiveMission& mission, const MissionDataEntriesData& row) {
        // The order of these checks matters. `chooseStaff()` may train somebody or buy a box, so
        // it isn't reached when no surgeries are left. It also writes the chosen people into the
        // mission, which must happen before the mission is tested and their energy is used.
        if (surgeriesLeft_ <= 0 || !chooseStaff(*mission, row) || !missions().canStartMission(mission)) return false;
        --surgeriesLeft_;
        missions().useEnergyForMission(mission);
        const auto surgery = goodSurgery(row, tables().OperationsForMissionsDataMap.get(row.Entryid)->Opentriesid);
        // The surgery isn't played, just recorded with its score. The mission itself is completed
        // by the next `checkMissionsCompletion()`.
        profile().addSurgeryData(surgery);
        collectReputation(surgery->reputationFinal);
        return true;
    }

    /// Asks the first question of a topic.
    bool research(const std::string& topicId) {
        const auto questions = ResearchNodeManager::Instance();
        // Brings the nodes up to date before their status is searched.
        ResearchTopicManager::Instance()->UpdateStatusForAllResearchTreeNodes();
        for (const auto& [id, question] : questions->ResearchNodeStatus) {
            // Questions without a topic are passed over. A root is one that can be asked first;
            // the first one that matches the topic decides the answer, whether or not it can be
            // started.
            if (!question->topic || question->topic->id != topicId || !question->IsRoot()) continue;
            const auto record = ResearchNodeManager::openRecord(*question);
            // The places are filled by profession. Where nobody has it, `memberOf()` leaves -1 in
            // the record.
            for (std::size_t place = 0; place < question->staffNeeded.size(); ++place)
                record->staffIds[place] = memberOf(enumName(question->staffNeeded[place].category));
            const bool hasBegun = questions->StartResearchNode(record, nullptr);
            settle();
            return hasBegun;
        }
        return false;
    }

    /// He takes as long as a good surgeon does, and makes one mistake.
    static RecordPtr<ProfileSurgeryData> goodSurgery(const MissionRow& mission,
                                                     const std::vector<std::string>& operations) {
        SurgeryOutcome outcome;
        outcome.won = true;
        outcome.operationEntryId = mission.Entryid;
        outcome.operationType = Constants::ParseEnum<OperationTypes>(mission.Objectiveid);
        outcome.difficulty = mission.Difficulty;
        // Adds up the time limit of the operations and the par times of their steps. One operation
        // of 90 seconds with steps of 20 and 25 gives a limit of 90 and a par time of 45.
        for (const std::string& id : operations) {
            const auto operation = tables().OperationsMainDataMap.get(id);
            outcome.operationTime += static_cast<float>(operation->Time);
            for (const std::string& step : operation->Opblocks)
                outcome.parTime += static_cast<float>(tables().OperationsOpblocksDataMap.get(step)->Partime);
        }
        // He needs exactly the par time, so the rest of the limit is left over: 90 - 45 = 45 in
        // that example.
        outcome.timeLeft = outcome.operationTime - outcome.parTime;
        outcome.errors = 1;
        // The one mistake costs one life point of those that the difficulty grants at the start.
        outcome.lifePoints = tables().DifficultyDataMap.get(mission.Difficulty)->Startlifepoints - outcome.errors;
        return scoreOf(outcome, ScoreMultipliers::current());
    }

    bool playPassiveMissions() {
        bool hasDoneSomething = false;
        // A copy again, because a claimed mission may leave the list during the loop.
        for (const auto& mission : std::vector(passives().InListMissions())) {
            const auto status = passives().statusOf(mission);
            const auto& row = *status->passiveMissionData;
            // Comes before the state is read, so that a mission whose time ran out during the
            // absence shows as completed.
            passives().updatePassiveMissionData(mission);
            // `chooseStaff()` comes last, because it overwrites the mission's staff and may spend
            // notes or money. It should run for missions that could otherwise start now.
            if (status->passiveMissionState == PassiveMissionStates::InList &&
                !passives().isMissionBlockedByPlayerLevel(*status) && passives().hasEmptyDepartment(row) &&
                chooseStaff(*mission, row))
                passives().startPassiveMission(mission);
            // A mission that has just been started ends here and is claimed at a later visit.
            // Starting isn't reported as progress, so it doesn't cause another round by itself.
            if (status->passiveMissionState != PassiveMissionStates::CompletedWaitPrize) continue;
            passives().giveListMissionReward(mission);
            settle();
            hasDoneSomething = true;
        }
        return hasDoneSomething;
    }

    /// Fresh people of the right professions; those without other work first.
    bool chooseStaff(ProfileMissionDataBase& mission, const MissionStaffPlaces& places) {
        // Old choices are wiped first. The check below that nobody fills two places counts the ids
        // in this list, and would otherwise take people from an earlier attempt as already used.
        std::ranges::fill(mission.staffIds, -1);
        for (std::size_t place = 0; place < places.count(); ++place) {
            // The list of skills may be shorter than that of places. A place without one gets no
            // stat, and the test of the level below is then skipped before it indexes the list of
            // levels.
            const auto stat = place < places.skillRequired.size()
                                  ? engine::enumValue<TrainingItemTypes>(places.skillRequired[place])
                                  : std::nullopt;
            int chosen = -1;
            for (const auto& member : profile().StaffOwned) {
                const int id = member->StaffID;
                const bool fits =
                    enumName(categoryOf(id)) == places.staff[place] &&
                    (!stat || member->getCurrentLevelForTrainingStat(*stat) >= places.skillLevelRequired[place]) &&
                    member->EnergyCurrentFloat >= static_cast<float>(places.energyCost(place)) &&
                    !UsedStaffManager::Instance().IsBusy(id) &&
                    std::count(mission.staffIds.begin(), mission.staffIds.end(), id) == 0;
                // The first who fits is taken, and somebody without a department replaces an
                // earlier choice. If 4 and 9 are assigned, 7 isn't, and all three fit, 7 is
                // chosen. If all who fit are assigned, the first stays.
                if (fits && (chosen < 0 || !profiles().IsStaffAssignedToAnyDepartment(id))) chosen = id;
            }
            if (chosen < 0) {
                // Trains somebody of the profession for a later attempt. This one fails, and the
                // places filled so far stay in the mission until the next call wipes them.
                if (stat) train(*stat, places.staff[place]);
                return false;
            }
            mission.staffIds[place] = chosen;
        }
        return true;
    }

    bool doSpecial(const std::string& id) {
        using enum SpecialTypes;
        switch (Constants::ParseEnum<SpecialTypes>(id)) {
            // Nobody needs to own the person here: `memberOf()` then gives -1, and `bringTo()`
            // answers false for it.
            case NursePippinInKennelRoom: return bringTo(DepartmentType::WARD, memberOf("Nurse_Pippin"));
            case NurseLindleInBreakRoom: return bringTo(DepartmentType::BREAK_ROOM, memberOf("Nurse_Lindle"));
            case NurseCalderInReception: return bringTo(DepartmentType::RECEPTION, memberOf("Nurse_Calder"));
            case VetHarrowInExRoom: return bringTo(DepartmentType::EXAMINATION_ROOM, memberOf("Veterinarian_Harrow"));
            case AssistFenwickInAmbRoom: return bringTo(DepartmentType::AMBULANCE_DEPT, memberOf("Assistant_Fenwick"));
            case CleanSkinActive:
                if (profile().GetOwnedSkinAmount("CleanHospital") > 0) profile().CurrentSkinId = "CleanHospital";
                return true;
            default: return false;
        }
    }

    /// The tasks of every day, with and without surgery, on the average of those on offer.
    void playSideMissions(int played) {
        // These missions aren't played one by one. He gets the average reward of those on offer at
        // his level, times the number played, so the result doesn't depend on which ones chance
        // would have picked.
        for (const bool isSurgery : {true, false}) {
            double money = 0, reputation = 0;
            int count = 0;
            for (const auto& [id, row] : tables().SecondaryMissionDataMap) {
                // The unlocking level is included and the drop-off level isn't: a mission from 5
                // to 10 is on offer at levels 5 to 9.
                if (!row->Repeatable || row->Unlocklevel > level() || level() >= row->Dropofflevel ||
                    MissionGoals::isOperationMission(row->OBJECTIVEFAMILY) != isSurgery)
                    continue;
                ++count;
                // Types and amounts are parallel lists. The choice yields a reference to one of
                // the two sums; whatever isn't reputation is added to the money.
                for (std::size_t i = 0; i < row->Missionrewardtype.size(); ++i)
                    (row->Missionrewardtype[i] == "Reputation" ? reputation : money) +=
                        std::stod(row->Missionrewardamount[i]);
                // A surgery earns the reputation of its score on top of the mission's reward.
                if (isSurgery) reputation += goodSurgery(*row, MissionSurgery::operationsOf(*row, {}))->reputationFinal;
            }
            // Nothing is on offer at this level, and the averages below would divide by zero.
            if (count == 0) continue;
            // With 3 missions on offer that pay 900 together, 2 played bring 2 * 900 / 3 = 600.
            cash()->Balance(static_cast<int>(played * money / count), "Test", "Test");
            earnedByMissions[episode()] += played * money / count;
            earnedByMissions[episode()] += played * money / count;
            collectReputation(static_cast<int>(played * reputation / count));
        }
    }

    void collectReputation(int amount) {
        profiles().UpdateReputation(amount, true);
        reachLevels();
    }
    void reachLevels() {
        // Repeated until the level stays the same, in case one call doesn't go all the way. The -1
        // makes sure that there is a first call. If a call gains one level, going from 3 to 5
        // takes three: the last one changes nothing and ends the loop.
        for (int before = -1; before != level();) {
            before = level();
            profile().savePlayerRankAndLevel();
        }
        settle();
    }

    // ---- Staff ----

    static StaffCategory categoryOf(int id) { return profile().GetStaffDataById(id)->STAFFCATEGORY; }
    /// By type or profession; -1 for nobody.
    static int memberOf(const std::string& who) {
        // The first match in the order of the profile is taken, so the same name leads to the same
        // person as long as that list stays as it is.
        for (const auto& member : profile().StaffOwned)
            if (member->StaffTypeID == who || enumName(categoryOf(member->StaffID)) == who) return member->StaffID;
        return -1;
    }

    static void leave(int id) {
        // Does nothing for somebody who isn't assigned, so callers needn't ask first.
        if (const auto old = profiles().GetDepartmentStaffIsAssignedTo(id))
            profiles().RemoveStaffToDepartment(onlyWing, old->RoomNumber, id);
    }
    static bool bringTo(DepartmentType type, int id) {
        // Lets callers pass on the result of `memberOf()` unchecked.
        if (id < 0) return false;
        for (const auto& department : profile().DepartmentsOwned) {
            if (department->Type != type || department->ConstructionStartTime >= 0) continue;
            // He leaves his old room first, so that he isn't listed in two. Then the first of
            // those in the new room makes way, even if there is a place left. Just the first
            // finished room of the type is used.
            leave(id);
            if (!department->StaffData.empty()) leave(department->StaffData.front());
            profiles().AddStaffToDepartment(onlyWing, department->RoomNumber, id);
            return true;
        }
        return false;
    }

    /// Whoever has nothing to do rests.
    static void putStaffToWork() {
        // Working rooms are filled before the break rooms. The other way round, break rooms would
        // take people of all professions and leave places empty that earn money.
        for (const bool isRest : {false, true}) fillRooms(isRest);
    }
    static void fillRooms(bool isRest) {
        for (const auto& department : profile().DepartmentsOwned) {
            const auto row = tables().RoomsTypeDataMap.get(department->Type);
            // Passes over unfinished rooms and types without logic, and keeps the break rooms for
            // the second pass.
            if (department->ConstructionStartTime >= 0 || row->Logicentryid.empty() ||
                (department->Type == DepartmentType::BREAK_ROOM) != isRest)
                continue;
            const int places = getStaffSlots(*row, department->Level);
            // The number of people is read again for each candidate, so the room stops taking them
            // once its places are full. Break rooms take any profession. People already in a room
            // stay there.
            for (const auto& member : profile().StaffOwned)
                if (static_cast<int>(department->StaffData.size()) < places &&
                    (isRest || categoryOf(member->StaffID) == row->STAFFCATEGORY) &&
                    UsedStaffManager::Instance().isFree(member->StaffID))
                    profiles().AddStaffToDepartment(onlyWing, department->RoomNumber, member->StaffID);
            // Whole percent, rounded down: 2 of 3 places give 66. `reckonWork()` scales the room's
            // rate by this, so a hospital whose rooms weren't filled would earn nothing.
            department->Efficiency = places > 0 ? 100 * static_cast<int>(department->StaffData.size()) / places : 0;
        }
    }

    static void rest() {
        const auto& rules = tables().StaffEnergyManagerConfigDataMap;
        // Runs after the clock has moved on, so that the time away counts as rest. The length of a
        // cycle and the energy it restores come from the game's table.
        for (const auto& member : profile().StaffOwned)
            member->checkForEnergyRegenerationUpdate(now(),
                                                     rules.get("EnergyRestoreCycleSecs")->Energyconfigurationamount,
                                                     rules.get("EnergyToRestoreOnCycle")->Energyconfigurationamount);
    }

    bool hire() { return open("Box_Friends"); }

    bool open(const char* name) {
        const auto box = GameData::Bundles()->get(name);
        // A box that can't be bought now isn't an error; the answer tells callers that nothing
        // happened.
        if (!box->Buyable()) return false;
        const RecruitmentRewardFlowHandler::Cause cause{"Test", "Test", ""};
        // The callback keeps its own copy of `cause`, so it doesn't depend on this function's
        // variables whenever it runs.
        box->BuyAndOpenGacha("Test", "Test", "", "", nullptr,
                             [cause](const PlayerDataUpdatedData& opened, const auto&) {
                                 RecruitmentRewardFlowHandler::RevealBox(opened, cause, [](const auto&) {});
                             });
        // Twice the usual frames, because the purchase is followed by a second step, the reveal
        // that its callback starts.
        settle();
        settle();
        return true;
    }

    bool train() {
        // Stops at the first stat for which somebody was trained or a box was bought. The next is
        // tried just when neither was possible.
        return std::ranges::any_of(trainedStats, [&](const auto stat) { return train(stat, ""); });
    }
    /// Somebody of the profession, or anybody. The notes come in boxes.
    bool train(TrainingItemTypes stat, const std::string& profession) {
        for (const auto& member : profile().StaffOwned) {
            StaffTraining training(profile().GetStaffDataById(member->StaffID), member);
            // An empty profession means that anybody will do. People at the top level of the stat,
            // or whose next level can't be paid, are passed over.
            if ((!profession.empty() && enumName(categoryOf(member->StaffID)) != profession) ||
                training.hasTrainingStatAtMaxLevel(stat) || !training.canPayNextLevelOf(stat))
                continue;
            // Read before the upgrade, since the number depends on the current level. The same
            // number is taken from the items and then handed to the upgrade.
            const int notes = training.getPointsForNextLevelForTrainingStats(stat);
            GameData::Items()->get(stat)->Balance(-notes, "Test", "Test");
            training.nextLevelOf(stat)->Buy("Test", "Test");
            training.TrainingStaffUpgrade(stat, static_cast<float>(notes));
            // This is what missions with the goal "TrainingUsed" count.
            profile().AddTrainingUsed();
            settle();
            return true;
        }
        // Nobody could be trained, so he buys a box and may have the notes next time. An answer of
        // true can therefore mean a box instead of a training.
        return open("Box_Study");
    }

    // ---- The hospital's work ----

    void collect(double hoursAway) {
        const auto [earned, discharged, cycles] = reckonWork(hoursAway);
        for (const auto& [type, done] : cycles) count(type, done);
        // These three are counted by patients, and just if such a room exists. A ward gets one
        // cycle per discharged patient, reception and ambulance half of that: 10 patients make 10,
        // 5 and 5.
        for (const auto type : {DepartmentType::WARD, DepartmentType::RECEPTION, DepartmentType::AMBULANCE_DEPT})
            if (profiles().GetTotalDepartmentsOfType(type) > 0)
                count(type, type == DepartmentType::WARD ? discharged : discharged / 2);
        // The running total keeps its fractions, and the profile gets it rounded down. Two visits
        // with 0.6 patients each make 1 in the profile; rounding each visit would leave 0.
        discharged_ += discharged;
        profile().PatientsDischarged = static_cast<int>(discharged_);
        profile().addCashFromDepartments(static_cast<int>(earned));
        // Booked on the episode he is in when he comes back, before the visit's missions can move
        // him to the next.
        earnedByRooms[episode()] += earned;
        cash()->Balance(static_cast<int>(earned), "Test", "Test");
        settle();
    }
    void count(DepartmentType type, double cycles) {
        // Sets the whole total, not the increase, and keeps the fractions in `cycles_` for the
        // same reason as with the patients.
        profile().CyclesStatistic.set(type, static_cast<int>(cycles_[type] += cycles));
    }

    // ---- Building ----

    static bool isOver(std::int64_t startTime, float seconds) {
        // A negative start time means that nothing is under way, so there is nothing to finish.
        return startTime >= 0 &&
               engine::DateTime::fromFileTime(startTime) + TimeSpan::fromSeconds(static_cast<double>(seconds)) <= now();
    }

    static void finishBuilding() {
        // A copy, because opening a floor removes entries from the list in the profile.
        for (const auto& room : RecordList<ProfileDepartmentData>(profile().DepartmentsOwned)) {
            // These entries merely hold the further slots of a wide room or of a floor, and have
            // no building time of their own.
            if (room->Type == DepartmentType::EMPTY) continue;
            const auto row = tables().RoomsTypeDataMap.get(room->Type);
            if (isOver(room->ConstructionStartTime, DepartmentObjectLogic::getConstructionDelay(*row, *room))) {
                // A finished floor doesn't become a room: its entries are removed to make space
                // for others.
                if (room->Type == DepartmentType::EXPANSION_FLOOR)
                    openNewFloor();
                else
                    profile().FinishConstructionInDepartment(onlyWing, room->RoomNumber);
            } else if (isOver(room->UpgradeStartTime, DepartmentObjectLogic::getUpgradeDelay(*row, room->Level))) {
                profile().DepartmentLevelUp(onlyWing, room->RoomNumber, false);
            }
        }
    }

    /// The mission brings it; it is still to be built.
    static void takeNewFloor() {
        profile().HospitalDepartmentSlots += DepartmentGridLogic::DepartmentsByRow();
        // The new floor fills a whole row: the first place carries the expansion, and the others
        // are held by empty entries.
        for (int i = 0; i < DepartmentGridLogic::DepartmentsByRow(); ++i)
            profiles().CreateNewDepartmentEntry(onlyWing, topFloorRoom(i),
                                                i == 0 ? DepartmentType::EXPANSION_FLOOR : DepartmentType::EMPTY);
        // Leaves the floor with no construction running. `newRoom()` offers it just in that state,
        // and buying it starts the real building time.
        profile().FinishConstructionInDepartment(onlyWing, topFloorRoom(0));
        profile().CreateNewHospitalExpansionFloor(onlyWing);
    }
    static void openNewFloor() {
        profile().FinishHospitalFloorExpansion(onlyWing);
        // `freeRoom()` takes a place to be free when it has no entry, so nothing could be built on
        // the new floor while these stayed.
        for (int i = 0; i < DepartmentGridLogic::DepartmentsByRow(); ++i)
            profiles().RemoveDepartmentEntry(onlyWing, topFloorRoom(i));
    }
    static int topFloorRoom(int place) {
        // Asks for the number of floors at each call, so the same place means another room once a
        // floor has been added.
        return DepartmentGridLogic::GetRoomNumberFromFloorAndSlotIndex(DepartmentGridLogic::HospitalFloorCount(),
                                                                       place);
    }

    /// -1 for none.
    static int freeRoom(const DepartmentDataEntriesData& row) {
        const int floors = DepartmentGridLogic::HospitalFloorCount();
        // The table gives the highest floor first and the lowest second. The search goes from the
        // bottom up and ends at the highest floor that exists.
        for (int floor = row.Maxminfloor.at(1); floor <= std::min(row.Maxminfloor.at(0), floors); ++floor)
            for (int place = 0; place + row.Slotsneeded <= DepartmentGridLogic::DepartmentsByRow();
                 place += row.Slotsneeded) {
                // Places are tried in steps of the room's width: if a row had six, a room of two
                // slots could start at 0, 2 or 4. The slots of a floor have consecutive numbers,
                // and all that the room needs must be without an entry.
                const int room = DepartmentGridLogic::GetRoomNumberFromFloorAndSlotIndex(floor, place);
                bool isFree = true;
                for (int i = 0; i < row.Slotsneeded; ++i) isFree &= !profiles().GetDepartmentData(onlyWing, room + i);
                if (isFree) return room;
            }
        return -1;
    }

    /// Whether an open mission, or a floor that waits to be built, asks for this.
    static bool isWanted(DepartmentType type, int newLevel) {
        if (type == DepartmentType::EXPANSION_FLOOR) return true;
        for (const auto& mission : missions().InListMissions()) {
            const auto status = missions().statusOf(mission);
            const auto& goal = *status->missionData;
            // Nothing is saved up for missions that the player's level still blocks.
            if (missions().isMissionBlockedByPlayerLevel(*status)) continue;
            // A goal of upgrades wants this type at whatever level, so that the first room gets
            // built as well. A goal of rooms wants new ones, not upgrades.
            if (engine::isSameName(goal.Objectiveid, enumName(type)) &&
                (goal.OBJECTIVEFAMILY == ObjectiveFamily::DepartmentsUpgraded ||
                 (goal.OBJECTIVEFAMILY == ObjectiveFamily::Departments && newLevel == 1)))
                return true;
            // Goals about totals name no type: another ward gives beds, and any new room or any
            // upgrade counts towards its own total.
            if ((goal.Objectiveid == "TotalBeds" && type == DepartmentType::WARD) ||
                (goal.Objectiveid == "TotalUpgrades" && newLevel > 1) ||
                (goal.Objectiveid == "TotalDepartments" && newLevel == 1))
                return true;
        }
        // A passive mission needs a room of a minimum level, and the steps up to it are wanted
        // too: for level 3, that is building it and the upgrades to 2 and 3, but not to 4.
        return std::ranges::any_of(passives().InListMissions(), [&](const auto& mission) {
            const auto& row = *passives().statusOf(mission)->passiveMissionData;
            return row.DEPARTMENTTYPE == type && newLevel <= row.Mindepartmentlevel;
        });
    }

    // Something to spend money on. `begin` starts the work without taking the money; `spend()`
    // pays the price separately.
    struct Offer {
        int price = 0;
        /// Money is kept for those that come first.
        int turn = 0;
        std::function<void()> begin;
    };

    int turnOf(DepartmentType type, int newLevel) const {
        // Lower turns come first. What missions ask for gets 0 and the rest 1. The contrary player
        // gives 0 to new rooms that aren't wanted, 1 to wanted ones and 2 to upgrades. For the
        // cheapest, all are equal and the price decides.
        switch (taste) {
            case Taste::WhatMissionsAsk: return !isWanted(type, newLevel);
            case Taste::WhatNobodyAsks: return newLevel > 1 ? 2 : isWanted(type, newLevel);
            default: return 0;
        }
    }

    std::vector<Offer> whatIsOnOffer() const {
        std::vector<Offer> offers;
        int busyBuilders = 0;
        for (const auto& room : profile().DepartmentsOwned) {
            const bool isRoom = room->Type != DepartmentType::EMPTY && room->Type != DepartmentType::EXPANSION_FLOOR;
            // Waiting floors and empty entries don't keep a builder busy.
            busyBuilders += isRoom && (room->ConstructionStartTime >= 0 || room->UpgradeStartTime >= 0);
        }
        // One count is held against both limits, so a running upgrade may also keep a new room
        // from being started.
        if (busyBuilders < tables().generalValue(GeneralDataEntriesId::PlayerUpgradeLimit).Intvalue)
            for (const auto& room : profile().DepartmentsOwned) {
                const auto row = tables().RoomsTypeDataMap.get(room->Type);
                if (room->ConstructionStartTime >= 0 || room->UpgradeStartTime >= 0 || row->Logicentryid.empty() ||
                    room->Level >= DepartmentObjectLogic::getMaxLevel(*row))
                    continue;
                const std::string bundle = Naming::Conventions::DepartmentLevelUpId(
                    room->Type, profile().GetDepartmentInstanceNumber(*room), room->Level);
                // The bundle is named after the present level, while the turn goes by the level
                // that it leads to. The action keeps the room's number, not a reference into the
                // list.
                offers.push_back(
                    {GameData::Bundles()->get(bundle)->BundlePrice().price, turnOf(room->Type, room->Level + 1),
                     [number = room->RoomNumber] { profile().StartUpgradeInDepartment(onlyWing, number, false); }});
            }
        if (busyBuilders < tables().generalValue(GeneralDataEntriesId::PlayerConstructionLimit).Intvalue)
            for (const auto& [type, row] : tables().RoomsTypeDataMap) {
                // A type without limits isn't one that can be bought.
                if (row->Reputationlimits.empty()) continue;
                if (const auto offer = newRoom(type, *row)) offers.push_back(*offer);
            }
        // By turn first, then by price. `spend()` looks no further than the front.
        std::ranges::sort(offers, {}, [](const Offer& offer) { return std::pair(offer.turn, offer.price); });
        return offers;
    }

    std::optional<Offer> newRoom(DepartmentType type, const DepartmentDataEntriesData& row) const {
        const bool isFloor = type == DepartmentType::EXPANSION_FLOOR;
        // The floor that waits to be built has an entry already, but isn't built yet, so it is
        // taken off. The conditions are then checked for the next copy, `owned + 1`.
        const int owned = profile().GetOwnedRoomAmount(type, onlyWing) - isFloor;
        DepartmentPrerequisiteValidationLogic prerequisites;
        prerequisites.InitPrerequisitesData(row, owned + 1);
        // Has to come before the question whether the type is locked, or a room that has become
        // due would be left out this time.
        StoreRoomOffer::unlockIfDue(type);
        if (!prerequisites.AreAllPrerequisitesDone() || profile().IsDepartmentLocked(type)) return std::nullopt;
        const int price = DepartmentGridLogic::GetDepartmentCost(type, owned);
        if (isFloor) {
            // A floor can be bought just when a mission has brought one, and its building hasn't
            // begun.
            const auto floor = std::ranges::find(profile().DepartmentsOwned, type, &ProfileDepartmentData::Type);
            if (floor == profile().DepartmentsOwned.end() || (*floor)->ConstructionStartTime >= 0) return std::nullopt;
            return Offer{price, turnOf(type, 1),
                         [floor = *floor] { floor->ConstructionStartTime = now().toFileTime(); }};
        }
        const int room = freeRoom(row);
        if (room < 0) return std::nullopt;
        // The first slot carries the room and the others get empty entries, which keeps
        // `freeRoom()` from giving them away. The values are copied into the action, so it doesn't
        // depend on the table row.
        return Offer{price, turnOf(type, 1), [type, room, width = row.Slotsneeded] {
                         for (int i = 0; i < width; ++i)
                             profiles().CreateNewDepartmentEntry(onlyWing, room + i,
                                                                 i == 0 ? type : DepartmentType::EMPTY);
                     }};
    }

    void spend() {
        for (int bought = 0; bought < 6; ++bought) {
            // Made anew after each purchase, because builders, free places and prices may have
            // changed.
            const auto offers = whatIsOnOffer();
            // If the first offer is too dear he saves, even if a later one is affordable. With
            // 3000 in hand, a wanted room for 5000 keeps him from buying an unwanted one for 800.
            if (offers.empty() || offers.front().price > cash()->CurrentAmount()) break;
            offers.front().begin();
            pay(offers.front().price);
            // Work that takes no time is finished at once and doesn't hold a builder during the
            // next rounds.
            finishBuilding();
        }
        // The list of rooms also contains the empty entries of wide ones, so this aims at a little
        // more than one person per room.
        if (profile().StaffOwned.size() < profile().DepartmentsOwned.size()) hire();
        // Gems bring the specialists, without whom the last rooms stay closed.
        open("Box_Silver");
    }

    engine::DateTime startedAt_;
    int surgeriesLeft_ = 0;
    double discharged_ = 0;
    std::map<DepartmentType, double> cycles_;
};

/// A misspelt name would count as another one, such as that of all rooms, and the goal might be reached at once.
TEST_F(DiligentPlayer, KnowsWhatEveryGoalAndConditionMeans) {
    const auto check = [](const std::string& row, ObjectiveFamily family, const std::string& id) {
        // Cleared for each name, so that an error found below belongs to this row and the message
        // names the right one.
        engine::log::clear();
        // Donations are looked up among their own names; the other families go through the
        // function that the missions use for their progress.
        if (family == ObjectiveFamily::Donation)
            Constants::ParseEnum<DonationTypes>(id);
        else
            MissionGoals::getDataValue(family, id);
        for (const engine::log::Line& line : engine::log::recent())
            EXPECT_NE(line.level, engine::log::Level::Error) << row << ": " << line.text;
    };
    const auto checkGoals = [&](const auto& rows) {
        for (const auto& [id, row] : rows) check(id, row->OBJECTIVEFAMILY, row->Objectiveid);
    };
    const auto checkConditions = [&](const auto& rows) {
        // Families and ids are parallel lists. A row with too few families makes `at()` throw,
        // which fails the test as well.
        for (const auto& [id, row] : rows)
            for (std::size_t i = 0; i < row->Conditionid.size(); ++i)
                check(id, Constants::ParseEnum<ObjectiveFamily>(row->Conditionfamily.at(i)), row->Conditionid[i]);
    };
    const DataManager& tables = *DataManager::Instance();
    checkGoals(tables.MissionDataMap);
    checkGoals(tables.SecondaryMissionDataMap);
    checkGoals(tables.DisasterMissionDataMap);
    for (const auto& [festival, rows] : tables.EventMissionDataMap) checkGoals(rows);
    checkConditions(tables.ConditionsDataMap);
    checkConditions(tables.EventMissionConditionDataMap);
}

/// The story leads from the first stitch to the last mission, at about the pace that was meant.
TEST_F(DiligentPlayer, FinishesTheStory) {
    std::map<int, double> finishedOn;
    const auto note = [&] {
        // The map is filled without gaps from episode 1, so its size tells which is next. With one
        // entry and episode 4 running, 2 and 3 are both noted for today. Since this runs once per
        // day, the times are exact to about a day.
        for (int done = static_cast<int>(finishedOn.size()) + 1; done < episode(); ++done) finishedOn[done] = day();
    };
    // Ends the loop if the story gets stuck, so that the message below can tell what is missing.
    constexpr double lastDay = 80;
    playFirstSession();
    for (note(); !hasFinishedStory() && day() < lastDay; note()) playDay();
    ASSERT_TRUE(hasFinishedStory()) << "On day " << day() << ", level " << level()
                                    << ", these are still to be done: " << unfinishedMissions()
                                    << "\nThe hospital: " << rooms();

    const std::map<int, double> meant{{2, 0}, {4, 2}, {6, 5}, {8, 12}, {10, 20}, {12, 33}, {13, 47}};
    // `note()` records an episode when a later one is running, and that doesn't serve for the last
    // one. Its day is set by hand.
    finishedOn[13] = day();
    for (const auto& [lastEpisode, meantDay] : meant) {
        // Half to one and a half times the meant day, with a day of slack on either side: an
        // episode meant for day 20 may end from day 9 to day 31. The slack matters for the early
        // ones, where the factor alone would leave no room.
        EXPECT_LE(finishedOn[lastEpisode], 1.5 * meantDay + 1) << "Episode " << lastEpisode << " takes too long";
        EXPECT_GE(finishedOn[lastEpisode], 0.5 * meantDay - 1) << "Episode " << lastEpisode << " is over too soon";
    }

    // Neither may make the other look pointless. The first episode is over before a room has earned anything.
    earnedByRooms.erase(1);
    for (const auto& [each, earned] : earnedByRooms) {
        // Money from missions for each coin from rooms. The limits of 0.2 and 5 mirror each other:
        // neither source may bring five times as much as the other.
        const double share = earnedByMissions[each] / earned;
        EXPECT_GT(share, 0.2) << "Episode " << each;
        EXPECT_LT(share, 5) << "Episode " << each;
    }
}

/// Whoever builds what he likes gets there as well.
TEST_F(DiligentPlayer, FinishesTheStoryWithTheCheapestRooms) {
    // Price alone decides, so wanted rooms get no preference. There is no first session here, and
    // the limit is 100 days, as the pace isn't what is tested.
    taste = Taste::WhatIsCheapest;
    while (!hasFinishedStory() && day() < 100) playDay();
    EXPECT_TRUE(hasFinishedStory()) << unfinishedMissions() << rooms();
}
TEST_F(DiligentPlayer, FinishesTheStoryWithRoomsThatNobodyAskedFor) {
    // New rooms that no mission wants come first and upgrades last. This shows that money and
    // places spent on them don't block the story for good.
    taste = Taste::WhatNobodyAsks;
    while (!hasFinishedStory() && day() < 100) playDay();
    EXPECT_TRUE(hasFinishedStory()) << unfinishedMissions() << rooms();
}

/// There are a place, a floor and the money for every room that the store sells.
TEST_F(DiligentPlayer, BuildsEveryRoomInTheEnd) {
    // Of the tastes, this one puts new rooms before upgrades. The loop goes on after the story has
    // ended, until nothing is missing or 220 days are over.
    taste = Taste::WhatNobodyAsks;
    while (!missingRooms().empty() && day() < 220) playDay();
    // Comparing the text itself, instead of testing whether it is empty, makes a failure list the
    // rooms that are missing.
    EXPECT_EQ(missingRooms(), "") << "On day " << day() << ", level " << level() << ": " << rooms();
}

}  // namespace
