/*
 * Turns a mission's goal into a number and decides whether that number is enough. getDataValue
 * picks a source by family, and the helpers above it read the profile, a manager or the
 * statistics; yes-or-no questions become 0 or 1. checkCompletition compares that measure with the
 * goal, either as it stands or as change since initialAmount. The overload with a mission id runs
 * the plain one first, then asks for a successful surgery played for that mission. The counters
 * belong to the caller, who has to pass the same ones in again at the next check.
 */
#include "game/missions/mission_goals.h"

#include "game/backend/bridge/game_data.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/logic_rows.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/story_ids.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/statistic_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/research_topic_manager.h"

#include <algorithm>
#include <limits>

namespace game {
namespace {

template <class List, class Condition>
int countIf(const List& list, Condition&& condition) {
    // The cast to a signed int matters to callers, since counts are later subtracted and
    // multiplied by -1.
    return static_cast<int>(std::ranges::count_if(list, std::forward<Condition>(condition)));
}

// Departments

bool meansAll(DepartmentType type) { return type == DepartmentType::NONE || type == DepartmentType::MAX; }

// NONE and MAX ask for the total over all types. Expansion floors are not looked up among the
// owned departments but taken from the number of extra floors of the wing. For other types a
// department counts only once it is built.
int builtDepartments(DepartmentType type) {
    if (meansAll(type)) return StatisticManager::calculateTotalDepartments();
    if (type == DepartmentType::EXPANSION_FLOOR) return profile().GetExtraFloorsAmount(onlyWing);
    return countIf(profile().DepartmentsOwned, [&](const auto& one) { return one->Type == type && one->isBuilt(); });
}

// Unlike builtDepartments, this also counts departments that are owned but not built yet.
int boughtDepartments(DepartmentType type) {
    if (meansAll(type)) return StatisticManager::calculateTotalDepartmentsBought();
    return countIf(profile().DepartmentsOwned, [&](const auto& one) { return one->Type == type; });
}

int builtDepartments(DepartmentLogicType logic) {
    if (logic == DepartmentLogicType::None || logic == DepartmentLogicType::Max)
        return StatisticManager::calculateTotalDepartments();
    // Several department types can share one logic, so each owned type is mapped with logicOf
    // before comparing.
    return countIf(profile().DepartmentsOwned,
                   [&](const auto& one) { return logicOf(one->Type) == logic && one->isBuilt(); });
}

// A department counts once as soon as it has one member of staff: rooms with 3, 1 and 0 members
// give 2.
int filledDepartments(DepartmentType type) {
    if (meansAll(type)) return StatisticManager::calculateTotalDepartmentsFilled();
    return countIf(profile().DepartmentsOwned,
                   [&](const auto& one) { return one->Type == type && !one->StaffData.empty(); });
}

/// -1 without any.
int highestLevel(DepartmentType type) {
    if (type == DepartmentType::EXPANSION_FLOOR) {
        GameLog::LogError("Expansion Floor cannot be upgraded, faulty configuration");
        return -1;
    }
    // The start value lies below level 0, so a department at level 0 can be told from having none.
    int highest = -1;
    for (const auto& department : profile().DepartmentsOwned)
        if (meansAll(type) || department->Type == type) highest = std::max(highest, department->Level);
    return highest;
}

int cycles(DepartmentLogicType logic) {
    int sum = 0;
    // Adds up the types that share the logic: two matching types with 4 and 3 cycles give 7.
    for (const auto& [type, count] : profile().CyclesStatistic)
        if (logicOf(type) == logic) sum += count;
    return sum;
}

// Staff

int staffOf(StaffCategory category) {
    if (category == StaffCategory::NONE) return StatisticManager::calculateTotalStaff();
    return ProfileManager::Instance()->GetTotalStaffOfCategory(category);
}

// Looks through the staff of all break rooms. NONE is compared like any other category here and
// does not stand for everyone, as it does in staffOf.
int staffAtRest(StaffCategory category) {
    int count = 0;
    for (const auto& department : profile().DepartmentsOwned)
        if (department->Type == DepartmentType::BREAK_ROOM)
            count += countIf(department->StaffData, [&](int id) {
                const auto row = profile().GetStaffDataById(id);
                // An id without a data row is skipped, so the null check has to come before the
                // category is read.
                return row && row->STAFFCATEGORY == category;
            });
    return count;
}

// False when the player has no such member, and also when the member is assigned elsewhere. With
// several departments of the type, one of them is enough.
bool worksIn(const char* staffType, DepartmentType type) {
    const auto staff = profile().GetStaffProfileDataByType(staffType);
    return staff && std::ranges::any_of(profile().DepartmentsOwned, [&](const auto& department) {
               return department->Type == type && std::ranges::count(department->StaffData, staff->StaffID) > 0;
           });
}

// Surgeries

bool meansAll(OperationTypes type) { return type == OperationTypes::NONE || type == OperationTypes::Max; }

// Returns a copy, and a default record for a type without statistics, so callers can read its
// fields without a null check.
ProfileSurgeryStatistics surgeriesOf(OperationTypes type) {
    const auto statistics = profile().SurgeriesStatistics.get(type);
    return statistics ? *statistics : ProfileSurgeryStatistics{};
}

bool lastSurgeryWas(ConditionTypes result) {
    const auto& surgeries = profile().LastSurgeries;
    // The emptiness check must come first, because back() needs an element. Before the first
    // surgery neither condition holds, so "not failed" does not mean "succeeded".
    return !surgeries.empty() && result == (surgeries.back()->failed ? ConditionTypes::FailedLastOperation
                                                                     : ConditionTypes::SucceedLastOperation);
}

// Searches all of LastSurgeries, not just the latest entry, so a later failure does not undo an
// earlier success that is still in the list.
bool hasSucceededFor(const std::string& missionId) {
    return std::ranges::any_of(profile().LastSurgeries, [&](const auto& surgery) {
        return surgery->missionId == missionId && !surgery->failed;
    });
}

// Missions

int missionsIn(MissionStates state) {
    // Missions whose data sets Ignorecontainer are left out of the count, here and for passive
    // missions.
    return countIf(MissionManager::Instance()->MissionStatus, [&](const auto& entry) {
        return entry.second->missionState == state && !entry.second->missionData->Ignorecontainer;
    });
}

/// Care missions know fewer states: there are none in the others.
int passiveMissionsIn(const std::string& state) {
    const auto wanted = enumValueIgnoringCase<PassiveMissionStates>(state);
    // A state name that passive missions lack adds 0, which lets AllMissionStates pass the same id
    // to both counts.
    if (!wanted) return 0;
    return countIf(PassiveMissionManager::Instance()->PassiveMissionStatus, [&](const auto& entry) {
        return entry.second->passiveMissionState == *wanted && !entry.second->passiveMissionData->Ignorecontainer;
    });
}

bool hasShownNarrative(const std::string& missionId) {
    const auto mission = MissionManager::Instance()->MissionStatus.get(missionId);
    return mission && mission->hasShowNarrative;
}

bool isTrue(SpecialTypes special) {
    switch (special) {
        using enum SpecialTypes;
        case VetHarrowInOpRoom: return worksIn("Veterinarian_Harrow", DepartmentType::OPERATING_ROOM);
        case VetHarrowInExRoom: return worksIn("Veterinarian_Harrow", DepartmentType::EXAMINATION_ROOM);
        case AssistFenwickInAmbRoom: return worksIn("Assistant_Fenwick", DepartmentType::AMBULANCE_DEPT);
        case HasVetHarrow: return profile().hasStaffProfileDataByType("Veterinarian_Harrow");
        case HasAssistFenwick: return profile().hasStaffProfileDataByType("Assistant_Fenwick");
        case FBLogin: return profile().FirstFacebookLogin;
        case NurseCalderInReception: return worksIn("Nurse_Calder", DepartmentType::RECEPTION);
        case NurseLindleInBreakRoom: return worksIn(StoryIds::tiredNurse, DepartmentType::BREAK_ROOM);
        case NursePippinInKennelRoom: return worksIn("Nurse_Pippin", DepartmentType::WARD);
        case CleanSkinActive: return profile().CurrentSkinId == "CleanHospital";
        case VetTovinInBreakRoom: return worksIn("Veterinarian_Harrow", DepartmentType::BREAK_ROOM);
        case Max: break;
    }
    return false;
}

// Max asks for the total of all items. An item that has no entry counts as 0.
int amountOf(ConsumableType item) {
    if (item == ConsumableType::Max) return StatisticManager::calculateTotalItems();
    const auto goods = GameData::Items()->get(item);
    return goods ? goods->CurrentAmount() : 0;
}

// Research

int treeLevelOf(const std::string& topicId) {
    if (const auto topic = ResearchTopicManager::Instance()->ResearchTopicStatus.get(topicId)) return topic->treeLevel;
    GameLog::LogError("Topic with id {} couldn't be found.", topicId);
    return 0;
}

bool isResearched(const std::string& topicId) {
    const auto topics = ResearchTopicManager::Instance();
    // When trees cannot be replayed, a topic that has been reset still counts as researched, so
    // goals that ask for it stay reached. Otherwise the topic has to be active now.
    return (!topics->AreTreesReplayable() && topics->HasBeenReset(topicId)) || topics->IsResearchTopicActive(topicId);
}

}  // namespace

MissionGoal::MissionGoal(ObjectiveFamily goalFamily, std::string goalId, ObjectiveAmountType type,
                         ObjectiveAmountDirection goalDirection, int goalAmount)
    : family(goalFamily), id(std::move(goalId)), amountType(type), direction(goalDirection), amount(goalAmount) {}

// Copies the row's values, so the goal does not depend on the row afterwards.
MissionGoal::MissionGoal(const MissionRow& row)
    : MissionGoal(row.OBJECTIVEFAMILY, row.Objectiveid, row.OBJECTIVEAMOUNTTYPE, row.OBJECTIVEAMOUNTDIRECTION,
                  row.Objectiveamount) {}

// The family decides how the id is parsed: as an enumerator, a topic, a mission or an episode.
// Results that are bool convert to 0 or 1, so such a goal is expressed with an amount of 1.
int MissionGoals::getDataValue(ObjectiveFamily family, const std::string& id) {
    using Constants::ParseEnum;
    switch (family) {
        using enum ObjectiveFamily;
        case Statistics: return StatisticManager::getIdValue(id);
        case Items: return amountOf(ParseEnum<ConsumableType>(id));
        case Departments:
        case DepartmentsFinish: return builtDepartments(ParseEnum<DepartmentType>(id));
        case DepartmentsLogic: return builtDepartments(ParseEnum<DepartmentLogicType>(id));
        case Staff: return staffOf(ParseEnum<StaffCategory>(id));
        case Surgeries: {
            const auto type = ParseEnum<OperationTypes>(id);
            return meansAll(type) ? StatisticManager::calculateTotalOperations() : surgeriesOf(type).completed;
        }
        case SurgeriesNotGrind: {
            const auto type = ParseEnum<OperationTypes>(id);
            // Surgeries completed while grinding are taken off: 10 completed with 4 of them
            // grinding give 6.
            return meansAll(type) ? StatisticManager::calculateTotalOperationsNotGrind()
                                  : surgeriesOf(type).completed - surgeriesOf(type).completedGrinding;
        }
        case SurgeriesSucceed: {
            const auto type = ParseEnum<OperationTypes>(id);
            // Only failures are subtracted, so grinding surgeries do count here: 10 completed with
            // 3 failed give 7.
            return meansAll(type) ? StatisticManager::calculateTotalOperationsSucceed()
                                  : surgeriesOf(type).completed - surgeriesOf(type).failed;
        }
        case Special: return isTrue(ParseEnum<SpecialTypes>(id));
        case MissionStates: return missionsIn(ParseEnum<game::MissionStates>(id));
        case AllMissionStates: return missionsIn(ParseEnum<game::MissionStates>(id)) + passiveMissionsIn(id);
        case Conditions: return lastSurgeryWas(ParseEnum<ConditionTypes>(id));
        case Episodes: return profile().HasWatchedMovieEpisode(id);
        case Narratives: return hasShownNarrative(id);
        case DepartmentsBought: return boughtDepartments(ParseEnum<DepartmentType>(id));
        case DepartmentsFilled: return filledDepartments(ParseEnum<DepartmentType>(id));
        case CyclesPerDepartment: return profile().CyclesStatistic.get(ParseEnum<DepartmentType>(id));
        case CyclesPerDepartmentLogic: return cycles(ParseEnum<DepartmentLogicType>(id));
        case StaffInBreakRoom: return staffAtRest(ParseEnum<StaffCategory>(id));
        // Can be -1 when no department matches, so the measure is not always zero or more.
        case DepartmentsUpgraded: return highestLevel(ParseEnum<DepartmentType>(id));
        case ResearchPercent: return ResearchTopicManager::Instance()->GetTreeCompletionPercentage(id);
        case ResearchTreeLevel: return treeLevelOf(id);
        case ResearchActive: return isResearched(id);
        // A donation is done by hand, not measured.
        case Donation:
        case None: break;
    }
    return 0;
}

int MissionGoals::amountLeft(const MissionGoal& goal) {
    return goal.family == ObjectiveFamily::Statistics
               ? StatisticManager::calculateLeft(Constants::ParseEnum<StatisticValues>(goal.id))
               : std::numeric_limits<int>::max();
}

bool MissionGoals::checkCompletition(const MissionGoal& goal, int& initialAmount, int& objectiveProgress,
                                     bool& forceSave) {
    const int value = getDataValue(goal.family, goal.id);
    // Multiplying both sides by -1 turns "at most" into "at least", so one comparison serves both
    // directions. A global Down goal of 3 with a value of 2 compares -2 >= -3 and is reached; a
    // value of 4 gives -4 >= -3 and is not.
    const int sign = goal.direction == ObjectiveAmountDirection::Down ? -1 : 1;
    if (goal.amountType == ObjectiveAmountType::Global) {
        // A global goal follows the current value, so its progress can fall again. It neither
        // reads nor changes initialAmount and leaves forceSave alone.
        objectiveProgress = value;
        return value * sign >= goal.amount * sign;
    }
    // Change since the start, positive in the wanted direction: from 10 to 14 is 4 for an upward
    // goal, and from 10 to 7 is 3 for a downward one.
    const int progress = (value - initialAmount) * sign;
    if (progress < objectiveProgress) {
        // What the player has reached stays, and counting goes on from here.
        initialAmount = value - objectiveProgress * sign;
        forceSave = true;
    } else {
        objectiveProgress = progress;
    }
    // The second test lets a goal end early when nothing more can be done for it, even if the
    // amount was not reached. The amount is compared without the sign, because progress already
    // carries it.
    return objectiveProgress >= goal.amount || amountLeft(goal) == 0;
}

bool MissionGoals::checkCompletition(const std::string& missionId, const MissionGoal& goal, int& initialAmount,
                                     int& objectiveProgress, bool& forceSave) {
    if (!checkCompletition(goal, initialAmount, objectiveProgress, forceSave)) return false;
    // Goals of other families are done at this point. Surgery statistics do not say for which
    // mission a surgery was played, so those goals also need a success under this mission's id.
    if (!isOperationMission(goal.family) || hasSucceededFor(missionId)) return true;
    // The surgeries so far were not won for this mission, so counting starts over from the present
    // value. With a goal of 1, a start of 5 and a value of 6, the start becomes 6 and progress 0,
    // and the next surgery counts as the first.
    initialAmount = getDataValue(goal.family, goal.id);
    objectiveProgress = 0;
    return false;
}

// Decides which goals must pass the mission id check above. A new family that counts surgeries has
// to be added here, or any surgery would fulfil it.
bool MissionGoals::isOperationMission(ObjectiveFamily family) {
    return family == ObjectiveFamily::Surgeries || family == ObjectiveFamily::SurgeriesNotGrind ||
           family == ObjectiveFamily::SurgeriesSucceed;
}

bool MissionGoals::isResearchMission(ObjectiveFamily family) {
    return family == ObjectiveFamily::ResearchPercent || family == ObjectiveFamily::ResearchTreeLevel ||
           family == ObjectiveFamily::ResearchActive;
}

}  // namespace game
