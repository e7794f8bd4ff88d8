/*
 * Names the members of a disaster and of its missions for Fields. The two descriptions belong
 * together: a disaster lists its missions in currentMissionStatuses, and a new member of either
 * has to be added to its own list.
 */
#include "game/profile/disaster_status.h"

#include "engine/scene/fields.h"
#include "game/data/disaster_tables.h"

namespace game {

void DisasterMissionStatus::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, missionState, missionDataID, profileActiveData));
}

void DisasterStatus::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, status, preparationTimeEnding, disasterTimeEnding, currentMissionindex,
                                    currentMissionStatuses, startNarratives, failureEndNarratives, successEndNarratives,
                                    DisasterEndingPushNotificationId));
}

}  // namespace game
