#pragma once

#include "game/staff/used_staff_manager.h"

#include <string>
#include <vector>

namespace game {

struct ProfileMissionDataBase;

/// Who a mission asks for: places for staff, and what each costs and requires. Rows of missions and research have these
/// columns, which pair by index; "NONE" ends the list.
struct MissionStaffPlaces {
    template <class Row>
    /// NOLINTNEXTLINE(google-explicit-constructor): a row is the usual way to name its places.
    MissionStaffPlaces(const Row& row)
        : staff(row.Staff),
          energyRequired(row.Staffenergyrequired),
          skillRequired(row.Staffskillrequired),
          skillLevelRequired(row.Staffskilllevelrequired) {}
    MissionStaffPlaces(const std::vector<std::string>& staffCategories, const std::vector<int>& energy,
                       const std::vector<std::string>& skills, const std::vector<int>& skillLevels)
        : staff(staffCategories), energyRequired(energy), skillRequired(skills), skillLevelRequired(skillLevels) {}

    /// Those that must be filled.
    std::size_t count() const;
    /// What a place costs whoever takes it, less what departments save.
    int energyCost(std::size_t place) const;

    const std::vector<std::string>& staff;
    const std::vector<int>& energyRequired;
    const std::vector<std::string>& skillRequired;
    const std::vector<int>& skillLevelRequired;
};

/// Whether the chosen staff can do a mission, and what it costs them. Shared by missions of every kind and by research.
struct MissionStaff {
    /// Every place is taken by somebody fresh and able enough.
    static bool hasStaffAndEnergy(const std::vector<int>& staffIds, const MissionStaffPlaces& places);
    /// Nobody has to be called away from a department first.
    static bool canFreeStaffHelp(const MissionStaffPlaces& places);
    static bool needsStaffEnergy(const MissionStaffPlaces& places);
    /// Answers whether there was anybody. The caller saves.
    static bool useEnergy(const std::vector<int>& staffIds, const MissionStaffPlaces& places);

    // While a mission has them, its staff can't do anything else
    static void keepBusy(const ProfileMissionDataBase& mission, StaffAssignationType kind);
    /// The same as they leave for it.
    static void sendOff(const ProfileMissionDataBase& mission, StaffAssignationType kind);
    /// They come back. Who is busy with something else meanwhile stays there.
    static void release(const ProfileMissionDataBase& mission, StaffAssignationType kind);

    /// Whether the member is busy with a mission or another task.
    static bool isStaffAssigned(int id);
    /// With a mission of the main story.
    static bool isStaffAssignedToMission(int id);
};

}  // namespace game
