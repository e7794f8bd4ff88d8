#pragma once

#include "game/store/store_scene_model.h"
#include "game/ui/panel_controller.h"

namespace game {

/// Drives the store. It has no tabs yet.
class StoreController : public PanelController {
public:
    void OnBackTransition() override;
    void SetStoreTabFromType(StoreTabsType /*tab*/) {}
};

}  // namespace game
