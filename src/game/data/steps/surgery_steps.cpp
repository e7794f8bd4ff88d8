/*
 * Lists how the tables of operations, complications and patients are indexed. The pool of names
 * has its own rule, which turns the columns of one table into three separate lists.
 */
#include "game/data/rows/operation_tables.h"
#include "game/data/rows/patient_tables.h"
#include "game/data/rows/surgery_tuning_tables.h"
#include "game/data/steps/table_rules.h"

namespace game {
namespace {

void addNames(DataManager& data, const Table& table) {
    std::vector<std::string> cats, dogs, owners;
    // The columns differ in length, and the shorter ones are filled up with empty cells or NONE,
    // which must not become names. A row with "Tom", "NONE" and an empty cell adds one name to the
    // cats and nothing to the other lists.
    const auto addTo = [](std::vector<std::string>& names, const std::string& name) {
        if (!name.empty() && !isSameName(name, "NONE")) names.push_back(name);
    };
    // The names in one row do not belong together: once cells are skipped, the same position in
    // two lists may come from different rows. A repeated name is kept each time it occurs.
    for (const auto& row : table.rows<PatientsNamesPoolData>()) {
        addTo(cats, row->Catnames);
        addTo(dogs, row->Dognames);
        addTo(owners, row->Ownernames);
    }
    // The three keys are set even when a list is empty, and set() replaces what an earlier run
    // left. The local lists are moved from and must not be used after this.
    data.PatientsNamesPoolDataMap.set(PatientsRandomNameType::CatNames, std::move(cats));
    data.PatientsNamesPoolDataMap.set(PatientsRandomNameType::DogNames, std::move(dogs));
    data.PatientsNamesPoolDataMap.set(PatientsRandomNameType::OwnerNames, std::move(owners));
}

}  // namespace

std::vector<TableStep> surgerySteps() {
    // QteConfigEntries keeps just the number under each Entryid, not the row. The label "an
    // operation block" changes the text of the duplicate message alone; without one, byKey names
    // the table instead.
    return {
        {"SurgeryMessageCommon",
         byKey(&DataManager::SurgeryMessageCommonDataMap, &SurgeryMessageCommonData::Messageid)},
        {"OperationsMainDataEntries",
         byKey(&DataManager::OperationsMainDataMap, &OperationsMainDataEntriesData::Entryid)},
        {"OperationsOpblocksDataEntries", byKey(&DataManager::OperationsOpblocksDataMap,
                                                &OperationsOpblocksDataEntriesData::Entryid, "an operation block")},
        {"OperationsForMissionDataEntries",
         byKey(&DataManager::OperationsForMissionsDataMap, &OperationsForMissionDataEntriesData::Missionentryid)},
        {"OperationsGrindingDataEntries",
         byKey(&DataManager::OperationsGrindingDataMap, &OperationsGrindingDataEntriesData::Entryid)},
        {"QteDataEntries", byKey(&DataManager::QteDataMap, &QteDataEntriesData::Entryid)},
        {"QteElementsDataEntries", byKey(&DataManager::QteElementsDataMap, &QteElementsDataEntriesData::Entryid)},
        {"QteConfigEntries",
         valueByKey(&DataManager::QteConfigMap, &QteConfigEntriesData::Entryid, &QteConfigEntriesData::Configvalue)},
        {"PatientsInfo", byKey(&DataManager::PatientsInfoDataMap, &PatientsInfoData::Entryid)},
        {"PatientsRandomConfig",
         byKey(&DataManager::PatientsRandomConfigDataMap, &PatientsRandomConfigData::PATIENTSCONFIGID)},
        {"PatientsNamesPool", addNames},
    };
}

}  // namespace game
