#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <vector>

namespace engine {
class Animator;
}

namespace game {

class DepartmentContainerLogic;

/// A floor of the hospital with its places, from left to right.
class HospitalFloor : public Component {
public:
    void describe(Fields& fields) override;
    void Init();

    const std::vector<Ref<DepartmentContainerLogic>>& Departments() const { return _deparments; }
    /// Celebrates the finished floor.
    void PlayCompletedConstructionFloorVFX();

private:
    Routine showCompletion();

    std::vector<Ref<DepartmentContainerLogic>> _deparments;
    Ref<Animator> _floorAnimator;
    Ref<SceneObject> _anchorForSeasonalDecorations;
};

}  // namespace game
