/*
 * Holds the orders in which lists of staff are sorted, for people with or without a record and for
 * slots that somebody is in. Each comparison turns its criterion into numbers or flags, lets
 * higherFirst decide, and falls back on a further criterion for equals, in the end the type id.
 * Two functions at the end pick the members whom a list should move to its front.
 */
#include "game/staff/staff_sorter_logic.h"

#include "engine/text/unicode.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/story_ids.h"
#include "game/profile/records/profile_staff_data.h"
#include "game/staff/staff_slot_controller.h"

#include <algorithm>
#include <cctype>
#include <string>

namespace game {
namespace {

// Gives the sign that a sort needs: for 5 and 3 it is -1 when descending, so the 5 comes first,
// and 1 when ascending. It also takes flags, where true counts as higher than false.
template <class Value>
int higherFirst(Value x, Value y, bool isDescending) {
    if (x == y) return 0;
    return (x > y) == isDescending ? -1 : 1;
}

// The weights matter only relative to each other; a rank that isn't listed shares the lowest
// place.
int valueOf(StaffRank rank) {
    switch (rank) {
        case StaffRank::DIAMOND: return 3;
        case StaffRank::GOLD: return 2;
        case StaffRank::SILVER: return 1;
        default: return 0;
    }
}

int valueOf(StaffCategory category) {
    switch (category) {
        case StaffCategory::SPECIALIST: return 5;
        case StaffCategory::NURSE: return 4;
        case StaffCategory::DOCTOR: return 3;
        case StaffCategory::SURGEON: return 2;
        case StaffCategory::PARAMEDIC: return 1;
        default: return 0;
    }
}

// Somebody without a record has no current energy, so the Dedication of their row stands in for
// it.
float energyOf(const ListedStaff& staff) {
    return staff.owned ? staff.owned->EnergyCurrentFloat : staff.row->Dedication;
}

// Reads the member without a check, so the slot must be occupied.
ListedStaff listedIn(const StaffSlotController& slot) {
    const auto& staff = slot.selection().currentStaffData;
    return {DataManager::Instance()->StaffConfigurationDataMap.get(staff->StaffTypeID), staff};
}

// Passes a fixed true, so specialists lead whichever direction the caller asks for.
int professionOrder(const ListedStaff& x, const ListedStaff& y) {
    return higherFirst(valueOf(x.row->STAFFCATEGORY), valueOf(y.row->STAFFCATEGORY), true);
}

// The name decides only at an order of 0, and takes no direction, so equals keep the same order
// when a list is turned round.
int orByName(int order, const ListedStaff& x, const ListedStaff& y) {
    return order != 0 ? order : StaffSorterLogic::nameSorting(x, y);
}

}  // namespace

int StaffSorterLogic::availabilitySorting(const ListedStaff& x, const ListedStaff& y, bool isDescending) {
    return orByName(higherFirst(x.owned != nullptr, y.owned != nullptr, isDescending), x, y);
}

int StaffSorterLogic::energySorting(const ListedStaff& x, const ListedStaff& y, bool isDescending) {
    return orByName(higherFirst(energyOf(x), energyOf(y), isDescending), x, y);
}

int StaffSorterLogic::raritySorting(const ListedStaff& x, const ListedStaff& y, bool isDescending) {
    return orByName(higherFirst(valueOf(x.row->STAFFRANK), valueOf(y.row->STAFFRANK), isDescending), x, y);
}

float StaffSorterLogic::getTotalStatsForStaff(const ListedStaff& staff) {
    return staff.owned ? staff.owned->getTotalStats() : staff.row->Skill + staff.row->Dedication + staff.row->Empathy;
}

int StaffSorterLogic::statsSorting(const ListedStaff& x, const ListedStaff& y, bool isDescending) {
    return orByName(higherFirst(getTotalStatsForStaff(x), getTotalStatsForStaff(y), isDescending), x, y);
}

int StaffSorterLogic::categorySorting(const ListedStaff& x, const ListedStaff& y, bool isDescending) {
    // The direction reaches only colleagues of one profession, through their energy.
    const int order = professionOrder(x, y);
    return order != 0 ? order : energySorting(x, y, isDescending);
}

int StaffSorterLogic::nameSorting(const ListedStaff& x, const ListedStaff& y) {
    // Compares type ids, not the localised names that the player reads.
    const std::string &a = x.row->Stafftypeid, &b = y.row->Stafftypeid;
    const auto order = compareIgnoringCase(a, b);
    // Ids that differ only in case are told apart by the exact comparison, so 0 is left for two of
    // the same type.
    return order < 0 ? -1 : order > 0 ? 1 : a.compare(b);
}

int StaffSorterLogic::energySorting(const StaffSlotController& x, const StaffSlotController& y, bool isDescending) {
    // Being free outweighs energy: when descending, a free member with 2 comes before a busy one
    // with 9. When ascending, the busy ones come first.
    const int order = higherFirst(!x.IsStaffBusy(), !y.IsStaffBusy(), isDescending);
    return order != 0 ? order : energySorting(listedIn(x), listedIn(y), isDescending);
}

int StaffSorterLogic::categorySorting(const StaffSlotController& x, const StaffSlotController& y, bool isDescending) {
    const int order = professionOrder(listedIn(x), listedIn(y));
    return order != 0 ? order : energySorting(x, y, isDescending);
}

RecordPtr<ProfileStaffData> StaffSorterLogic::GetStaffWithLessEnergy(const std::vector<ListedStaff>& all) {
    RecordPtr<ProfileStaffData> lowest;
    for (const ListedStaff& each : all)
        if (each.owned && (!lowest || each.owned->EnergyCurrentFloat < lowest->EnergyCurrentFloat)) lowest = each.owned;
    // Still null here if nobody in the list has a record.
    return lowest;
}

std::vector<RecordPtr<ProfileStaffData>> StaffSorterLogic::wantedInFront(const std::vector<ListedStaff>& all,
                                                                         GodBoxID shownGuide,
                                                                         bool forceLowEnergyStaff) {
    std::vector<RecordPtr<ProfileStaffData>> wanted;
    // Both conditions can hold at once, for instance StaffInfoButton with forceLowEnergyStaff. The
    // result is then the nurse followed by the most tired, and names the same member twice if she
    // is both.
    if (shownGuide == GodBoxID::StaffTrainingButton || shownGuide == GodBoxID::StaffInfoButton) {
        const auto nurse = std::ranges::find_if(
            all, [](const ListedStaff& each) { return each.owned && each.owned->StaffTypeID == StoryIds::guide; });
        if (nurse != all.end()) wanted.push_back(nurse->owned);
    }
    if (forceLowEnergyStaff || shownGuide == GodBoxID::EnergyOpenStaffCollectionButton ||
        shownGuide == GodBoxID::EnergyOpenStaff)
        if (const auto tired = GetStaffWithLessEnergy(all)) wanted.push_back(tired);
    return wanted;
}

}  // namespace game
