#pragma once

#include "game/profile/profile_staff_data.h"
#include "game/profile/records.h"

namespace game {

/// The staff in the player's profile.
struct ProfileStaff {
    RecordList<ProfileStaffData> StaffOwned;
};

}  // namespace game
