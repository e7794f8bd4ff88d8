#pragma once

#include "game/core/game.h"
#include "game/data/types/operation_types.h"
#include "game/services/analytics_manager.h"

#include <memory>
#include <string>

namespace game {

class ScoreScreenLogic;
struct ProfileSurgeryData;

/// How a surgery went, at its end.
struct SurgeryOutcome {
    bool won = false;
    /// The player gave it up.
    bool isAbandoned = false;

    std::string operationEntryId;
    OperationTypes operationType = OperationTypes::Stitch;
    MissionTypeIdentifier missionTypeIdentifier = MissionTypeIdentifier::Main;
    /// For practice, and not for a mission.
    bool isPractice = false;
    /// Chosen in the menu of practice surgeries, so it can be played again.
    bool isGrindingSurgery = false;
    /// The level of the surgery's row in the table of difficulties; it multiplies the score.
    int difficulty = 1;
    bool hasUnlockedContent = false;

    /// In seconds: the time allowed, what a good surgeon needs, and what is left.
    float operationTime = 0, parTime = 0, timeLeft = 0;
    int lifePoints = 0, errors = 0;
    /// The actions and the difficulties of all operations, summed up.
    int surgeryActions = 0, operationsDifficulty = 0;
    /// The mean efficiency of the operations, from 0 to 1.
    float toolsEfficiency = 0;
    bool insuranceActive = false, campaignActive = false;
};

/// What a surgery's points are counted by.
struct ScoreMultipliers {
    float mistakes = 0, life = 0, time = 0, reputation = 0;
    /// A campaign's factor on the reputation of a surgery that was won.
    float campaign = 1;

    /// The multipliers as the tables have them.
    static ScoreMultipliers current();
};

/// The ratings, the points and the reputation of a surgery.
std::shared_ptr<ProfileSurgeryData> scoreOf(const SurgeryOutcome& outcome, const ScoreMultipliers& multipliers);

/// Saves a surgery that is won, although the player is still to be cheered. If the game ends before `finishSurgery`,
/// the hospital counts it when it opens, with all that it brings.
void keepWinUntilScore(const SurgeryOutcome& outcome);

/// Ends a surgery, once: keeps its record in the profile together with the reputation that it brings, and shows both.
void finishSurgery(const SurgeryOutcome& outcome, ScoreScreenLogic& screen);

}  // namespace game
