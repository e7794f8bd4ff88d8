#pragma once

#include "game/hospital/screen/panel_controller.h"
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"
#include "game/ui/models/store_scene_model.h"

namespace game {

class StoreContentLogic;

/// Drives the store, in which the player chooses what the hospital gets next.
class StoreController : public PanelController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    Routine OnDispose() override;
    /// Lets what was bought fly to its counter in the player's bar.
    void PlayUiVfx(SceneObject& target, AttractorType type, bool forceSingleInstance) override;
    void OnBackTransition() override;
    /// Leaves the store for the hospital, whatever pop-up has come up meanwhile.
    void OnBackTransitionFromOffer();

    const std::shared_ptr<StoreSceneModel>& StoreModel() const { return _storeModel; }
    Ref<StoreContentLogic> ContentLogic() const { return _storeContentLogic; }
    void SetStoreTabFromType(StoreTabsType tab);
    /// Hides what would lead a new player astray, by the step that the story has reached (`MainThread`).
    void DeactivateObjectsByMainThread() const;

private:
    /// The player has left to choose a place for a room.
    bool isPlacingRoom() const;

    std::vector<ElementsToDeactivateByMainThread> _elementsToDeactivate;
    std::shared_ptr<StoreSceneModel> _storeModel;
    Ref<StoreContentLogic> _storeContentLogic;
};

}  // namespace game
