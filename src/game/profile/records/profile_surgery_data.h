/*
 * Holds plain values for one operation's outcome and for running counts, with defaults so that a
 * fresh record starts at zero.
 */
#pragma once

#include "game/core/game.h"
#include "game/data/types/operation_types.h"

#include <optional>
#include <string>

namespace engine {
// Fields is used only by reference here, so this declaration is enough; the source file includes
// the full type.
class Fields;
}

namespace game {

/// A finished operation (surgery) and its score.
struct ProfileSurgeryData {
    std::optional<std::string> missionId;
    // Empty braces give the enumerator whose value is 0.
    OperationTypes type{};
    int difficulty = 0;
    bool failed = false;
    bool fromGrinding = false;
    float time = 0;
    float timeLeft = 0;
    int finishLifePoints = 0;
    int errors = 0;
    float speed = 0;
    float accuracy = 0;
    float efficiency = 0;
    int initialScore = 0;
    int lifePointsFinalScore = 0;
    int timeFinalScore = 0;
    int mistakesFinalScore = 0;
    int finalScore = 0;
    int reputationFinal = 0;

    void describe(Fields& fields);
};

/// Counts of one type of operation.
struct ProfileSurgeryStatistics {
    int completed = 0;
    int failed = 0;
    int completedGrinding = 0;

    void describe(Fields& fields);
};

}  // namespace game
