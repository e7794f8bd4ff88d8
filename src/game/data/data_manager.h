#pragma once

#include "engine/assets/asset.h"
#include "engine/base/date_time.h"
#include "game/core/assets/named_asset.h"
#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/data/player_rank_and_level.h"
#include "game/data/rows/general_tables.h"
#include "game/data/types/audio_events_type.h"
#include "game/data/types/department_perks_ids.h"
#include "game/data/types/department_type.h"
#include "game/data/types/disaster_general_data_entries_id.h"
#include "game/data/types/efficiency_types.h"
#include "game/data/types/guidance_types.h"
#include "game/data/types/narrative_types.h"
#include "game/data/types/patient_types.h"
#include "game/data/types/rate_us_configuration_id.h"
#include "game/data/types/skin_types.h"
#include "game/data/types/staff_rank.h"
#include "game/data/types/training_item_types.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// How a stat of a staff member stands after its training.
struct TrainingProgress {
    int level = 0;
    /// Points beyond the last level that they paid for.
    float pointsRemainingForNextLevel = 0;
    /// What the next level costs.
    float pointsUntilNextLevel = 0;
};

/// The game's design tables, read once at the start and never changed.
///
/// To read a row, include the header of its table and ask by key; an unknown key gives no row:
/// `if (const auto row = DataManager::Instance()->RoomsTypeDataMap.get(DepartmentType::WARD)) use(row->Buildingdelay);`
///
/// A table is one file, content/tables/NAME.json (its form: table.h), edited without compiling. To add a table:
/// 1. its row class, NAMEData, in the header of its area in rows/, its columns in the .cpp (TABLE_COLUMNS);
/// 2. its index here, and the line in steps/ that fills it;
/// 3. its file with the rows, and what its columns refer to in tests/game/data/tables_test.cpp.
class DataManager : public Singleton<DataManager> {
public:
    /// Starts to read the tables.
    void Init();
    /// A step of the loading is done, and how long it took.
    Event<std::string_view, TimeSpan> OnLoadStep;
    /// No table may be read until this is true.
    bool IsDataReady() const { return _isDataReady; }

    /// The pictures of rewards; none when they couldn't be loaded.
    std::shared_ptr<class MissionRewardConfig> MissionRewardSpriteConfig;

    // General values
    RowIndex<GeneralDataEntriesId, struct GeneralDataData> GeneralDataMap;

    // Rooms (departments)
    RowIndex<std::string, struct DepartmentAssetVariationsData> DepartmentAssetVariationsMap;
    RowIndex<std::string, struct DepartmentPrerequisitesEntriesData> DepartmentPrerequisitesDataMap;
    RowIndex<std::string, struct HospitalLogoDataData> HospitalLogoDataMap;
    RowIndex<DepartmentType, struct DepartmentDataEntriesData> RoomsTypeDataMap;
    RowIndex<DepartmentType, struct DepartmentDescriptionEntriesData> DepartmentDescriptionsDataMap;

    // What rooms do
    RowIndex<std::string, struct PatientGeneratorEntriesData> PatientGeneratorDataMap;
    RowIndex<std::string, struct CashGeneratorEntriesData> CashGeneratorDataMap;
    RowIndex<std::string, struct CashLimiterEntriesData> CashLimiterDataMap;
    RowIndex<std::string, struct EnergyRegeneratorEntriesData> EnergyRegeneratorDataMap;
    RowIndex<std::string, struct ContentUnlockerEntriesData> ContentUnlockerDataMap;
    RowIndex<std::string, struct ResearchDepartmentEntriesData> ResearchDepartmentDataMap;
    RowIndex<DepartmentPerksIds, struct PerkEntriesData> PerkEntriesDataMap;

    // Patients
    Index<PatientsRandomNameType, std::vector<std::string>> PatientsNamesPoolDataMap;
    Index<NarrativeCharacters, RowList<struct PetAssetsData>> PetAssetMap;
    RowIndex<std::string, struct PatientsInfoData> PatientsInfoDataMap;
    RowIndex<PatientsConfigId, struct PatientsRandomConfigData> PatientsRandomConfigDataMap;

    // Staff and the player's levels
    /// The levels of training by stat; the n-th row is level n.
    using TrainingLevels = Index<TrainingItemTypes, RowList<struct StaffTrainingConfigEntriesData>>;
    TrainingLevels StaffTrainingConfigNone, StaffTrainingConfigSilver, StaffTrainingConfigGold,
        StaffTrainingConfigDiamond;
    RowIndex<std::string, struct StaffDataEntriesData> StaffConfigurationDataMap;
    RowIndex<std::string, struct StaffEnergyEntriesData> StaffEnergyManagerConfigDataMap;
    RowIndex<int, struct PlayerLevelEntriesData> PlayerLevelDataMap;
    RowIndex<int, struct PlayerRankEntriesData> PlayerRankDataMap;
    RowIndex<std::string, struct TrainingCardEntriesData> TrainingConfigData;

