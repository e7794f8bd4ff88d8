/*
 * Loads the design tables in a coroutine, turns them into the indexes of DataManager and answers
 * questions from those indexes. Init starts the routine, which loads the table texts, indexes
 * them, then loads the assets that the rows name. The loads share a counter of running operations
 * and a map of loaded assets, and the routine waits for the counter to reach zero before it reads
 * the map. The questions at the end only look up or scan the indexes, so they need IsDataReady to
 * be true first.
 */
#include "game/data/data_manager.h"

#include "engine/assets/content.h"
#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "game/core/assets/asset_bundle_manager.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/conventions/constants.h"
#include "game/core/initialization.h"
#include "game/data/mission_reward_config.h"
#include "game/data/rows/audio_tables.h"
#include "game/data/rows/movie_episode_tables.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/data/rows/skin_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/data/table_steps.h"

#include <algorithm>
#include <map>

namespace game {
namespace {

const Registered<DataManager> registered;

/// Names the bundles of sounds; nothing keeps its rows.
constexpr const char* soundBanksTable = "AudioABConfiguration";

/// The highest key of a table by number; 0 for an empty one.
template <class Row>
int highestKey(const RowIndex<int, Row>& rows) {
    // Starting from 0 means that negative keys can't show in the result; the scan doesn't rely on
    // the order of the rows.
    int highest = 0;
    for (const auto& [key, row] : rows) highest = std::max(highest, key);
    return highest;
}

std::string languageOfVideos() { return "LANG-" + Localisation::get().currentLanguage(); }

}  // namespace

void DataManager::Init() { start(DataPostProcessingRoutine()); }

// The steps depend on each other: the assets of the second pass are known only from rows, so the
// tables must be loaded and indexed before it starts. Each pass waits for its own operations and
// then for bundle downloads, which may also have been started elsewhere.
Routine DataManager::DataPostProcessingRoutine() {
    const double startedAt = Clock::get().realTime();
    const auto secondsSince = [](double time) { return TimeSpan::fromSeconds(Clock::get().realTime() - time); };
    const auto bundles = AssetBundleManager::Instance();
    const auto noDownloadRuns = [bundles] { return !bundles->IsAnyDownloadRunning(); };

    for (const TableStep& step : tableSteps()) load({step.table, "basicconfiguration"}, true);
    load({soundBanksTable, "basicconfiguration"}, true);
    load({"MissionRewardSpriteConfig", "rewardconfiguration"}, true);
    co_await endOfFrame();
    bundles->DownloadingState = AbDownloadingState::StartConfiguration;
    // Every load above has already raised the counter by now, so this can't pass before their
    // callbacks have run.
    co_await until([this] { return _inProgressOperations == 0; });
    co_await until(noDownloadRuns);
    bundles->DownloadingState = AbDownloadingState::None;
    // Must run while _loadedObjects still holds the texts, as they are parsed from there.
    const std::vector<NamedAsset> assets = indexTables();
    co_await endOfFrame();

    for (const NamedAsset& asset : assets) load(asset, false);
    bundles->DownloadingState = AbDownloadingState::StartAllAssets;
    OnLoadStep.raise("Finished Download Step 1", secondsSince(startedAt));
    const double secondStepAt = Clock::get().realTime();
    co_await until([this] { return _inProgressOperations == 0; });
    co_await endOfFrame();
    co_await until(noDownloadRuns);
    bundles->DownloadingState = AbDownloadingState::Finish;
    OnLoadStep.raise("Finished Download Step 2", secondsSince(secondStepAt));
    GameLog::LogWarning("DataManager downloading and postProcess time elapsed: {}",
                        secondsSince(startedAt).totalSeconds());
    // The texts are no longer needed once indexed; this drops the manager's hold on them and on
    // the assets of the second pass.
    _loadedObjects.clear();
    // Set last, so whoever waits for it finds the indexes filled and the second pass finished.
    _isDataReady = true;
}

void DataManager::load(const NamedAsset& asset, bool loadInmediately) {
    // Counted before the start, so an operation that ends at once can't take the counter below
    // zero.
    ++_inProgressOperations;
    start(AssetLoaderAsyncOperation::LoadAsset(asset.name, asset.bundle, loadInmediately,
                                               [this, name = asset.name](const std::shared_ptr<const Asset>& loaded) {
                                                   // A name that is already in the map keeps its first
                                                   // asset. A null result is stored too, and loadedText
                                                   // later reports it like a missing one.
                                                   _loadedObjects.emplace(name, loaded);
                                                   // Lowered after the asset is stored, so a counter of
                                                   // zero means that the map is complete.
                                                   --_inProgressOperations;
                                               }));
}

// A table whose text is missing is skipped with an error in the log, and the others are still
// indexed.
std::vector<NamedAsset> DataManager::indexTables() {
    if (const std::string* looks = loadedText("MissionRewardSpriteConfig"))
        guarded("MissionRewardSpriteConfig", [&] {
            // The pointer is assigned only after parsing and conversion succeed; if either throws,
            // it stays as it was.
            MissionRewardSpriteConfig =
                std::make_shared<MissionRewardConfig>(valueFromJson<MissionRewardConfig>(parseCommentedJson(*looks)));
        });
    // Remote tables go in before the loaded ones, so their rows are already in place when the
    // steps below fill the indexes.
    LoadDataConfigFromQORVIntoDataManager();
    for (const TableStep& step : tableSteps())
        withTable(step.table, [&](const Table& table) { step.index(*this, table); });

    // Stays empty when its table can't be read, and the call below then works without sound rows.
    RowList<AudioABConfigurationData> soundBanks;
    withTable(soundBanksTable, [&](const Table& table) { soundBanks = table.rows<AudioABConfigurationData>(); });
    std::vector<NamedAsset> assets = assetsOfRows(*this, soundBanks);
    const auto isInBundle = [](const auto& offer) {
        return offer.second->Offerimagebundle != AssetLoaderAsyncOperation::NULL_AB_NAME;
    };
    // Takes just the first offer, in the order of the index, whose picture lies in a bundle; the
    // pictures of later offers aren't added.
    const auto offer = std::ranges::find_if(StoreOfferCurrencyIAPEntriesDataMap, isInBundle);
    if (offer != StoreOfferCurrencyIAPEntriesDataMap.end())
        assets.push_back({offer->second->Offerimagename, offer->second->Offerimagebundle});
    return assets;
}

// The answer points into the asset that _loadedObjects holds, so it is valid only until the map is
// cleared. The cast turns a null asset and one that isn't text into the same null answer.
const std::string* DataManager::loadedText(std::string_view name) const {
    const auto found = _loadedObjects.find(name);
    const auto asset = found == _loadedObjects.end() ? nullptr : dynamic_cast<const TextAsset*>(found->second.get());
    if (!asset) GameLog::LogError("Data Postprocess error for bundle: {}", name);
    return asset ? &asset->text : nullptr;
}

// The table is a temporary that ends with the call, so the callback must not keep a reference to
// it.
void DataManager::withTable(const std::string& name, const std::function<void(const Table&)>& use) const {
    if (const std::string* text = loadedText(name)) guarded("Tables", [&] { use(Table::fromText(name, *text)); });
}

void DataManager::LoadDataConfigFromQORVIntoDataManager() {
    const auto initialization = Initialization::Instance();
    const Json& gameData = initialization->TarvoConfig().GameData;
    // Anything but an object ends here with an error, which leaves the indexes to the loaded
    // tables alone.
    if (!gameData.is_object()) {
        GameLog::LogError("Unable to retrieve valid GameData from QORV [Using AbVersion: {}]. GameData is null",
                          initialization->AbVersion());
        return;
    }
    for (const RemoteTableStep& step : remoteTableSteps()) {
        const auto group = gameData.find(step.group);
        // A group or list that the configuration leaves out is passed over without a log entry.
        // The test for the end comes first because the iterator can't be followed there.
        if (group == gameData.end() || !group->contains(step.list)) continue;
        guarded(step.table, [&] { step.index(*this, Table(step.table, group->at(step.list))); });
    }
}

const DataManager::TrainingLevels& DataManager::trainingLevels(StaffRank rank) const {
    switch (rank) {
        case StaffRank::GOLD: return StaffTrainingConfigGold;
        case StaffRank::SILVER: return StaffTrainingConfigSilver;
        case StaffRank::DIAMOND: return StaffTrainingConfigDiamond;
        // Ranks without a case of their own share the table for no rank.
        default: return StaffTrainingConfigNone;
    }
}

int DataManager::getMaxLevelForRankAndTrainingStat(StaffRank staffRank, TrainingItemTypes trainingStat) const {
    // Each row is one level, so the count of rows is also the highest level.
    return static_cast<int>(trainingLevels(staffRank).get(trainingStat).size());
}

int DataManager::getTotalPointsForMaxStaffTrainingStat(StaffRank staffRank, TrainingItemTypes trainingStat) const {
    int points = 0;
    for (const auto& level : trainingLevels(staffRank).get(trainingStat)) points += level->Pointsrequired;
    return points;
}

// Spends the points on the levels in turn. With costs 10, 20 and 30, 35 points pay 10 and 20,
// which gives level 2, 5 points left and 30 for the next level. A stat without rows gives level 0
// with all points left.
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
        // The level is also the position of the next row, since level 1 is row 0. At the last
        // level there is no such row, so the field keeps the cost set before: 30 in the example.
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
    // Level 1 is row 0. The test above rules out level 0 and below, which would wrap to a huge
    // position here.
    const auto index = static_cast<std::size_t>(level) - 1;
    return index < levels.size() ? levels[index]->Boostgiven : 0;
}

