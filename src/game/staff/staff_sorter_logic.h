#pragma once

#include "game/core/game.h"
#include "game/data/index.h"
#include "game/data/types/guidance_types.h"
#include "game/profile/records/records.h"

#include <vector>

namespace game {

class StaffSlotController;
struct ProfileStaffData;
struct StaffDataEntriesData;

/// Somebody in a list of staff.
struct ListedStaff {
    RowPtr<StaffDataEntriesData> row;
    /// The member's record; null for somebody whom the player doesn't have.
    RecordPtr<ProfileStaffData> owned;
};

/// Compares two of a list: below 0 puts x first. Equals come by name, in either direction.
namespace StaffSorterLogic {

using Comparison = int (*)(const ListedStaff& x, const ListedStaff& y, bool isDescending);

/// Those whom the player has come first.
int availabilitySorting(const ListedStaff& x, const ListedStaff& y, bool isDescending);
int energySorting(const ListedStaff& x, const ListedStaff& y, bool isDescending);
int raritySorting(const ListedStaff& x, const ListedStaff& y, bool isDescending);
/// Compares by all training points together.
int statsSorting(const ListedStaff& x, const ListedStaff& y, bool isDescending);
/// Compares by profession, always in the same order. Colleagues come by energy.
int categorySorting(const ListedStaff& x, const ListedStaff& y, bool isDescending);
int nameSorting(const ListedStaff& x, const ListedStaff& y);
float getTotalStatsForStaff(const ListedStaff& staff);

// For slots that somebody is in. Whoever is free counts as fresher than anybody who is busy.
int energySorting(const StaffSlotController& x, const StaffSlotController& y, bool isDescending);
int categorySorting(const StaffSlotController& x, const StaffSlotController& y, bool isDescending);

/// The members whom the guide (`GodBox`) speaks of, to be moved to the front; the later one ends up first. With
/// `forceLowEnergyStaff` that is the most tired one, whatever the guide says.
std::vector<RecordPtr<ProfileStaffData>> wantedInFront(const std::vector<ListedStaff>& all, GodBoxID shownGuide,
                                                       bool forceLowEnergyStaff);
/// The first of the most tired; none when the player has nobody.
RecordPtr<ProfileStaffData> GetStaffWithLessEnergy(const std::vector<ListedStaff>& all);

}  // namespace StaffSorterLogic
}  // namespace game
