#pragma once

#include "game/hospital/screen/panel_controller.h"

namespace game {

/// Base of the panels on which the player works on missions: people come to them from the hospital's staff tray.
class MissionPanelController : public PanelController {
public:
    Routine InitSequence(SceneModelPtr model) override;
    Routine OnDispose() override;
    void OnFocus() override;
    /// Does nothing while the player takes a reward. An open tray closes first.
    void OnBackTransition() override;

protected:
    virtual bool isAnimatingRewards() const = 0;
};

}  // namespace game
