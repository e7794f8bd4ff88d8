#include "game/data/data_manager.h"

#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "game/data/audio_tables.h"
#include "game/data/movie_episode_tables.h"
#include "game/data/room_logic_tables.h"
#include "game/data/skin_tables.h"
#include "game/data/staff_tables.h"
#include "game/data/table_steps.h"

#include <algorithm>
#include <array>
#include <map>

namespace game {
namespace {

const Registered<DataManager> registered;

/// The tables that come with the game, in the order in which they are asked for.
constexpr std::array tableNames{"DepartmentDataEntries",
                                "PatientGeneratorEntries",
                                "CashGeneratorEntries",
                                "CashLimiterEntries",
                                "EnergyRegeneratorEntries",
                                "ContentUnlockerEntries",
                                "ResearchDepartmentEntries",
                                "DepartmentAssetVariations",
                                "DepartmentPrerequisitesEntries",
                                "SeasonalDecorationsEntries",
                                "StaffDataEntries",
                                "StaffEnergyEntries",
                                "StaffTrainingConfigEntries",
                                "MissionDataEntries",
                                "SecondaryMissionDataEntries",
                                "SecondaryMissionConfigEntries",
                                "GrindMissionsDataEntries",
                                "NarrativeDataEntries",
                                "PetAssets",
                                "ConditionDataEntries",
                                "NarrativeCharactersAssets",
                                "GodVoiceDataEntries",
                                "PassiveMissionEntries",
                                "MissionSeasonsEntries",
                                "SurgeryMessageCommon",
                                "OperationsMainDataEntries",
                                "OperationsOpblocksDataEntries",
                                "OperationsForMissionDataEntries",
                                "OperationsGrindingDataEntries",
                                "QteDataEntries",
                                "QteElementsDataEntries",
                                "QteConfigEntries",
                                "AudioABConfiguration",
                                "AudioConfigurationEntries",
                                "PlayerLevelEntries",
                                "PlayerRankEntries",
                                "AchievementEntries",
                                "RateUsEntries",
                                "MissionsHighlightData",
                                "GodBoxData",
                                "DifficultyData",
                                "TutorialData",
                                "FTUEDataEntries",
                                "EfficiencyDataEntries",
                                "GeneralData",
                                "HospitalLogoData",
                                "MovieEpisodesDataEntries",
                                "MovieEpisodeSnippetsDataEntries",
                                "MovieEpisodesRewardsEntries",
                                "ResearchTopicDataEntries",
                                "ResearchNodesDataEntries",
                                "ResourcesOffersDataEntries",
                                "TreeLevelScaleDataEntries",
                                "GameBoostsDataEntries",
                                "DepartmentDescriptionEntries",
                                "EventScheduleDataEntries",
                                "EventNarrativeDataEntries",
                                "EventRewardsByTierDataEntries",
                                "EventDepartmentDataEntries",
                                "EventMissionDataEntries",
                                "EventConditionDataEntries",
                                "PatientsInfo",
                                "PatientsRandomConfig",
                                "PatientsNamesPool"};

/// The highest key of a table by number; 0 for an empty one.
template <class Row>
int highestKey(const RowIndex<int, Row>& rows) {
    int highest = 0;
    for (const auto& [key, row] : rows) highest = std::max(highest, key);
    return highest;
}

std::string languageOfVideos() { return "LANG-" + Localisation::get().currentLanguage(); }

}  // namespace

void DataManager::Init() { start(DataPostProcessingRoutine()); }

Routine DataManager::DataPostProcessingRoutine() {
    std::map<std::string, Table, std::less<>> tables;
    for (const char* name : tableNames) {
        try {
            tables.emplace(name, Table::fromContent(name));
        } catch (const ContentError& error) {
            log::error("{}", error.what());
        }
    }
    co_await endOfFrame();
    LoadDataConfigFromQORVIntoDataManager();
    for (const TableStep& step : tableSteps()) {
        if (const auto table = tables.find(step.table); table != tables.end())
            step.index(*this, table->second);
        else
            GameLog::LogError("Data Postprocess error for bundle: {}", step.table);
    }
    co_await endOfFrame();
    _isDataReady = true;
}

void DataManager::LoadDataConfigFromQORVIntoDataManager() {
    const Json gameData = makeGameData();
    for (const RemoteTableStep& step : remoteTableSteps()) {
        const auto group = gameData.find(step.group);
        if (group == gameData.end() || !group->contains(step.list)) continue;
        step.index(*this, Table(step.table, group->at(step.list)));
    }
}

const DataManager::TrainingLevels& DataManager::trainingLevels(StaffRank rank) const {
    switch (rank) {
        case StaffRank::GOLD: return StaffTrainingConfigGold;
        case StaffRank::SILVER: return StaffTrainingConfigSilver;
        case StaffRank::DIAMOND: return StaffTrainingConfigDiamond;
        default: return StaffTrainingConfigNone;
    }
}

int DataManager::getMaxLevelForRankAndTrainingStat(StaffRank staffRank, TrainingItemTypes trainingStat) const {
    return static_cast<int>(trainingLevels(staffRank).get(trainingStat).size());
}

int DataManager::getTotalPointsForMaxStaffTrainingStat(StaffRank staffRank, TrainingItemTypes trainingStat) const {
    int points = 0;
    for (const auto& level : trainingLevels(staffRank).get(trainingStat)) points += level->Pointsrequired;
    return points;
}

TrainingProgress DataManager::getCurrentTrainingStatLevelByStaffType(const StaffDataEntriesData& staffDataEntry,
                                                                     TrainingItemTypes trainingStat,
                                                                     float currentStatPoints) const {
    TrainingProgress progress{0, currentStatPoints, 0};
    const auto levels = trainingLevels(staffDataEntry.STAFFRANK).get(trainingStat);
    for (const auto& row : levels) {
        const auto cost = static_cast<float>(row->Pointsrequired);
        if (progress.pointsRemainingForNextLevel >= cost) {
            progress.pointsRemainingForNextLevel -= cost;
            ++progress.level;
        }
        if (const auto next = static_cast<std::size_t>(progress.level); next < levels.size())
            progress.pointsUntilNextLevel = static_cast<float>(levels[next]->Pointsrequired);
    }
    return progress;
}

float DataManager::getTrainingStatBoostForLevel(std::string_view StaffTypeID, TrainingItemTypes trainingStat,
                                                int level) const {
    const auto staff = StaffConfigurationDataMap.get(StaffTypeID);
    if (!staff || level < 1) return 0;
    const auto levels = trainingLevels(staff->STAFFRANK).get(trainingStat);
    const auto index = static_cast<std::size_t>(level) - 1;
    return index < levels.size() ? levels[index]->Boostgiven : 0;
}

PlayerRankAndLevel DataManager::GetMaxPlayerRankAndLevel() const {
    return {highestKey(PlayerLevelDataMap), highestKey(PlayerRankDataMap)};
}

std::string DataManager::GetVideofilenameFromMovieEpisodeId(std::string_view movieEpisodeID) const {
    const auto episode = MovieEpisodesDataMap.get(movieEpisodeID);
    return episode ? episode->Filenamebase + languageOfVideos() + episode->Filenameendsuffix + ".mp4" : "";
}

std::string DataManager::GetVideofilenameFromMovieEpisodeSnippetId(std::string_view movieEpisodeSnippetID) const {
    const auto snippet = MovieEpisodesSnippetsDataMap.get(movieEpisodeSnippetID);
    return snippet ? snippet->Filenamebase + languageOfVideos() + ".mp4" : "";
}

DepartmentPerksIds DataManager::GetPerkIDforDepartmentType(DepartmentType type) const {
    const auto found = std::ranges::find_if(PerkEntriesDataMap,
                                            [&](const auto& entry) { return entry.second->DEPARTMENTTYPE == type; });
    return found == PerkEntriesDataMap.end() ? DepartmentPerksIds::None : found->first;
}

RowPtr<SkinCompositionEntriesData> DataManager::GetSkinCompositeBySkinIdAndType(std::string_view skinId,
                                                                                SkinCompositeType compositeType) const {
    const auto parts = SkinCompositionBySkinIdDataMap.get(skinId);
    const auto found = std::ranges::find(parts, compositeType, &SkinCompositionEntriesData::SKINCOMPOSITETYPE);
    return found == parts.end() ? nullptr : *found;
}

}  // namespace game
