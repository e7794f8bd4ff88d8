#include "game/data/table_steps.h"

#include "game/data/audio_tables.h"
#include "game/data/condition_tables.h"
#include "game/data/department_tables.h"
#include "game/data/disaster_tables.h"
#include "game/data/gacha_tables.h"
#include "game/data/general_tables.h"
#include "game/data/live_event_tables.h"
#include "game/data/mission_tables.h"
#include "game/data/movie_episode_tables.h"
#include "game/data/narrative_tables.h"
#include "game/data/operation_tables.h"
#include "game/data/patient_tables.h"
#include "game/data/popup_offer_tables.h"
#include "game/data/research_tables.h"
#include "game/data/room_logic_tables.h"
#include "game/data/side_mission_tables.h"
#include "game/data/skin_tables.h"
#include "game/data/staff_tables.h"
#include "game/data/store_offer_tables.h"
#include "game/data/surgery_tuning_tables.h"
#include "game/data/types/audio_event_area_type.h"

#include <algorithm>
#include <set>

namespace game {
namespace {

using IndexRule = std::function<void(DataManager&, const Table&)>;

std::string keyText(const std::string& key) { return key; }
std::string keyText(int key) { return std::to_string(key); }
template <NamedEnum E>
std::string keyText(E key) {
    return enumName(key);
}

std::string aRowOf(const Table& table) { return "a row of " + table.name(); }

template <class Key, class Value>
void addFirst(Index<Key, Value>& index, const Key& key, Value value, std::string_view what) {
    if (!index.add(key, std::move(value)))
        GameLog::LogError("[DataManager] DataPostProcessingRoutine: trying to add {} with a duplicated key = {}", what,
                          keyText(key));
}

template <class Key, class Row, class KeyOwner>
    requires std::derived_from<Row, KeyOwner>
IndexRule byKey(RowIndex<Key, Row> DataManager::* index, Key KeyOwner::* key, std::string_view what = "") {
    return [=](DataManager& data, const Table& table) {
        const std::string name = what.empty() ? aRowOf(table) : std::string(what);
        for (const auto& row : table.rows<Row>()) addFirst(data.*index, (*row).*key, row, name);
    };
}

/// A row without a key is left out.
template <class Row>
void addFilled(RowIndex<std::string, Row>& index, const std::string& key, const RowPtr<Row>& row,
               std::string_view what) {
    if (key.empty())
        GameLog::LogError("[DataManager] DataPostProcessingRoutine: trying to add {} with a null entryId.", what);
    else
        addFirst(index, key, row, what);
}

template <class Row, class KeyOwner>
    requires std::derived_from<Row, KeyOwner>
IndexRule byFilledKey(RowIndex<std::string, Row> DataManager::* index, std::string KeyOwner::* key,
                      std::string_view what) {
    return [=](DataManager& data, const Table& table) {
        for (const auto& row : table.rows<Row>()) addFilled(data.*index, (*row).*key, row, what);
    };
}

template <class Key, class Row, class Value>
IndexRule valueByKey(Index<Key, Value> DataManager::* index, Key Row::* key, Value Row::* value) {
    return [=](DataManager& data, const Table& table) {
        for (const auto& row : table.rows<Row>()) addFirst(data.*index, (*row).*key, (*row).*value, aRowOf(table));
    };
}

template <class Row>
IndexRule everyRow(RowList<Row> DataManager::* list) {
    return [=](DataManager& data, const Table& table) { data.*list = table.rows<Row>(); };
}

template <class Key, class Row>
IndexRule grouped(Index<Key, RowList<Row>> DataManager::* index, Key Row::* key) {
    return [=](DataManager& data, const Table& table) {
        for (const auto& row : table.rows<Row>()) (data.*index).findOrAdd((*row).*key).push_back(row);
    };
}

template <class Row, class KeyOwner>
    requires std::derived_from<Row, KeyOwner>
IndexRule byEventAndKey(DataManager::ByEvent<RowPtr<Row>> DataManager::* index, std::string KeyOwner::* key) {
    return [=](DataManager& data, const Table& table) {
        for (const auto& row : table.rows<Row>())
            addFirst((data.*index).findOrAdd(row->Eventid), (*row).*key, row, aRowOf(table));
    };
}

void addEventDepartments(DataManager& data, const Table& table) {
    for (const auto& row : table.rows<EventDepartmentDataEntriesData>())
        data.EventDepartmentsDataMap.findOrAdd(row->Eventid).findOrAdd(row->Id).push_back(row);
}

/// The story of an event is told like the main story, and may tell a scene of it in another way.
void addEventNarratives(DataManager& data, const Table& table) {
    for (const auto& row : table.rows<EventNarrativeDataEntriesData>()) {
        const auto narrative = std::make_shared<NarrativeDataEntriesData>();
        static_cast<NarrativeRow&>(*narrative) = *row;
        data.NarrativeDataMap.set(row->Entryid, narrative);
    }
}

void addGrindMissions(DataManager& data, const Table& table) {
    data.GrindMissionData = table.rows<GrindMissionsDataEntriesData>();
    for (const auto& row : data.GrindMissionData)
        addFilled(data.GrindMissionDataMap, row->Entryid, row, "a daily grind mission");
}

void addNames(DataManager& data, const Table& table) {
    std::vector<std::string> cats, dogs, owners;
    const auto addTo = [](std::vector<std::string>& names, const std::string& name) {
        if (!name.empty() && !isSameName(name, "NONE")) names.push_back(name);
    };
    for (const auto& row : table.rows<PatientsNamesPoolData>()) {
        addTo(cats, row->Catnames);
        addTo(dogs, row->Dognames);
        addTo(owners, row->Ownernames);
    }
    data.PatientsNamesPoolDataMap.set(PatientsRandomNameType::CatNames, std::move(cats));
    data.PatientsNamesPoolDataMap.set(PatientsRandomNameType::DogNames, std::move(dogs));
    data.PatientsNamesPoolDataMap.set(PatientsRandomNameType::OwnerNames, std::move(owners));
}

void addInAppOffers(DataManager& data, const Table& table) {
    for (const auto& row : table.rows<StoreOfferCurrencyIAPEntriesData>()) {
        if (auto contents = data.packageContents ? data.packageContents(row->Iapid) : std::nullopt)
            addFirst(data.StoreOfferCurrencyQORVEntriesDataMap, row->Iapid, *std::move(contents), aRowOf(table));
        addFirst(data.StoreOfferCurrencyIAPEntriesDataMap, row->Offerid, row, aRowOf(table));
        addFirst(data.StoreOfferCurrencyByIapIdDataMap, row->Iapid, row->Offerid, aRowOf(table));
    }
}

/// Splits the sounds by the part of the game where they play.
void CacheAudioData(DataManager& data, const Table& table) {
    DataManager::SoundEvents events;
    for (const auto& row : table.rows<AudioConfigurationEntriesData>())
        addFirst(events, row->AUDIOEVENTSTYPE, row, aRowOf(table));
    const auto ofArea = [&](AudioEventAreaType area) {
        DataManager::SoundEvents found;
        for (const auto& [type, row] : events)
            if (row->AUDIOEVENTAREATYPE == area) found.add(type, row);
        return found;
    };
    data.SfxForAllScenes = ofArea(AudioEventAreaType::COMMON);
    data.SfxForHospital = ofArea(AudioEventAreaType::HOSPITAL);
    data.SfxForSurgery = ofArea(AudioEventAreaType::SURGERY);
    data.SfxForNarrative = ofArea(AudioEventAreaType::NARRATIVE);
}

/// Lists the levels of training by rank and stat.
void cacheTrainingData(DataManager& data, const Table& table) {
    RowIndex<std::string, StaffTrainingConfigEntriesData> levels;
    for (const auto& row : table.rows<StaffTrainingConfigEntriesData>())
        addFirst(levels, row->Stafftrainingconfigid, row, aRowOf(table));
    const auto ofRank = [&](StaffRank rank) {
        DataManager::TrainingLevels found;
        for (const auto stat : {TrainingItemTypes::Skill, TrainingItemTypes::Dedication, TrainingItemTypes::Empathy}) {
            auto& list = found.findOrAdd(stat);
            for (const auto& [id, row] : levels)
                if (row->STAFFRANK == rank && row->TRAININGITEMTYPES == stat) list.push_back(row);
        }
        return found;
    };
    data.StaffTrainingConfigNone = ofRank(StaffRank::NONE);
    data.StaffTrainingConfigSilver = ofRank(StaffRank::SILVER);
    data.StaffTrainingConfigGold = ofRank(StaffRank::GOLD);
    data.StaffTrainingConfigDiamond = ofRank(StaffRank::DIAMOND);
}

}  // namespace

const std::vector<TableStep>& tableSteps() {
    static const std::vector<TableStep> steps{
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
        {"MovieEpisodesDataEntries",
         byKey(&DataManager::MovieEpisodesDataMap, &MovieEpisodesDataEntriesData::Movieepisodeid)},
        {"MovieEpisodeSnippetsDataEntries", byKey(&DataManager::MovieEpisodesSnippetsDataMap,
                                                  &MovieEpisodeSnippetsDataEntriesData::Movieepisodesnippetid)},
        {"MovieEpisodesRewardsEntries",
         byKey(&DataManager::MovieEpisodesRewardsDataMap, &MovieEpisodesRewardsEntriesData::Rewardinstanceid)},
        {"DepartmentDataEntries", byKey(&DataManager::RoomsTypeDataMap, &DepartmentDataEntriesData::DEPARTMENTTYPE)},
        {"PetAssets", grouped(&DataManager::PetAssetMap, &PetAssetsData::NARRATIVECHARACTERS)},
        {"NarrativeCharactersAssets",
         byKey(&DataManager::NarrativeCharacterAssetMap, &NarrativeCharactersAssetsData::NARRATIVECHARACTERS)},
        {"ResearchTopicDataEntries", byKey(&DataManager::ResearchTopicDataMap, &ResearchTopicDataEntriesData::Entryid)},
        {"ResearchNodesDataEntries", byKey(&DataManager::ResearchNodesDataMap, &ResearchNodesDataEntriesData::Entryid)},
        {"TreeLevelScaleDataEntries",
         byKey(&DataManager::TreeLevelScaleDataMap, &TreeLevelScaleDataEntriesData::Treelevel)},
        {"GameBoostsDataEntries", byKey(&DataManager::BoostsDataMap, &GameBoostsDataEntriesData::Entryid)},
        {"DepartmentDescriptionEntries",
         byKey(&DataManager::DepartmentDescriptionsDataMap, &DepartmentDescriptionEntriesData::DEPARTMENTTYPE)},
        {"ResourcesOffersDataEntries",
         byKey(&DataManager::ResourceOffersDataMap, &ResourcesOffersDataEntriesData::Offerid)},
        {"EventScheduleDataEntries", byKey(&DataManager::EventScheduleDataMap, &EventScheduleDataEntriesData::Id)},
        {"EventNarrativeDataEntries", addEventNarratives},
        {"EventRewardsByTierDataEntries",
         byEventAndKey(&DataManager::EventRewardsByTierDataMap, &EventRewardsByTierDataEntriesData::Id)},
        {"EventDepartmentDataEntries", addEventDepartments},
        {"EventMissionDataEntries",
         byEventAndKey(&DataManager::EventMissionDataMap, &EventMissionDataEntriesData::Entryid)},
        {"EventConditionDataEntries",
         byKey(&DataManager::EventMissionConditionDataMap, &EventConditionDataEntriesData::Entryid)},
        {"PatientsInfo", byKey(&DataManager::PatientsInfoDataMap, &PatientsInfoData::Entryid)},
        {"PatientsRandomConfig",
         byKey(&DataManager::PatientsRandomConfigDataMap, &PatientsRandomConfigData::PATIENTSCONFIGID)},
        {"PatientsNamesPool", addNames},
    };
    return steps;
}

const std::vector<RemoteTableStep>& remoteTableSteps() {
    static const std::vector<RemoteTableStep> steps{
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
        {{"StoreOfferDepartmentsEntries",
          byKey(&DataManager::StoreOfferDepartmentsEntriesDataMap, &StoreOfferDepartmentsEntriesData::Offerid)},
         "storeOffersData",
         "departmentEntriesData"},
        {{"StoreOfferConsumableEntries",
          byKey(&DataManager::StoreOfferConsumableEntriesDataMap, &StoreOfferConsumableEntriesData::Offerid)},
         "storeOffersData",
         "consumableEntriesData"},
        {{"StoreOfferCurrencyEntries",
          byKey(&DataManager::StoreOfferCurrencyEntriesDataMap, &StoreOfferCurrencyEntriesData::Offerid)},
         "storeOffersData",
         "currencyEntriesData"},
        {{"StoreOfferCurrencyIAPEntries", addInAppOffers}, "storeOffersData", "iapEntriesData"},
        {{"StoreOfferStickerEntries",
          byKey(&DataManager::StoreOfferStickerEntriesDataMap, &StoreOfferStickerEntriesData::Storeofferstickerid)},
         "storeOffersData",
         "stickerEntriesData"},
        {{"PopupOfferEntries", everyRow(&DataManager::PopupOfferEntriesDataList)},
         "popupOffersData",
         "popUpOfferEntriesData"},
        {{"PopupOfferConsumableEntries",
          byKey(&DataManager::PopupOfferConsumableEntriesDataMap, &PopupOfferConsumableEntriesData::Offerid)},
         "popupOffersData",
         "consumableEntriesData"},
        {{"PopupOfferStaffEntries",
          byKey(&DataManager::PopupOfferStaffEntriesDataMap, &PopupOfferStaffEntriesData::Offerid)},
         "popupOffersData",
         "staffEntriesData"},
        {{"GachaBoxes", byKey(&DataManager::GachaBoxesData, &GachaBoxesData::Gachaboxid)},
         "gachaAndRewardsData",
         "gachaBoxesEntriesData"},
        {{"RewardInstances", byKey(&DataManager::RewardInstancesData, &RewardInstancesData::Rewardid)},
         "gachaAndRewardsData",
         "rewardInstancesEntriesData"},
        {{"TrainingCardEntries", byKey(&DataManager::TrainingConfigData, &TrainingCardEntriesData::Trainingcardid)},
         "gachaAndRewardsData",
         "trainingCardsEntriesData"},
        {{"GachaTooltip", byKey(&DataManager::GachaTooltipData, &GachaTooltipData::QORVid)},
         "gachaAndRewardsData",
         "gachaTooltipData"},
        {{"GachaItemCollection",
          byKey(&DataManager::GachaItemCollectionData, &GachaItemCollectionData::Gachaitemcollectionid)},
         "gachaAndRewardsData",
         "gachaItemCollectionEntriesData"},
        {{"FriendInviteRewardsEntries",
          byKey(&DataManager::FriendInviteRewardsDataMap, &FriendInviteRewardsEntriesData::Friendinviterewardsid)},
         "gachaAndRewardsData",
         "friendInviteRewardsEntriesData"},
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
    return steps;
}

Json makeGameData() {
    Json data;
    for (const RemoteTableStep& step : remoteTableSteps())
        data[step.group][step.list] = Table::fromContent(step.table).json();
    return data;
}

std::vector<NamedAsset> assetsOfRows(const DataManager& data, const RowList<AudioABConfigurationData>& soundBanks) {
    std::vector<NamedAsset> assets;
    std::set<std::string> known;
    const auto isInBundle = [](const std::string& bundle) { return bundle != "None"; };

    for (const auto& [type, row] : data.RoomsTypeDataMap)
        if (row->Onconstructionassetname != "missingAsset" && known.insert(row->Onconstructionassetname).second)
            assets.push_back({row->Onconstructionassetname, "None"});
    if (!data.StaffConfigurationDataMap.empty()) {
        const auto& first = *data.StaffConfigurationDataMap.begin()->second;
        assets.push_back({first.Staffcollectioniconname, first.Staffcollectioniconabpackage});
    }
    for (const auto& [type, row] : data.RoomsTypeDataMap)
        if (isInBundle(row->Assetbundlename)) assets.push_back({row->Assetname, row->Assetbundlename});

    // One asset brings its whole bundle.
    std::vector<NamedAsset> surgeryBundles;
    known.clear();
    for (const auto& [id, row] : data.OperationsOpblocksDataMap)
        if (isInBundle(row->Assetbundlename) && known.insert(row->Assetbundlename).second)
            surgeryBundles.push_back({row->Assetname, row->Assetbundlename});
    GameLog::LogWarning("Amount of OpBlocks' AB to download: {}", surgeryBundles.size());
    assets.insert(assets.end(), surgeryBundles.begin(), surgeryBundles.end());

    for (const auto& row : soundBanks)
        if (isInBundle(row->Assetbundlename)) assets.push_back({row->Audioassetentry, row->Assetbundlename});
    return assets;
}

}  // namespace game
