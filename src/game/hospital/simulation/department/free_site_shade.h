#pragma once

#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

class DepartmentObjectLogic;

/// Dims a free site while people are put to work, as nobody can work there.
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
