#pragma once

#include "engine/scene/component.h"
#include "game/ui/models/store_scene_model.h"

#include <functional>
#include <memory>
#include <vector>

namespace engine {
class Toggle;
}

namespace game {

class StoreController;
class StoreScrollViewLogic;

/// The tabs of the store. What a tab shows is made when the player first looks at it.
class StoreContentLogic : public Component {
public:
    void describe(Fields& fields) override;
    /// Opens the first tab of the model, and hides those that it doesn't want.
    void Init(const std::shared_ptr<StoreSceneModel>& model, Ref<StoreController> controller);
    /// Switches to a tab and hides the buttons of all others.
    void SetStoreTabFromType(StoreTabsType tab);
    /// Switches to where the player gets the money for a price.
    void ShowMoneyFor(GameBundle::Price price);
    /// Lets the player change the tab, or not.
    void ToggleTabs(bool toggle);
    /// The bar behind the tabs goes when none of them shows.
    void showTabBar() const;

    /// Has the guide explain (`GodBox`) something new in the store. A player who comes for something else isn't led
    /// away from it.
    void FireTabsGodBoxes();

    /// None for `Max`.
    Ref<StoreScrollViewLogic> GetScrollViewLogicWithTabType(StoreTabsType storeTabsType) const;
    Ref<StoreController> SceneController() const { return _sceneController; }

private:
    /// A tab's button has been switched on.
    void SetStoreTab(StoreTabsType tabType);
    /// Has `seek` mark the offer that the player needs, and answers its tab.
    StoreTabsType tabAfter(const std::function<void(StoreSceneModel&)>& seek);
    void show(StoreTabsType tab);
    void SetContentAsActive(StoreTabsType tab);
    bool isTabOffered(StoreTabsType tab) const;
    Routine CheckNetworkConnectionRoutine();

    /// Both lists are indexed by `StoreTabsType`.
    std::vector<Ref<Toggle>> _storeTabsToggleList;
    std::vector<Ref<StoreScrollViewLogic>> _storeTabsContentList;

    std::shared_ptr<StoreSceneModel> _currentStoreModel;
    Ref<StoreController> _sceneController;
    StoreTabsType _lastTabType = StoreTabsType::Max;
    /// The player comes for something, not to look around.
    bool _hasAim = false;
    RoutineHandle _connectionCheck;
};

}  // namespace game