PlayerRankAndLevel DataManager::GetMaxPlayerRankAndLevel() const {
    return {highestKey(PlayerLevelDataMap), highestKey(PlayerRankDataMap)};
}

std::string DataManager::GetVideofilenameFromMovieEpisodeId(std::string_view movieEpisodeID) const {
    const auto episode = MovieEpisodesDataMap.get(movieEpisodeID);
    // The parts join without separators: base "film", language "x" and suffix "_a" give
    // "filmLANG-x_a" and then the extension.
    return episode ? episode->Filenamebase + languageOfVideos() + episode->Filenameendsuffix +
                         Constants::c_videoFormatExtension
                   : "";
}

std::string DataManager::GetVideofilenameFromMovieEpisodeSnippetId(std::string_view movieEpisodeSnippetID) const {
    const auto snippet = MovieEpisodesSnippetsDataMap.get(movieEpisodeSnippetID);
    return snippet ? snippet->Filenamebase + languageOfVideos() + Constants::c_videoFormatExtension : "";
}

const GeneralDataData& DataManager::generalValue(GeneralDataEntriesId id) const {
    // Static, because the caller gets a reference that must outlive this call.
    static const GeneralDataData none;
    const auto row = GeneralDataMap.find(id);
    return row == GeneralDataMap.end() ? none : *row->second;
}

