/*
 * Lists how the tables of rooms, staff, cash and energy are indexed. Most go through byKey, one
 * row to a key. Training levels have a rule of their own, which sorts them by rank and stat into
 * four members of DataManager.
 */
#include "game/data/rows/department_tables.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/data/rows/skin_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/steps/table_rules.h"

namespace game {
namespace {

/// Lists the levels of training by rank and stat.
void cacheTrainingData(DataManager& data, const Table& table) {
    // A local index comes first so that a repeated Stafftrainingconfigid is reported before the
    // rows are split. It is gone when the function ends; the lists built from it stay.
    RowIndex<std::string, StaffTrainingConfigEntriesData> levels;
    for (const auto& row : table.rows<StaffTrainingConfigEntriesData>())
        addFirst(levels, row->Stafftrainingconfigid, row, aRowOf(table));
    // Walks all levels once for each stat, which makes twelve walks for four ranks and three
    // stats. A row with GOLD and Skill, for example, is picked up in one of them and lands in the
    // Skill list of StaffTrainingConfigGold.
    const auto ofRank = [&](StaffRank rank) {
        DataManager::TrainingLevels found;
        for (const auto stat : {TrainingItemTypes::Skill, TrainingItemTypes::Dedication, TrainingItemTypes::Empathy}) {
            // The list is made before a row is looked for, so a rank without levels for a stat
            // still has an empty list under it.
            auto& list = found.findOrAdd(stat);
            // The lists keep the order in which the index is walked. Level is not compared here,
            // so code that needs ascending levels must not take that order from this function.
            for (const auto& [id, row] : levels)
                if (row->STAFFRANK == rank && row->TRAININGITEMTYPES == stat) list.push_back(row);
        }
        return found;
    };
    // Each assignment replaces the whole member, so a second run leaves no old levels behind. A
    // new rank needs a member and a line here, and a new stat a place in the loop above; until
    // then its rows are dropped without a message.
    data.StaffTrainingConfigNone = ofRank(StaffRank::NONE);
    data.StaffTrainingConfigSilver = ofRank(StaffRank::SILVER);
    data.StaffTrainingConfigGold = ofRank(StaffRank::GOLD);
    data.StaffTrainingConfigDiamond = ofRank(StaffRank::DIAMOND);
}

}  // namespace

std::vector<TableStep> hospitalSteps() {
    // The last two tables are keyed by DEPARTMENTTYPE, so each can hold one row for a department;
    // a second one is reported as a duplicate.
    return {
        {"DepartmentAssetVariations",
         byKey(&DataManager::DepartmentAssetVariationsMap, &DepartmentAssetVariationsData::Entryid)},
        {"PatientGeneratorEntries",
         byKey(&DataManager::PatientGeneratorDataMap, &PatientGeneratorEntriesData::Entryid)},
        {"StaffDataEntries", byKey(&DataManager::StaffConfigurationDataMap, &StaffDataEntriesData::Stafftypeid)},
        {"StaffEnergyEntries",
         byKey(&DataManager::StaffEnergyManagerConfigDataMap, &StaffEnergyEntriesData::Energyconfigurationid)},
        {"StaffTrainingConfigEntries", cacheTrainingData},
        {"CashGeneratorEntries", byKey(&DataManager::CashGeneratorDataMap, &CashGeneratorEntriesData::Entryid)},
        {"CashLimiterEntries", byKey(&DataManager::CashLimiterDataMap, &CashLimiterEntriesData::Entryid)},
        {"EnergyRegeneratorEntries",
         byKey(&DataManager::EnergyRegeneratorDataMap, &EnergyRegeneratorEntriesData::Entryid)},
        {"ContentUnlockerEntries", byKey(&DataManager::ContentUnlockerDataMap, &ContentUnlockerEntriesData::Entryid)},
        {"ResearchDepartmentEntries",
         byKey(&DataManager::ResearchDepartmentDataMap, &ResearchDepartmentEntriesData::Entryid)},
        {"DepartmentPrerequisitesEntries",
         byKey(&DataManager::DepartmentPrerequisitesDataMap, &DepartmentPrerequisitesEntriesData::Prerequisiteid)},
        {"SeasonalDecorationsEntries",
         byKey(&DataManager::SeasonalDecorationsDataMap, &SeasonalDecorationsEntriesData::Eventdecorationid)},
        {"DepartmentDataEntries", byKey(&DataManager::RoomsTypeDataMap, &DepartmentDataEntriesData::DEPARTMENTTYPE)},
        {"DepartmentDescriptionEntries",
         byKey(&DataManager::DepartmentDescriptionsDataMap, &DepartmentDescriptionEntriesData::DEPARTMENTTYPE)},
    };
}

}  // namespace game
