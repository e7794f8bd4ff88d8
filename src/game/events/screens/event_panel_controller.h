#pragma once

#include "engine/base/hold.h"
#include "game/core/scenes/scene_controller.h"

namespace game {

/// A panel of a festival (`Event`). The hospital stays in sight behind it, out of reach.
class EventPanelController : public SceneController {
public:
    Routine OnPostLoading() override;
    Routine OnDispose() override;
    void OnFocus() override;

protected:
    /// Has the panel close when the festival ends; for panels that make no sense after that.
    void closeWithEvent();

private:
    Routine closeOnceOnTop();

    Hold _gestureBlock;
};

}  // namespace game
