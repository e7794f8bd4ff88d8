/*
 * Passes the result of an operation and the counts per type to Fields. The scores go through as
 * stored; nothing is added up or checked here.
 */
#include "game/profile/records/profile_surgery_data.h"

#include "engine/scene/fields.h"

namespace game {

void ProfileSurgeryData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(missionId, type, difficulty, failed, fromGrinding, time, timeLeft, finishLifePoints,
                                    errors, speed, accuracy, efficiency, initialScore, lifePointsFinalScore,
                                    timeFinalScore, mistakesFinalScore, finalScore, reputationFinal));
}

void ProfileSurgeryStatistics::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(completed, failed, completedGrinding));
}

}  // namespace game
