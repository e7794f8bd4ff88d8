#pragma once

#include "game/profile/records/profile_department_data.h"
#include "game/profile/records/records.h"

#include <string>
#include <string_view>

namespace game {

/// The hospital in the player's profile: wings, floors and rooms (departments), with their looks (skins) and locks.
///
/// A room is found by its wing and room number: floor times 100, plus its place on the floor from 1. What is
/// asked of a number where no room stands does nothing.
struct ProfileHospital {
    static constexpr const char* DEFAULT_HOSPITAL_SKIN = "DefaultHospital";
    /// The id of a room's default look is this, followed by the name of the room's type.
    static constexpr const char* DEFAULT_DEPARTMENT_SKIN_PREFIX = "DEFAULT_";

    RecordList<ProfileHospitalData> HospitalWingsOwned;
    RecordList<ProfileDepartmentData> DepartmentsOwned;
    RecordMap<int, ProfileExpansionFloorData> HospitalExtraFloors;
    /// Places for rooms in the whole hospital, and on each of its floors.
    int HospitalDepartmentSlots = 12;
    int HospitalDepartmentByRow = 4;

    /// Older versions kept the locks here. A "false" still says that the player has unlocked the type.
    Index<DepartmentType, bool> DepartmentLockState;
    Index<DepartmentType, bool> DepartmentsLocked;

    /// How many the player has of each look.
    Index<std::string, int> OwnedSkins;
    Index<std::string, int> OwnedDepartmentSkins;
    std::string CurrentSkinId = DEFAULT_HOSPITAL_SKIN;

    // Wings and floors
    /// Adds an empty wing.
    void CreateNewHospital();
    RecordPtr<ProfileHospitalData> GetHospitalWing(int wing) const;
    bool HasMoreSpaceInHospital(int wing) const;
    /// The player has bought one more floor, which is to be built.
    void CreateNewHospitalExpansionFloor(int wing);
    void FinishHospitalFloorExpansion(int wing);
    /// Counts only the floors that are finished.
    int GetExtraFloorsAmount(int wing) const;

    // Rooms, from the first stone to the last upgrade
    void FinishConstructionInDepartment(int wing, int roomNumber);
    void StartUpgradeInDepartment(int wing, int roomNumber, bool isPerkUpgrade);
    /// Ends an upgrade without its result.
    void FinishDepartmentUpdate(int wing, int roomNumber);
    void DepartmentLevelUp(int wing, int roomNumber, bool wasPerkUpgrade);
    void UpdateDepartmentEfficiency(int wing, int roomNumber, int efficiency);

    RecordPtr<ProfileDepartmentData> GetDepartment(int wing, int roomNumber) const;
    RecordList<ProfileDepartmentData> GetDepartmentsbyWing(int wingIdx) const;
    /// The room's number among those of its type in the wing, from 1.
    int GetDepartmentInstanceNumber(const ProfileDepartmentData& departmentData) const;
    /// Floors count once they are bought, rooms once their construction has started.
    int GetOwnedRoomAmount(DepartmentType type, int wing) const;
    int GetOwnedRoomAmountNotInConstruction(DepartmentType type, int wing) const;

    // What goes on in a room
    static bool canAddStaffToDepartment(const RecordPtr<ProfileDepartmentData>& data);
    /// `time` is a file time (`DateTime::fromFileTime`).
    static void SetStartWorkingCycleTime(const RecordPtr<ProfileDepartmentData>& data, std::int64_t time);
    static void SaveSpecialState(const RecordPtr<ProfileDepartmentData>& data, int value);
    static void SaveInternalValue(const RecordPtr<ProfileDepartmentData>& data, int value);

    // Looks and locks (profile_department_skins.cpp)
    int GetOwnedSkinAmount(std::string_view skinId) const { return OwnedSkins.get(skinId); }
    int GetOwnedDepartmentSkinAmount(std::string_view departmentSkinId) const {
        return OwnedDepartmentSkins.get(departmentSkinId);
    }
    int GetUsedDepartmentSkinAmount(std::string_view skinID) const;
    /// Gets one copy of a look from the publisher. A room that wears it at once has its default look, of which there is
    /// one for each room of the type, whatever they wear.
    void RegisterDepartmentSkinInstance(const RecordPtr<ProfileDepartmentData>& targetDepartment,
                                        const std::string& departmentSkinKey, bool registerAsCurrent,
                                        const std::string& reason, const std::string& location,
                                        const std::string& reasonDetails);
    void AddDepartmentSkinToThePlayer(const std::string& departmentSkinKey);
    /// Asks the publisher for the default looks of rooms that have none.
    void RequestMissingDepartmentSkins() const;
    /// Rooms of older versions had no looks.
    void MigrateOldDepartmentSkins();
    /// The store doesn't offer rooms of a locked type.
    void DepartmentLock(DepartmentType type, bool lockState);
    bool IsDepartmentLocked(DepartmentType type) const { return DepartmentsLocked.contains(type); }

private:
    // The ProfileManager keeps indexes of rooms and of their staff, so only it adds and removes them.
    friend class ProfileManager;
    /// Construction starts now. The type's default look comes with it.
    RecordPtr<ProfileDepartmentData> CreateNewDepartmentEntry(int wing, int roomNumber, DepartmentType type);
    void RemoveDepartmentEntry(int wing, int roomNumber);
    /// Answers whether there was a place for the member.
    bool AddStaffToDepartment(int wing, int roomNumber, int staffId);
    /// The place that the member leaves, from 0; -1 when there is none.
    int RemoveStaffToDepartment(int wing, int roomNumber, int staffId);

    void requestSkinForEachDepartment(const std::string& skin, DepartmentType type, const std::string& reason,
                                      const std::string& location, const std::string& reasonDetails) const;
};

}  // namespace game
