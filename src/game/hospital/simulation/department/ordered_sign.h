#pragma once

#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

class DepartmentObjectLogic;

/// Says that the builders are on their way: work here is ordered, and the publisher hasn't answered yet.
class OrderedSign : public Component {
public:
    void describe(Fields& fields) override;
    void lateStep() override;

private:
    Ref<DepartmentObjectLogic> _department;
    Ref<SceneObject> _sign;
    Interval _nextLook{0.1f};
};

}  // namespace game
