#pragma once

#include "game/backend/sdk/tarvo_records.h"
#include "game/core/pop_ups/pop_up_model.h"
#include "game/events/event_rewards_manager.h"

#include <memory>
#include <optional>
#include <vector>

namespace game {

/// Gifts of a festival that the player has just got.
struct EventRewardsPopUpModel : PopUpModel {
    EventRewardsPopUpModel() { popUpIndex = PopUpSceneIndex::EventRewardPopUpScene; }

    std::vector<std::shared_ptr<RuntimeEventReward>> rewardsToGive;
    /// What was in the box for somebody whom the player had already; it comes a little later.
    std::optional<PlayerItemData> duplicatedItem;
};

/// The pop-up that explains how the player gets a festival's gifts.
struct EventRewardsInfoPopUpModel : PopUpModel {
    EventRewardsInfoPopUpModel() {
        popUpIndex = PopUpSceneIndex::EventRewardsInfoPopUp;
        titleTextKey = "EventScenes/Info_Title";
        // A button without an action would be hidden.
        onAcceptAction = [] {};
    }
};

}  // namespace game