    // The store
    RowIndex<std::string, struct StoreOfferDepartmentsEntriesData> StoreOfferDepartmentsEntriesDataMap;
    RowIndex<std::string, struct StoreOfferConsumableEntriesData> StoreOfferConsumableEntriesDataMap;
    RowIndex<std::string, struct StoreOfferCurrencyEntriesData> StoreOfferCurrencyEntriesDataMap;
    RowIndex<std::string, struct StoreOfferCurrencyIAPEntriesData> StoreOfferCurrencyIAPEntriesDataMap;
    /// The offer of each product of the app's store.
    Index<std::string, std::string> StoreOfferCurrencyByIapIdDataMap;
    /// What each product gives.
    using PackageContents = std::map<std::string, RowList<struct PackageItemData>>;
    /// Asks the publisher, once; set before the tables are read.
    std::function<PackageContents()> packageContents = [] { return PackageContents(); };
    /// Of these products; only those that the publisher knows.
    Index<std::string, RowList<struct PackageItemData>> StoreOfferCurrencyQORVEntriesDataMap;
    RowIndex<std::string, struct StoreOfferStickerEntriesData> StoreOfferStickerEntriesDataMap;

    // Offers that pop up
    RowIndex<std::string, struct ResourcesOffersDataEntriesData> ResourceOffersDataMap;
    RowList<struct PopupOfferEntriesData> PopupOfferEntriesDataList;
    RowIndex<std::string, struct PopupOfferConsumableEntriesData> PopupOfferConsumableEntriesDataMap;
    RowIndex<std::string, struct PopupOfferStaffEntriesData> PopupOfferStaffEntriesDataMap;

    // Boxes of prizes (`Gacha`) and rewards
    RowIndex<std::string, struct GachaBoxesData> GachaBoxesData;
    RowIndex<std::string, struct RewardInstancesData> RewardInstancesData;
    RowIndex<std::string, struct GachaTooltipData> GachaTooltipData;
    RowIndex<std::string, struct GachaItemCollectionData> GachaItemCollectionData;
    RowIndex<std::string, struct FriendInviteRewardsEntriesData> FriendInviteRewardsDataMap;

    // Looks (skins) and decorations
    RowIndex<std::string, struct SeasonalDecorationsEntriesData> SeasonalDecorationsDataMap;
    RowIndex<std::string, struct SkinDataEntriesData> SkinDataDataMap;
    Index<std::string, RowList<struct SkinCompositionEntriesData>> SkinCompositionBySkinIdDataMap;
    RowIndex<std::string, struct SkinDepartmentEntriesData> SkinDepartmentDataMap;

    // Boosts, achievements and conditions
    RowIndex<std::string, struct ConditionDataEntriesData> ConditionsDataMap;
    RowIndex<std::string, struct AchievementEntriesData> AchievementDataMap;
    RowIndex<RateUsConfigurationId, struct RateUsEntriesData> RateUsConfigDataMap;
    RowIndex<std::string, struct GameBoostsDataEntriesData> BoostsDataMap;

    // The main story
    RowIndex<std::string, struct MissionDataEntriesData> MissionDataMap;
    RowIndex<std::string, struct MissionSeasonsEntriesData> MissionSeasonsDataMap;
    RowIndex<std::string, struct MissionsHighlightDataData> HighlightDataMap;

    // Tasks (`Secondary`), daily operations (`Grind`) and care missions (`Passive`)
    RowIndex<std::string, struct SecondaryMissionDataEntriesData> SecondaryMissionDataMap;
    RowList<struct SecondaryMissionConfigEntriesData> SecondaryMissionConfig;
    RowIndex<std::string, struct GrindMissionsDataEntriesData> GrindMissionDataMap;
    /// Every row, also those whose key is missing or taken.
    RowList<struct GrindMissionsDataEntriesData> GrindMissionData;
    RowIndex<std::string, struct PassiveMissionEntriesData> PassiveMissionDataMap;

    // Festivals (live events): most by festival, then by id
    template <class Value>
    using ByEvent = Index<std::string, Index<std::string, Value>>;
    ByEvent<RowPtr<struct EventRewardsByTierDataEntriesData>> EventRewardsByTierDataMap;
    ByEvent<RowList<struct EventDepartmentDataEntriesData>> EventDepartmentsDataMap;
    ByEvent<RowPtr<struct EventMissionDataEntriesData>> EventMissionDataMap;
    RowIndex<std::string, struct EventScheduleDataEntriesData> EventScheduleDataMap;
    RowIndex<std::string, struct EventConditionDataEntriesData> EventMissionConditionDataMap;

    // Town rescues (disasters)
    RowIndex<std::string, struct DisasterDataEntriesData> DisasterConfigDataMap;
    RowIndex<std::string, struct DisasterMissionDataEntriesData> DisasterMissionDataMap;
    RowIndex<std::string, struct DisasterNarrativeDataEntriesData> DisasterNarrativeDataMap;
    RowIndex<DisasterGeneralDataEntriesId, struct GeneralDisasterDataEntriesData> GeneralDisasterConfigDataMap;

    // Operations
    RowIndex<std::string, struct OperationsMainDataEntriesData> OperationsMainDataMap;
    RowIndex<std::string, struct OperationsOpblocksDataEntriesData> OperationsOpblocksDataMap;
    RowIndex<std::string, struct OperationsForMissionDataEntriesData> OperationsForMissionsDataMap;
    RowIndex<std::string, struct OperationsGrindingDataEntriesData> OperationsGrindingDataMap;

