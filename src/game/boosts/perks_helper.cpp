/*
 * Adds up what a perk brings over the departments that the player owns, each at its own perk
 * level. The call by department type finds the perk first and leaves the sum to the other.
 */
#include "game/boosts/perks_helper.h"

#include "game/data/data_manager.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/profile/profile_manager.h"

#include <algorithm>

namespace game {

float PerksHelper::GetPerkBonus(DepartmentPerksIds type) {
    const auto tables = DataManager::Instance();
    const auto row = tables->PerkEntriesDataMap.get(type);
    if (!row) return 0;
    float bonus = 0;
    for (const auto& department : ProfileManager::Instance()->LocalProfileData->DepartmentsOwned) {
        const auto level = static_cast<std::size_t>(std::max(department->PerkLevel, 0));
        if (level == 0 || tables->GetPerkIDforDepartmentType(department->Type) != type) continue;
        // Levels count from 1 but the values from 0: level 2 reads `Perkvalues[1]`. A level beyond
        // the list adds nothing.
        if (level <= row->Perkvalues.size()) bonus += row->Perkvalues[level - 1];
    }
    return bonus;
}

float PerksHelper::GetPerkBonus(DepartmentType type) {
    const DepartmentPerksIds perk = DataManager::Instance()->GetPerkIDforDepartmentType(type);
    return perk == DepartmentPerksIds::None ? -1 : GetPerkBonus(perk);
}

}  // namespace game
