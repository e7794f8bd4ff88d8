#pragma once

#include "game/missions/board/mission_panel_controller.h"

namespace game {

class MissionMainCanvasLogic;

/// The notice board of the hospital: all missions, and what the chosen one is about.
class MissionMainSceneController : public MissionPanelController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    void OnFocus() override;

    Ref<MissionMainCanvasLogic> UILogic() const { return _uiLogic; }

protected:
    bool isAnimatingRewards() const override;

private:
    Ref<MissionMainCanvasLogic> _uiLogic;
};

}  // namespace game
