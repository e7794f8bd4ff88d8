#pragma once

#include "game/missions/board/mission_panel_controller.h"

namespace game {

class DisasterMainCanvasLogic;

/// The panel of town rescues (`Disaster`), which the hospital's siren button opens.
class DisasterMainSceneController : public MissionPanelController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    void OnFocus() override;

protected:
    bool isAnimatingRewards() const override;

private:
    Ref<DisasterMainCanvasLogic> _uiLogic;
};

}  // namespace game
