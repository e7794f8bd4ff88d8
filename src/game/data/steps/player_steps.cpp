/*
 * Lists how the tables of levels, guidance, sounds and settings are indexed. Besides plain keyed
 * rows there are a whole list kept as it is, a table cut down to one number for each key, and
 * sounds split by area.
 */
#include "game/data/rows/audio_tables.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/general_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/narrative_tables.h"
#include "game/data/rows/popup_offer_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/rows/surgery_tuning_tables.h"
#include "game/data/steps/table_rules.h"
#include "game/data/types/audio_event_area_type.h"

namespace game {
namespace {

/// Splits the sounds by the part of the game where they play.
void CacheAudioData(DataManager& data, const Table& table) {
    // Sounds are indexed over all areas before they are split. One AUDIOEVENTSTYPE thus belongs to
    // one area: a second row for it is reported as a duplicate even when it names another area.
    DataManager::SoundEvents events;
    for (const auto& row : table.rows<AudioConfigurationEntriesData>())
        addFirst(events, row->AUDIOEVENTSTYPE, row, aRowOf(table));
    // Picks the sounds of one area. The result of add() needs no check, since the types come from
    // an index and cannot repeat.
    const auto ofArea = [&](AudioEventAreaType area) {
        DataManager::SoundEvents found;
        for (const auto& [type, row] : events)
            if (row->AUDIOEVENTAREATYPE == area) found.add(type, row);
        return found;
    };
    // The four members are replaced as a whole on each run. A row whose area is none of these four
    // ends up in no member, and no message tells of it.
    data.SfxForAllScenes = ofArea(AudioEventAreaType::COMMON);
    data.SfxForHospital = ofArea(AudioEventAreaType::HOSPITAL);
    data.SfxForSurgery = ofArea(AudioEventAreaType::SURGERY);
    data.SfxForNarrative = ofArea(AudioEventAreaType::NARRATIVE);
}

}  // namespace

std::vector<TableStep> playerSteps() {
    // FTUEDataEntries keeps all its rows in table order, with no key and no check for duplicates.
    // EfficiencyDataEntries keeps just Efficiencyvalue under its type, so a new column there would
    // not reach DataManager by this rule. Levels, ranks and difficulties are keyed by their own
    // number, not by a text id.
    return {
        {"FTUEDataEntries", everyRow(&DataManager::FTUEConfigurationData)},
        {"EfficiencyDataEntries",
         valueByKey(&DataManager::EfficiencyConfigurationData, &EfficiencyDataEntriesData::EFFICIENCYTYPES,
                    &EfficiencyDataEntriesData::Efficiencyvalue)},
        {"AudioConfigurationEntries", CacheAudioData},
        {"GeneralData", byKey(&DataManager::GeneralDataMap, &GeneralDataData::GENERALDATAENTRIESID)},
        {"HospitalLogoData", byKey(&DataManager::HospitalLogoDataMap, &HospitalLogoDataData::Logoid)},
        {"MissionsHighlightData", byKey(&DataManager::HighlightDataMap, &MissionsHighlightDataData::Missionid)},
        {"PlayerLevelEntries", byKey(&DataManager::PlayerLevelDataMap, &PlayerLevelEntriesData::Level)},
        {"PlayerRankEntries", byKey(&DataManager::PlayerRankDataMap, &PlayerRankEntriesData::Rankid)},
        {"TutorialData", byKey(&DataManager::TutorialDataMap, &TutorialDataData::TUTORIALID)},
        {"GodBoxData", byKey(&DataManager::GodboxDataMap, &GodBoxDataData::GODBOXID)},
        {"DifficultyData", byKey(&DataManager::DifficultyDataMap, &DifficultyDataData::Difficultylevel)},
        {"AchievementEntries", byKey(&DataManager::AchievementDataMap, &AchievementEntriesData::Achievementid)},
        {"RateUsEntries", byKey(&DataManager::RateUsConfigDataMap, &RateUsEntriesData::RATEUSCONFIGURATIONID)},
        {"ResourcesOffersDataEntries",
         byKey(&DataManager::ResourceOffersDataMap, &ResourcesOffersDataEntriesData::Offerid)},
    };
}

}  // namespace game
