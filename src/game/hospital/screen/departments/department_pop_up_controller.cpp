/*
 * Ties a pop-up to one department for as long as it is open. Init takes the department from the
 * model, lets the base set itself up, then shows the room's picture and hands over to the subclass
 * through showDepartment. From then on frameStep watches the reference and closes the pop-up once
 * it is empty. Subclasses fill in buttons and coloured text through the helpers here.
 */
#include "game/hospital/screen/departments/department_pop_up_controller.h"

#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/core/assets/pictures.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/names.h"
#include "game/hospital/screen/departments/department_pop_up_models.h"

namespace game {
namespace {

/// The same hue, but no brighter than words on a white card may be.
Color readable(const Color& color) {
    constexpr float brightest = 0.37f;
    const float brightness = 0.3f * color.r + 0.59f * color.g + 0.11f * color.b;
    // One factor for all three channels keeps the hue. White has brightness 1 and becomes a grey
    // of 0.37; pure blue has 0.11 and stays as it is. Black never reaches the division.
    const float share = brightness > brightest ? brightest / brightness : 1;
    return {color.r * share, color.g * share, color.b * share, color.a};
}

}  // namespace

void DepartmentPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    fields("_roomPicture", _roomPicture);
}

void DepartmentPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    const auto about = std::dynamic_pointer_cast<DepartmentPopUpModel>(model);
    // A model of another type leaves the department empty, and Init then ends in Close without
    // calling showDepartment.
    if (about) _department = about->CurrentDepartmentObjectLogic;
    PopUpController::Init(std::move(model));
    if (_department) {
        showRoom();
        return showDepartment();
    }
    LogFormat("{} needs a department", enumName(popUpIndex));
    Close();
}

void DepartmentPopUpController::frameStep() {
    // It was there, and has been cancelled or replaced.
    if (shownModel && !_department) Close();
}

void DepartmentPopUpController::showRoom() const {
    if (!_roomPicture) return;
    const auto type = _department->DepartmentType();
    showPictureOrNothing(*_roomPicture, DataManager::Instance()->GetStoreOfferImagePathForDepartmentType(type));
}

void DepartmentPopUpController::offer(PopUpButtonIndexes button, const std::string& key, std::function<void()> action) {
    ConfigPopUpButton(button, std::move(action), key);
    setShown(button, true);
}

void DepartmentPopUpController::setShown(PopUpButtonIndexes button, bool isShown) const {
    // The button's enum value is its index, so the scene must list the button objects in the order
    // of PopUpButtonIndexes.
    _buttonObjects.at(static_cast<std::size_t>(button))->setActive(isShown);
}

std::string DepartmentPopUpController::inItsColor(const std::string& text) const {
    const std::string tag = Constants::GetColorForDepartmentVariableInfo(_department->GetDepartmentLogicType());
    // Cuts the colour out of an opening tag: with color=#12AB34 in angle brackets, the value
    // starts at 7 and runs for 7 characters. What can't be parsed becomes black.
    const auto value = tag.find('=') + 1;
    const Color color = parseColor(std::string_view(tag).substr(value, tag.find('>') - value)).value_or(Color::black());
    return "<color=" + colorToHtml(readable(color)) + ">" + text + Constants::COLOR_TEXT_SUFFIX;
}

std::function<void()> DepartmentPopUpController::openAgain() const {
    // Holds the model and not the pop-up, so the action still works after this pop-up has closed.
    // It does nothing if the department has gone by then.
    return [model = std::dynamic_pointer_cast<DepartmentPopUpModel>(shownModel)] {
        if (model && model->CurrentDepartmentObjectLogic) PopUpManager::Instance()->ShowPopUp(model);
    };
}

}  // namespace game
