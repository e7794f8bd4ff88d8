#pragma once

#include "engine/assets/asset.h"
#include "game/core/game.h"
#include "game/data/types/donation_types.h"
#include "game/data/types/mission_reward_type.h"
#include "game/data/types/training_item_types.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// Where a reward's picture or template lies when it doesn't come with the game.
struct MissionRewardAsset {
    std::string assetName, assetBundleName;
    bool loadThroughABs = false;

    void describe(Fields& fields);
};

/// What stands for a reward: a picture or a template, which comes with the game or lies in a bundle.
template <class Key, class Kind>
class RewardIdentifier {
public:
    void describe(Fields& fields);

    /// None as long as nothing has come out of the bundle.
    std::shared_ptr<const Kind> Asset() const;

    /// Fetches what lies in a bundle.
    static void load(const std::shared_ptr<RewardIdentifier>& entry);

    Key rewardType{};
    /// Names a reward of a festival; those have looks of their own.
    std::string rewardId;

private:
    /// The asset's name, when it comes with the game.
    std::string asset;
    MissionRewardAsset assetSettings;
    std::shared_ptr<const Kind> loaded;
};

/// How rewards look, wherever they show: content/config/MissionRewardSpriteConfig.json.
class MissionRewardConfig {
public:
    using Sprite = std::shared_ptr<const PictureAsset>;
    using Prefab = std::shared_ptr<const TemplateAsset>;

    void describe(Fields& fields);

    // Each of these is none for what has no look: `if (const auto sprite = …) sprite->showOn(*image);`
    /// `rewardText` is what the table says beside the type, which names the training card.
    static Sprite GetSpriteForRewardType(MissionRewardType type, std::string_view rewardText);
    static Sprite GetSpriteForTrainingItemType(TrainingItemTypes type);
    static Sprite GetSpriteForDonationType(DonationTypes type);
    /// Rewards that show as an object of their own.
    static Prefab GetPrefabForRewardType(MissionRewardType type);
    static Prefab GetPrefabForEventBarRewardId(std::string_view id);
    static Prefab GetPrefabForEventRewardId(std::string_view id);
    /// Whether the reward has an entry, whose object may still be on its way out of a bundle.
    static bool ExistsPrefabForRewardType(MissionRewardType type);
    static bool ExistsPrefabForEventBarRewardId(std::string_view id);
    static bool ExistsPrefabForEventRewardId(std::string_view id);

    /// Fetches what lies in bundles.
    void LoadAssetBundles() const;

private:
    template <class Key, class Kind>
    using Group = std::vector<std::shared_ptr<RewardIdentifier<Key, Kind>>>;

    Group<MissionRewardType, TemplateAsset> _missionRewardPrefabsObjectsGroup;
    Group<MissionRewardType, PictureAsset> _missionRewardImageGroup;
    /// The festivals' rewards, found by `rewardId`.
    Group<MissionRewardType, TemplateAsset> _missionEventRewardsBarObjects, _missionEventRewardsPrefabs;
    Group<TrainingItemTypes, PictureAsset> _missionRewardTrainingImageGroup;
    Group<DonationTypes, PictureAsset> _missionRewardDonationImageGroup;
};

}  // namespace game
