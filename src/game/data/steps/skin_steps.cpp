/*
 * Lists how the remote tables of skins and perks are indexed.
 */
#include "game/data/rows/room_logic_tables.h"
#include "game/data/rows/skin_tables.h"
#include "game/data/steps/table_rules.h"

namespace game {

std::vector<RemoteTableStep> skinSteps() {
    // A skin is composed of several rows, so SkinCompositionEntries is grouped: rows with one
    // Skinid form a list in table order, and repeats are not reported. The other tables hold one
    // row to a key. Perks come under perksData, not skinsData.
    return {
        {{"SkinDataEntries", byKey(&DataManager::SkinDataDataMap, &SkinDataEntriesData::Skinid)},
         "skinsData",
         "skinDataEntriesData"},
        {{"SkinCompositionEntries",
          grouped(&DataManager::SkinCompositionBySkinIdDataMap, &SkinCompositionEntriesData::Skinid)},
         "skinsData",
         "skinCompositionEntriesData"},
        {{"SkinDepartmentEntries",
          byKey(&DataManager::SkinDepartmentDataMap, &SkinDepartmentEntriesData::Departmentskinid)},
         "skinsData",
         "skinDepartmentEntriesData"},
        {{"PerkEntries", byKey(&DataManager::PerkEntriesDataMap, &PerkEntriesData::DEPARTMENTPERKSIDS)},
         "perksData",
         "perkEntriesData"},
    };
}

}  // namespace game
