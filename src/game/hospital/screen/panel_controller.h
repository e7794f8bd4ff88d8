#pragma once

#include "engine/base/hold.h"
#include "game/core/scenes/scene_controller.h"

namespace game {

class HospitalMainViewController;

/// Drives a panel that covers the hospital: while it is open, fingers don't move the view behind it.
class PanelController : public SceneController {
public:
    void describe(Fields& fields) override;
    Routine OnPostLoading() override;
    Routine OnDispose() override;
    void ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore = {}) override;

protected:
    /// The hospital below; none during an operation.
    static Ref<HospitalMainViewController> hospital();
    /// Lets the player see and touch what lies below, while this panel stays open out of sight.
    void stepAside();
    void comeBack();

private:
    void cover();

    Hold _gestureBlock;
    /// The panel takes only a part of the screen: what lies below stays in sight, with its counters.
    bool _leavesViewOpen = false;
    bool _isAside = false;
};

}  // namespace game
