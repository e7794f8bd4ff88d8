#pragma once

#include "game/ui/button_god_box_controller.h"

#include <string>
#include <vector>

namespace game {

/// Has the guide explain (`GodBox`) the mission that is described: its description while the player looks at it, and
/// what comes next when its button is pressed.
class MissionButtonGodBoxController : public ButtonGodBoxController {
public:
    void describe(Fields& fields) override;
    void Refresh(const std::string& currentMissionID);
    void RequestGodBoxDisplay() override;

private:
    void requestFirstOf(const std::vector<GodBoxID>& explanations) const;

    std::vector<GodBoxID> _aboutDescription;
    std::string _currentButtonMissionID;
};

}  // namespace game
