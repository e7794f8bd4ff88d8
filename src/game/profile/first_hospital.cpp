#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/core/conventions/constants.h"
#include "game/data/data_manager.h"
#include "game/data/narrative_tables.h"
#include "game/data/staff_tables.h"
#include "game/profile/item_request.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

constexpr int firstWing = 0;

}  // namespace

void ProfileManager::SetProfileForFTUE() {
    const auto& start = *DataManager::Instance()->FTUEConfigurationData.front();
    std::vector<DepartmentType> types;
    for (const std::string& name : start.Departmenttypename)
        types.push_back(Constants::ParseEnum<DepartmentType>(name));

    for (std::size_t i = 0; i < types.size(); ++i) {
        if (types[i] == DepartmentType::NONE) continue;
        CreateNewDepartmentEntry(firstWing, start.Deptroomtouse.at(i), types[i]);
        LocalProfileData->FinishConstructionInDepartment(firstWing, start.Deptroomtouse.at(i));
    }

    for (std::size_t i = 0; i < start.Stafftoassign.size(); ++i) {
        const auto staff = DataManager::Instance()->StaffConfigurationDataMap.get(start.Stafftoassign[i]);
        if (!staff) continue;
        const bool hasDepartment = i < types.size() && types[i] != DepartmentType::NONE;
        const int room = hasDepartment ? start.Deptroomtouse[i] : 0;
        requestItem(staff->Stafftypeid, PlayerDataUpdateReasons::InitialValue, Constants::QORV_INITIALIZATION, "", [=] {
            const auto profiles = ProfileManager::Instance();
            const int id = profiles->LocalProfileData->AddNewStaff(staff->Stafftypeid, staff->Skill, staff->Empathy,
                                                                   staff->Dedication);
            if (hasDepartment) profiles->AddStaffToDepartment(firstWing, room, id);
        });
    }
    LocalProfileData->InitializeFTUE = false;
}

}  // namespace game
