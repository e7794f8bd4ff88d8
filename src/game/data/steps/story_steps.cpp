/*
 * Lists how the tables of missions, scenes, characters and conditions are indexed. Missions and
 * seasons go through rules that refuse an empty key, the other keyed tables through plain byKey.
 */
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/narrative_tables.h"
#include "game/data/rows/patient_tables.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/data/steps/table_rules.h"

namespace game {
namespace {

void addGrindMissions(DataManager& data, const Table& table) {
    // The list keeps each row in table order, even one with an empty or repeated Entryid. The map
    // below takes rows with a key and reports the rest, so the two can differ in size.
    data.GrindMissionData = table.rows<GrindMissionsDataEntriesData>();
    for (const auto& row : data.GrindMissionData)
        addFilled(data.GrindMissionDataMap, row->Entryid, row, "a daily grind mission");
}

}  // namespace

std::vector<TableStep> storySteps() {
    // The labels such as "a mission" are kept as views inside the rules, so they must outlive the
    // steps, as literals do. PetAssets may have several rows for one character and is grouped;
    // NarrativeCharactersAssets has one row for each.
    return {
        {"MissionDataEntries",
         byFilledKey(&DataManager::MissionDataMap, &MissionDataEntriesData::Entryid, "a mission")},
        {"SecondaryMissionDataEntries", byFilledKey(&DataManager::SecondaryMissionDataMap,
                                                    &SecondaryMissionDataEntriesData::Entryid, "a secondary mission")},
        {"SecondaryMissionConfigEntries", everyRow(&DataManager::SecondaryMissionConfig)},
        {"GrindMissionsDataEntries", addGrindMissions},
        {"PassiveMissionEntries",
         byFilledKey(&DataManager::PassiveMissionDataMap, &PassiveMissionEntriesData::Entryid, "a passive mission")},
        {"MissionSeasonsEntries",
         byFilledKey(&DataManager::MissionSeasonsDataMap, &MissionSeasonsEntriesData::Entryid, "a mission season")},
        {"NarrativeDataEntries", byKey(&DataManager::NarrativeDataMap, &NarrativeDataEntriesData::Entryid)},
        {"ConditionDataEntries", byKey(&DataManager::ConditionsDataMap, &ConditionDataEntriesData::Entryid)},
        {"GodVoiceDataEntries", byKey(&DataManager::GodVoiceDataMap, &GodVoiceDataEntriesData::Entryid)},
        {"PetAssets", grouped(&DataManager::PetAssetMap, &PetAssetsData::NARRATIVECHARACTERS)},
        {"NarrativeCharactersAssets",
         byKey(&DataManager::NarrativeCharacterAssetMap, &NarrativeCharactersAssetsData::NARRATIVECHARACTERS)},
    };
}

}  // namespace game
