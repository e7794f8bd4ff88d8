#pragma once

#include "engine/base/hold.h"
#include "game/core/scenes/scene_controller.h"

namespace game {

/// A panel of a live event. The hospital stays in sight behind it, out of reach.
class EventPanelController : public SceneController {
public:
    Routine OnPostLoading() override;
    Routine OnDispose() override;
    void OnFocus() override;

private:
    Hold _gestureBlock;
};

}  // namespace game
