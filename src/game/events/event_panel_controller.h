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

protected:
    /// For what makes no sense once the event is over.
    void closeWithEvent();

private:
    Routine closeOnceOnTop();

    Hold _gestureBlock;
};

}  // namespace game
