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

protected:
    /// The hospital below; none during a surgery.
    static Ref<HospitalMainViewController> hospital();

private:
    Hold gestureBlock_;
};

}  // namespace game
