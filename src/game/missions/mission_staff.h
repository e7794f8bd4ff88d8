#pragma once

#include "game/services/used_staff_manager.h"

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

    /// How many places must be filled.
    std::size_t count() const;
    /// The energy that a place costs whoever takes it, less what perks save.
    int energyCost(std::size_t place) const;

    const std::vector<std::string>& staff;
    const std::vector<int>& energyRequired;
    const std::vector<std::string>& skillRequired;
    const std::vector<int>& skillLevelRequired;
};

/// Whether the chosen staff can do a mission, and what it costs them. Shared by missions of every kind and by research.
struct MissionStaff {
    /// Every place is taken by somebody with enough energy and skill.
    static bool hasStaffAndEnergy(const std::vector<int>& staffIds, const MissionStaffPlaces& places);
    /// For every place somebody fit is free: nobody has to be called away from a room first.
    static bool canFreeStaffHelp(const MissionStaffPlaces& places);
    static bool needsStaffEnergy(const MissionStaffPlaces& places);
    /// Spends the energy of the chosen staff; false when nobody was chosen. The caller saves.
    static bool useEnergy(const std::vector<int>& staffIds, const MissionStaffPlaces& places);

    // While a mission has them, its staff can't do anything else
    static void keepBusy(const ProfileMissionDataBase& mission, StaffAssignationType kind);
    /// Keeps them busy, and takes them out of their rooms.
    static void sendOff(const ProfileMissionDataBase& mission, StaffAssignationType kind);
    /// Frees the mission's staff. Whoever is busy with something else meanwhile stays there.
    static void release(const ProfileMissionDataBase& mission, StaffAssignationType kind);

    /// Whether the member is busy with a mission or another task.
    static bool isStaffAssigned(int id);
    /// Whether the member is busy with a mission of the main story.
    static bool isStaffAssignedToMission(int id);
    /// Whether the member's mission is done, and only its reward still has to be collected.
    static bool waitsForReward(int id);
};

}  // namespace game
