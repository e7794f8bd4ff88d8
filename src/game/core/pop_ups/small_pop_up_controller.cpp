/*
 * Fills a small pop-up from its model, then hands over to the general pop-up set-up. Init narrows
 * the model to SmallPopUpModel, sets the second title and the icons, and picks one of three button
 * rows. A row is picked by switching containers and by replacing entries in _buttonObjects and
 * _buttonTextLabels, so all of this has to happen before the base Init runs.
 */
#include "game/core/pop_ups/small_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/core/pop_ups/pop_up_manager.h"

namespace game {
namespace {

const Registered<SmallPopUpController> registered;

}  // namespace

void SmallPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_secondaryTitleLabel, _warningIconsContainer, _normalButtonsContainer,
                                    _2ButtonsContainer, _2ButtonsAcceptButtonLabel, _2ButtonsDeclineButtonLabel,
                                    _givingUpButtonsContainer, _givingUpButtons, _givingUpButtonLabels));
}

void SmallPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    popUpIndex = model->popUpIndex;
    _smallPopUpModel = std::dynamic_pointer_cast<SmallPopUpModel>(model);
    if (!_smallPopUpModel) throw std::invalid_argument("a small pop-up needs a small pop-up's model");
    PopUpManager::Instance()->SetPopUpSortOrder(*this, _smallPopUpModel->isError);

    _secondaryTitleLabel->setKey(_smallPopUpModel->secondaryTitleKey);
    // The values go into the text that setKey has just put on the label, so the key must be set
    // first.
    if (!_smallPopUpModel->secondaryTitleParams.empty())
        SetFormatValuesToSecondaryTitle(_smallPopUpModel->secondaryTitleParams);
    if (!_smallPopUpModel->showWarningIcons) _warningIconsContainer->setActive(false);
    if (_smallPopUpModel->secondaryTitleKey.empty()) _secondaryTitleLabel->object().setActive(false);
    Setup2ButtonsDisplayFields(_smallPopUpModel->is2ButtonsDisplay);
    // Comes after the two-button choice and replaces both lists whole, so labels put in by
    // Setup2ButtonsDisplayFields don't last here.
    if (_smallPopUpModel->isGivingUp) {
        _normalButtonsContainer->setActive(false);
        _givingUpButtonsContainer->setActive(true);
        _buttonObjects = _givingUpButtons;
        _buttonTextLabels = _givingUpButtonLabels;
    }
    PopUpController::Init(std::move(model));
}

void SmallPopUpController::SetFormatValuesToSecondaryTitle(const std::vector<std::string>& values) {
    _secondaryTitleLabel->setText(formatText(_secondaryTitleLabel->text(), {values.begin(), values.end()}));
}

void SmallPopUpController::Setup2ButtonsDisplayFields(bool is2ButtonsDisplay) {
    _normalButtonsContainer->setActive(!is2ButtonsDisplay);
    _2ButtonsContainer->setActive(is2ButtonsDisplay);
    if (!is2ButtonsDisplay) return;
    // A label that the scene leaves unset keeps the normal row's entry. The list must already
    // reach the index, or at() throws.
    const auto replace = [this](PopUpButtonIndexes index, const Ref<Text>& label) {
        if (label) _buttonTextLabels.at(static_cast<std::size_t>(index)) = label;
    };
    replace(PopUpButtonIndexes::ACCEPT, _2ButtonsAcceptButtonLabel);
    replace(PopUpButtonIndexes::DECLINE, _2ButtonsDeclineButtonLabel);
}

}  // namespace game
