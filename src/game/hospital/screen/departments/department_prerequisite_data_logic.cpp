#include "game/hospital/screen/departments/department_prerequisite_data_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"

#include <algorithm>

namespace game {
namespace {

const Registered<DepartmentPrerequisiteDataLogic> registered;

}  // namespace

void DepartmentPrerequisiteDataLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(PrerequisiteTitle, PrerequisiteRequiredAmount, PrerequisiteProgress,
                                    PrerequisiteIsCompletedCheck, PrerequisiteIcon));
}

void DepartmentPrerequisiteDataLogic::Initialize(int prerequisiteCurrentValue, int prerequisiteTotalValue,
                                                 const std::string& prerequisiteName,
                                                 const std::string& prerequisiteImagePath) {
    const bool isDone = prerequisiteCurrentValue >= prerequisiteTotalValue;
    PrerequisiteTitle->setText(prerequisiteName);
    PrerequisiteProgress->setValue(
        isDone ? 1 : static_cast<float>(prerequisiteCurrentValue) / static_cast<float>(prerequisiteTotalValue));
    PrerequisiteIsCompletedCheck->setActive(isDone);
    PrerequisiteRequiredAmount->setText(formatAmount(std::min(prerequisiteCurrentValue, prerequisiteTotalValue)) + "/" +
                                        formatAmount(prerequisiteTotalValue));
    if (!prerequisiteImagePath.empty()) PrerequisiteIcon->setPicture(prerequisiteImagePath);
}

}  // namespace game
