#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/guidance_types.h"

#include <string>
#include <vector>

namespace game {

/// Has the guide explain what comes next when its button is pressed: the first explanation (`GodBox`) that may show.
class ButtonGodBoxController : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;

    bool HasActiveGodBox() const;
    virtual void RequestGodBoxDisplay();
    /// Asks only for an explanation that belongs to this mission.
    void RequestGodBoxDisplay(const std::string& entryMission) const;
    /// Asks for this explanation, whether it is among the button's own or not.
    void RequestGodBoxDisplay(GodBoxID missionGodBox) const;

protected:
    std::vector<GodBoxID> _missionGodBoxes;
};

}  // namespace game
