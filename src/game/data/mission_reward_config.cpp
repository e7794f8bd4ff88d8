/*
 * Finds the picture or template that stands for a reward. LoadAssetBundles starts the fetching of
 * bundled assets, and each one that arrives is kept in its entry. The static getters search a
 * group of the shared configuration for a type or an id and ask the entry found for its asset.
 * Until a bundled asset has arrived, they answer with the built-in one or with null.
 */
#include "game/data/mission_reward_config.h"

#include "engine/base/guarded.h"
#include "engine/scene/fields.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/coroutine_runner.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"

#include <ranges>

namespace game {
namespace {

/// What the last fitting entry looks like; none without one.
auto lookOfLast(const auto& group, const auto& fits) {
    // Searching from the back lets a later entry override an earlier one with the same key: of the
    // types A, B, A, the third entry answers for A. If that entry has no asset yet, the result is
    // null, even when the first has one.
    const auto entries = group | std::views::reverse;
    const auto entry = std::ranges::find_if(entries, fits);
    return entry == entries.end() ? nullptr : (*entry)->Asset();
}
auto lastOf(const auto& group, auto type) {
    return lookOfLast(group, [type](const auto& entry) { return entry->rewardType == type; });
}
auto lastOfId(const auto& group, std::string_view id) {
    return lookOfLast(group, [id](const auto& entry) { return entry->rewardId == id; });
}

bool hasId(const auto& group, std::string_view id) {
    return std::ranges::any_of(group, [id](const auto& entry) { return entry->rewardId == id; });
}

/// Without the file, nothing has a look.
const MissionRewardConfig& config() {
    // Static, because the function hands out a reference that must outlive the call.
    static const MissionRewardConfig empty;
    const auto data = DataManager::Instance();
    return data && data->MissionRewardSpriteConfig ? *data->MissionRewardSpriteConfig : empty;
}

}  // namespace

// ---- One of them ----

void MissionRewardAsset::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(assetName, assetBundleName, loadThroughABs));
}

template <class Key, class Kind>
void RewardIdentifier<Key, Kind>::describe(Fields& fields) {
    // The member loaded is left out, since it is filled at run time by load and isn't content.
    describeMembers(fields, MEMBERS(rewardType, rewardId, asset, assetSettings));
}

template <class Key, class Kind>
std::shared_ptr<const Kind> RewardIdentifier<Key, Kind>::Asset() const {
    // An asset out of a bundle goes before the built-in one. Without a built-in name, loaded is
    // returned even when it is null.
    if (loaded || asset.empty()) return loaded;
    std::shared_ptr<const Kind> own;
    // The cast gives null for an asset of another kind. The result isn't kept in the entry, so
    // each call looks the name up again until a bundled asset has arrived.
    guarded(asset, [&] { own = std::dynamic_pointer_cast<const Kind>(builtInAsset(asset)); });
    return own;
}

// Static and given the shared pointer, so that the callback can hold the entry and keep it alive
// until loading ends, even if the configuration has gone by then.
template <class Key, class Kind>
void RewardIdentifier<Key, Kind>::load(const std::shared_ptr<RewardIdentifier>& entry) {
    const MissionRewardAsset& settings = entry->assetSettings;
    if (!settings.loadThroughABs) return;
    CoroutineUtils::Start(AssetLoaderAsyncOperation::LoadAsset(
        settings.assetName, settings.assetBundleName, true, [entry](const std::shared_ptr<const engine::Asset>& found) {
            // A missing asset or one of the wrong kind leaves loaded as it was. The error is
            // logged only when there is no built-in asset to show instead.
            if (const auto fitting = std::dynamic_pointer_cast<const Kind>(found))
                entry->loaded = fitting;
            else if (!entry->Asset())
                GameLog::LogError("Invalid object type cast for image.");
        }));
}

// ---- All of them ----

void MissionRewardConfig::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_missionRewardPrefabsObjectsGroup, _missionRewardImageGroup,
                                    _missionEventRewardsBarObjects, _missionEventRewardsPrefabs,
                                    _missionRewardTrainingImageGroup, _missionRewardDonationImageGroup));
}

void MissionRewardConfig::LoadAssetBundles() const {
    const auto loadAll = [](const auto& group) {
        // The groups hold different instances of RewardIdentifier, so the type whose static load
        // is called is taken from the entry itself.
        for (const auto& entry : group) std::remove_cvref_t<decltype(*entry)>::load(entry);
    };
    loadAll(_missionRewardPrefabsObjectsGroup);
    loadAll(_missionRewardImageGroup);
    loadAll(_missionEventRewardsBarObjects);
    loadAll(_missionEventRewardsPrefabs);
    loadAll(_missionRewardTrainingImageGroup);
    loadAll(_missionRewardDonationImageGroup);
}

MissionRewardConfig::Sprite MissionRewardConfig::GetSpriteForRewardType(MissionRewardType type,
                                                                        std::string_view rewardText) {
    if (type == MissionRewardType::Max) return nullptr;
    // Every type but the training card has its picture directly under the type.
    if (type != MissionRewardType::TrainingCardEntry) return lastOf(config()._missionRewardImageGroup, type);
    // A training card takes two steps: rewardText finds the card's row, and the row's item type
    // picks the picture from the training group.
    if (const auto card = DataManager::Instance()->TrainingConfigData.get(rewardText))
        return GetSpriteForTrainingItemType(card->TRAININGITEMTYPES);
    GameLog::LogError("[MissionRewardSpriteConfig] GetSpriteForRewardType: could not find training config for {}",
                      rewardText);
    return nullptr;
}

MissionRewardConfig::Sprite MissionRewardConfig::GetSpriteForTrainingItemType(TrainingItemTypes type) {
    return lastOf(config()._missionRewardTrainingImageGroup, type);
}
MissionRewardConfig::Sprite MissionRewardConfig::GetSpriteForDonationType(DonationTypes type) {
    return lastOf(config()._missionRewardDonationImageGroup, type);
}

MissionRewardConfig::Prefab MissionRewardConfig::GetPrefabForRewardType(MissionRewardType type) {
    return lastOf(config()._missionRewardPrefabsObjectsGroup, type);
}
// Festival rewards are told apart by rewardId alone; their rewardType plays no part in the search.
MissionRewardConfig::Prefab MissionRewardConfig::GetPrefabForEventBarRewardId(std::string_view id) {
    return lastOfId(config()._missionEventRewardsBarObjects, id);
}
MissionRewardConfig::Prefab MissionRewardConfig::GetPrefabForEventRewardId(std::string_view id) {
    return lastOfId(config()._missionEventRewardsPrefabs, id);
}

// Any match will do here, so the order of the entries doesn't matter as it does in lookOfLast.
bool MissionRewardConfig::ExistsPrefabForRewardType(MissionRewardType type) {
    return std::ranges::any_of(config()._missionRewardPrefabsObjectsGroup,
                               [type](const auto& entry) { return entry->rewardType == type; });
}
bool MissionRewardConfig::ExistsPrefabForEventBarRewardId(std::string_view id) {
    return hasId(config()._missionEventRewardsBarObjects, id);
}
bool MissionRewardConfig::ExistsPrefabForEventRewardId(std::string_view id) {
    return hasId(config()._missionEventRewardsPrefabs, id);
}

}  // namespace game
