/*
 * Lists how the disaster tables of the remote configuration are indexed in DataManager. Building
 * the list reads no rows: each rule is a function that runs later, when it is given the
 * DataManager and a table.
 */
#include "game/data/rows/disaster_tables.h"
#include "game/data/steps/table_rules.h"

namespace game {

std::vector<RemoteTableStep> disasterSteps() {
    // The two names after each rule tell the tables apart: the first is the same for all four, the
    // second differs.
    return {
        {{"DisasterDataEntries", byKey(&DataManager::DisasterConfigDataMap, &DisasterDataEntriesData::Id)},
         "disasterConfigData",
         "disasterEntriesData"},
        {{"DisasterMissionDataEntries",
          byKey(&DataManager::DisasterMissionDataMap, &DisasterMissionDataEntriesData::Entryid)},
         "disasterConfigData",
         "disasterMissionEntriesData"},
        {{"DisasterNarrativeDataEntries",
          byKey(&DataManager::DisasterNarrativeDataMap, &DisasterNarrativeDataEntriesData::Entryid)},
         "disasterConfigData",
         "disasterNarrativeEntriesData"},
        {{"GeneralDisasterDataEntries", byKey(&DataManager::GeneralDisasterConfigDataMap,
                                              &GeneralDisasterDataEntriesData::DISASTERGENERALDATAENTRIESID)},
         "disasterConfigData",
         "generalDisasterEntriesData"},
    };
}

}  // namespace game
