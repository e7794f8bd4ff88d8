/*
 * Fills one row of a list of prerequisites: name, icon, progress bar, check mark and amounts. The
 * row only shows the numbers that its caller passes to Initialize, and doesn't follow later
 * changes.
 */
#include "game/hospital/screen/departments/department_prerequisite_data_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"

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
                                                 const NamedAsset& prerequisiteImage) {
    // Reaching the total is enough. A total of 0 is done from the start, which also keeps the
    // division below from running with a zero divisor.
    const bool isDone = prerequisiteCurrentValue >= prerequisiteTotalValue;
    PrerequisiteTitle->setText(prerequisiteName);
    PrerequisiteProgress->setValue(
        isDone ? 1 : static_cast<float>(prerequisiteCurrentValue) / static_cast<float>(prerequisiteTotalValue));
    PrerequisiteIsCompletedCheck->setActive(isDone);
    // The amount is capped at the total, so having 7 where 5 are needed reads 5/5, while 3 reads
    // 3/5.
    PrerequisiteRequiredAmount->setText(formatAmount(std::min(prerequisiteCurrentValue, prerequisiteTotalValue)) + "/" +
                                        formatAmount(prerequisiteTotalValue));
    showPicture(*PrerequisiteIcon, prerequisiteImage);
}

}  // namespace game
