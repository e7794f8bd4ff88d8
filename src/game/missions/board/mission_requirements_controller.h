#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// Marks in the list whether a mission has the staff, and the room, that it needs.
class MissionRequirementsController : public Component {
public:
    void describe(Fields& fields) override;
    void Initialize(bool staffFulfilled, bool departmentFulfilled, bool useDepartment);

private:
    Ref<SceneObject> _staffRequirementSuccess, _staffRequirementFailed;
    Ref<SceneObject> _departmentRequirementSuccess, _departmentRequirementFailed, _departmentIcon;
};

}  // namespace game
