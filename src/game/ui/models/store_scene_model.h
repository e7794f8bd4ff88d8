#pragma once

#include "engine/base/enums.h"
#include "engine/scene/object.h"
#include "game/backend/bridge/game_bundle.h"
#include "game/core/game.h"
#include "game/core/scenes/scene_model.h"
#include "game/data/types/consumable_type.h"

#include <functional>
#include <memory>
#include <string>

namespace game {

class BriefSceneController;
class HospitalMainViewController;

/// The tabs of the store; `Max` is none.
NAMED_ENUM(StoreTabsType, Departments, Consumables, Recruitment, Currencies, Max)

/// What the store is opened with.
struct StoreSceneModel : SceneModel {
    StoreSceneModel() : SceneModel(SceneIndexEnum::StoreScene) {}

    /// The store for a player who can't pay a price: it sells only the money for it, and `onBack` leads on from it.
    static std::shared_ptr<StoreSceneModel> sellingMoneyFor(GameBundle::Price price,
                                                            Ref<HospitalMainViewController> hospital,
                                                            std::function<void()> onBack);
    /// The tab that sells a currency.
    static StoreTabsType tabOf(CurrencyTypes currency);
    /// Opens the store where the player gets the money for a price, with the smallest pack marked that is enough.
    void SeekMoneyFor(GameBundle::Price price);
    /// Opens the store where the player gets more of something, with the first pack marked.
    void SeekMoreOf(ConsumableType type);

    StoreTabsType storeInitTab = StoreTabsType::Departments;
    /// The hospital from which the store was opened.
    Ref<HospitalMainViewController> hospitalController;
    /// The operating room from which it was opened, before an operation.
    Ref<BriefSceneController> briefController;
    /// Leaves only the first tab and that of the currencies.
    bool disableOtherTabs = false;
    /// Leaves those two tabs, and that of the consumables.
    bool disableOtherTabsButConsumables = false;
    /// The id of the offer that the player comes for.
    std::string offerToFocus;
    /// The id of what the player bought last, to which a store that opens again returns.
    std::string lastBought;
    /// Runs once, when the player goes back, be it only from a pop-up over the store.
    std::function<void()> OnBackTransitionAction;
};

}  // namespace game
