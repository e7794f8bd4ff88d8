#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/department_type.h"

#include <string>

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

struct DepartmentDescriptionEntriesData;

/// One step of what a department does for the hospital.
class DepartmentStepDescriptionHandler : public Component {
public:
    void describe(Fields& fields) override;
    void Init(int step, const DepartmentDescriptionEntriesData& departmentDesc);

private:
    Ref<Text> _stepNumber, _stepDesc;
    Ref<Image> _stepImage;
};

/// Explains a department before the player builds it: what it is for, and how it works, step by step.
class DepartmentExtendedDescriptionHandler : public Component {
public:
    void describe(Fields& fields) override;
    /// Replaces what was explained before.
    void Init(DepartmentType departmentType);

private:
    Ref<Text> _departmentName, _departmentDescription;
    Ref<Image> _departmentPicture;
    Ref<SceneObject> _stepsContainer;
    /// The name of the template for one step.
    std::string _stepItemTemplate;
};

}  // namespace game
