#include "game/hospital/screen/departments/department_pop_up_controller.h"

#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/names.h"
#include "game/hospital/screen/departments/department_pop_up_models.h"

namespace game {

void DepartmentPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    const auto about = std::dynamic_pointer_cast<DepartmentPopUpModel>(model);
    if (about) _department = about->CurrentDepartmentObjectLogic;
    PopUpController::Init(std::move(model));
    if (_department) return showDepartment();
    LogFormat("{} needs a department", enumName(popUpIndex));
    Close();
}

void DepartmentPopUpController::frameStep() {
    // It was there, and has been cancelled or replaced.
    if (shownModel && !_department) Close();
}

void DepartmentPopUpController::offer(PopUpButtonIndexes button, const std::string& key, std::function<void()> action) {
    ConfigPopUpButton(button, std::move(action), key);
    setShown(button, true);
}

void DepartmentPopUpController::setShown(PopUpButtonIndexes button, bool isShown) const {
    _buttonObjects.at(static_cast<std::size_t>(button))->setActive(isShown);
}

std::string DepartmentPopUpController::inItsColor(const std::string& text) const {
    return Constants::GetColorForDepartmentVariableInfo(_department->GetDepartmentLogicType()) + text +
           Constants::COLOR_TEXT_SUFFIX;
}

std::function<void()> DepartmentPopUpController::openAgain() const {
    return [model = std::dynamic_pointer_cast<DepartmentPopUpModel>(shownModel)] {
        if (model && model->CurrentDepartmentObjectLogic) PopUpManager::Instance()->ShowPopUp(model);
    };
}

}  // namespace game
