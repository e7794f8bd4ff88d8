#include "game/data/operation_tables.h"
#include "game/data/steps/table_rules.h"
#include "game/data/surgery_tuning_tables.h"

namespace game {

std::vector<TableStep> surgerySteps() {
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
    };
}

}  // namespace game