    // Messages, complications (`Qte`), tools and difficulties of operations
    RowIndex<std::string, struct SurgeryMessageCommonData> SurgeryMessageCommonDataMap;
    RowIndex<std::string, struct QteDataEntriesData> QteDataMap;
    RowIndex<std::string, struct QteElementsDataEntriesData> QteElementsDataMap;
    Index<std::string, float> QteConfigMap;
    Index<EfficiencyTypes, float> EfficiencyConfigurationData;
    RowIndex<int, struct DifficultyDataData> DifficultyDataMap;

    // Research
    RowIndex<std::string, struct ResearchTopicDataEntriesData> ResearchTopicDataMap;
    RowIndex<std::string, struct ResearchNodesDataEntriesData> ResearchNodesDataMap;
    RowIndex<int, struct TreeLevelScaleDataEntriesData> TreeLevelScaleDataMap;

    // Story and guidance
    RowIndex<std::string, struct NarrativeDataEntriesData> NarrativeDataMap;
    RowIndex<std::string, struct GodVoiceDataEntriesData> GodVoiceDataMap;
    RowList<struct FTUEDataEntriesData> FTUEConfigurationData;
    RowIndex<TutorialId, struct TutorialDataData> TutorialDataMap;
    RowIndex<GodBoxID, struct GodBoxDataData> GodboxDataMap;
    RowIndex<NarrativeCharacters, struct NarrativeCharactersAssetsData> NarrativeCharacterAssetMap;

    // Dr Quill's films (`MovieEpisode`), and the short ones that end missions (`Snippet`)
    RowIndex<std::string, struct MovieEpisodesDataEntriesData> MovieEpisodesDataMap;
    RowIndex<std::string, struct MovieEpisodeSnippetsDataEntriesData> MovieEpisodesSnippetsDataMap;
    RowIndex<std::string, struct MovieEpisodesRewardsEntriesData> MovieEpisodesRewardsDataMap;

    // Sounds, by the part of the game where they play
    using SoundEvents = RowIndex<AudioEventsType, struct AudioConfigurationEntriesData>;
    SoundEvents SfxForAllScenes, SfxForHospital, SfxForSurgery, SfxForNarrative;

    // Questions to the tables
    /// Nothing, zero and an empty text for a value that the table lacks.
    const GeneralDataData& generalValue(GeneralDataEntriesId id) const;
    /// The store's offer of a room; none for one that isn't sold.
    RowPtr<StoreOfferDepartmentsEntriesData> offerOf(DepartmentType type) const;
    int getMaxLevelForRankAndTrainingStat(StaffRank staffRank, TrainingItemTypes trainingStat) const;
    /// The points that bring a stat to its last level.
    int getTotalPointsForMaxStaffTrainingStat(StaffRank staffRank, TrainingItemTypes trainingStat) const;
    TrainingProgress getCurrentTrainingStatLevelByStaffType(const StaffDataEntriesData& staffDataEntry,
                                                            TrainingItemTypes trainingStat,
                                                            float currentStatPoints) const;
    /// What a level adds to the stat; 0 for level 0 and for unknown staff.
    float getTrainingStatBoostForLevel(std::string_view StaffTypeID, TrainingItemTypes trainingStat, int level) const;
    PlayerRankAndLevel GetMaxPlayerRankAndLevel() const;
    /// The file of a film in the player's language; empty for an unknown one.
    std::string GetVideofilenameFromMovieEpisodeId(std::string_view movieEpisodeID) const;
    std::string GetVideofilenameFromMovieEpisodeSnippetId(std::string_view movieEpisodeSnippetID) const;
    DepartmentPerksIds GetPerkIDforDepartmentType(DepartmentType type) const;
    /// Empty for a room that the store doesn't sell.
    NamedAsset GetStoreOfferImagePathForDepartmentType(DepartmentType type) const;
    /// None when the look has no such part.
    RowPtr<SkinCompositionEntriesData> GetSkinCompositeBySkinIdAndType(std::string_view skinId,
                                                                       SkinCompositeType compositeType) const;

private:
    Routine DataPostProcessingRoutine();
    void load(const NamedAsset& asset, bool loadInmediately);
    /// Fills the indexes, and answers the assets that rows name and that the game needs from the start.
    std::vector<NamedAsset> indexTables();
    /// None, with an error in the log, when there is no such text among what was loaded.
    const std::string* loadedText(std::string_view name) const;
    void withTable(const std::string& name, const std::function<void(const class Table&)>& use) const;
    /// Takes over the tables that come with the remote configuration.
    void LoadDataConfigFromQORVIntoDataManager();
    const TrainingLevels& trainingLevels(StaffRank rank) const;

    bool _isDataReady = false;
    int _inProgressOperations = 0;
    /// The loaded assets by name, kept while the tables are being read.
    std::map<std::string, std::shared_ptr<const Asset>, std::less<>> _loadedObjects;
};

}  // namespace game
