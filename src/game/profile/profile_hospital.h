#pragma once

#include "game/profile/profile_department_data.h"
#include "game/profile/records.h"

#include <string>

namespace game {

/// The hospital in the player's profile: wings, floors and departments, with their skins and locks.
struct ProfileHospital {
    static constexpr const char* DEFAULT_HOSPITAL_SKIN = "DefaultHospital";
    /// Followed by the name of the department's type.
    static constexpr const char* DEFAULT_DEPARTMENT_SKIN_PREFIX = "DEFAULT_";

    RecordList<ProfileHospitalData> HospitalWingsOwned;
    RecordList<ProfileDepartmentData> DepartmentsOwned;
    RecordMap<int, ProfileExpansionFloorData> HospitalExtraFloors;
    /// Places on a floor, and in each of its rows.
    int HospitalDepartmentSlots = 12;
    int HospitalDepartmentByRow = 4;

    /// Older versions kept the locks here. A "false" still says that the player has unlocked the type.
    Index<DepartmentType, bool> DepartmentLockState;
    Index<DepartmentType, bool> DepartmentsLocked;

    /// How many the player has of each skin.
    Index<std::string, int> OwnedSkins;
    Index<std::string, int> OwnedDepartmentSkins;
    std::string CurrentSkinId = DEFAULT_HOSPITAL_SKIN;

    /// Adds an empty wing.
    void CreateNewHospital() {
        const int wing = static_cast<int>(HospitalWingsOwned.size());
        HospitalWingsOwned.push_back(std::make_shared<ProfileHospitalData>(wing, HospitalDepartmentSlots));
    }

    /// There are no departments yet.
    int GetOwnedRoomAmount(DepartmentType /*type*/, int /*wing*/) const { return 0; }
};

}  // namespace game
