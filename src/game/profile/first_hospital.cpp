/*
 * Sets up a new player's hospital from the first row of the starting data: rooms are built at
 * once, while staff are requested as items and join when the books hold them. SetProfileForFTUE
 * does this once and clears InitializeFTUE. From then on RequestWhatIsMissing asks again for
 * starters who never made it into the profile, so an answer that got lost does no lasting harm.
 */
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/data_manager.h"
#include "game/data/rows/narrative_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/profile/item_request.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

/// One of those who work here from the beginning.
struct Starter {
    RowPtr<StaffDataEntriesData> staff;
    /// Whose room they work in; `NONE` for those who are everywhere.
    DepartmentType department = DepartmentType::NONE;
    // Means something only when `department` isn't `NONE`.
    int room = 0;
};

// The lists of the row are matched by index: the first member of staff gets the first department
// and the first room. Staff beyond the end of the department list keep `NONE`, and types without a
// row are left out.
std::vector<Starter> starters(const FTUEDataEntriesData& start) {
    std::vector<Starter> all;
    for (std::size_t i = 0; i < start.Stafftoassign.size(); ++i) {
        Starter starter{DataManager::Instance()->StaffConfigurationDataMap.get(start.Stafftoassign[i])};
        if (!starter.staff) continue;
        if (i < start.Departmenttypename.size()) {
            starter.department = Constants::ParseEnum<DepartmentType>(start.Departmenttypename[i]);
            starter.room = start.Deptroomtouse.at(i);
        }
        all.push_back(std::move(starter));
    }
    return all;
}

// Can run more than once for the same starter: AddNewStaff then answers the id that is already
// there, and a member with a place keeps it.
void welcome(const Starter& starter) {
    const auto profiles = ProfileManager::Instance();
    const auto& [staff, department, room] = starter;
    const int id =
        profiles->LocalProfileData->AddNewStaff(staff->Stafftypeid, staff->Skill, staff->Empathy, staff->Dedication);
    if (department == DepartmentType::NONE || profiles->IsStaffAssignedToAnyDepartment(id)) return;
    // The hospital may stand by now, and then shows them to their place.
    profiles->OnStaffStartsWork.raise(room, id);
    // If no listener has given the member a place, the profile does it itself.
    if (!profiles->IsStaffAssignedToAnyDepartment(id)) profiles->AddStaffToDepartment(onlyWing, room, id);
}

// Asks for one at most. If the books hold it already, `welcome` runs before this returns. The
// starter is copied, since the answer can come after the caller's list is gone.
void request(const Starter& starter) {
    requestMissingItems(starter.staff->Stafftypeid, 1, PlayerDataUpdateReasons::InitialValue,
                        Constants::QORV_INITIALIZATION, "", [starter] { welcome(starter); });
}

/// Without a row, a new player begins with an empty house.
const FTUEDataEntriesData& firstDay() {
    // Static, because a reference to it is returned.
    static const FTUEDataEntriesData nothing;
    const auto& rows = DataManager::Instance()->FTUEConfigurationData;
    if (!rows.empty()) return *rows.front();
    GameLog::LogError("FTUEDataEntries has no row");
    return nothing;
}

}  // namespace

void ProfileManager::SetProfileForFTUE() {
    const auto& start = firstDay();
    for (std::size_t i = 0; i < start.Departmenttypename.size(); ++i) {
        const auto type = Constants::ParseEnum<DepartmentType>(start.Departmenttypename[i]);
        if (type == DepartmentType::NONE) continue;
        CreateNewDepartmentEntry(onlyWing, start.Deptroomtouse.at(i), type);
        // Finished right after it is created, so the first rooms need no building time.
        LocalProfileData->FinishConstructionInDepartment(onlyWing, start.Deptroomtouse.at(i));
    }
    // Comes after the rooms, since `welcome` may run at once and looks for a place in them.
    for (const Starter& starter : starters(start)) request(starter);
    LocalProfileData->InitializeFTUE = false;
    SaveProfile();
}

// Does nothing before the first setup, which makes these requests itself.
void ProfileManager::RequestWhatIsMissing() {
    if (LocalProfileData->InitializeFTUE) return;
    for (const Starter& starter : starters(firstDay()))
        if (!LocalProfileData->GetStaffProfileDataByType(starter.staff->Stafftypeid)) request(starter);
    LocalProfileData->RequestMissingDepartmentSkins();
}

}  // namespace game
