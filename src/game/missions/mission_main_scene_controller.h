#pragma once

#include "game/hospital/screen/panel_controller.h"

namespace game {

class MissionMainCanvasLogic;

/// The notice board of the hospital: all missions, and what the chosen one is about.
class MissionMainSceneController : public PanelController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    Routine OnDispose() override;
    void OnFocus() override;
    /// Not while the player takes a reward.
    void OnBackTransition() override;

    Ref<MissionMainCanvasLogic> UILogic() const { return _uiLogic; }

private:
    Ref<MissionMainCanvasLogic> _uiLogic;
};

}  // namespace game
