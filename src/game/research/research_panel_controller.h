#pragma once

#include "game/hospital/screen/panel_controller.h"

#include <string>

namespace game {

/// Base of the panels of research: the player's bar shows the supplies above them.
class ResearchPanelController : public PanelController {
public:
    Routine InitSequence(SceneModelPtr model) override;
    void OnFocus() override;

    /// The toy of a topic, which stands for it on every screen.
    static std::string pictureOf(const std::string& topicId);

protected:
    static void HandleTopBarState();
};

}  // namespace game
