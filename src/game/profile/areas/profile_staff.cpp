/*
 * Keeps the list of staff that the player owns and finds members in it by id or type. The type
 * decides whether somebody is new, while the id is what other code holds on to, so ids have to be
 * unique and stay the same. Lookups answer null when nobody fits, and the energy helpers accept
 * null.
 */
#include "game/profile/areas/profile_staff.h"

#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/profile/profile_manager.h"

#include <algorithm>
#include <limits>

namespace game {

int ProfileStaff::AddNewStaff(const std::string& staffType, float staffSkill, float staffEmpathy,
                              float staffDedication) {
    if (const auto owned = GetStaffProfileDataByType(staffType)) return owned->StaffID;
    StaffOwned.push_back(
        std::make_shared<ProfileStaffData>(unusedId(), staffType, staffSkill, staffEmpathy, staffDedication));
    return StaffOwned.back()->StaffID;
}

int ProfileStaff::unusedId() const {
    // Members can leave, so their number says nothing about the ids in use.
    int highestId = 0;
    // The largest int is passed over, since adding 1 to it would overflow. Ids 1 and 4 give 5; an
    // empty list gives 1.
    for (const auto& staff : StaffOwned)
        if (staff->StaffID < std::numeric_limits<int>::max()) highestId = std::max(highestId, staff->StaffID);
    return highestId + 1;
}

// The lookup by id finds the first holder, so a later member with the same id doesn't match itself
// and gets a new one. Ids 3, 3 and -1 become 3, 4 and 5. Each new id is stored before the next is
// sought, so two new ones don't collide.
void ProfileStaff::separateSharedIds() {
    for (const auto& staff : StaffOwned)
        if (staff->StaffID < 0 || GetStaffProfileDataByID(staff->StaffID) != staff) staff->StaffID = unusedId();
}

// Compares numbers only, which works because AddNewStaff keeps one member per type.
bool ProfileStaff::HasAllAvailableStaff() const {
    return StaffOwned.size() >= DataManager::Instance()->StaffConfigurationDataMap.size();
}

RecordPtr<ProfileStaffData> ProfileStaff::GetStaffProfileDataByID(int staffID) const {
    const auto found = std::ranges::find(StaffOwned, staffID, &ProfileStaffData::StaffID);
    return found == StaffOwned.end() ? nullptr : *found;
}

RecordPtr<ProfileStaffData> ProfileStaff::GetStaffProfileDataByType(std::string_view staffType) const {
    const auto found = std::ranges::find(StaffOwned, staffType, &ProfileStaffData::StaffTypeID);
    return found == StaffOwned.end() ? nullptr : *found;
}

// Null both for an unknown id and for a member whose type has no row in the tables.
RowPtr<StaffDataEntriesData> ProfileStaff::GetStaffDataById(int staffID) const {
    const auto staff = GetStaffProfileDataByID(staffID);
    return staff ? DataManager::Instance()->StaffConfigurationDataMap.get(staff->StaffTypeID) : nullptr;
}

RecordPtr<ProfileStaffData> ProfileStaff::GetStaffWithLowestEnergy() const {
    // Among equals, the first in the list is chosen.
    const auto lowest = std::ranges::min_element(StaffOwned, {}, &ProfileStaffData::EnergyCurrentFloat);
    return lowest == StaffOwned.end() ? nullptr : *lowest;
}

void ProfileStaff::initializeAllStaffEnergy() {
    for (const auto& staff : StaffOwned) staff->initializeStaffEnergy(false);
}

// Only notes the moment from which energy returns; the energy itself stays as it is.
void ProfileStaff::startStaffEnergyRegeneration(const RecordPtr<ProfileStaffData>& data, DateTime currentTime) {
    if (data) data->EnergyRegenerationStartTime = currentTime.toFileTime();
}

void ProfileStaff::regenerateStaffEnergyAll(const RecordPtr<ProfileStaffData>& data) {
    if (!data) return;
    data->updateEnergy(data->EnergyMaximumFloat);
    // Drops the start time, so an earlier startStaffEnergyRegeneration no longer stands.
    data->EnergyRegenerationStartTime = -1;
}

int ProfileManager::GetTotalStaffOfCategory(StaffCategory staffCategory) const {
    return static_cast<int>(std::ranges::count_if(LocalProfileData->StaffOwned, [&](const auto& staff) {
        const auto row = DataManager::Instance()->StaffConfigurationDataMap.get(staff->StaffTypeID);
        // Members whose type has no row count for no category.
        return row && row->STAFFCATEGORY == staffCategory;
    }));
}

}  // namespace game
