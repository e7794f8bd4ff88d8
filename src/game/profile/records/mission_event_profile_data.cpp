/*
 * Describes a festival's progress and its departments to `Fields`.
 */
#include "game/profile/records/mission_event_profile_data.h"

#include "engine/scene/fields.h"
#include "game/data/index_fields.h"

namespace game {

void EventDepartmentProfileStatus::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, currentEvo, upgrading, upgradeStartTime));
}

// The missions and departments are records nested in this one, so a change to what
// `EventDepartmentProfileStatus` describes also changes the festival's record.
void MissionEventProfileData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(SeenCurrentEventNarrative, SeenEventEndDialog, EventEarnedRewards,
                                    SeenTodayEventStartPopUp, EventMissionStates, ListMissions, LockedMissions,
                                    EventDepartments, EventScore, EventEndingPushNotificationId));
}

}  // namespace game
