#pragma once

#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

class DepartmentObjectLogic;

/// Dims a free site while it can't be used: people are put to work, or the player chooses a place for a room that
/// doesn't go there.
class FreeSiteShade : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

private:
    Ref<DepartmentObjectLogic> _department;
    Ref<SceneObject> _shade;
    Interval _nextLook{0.25f};
};

}  // namespace game
