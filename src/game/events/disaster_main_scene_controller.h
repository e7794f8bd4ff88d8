#pragma once

#include "game/hospital/screen/panel_controller.h"

namespace game {

class DisasterMainCanvasLogic;

/// The panel of disasters, which the hospital's siren button opens.
class DisasterMainSceneController : public PanelController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    Routine OnDispose() override;
    void OnFocus() override;
    /// Not while the player takes a reward.
    void OnBackTransition() override;

    Ref<DisasterMainCanvasLogic> UILogic() const { return _uiLogic; }

private:
    Ref<DisasterMainCanvasLogic> _uiLogic;
};

}  // namespace game
