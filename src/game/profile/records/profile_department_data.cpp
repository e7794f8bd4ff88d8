/*
 * Describes rooms, wings and added floors to `Fields`, one flat list of members each.
 */
#include "game/profile/records/profile_department_data.h"

#include "engine/scene/fields.h"

namespace game {

// `ConstructionStartTime` must stay in the list: `isBuilt` has no flag of its own and takes any
// negative time as built, such as the default -1.
void ProfileDepartmentData::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(WingId, RoomNumber, Type, Level, PerkLevel, Efficiency, ConstructionStartTime, WorkingStartTime,
                        UpgradeStartTime, IsUpgradingPerk, SpecialState, InternalNumber, StaffData,
                        ConstructionPushNotificationId, UpgradePushNotificationId, GrindSurgeryPushNotificationId,
                        FullStaminaPushNotificationId, CurrentDepartmentSkinId));
}

void ProfileHospitalData::describe(Fields& fields) { describeMembers(fields, MEMBERS(WingId, Capacity)); }

void ProfileExpansionFloorData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(ownedExtraFloors, completedExtraFloors));
}

}  // namespace game
