#pragma once

#include "engine/base/enums.h"
#include "game/data/types/mission_types.h"

#include <string>

namespace game {

struct MissionRow;

/// What a goal can ask about the last operation.
NAMED_ENUM(ConditionTypes, FailedLastOperation, SucceedLastOperation, Max)

/// Goals that ask for one particular thing.
NAMED_ENUM(SpecialTypes, VetHarrowInOpRoom, VetHarrowInExRoom, AssistFenwickInAmbRoom, HasVetHarrow, HasAssistFenwick,
           FBLogin, NurseCalderInReception, NurseLindleInBreakRoom, NursePippinInKennelRoom, CleanSkinActive,
           VetTovinInBreakRoom, Max)

/// What a mission wants the player to reach.
struct MissionGoal {
    MissionGoal(ObjectiveFamily family, std::string id, ObjectiveAmountType type, ObjectiveAmountDirection direction,
                int amount);
    /// NOLINTNEXTLINE(google-explicit-constructor): a row is the usual way to name a goal.
    MissionGoal(const MissionRow& row);

    ObjectiveFamily family{};
    std::string id;
    ObjectiveAmountType amountType{};
    ObjectiveAmountDirection direction{};
    int amount = 0;
};

/// Measures and counts the goals of missions of every kind.
struct MissionGoals {
    /// The measure of one thing in the game now. What the id names depends on the family.
    static int getDataValue(ObjectiveFamily family, const std::string& id);
    /// There is as much as the goal wants, though it may not be counted yet: for a goal that counts all there is.
    static bool isMet(const MissionGoal& goal) { return getDataValue(goal.family, goal.id) >= goal.amount; }
    /// How much of it the player can still do; a goal of which nothing is left is reached.
    static int amountLeft(const MissionGoal& goal);
    /// Counts the progress, and answers whether the goal is reached. The record of the mission keeps the two counters;
    /// a count that sets `forceSave` must be saved.
    static bool checkCompletition(const MissionGoal& goal, int& initialAmount, int& objectiveProgress, bool& forceSave);
    /// The same for a mission that may ask for operations, which count only when they were played for it.
    static bool checkCompletition(const std::string& missionId, const MissionGoal& goal, int& initialAmount,
                                  int& objectiveProgress, bool& forceSave);

    static bool isOperationMission(ObjectiveFamily family);
    static bool isResearchMission(ObjectiveFamily family);
};

}  // namespace game
