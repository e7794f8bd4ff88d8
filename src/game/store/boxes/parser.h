#pragma once

#include "game/backend/bridge/game_bundle.h"
#include "game/backend/sdk/json_helper.h"
#include "game/data/types/mission_reward_type.h"
#include "game/data/types/popup_offer_type.h"
#include "game/ui/models/store_recruitment_scene_model.h"

#include <memory>

namespace game {

/// Turns what the publisher tells of goods into what the game's screens show. Goods are known by their names.
class Parser {
public:
    /// A prize that is a fixed sum of cash.
    static constexpr const char* cashCase = "CashCase";

    /// The prizes of a box that has just been opened.
    static std::shared_ptr<StoreRecruitmentSceneModel> ToGachaModel(const PlayerDataUpdatedData& openGachaResult);
    static PopupOfferType ToPopupOfferType(const GameBundle::GameBundleItem& item);
    /// `None` for what the game can't give.
    static MissionRewardType ToMissionRewardType(const PackageItemData& packageItem);
    static std::string ToJSON(const PlayerDataUpdatedData& updatedData) {
        return JsonHelper::getJSONFromObject(updatedData);
    }
    /// Extra builders come in packs, but from no mission, so they have no `MissionRewardType`.
    static bool isBuilder(const PackageItemData& packageItem);
};

}  // namespace game
