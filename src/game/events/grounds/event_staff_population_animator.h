#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>
#include <vector>

namespace game {

/// The staff population (`EventStaffPopulationAnimator`) is the colleagues who stand about on a festival's grounds.
/// They only liven the place up.
class EventStaffPopulationAnimator : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;

private:
    struct Actor {
        /// A template.
        std::string figure;
        Ref<SceneObject> anchor;

        void describe(Fields& fields);
    };

    std::vector<Actor> _animatedStaff;
};

}  // namespace game