RowPtr<StoreOfferDepartmentsEntriesData> DataManager::offerOf(DepartmentType type) const {
    // The index is keyed by the offer's own text id, so a room's offer has to be searched for; the
    // first match wins.
    const auto found = std::ranges::find_if(StoreOfferDepartmentsEntriesDataMap,
                                            [&](const auto& entry) { return entry.second->DEPARTMENTTYPE == type; });
    return found == StoreOfferDepartmentsEntriesDataMap.end() ? nullptr : found->second;
}

DepartmentPerksIds DataManager::GetPerkIDforDepartmentType(DepartmentType type) const {
    const auto found = std::ranges::find_if(PerkEntriesDataMap,
                                            [&](const auto& entry) { return entry.second->DEPARTMENTTYPE == type; });
    // Here the key of the index is itself the answer, so the row is used only for the comparison.
    return found == PerkEntriesDataMap.end() ? DepartmentPerksIds::None : found->first;
}

NamedAsset DataManager::GetStoreOfferImagePathForDepartmentType(DepartmentType type) const {
    const auto offer = offerOf(type);
    return offer ? NamedAsset{offer->Iconname, offer->Iconbundle} : NamedAsset{};
}

RowPtr<SkinCompositionEntriesData> DataManager::GetSkinCompositeBySkinIdAndType(std::string_view skinId,
                                                                                SkinCompositeType compositeType) const {
    const auto parts = SkinCompositionBySkinIdDataMap.get(skinId);
    // The projection reads the type through each row pointer, so the list must not hold null rows.
    // The first part of that type is taken.
    const auto found = std::ranges::find(parts, compositeType, &SkinCompositionEntriesData::SKINCOMPOSITETYPE);
    return found == parts.end() ? nullptr : *found;
}

}  // namespace game
