/*
 * Describes the mission records to `Fields`. Records of running missions form a hierarchy in which
 * each `describe` first calls that of its direct base and then adds its own members, so the shared
 * staff and bonus factors pass one check in the root. The two records of mere state stand apart
 * from it.
 */
#include "game/profile/records/profile_mission_data.h"

#include "engine/scene/fields.h"
#include "game/data/rows/patient_tables.h"

#include <cmath>

namespace game {

void ProfileMissionDataBase::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, staffIds, totalStaffSkillBonusFactor, totalEmpathySkillBonusFactor));
    // Rewards and times are worked out from both, whatever a save says. No team comes near this.
    constexpr float largestFactor = 100;
    // Must follow the reading of the members. The negated `<=` also catches NaN, for which every
    // such comparison is false: 100 stays, while 100.5, infinity and NaN become 0.
    for (float* factor : {&totalStaffSkillBonusFactor, &totalEmpathySkillBonusFactor})
        if (!(std::abs(*factor) <= largestFactor)) *factor = 0;
}

// `describe` isn't virtual and hides the base's, so without this explicit call the id, staff and
// factors would be left out.
void ProfileActiveMissionData::describe(Fields& fields) {
    ProfileMissionDataBase::describe(fields);
    describeMembers(fields, MEMBERS(displayedIterations, initialAmount, objectiveProgress));
}

void ProfileOperationMissionData::describe(Fields& fields) {
    ProfileMissionDataBase::describe(fields);
    describeMembers(fields, MEMBERS(initialAmount, objectiveProgress, missionState, textToUseNumber, operation1Number,
                                    operation2Number, operation3Number));
}

void ProfileActiveSecondaryMissionData::describe(Fields& fields) {
    ProfileOperationMissionData::describe(fields);
    describeMembers(fields, MEMBERS(patientInfo));
}

// Goes through two bases: the operation's members, and before them those of
// `ProfileMissionDataBase`.
void ProfileActiveGrindMissionData::describe(Fields& fields) {
    ProfileOperationMissionData::describe(fields);
    describeMembers(fields,
                    MEMBERS(startTime, roomNumber, departmentType, roomState, endCycletime, grindMaxTimeWaiting));
}

void ProfileProcessingPassiveMissionData::describe(Fields& fields) {
    ProfileMissionDataBase::describe(fields);
    describeMembers(fields, MEMBERS(startTime, roomNumber, PassiveMissionEndedPushId));
}

void ProfileMissionData::describe(Fields& fields) {
    // An older key held a `DateTime`; its ticks go into the number that is used now.
    fields.older<DateTime>("nextTimeToRepeat", [this](DateTime time) { nextTimeToRepeatTicks = time.ticks(); });
    describeMembers(fields, MEMBERS(repeatTimes, nextTimeToRepeatTicks, missionState));
}

void ProfilePassiveMissionData::describe(Fields& fields) { describeMembers(fields, MEMBERS(passiveMissionState)); }

}  // namespace game
