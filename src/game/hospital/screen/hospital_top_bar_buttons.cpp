/*
 * Turns taps on the buttons over the hospital into a sound, a highlight and a call to the
 * controller that does the work. Both kinds of button share a pressed flag and the animator
 * triggers that show it. A plain button passes its type on and leaves the highlight to
 * onSelection, while the container flips its own state with each click. Init has to run before the
 * first click, since it stores the controller that the click uses.
 */
#include "game/hospital/screen/hospital_top_bar_buttons.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<HospitalTopBarButtonLogic> registeredButton;
const Registered<HospitalTopBarContainerButtonLogic> registeredContainer;

}  // namespace

void HighlightedButton::findAnimator() {
    _anim = object().component<Animator>();
    play("Normal");
}

void HighlightedButton::play(const char* trigger) const {
    // Without an animator nothing is played, yet rest() and choose() still keep the pressed flag
    // up to date.
    if (!_anim) return;
    // What a hidden button was told before no longer counts.
    for (const char* older : {"Normal", "NormalNoTransition", "Highlighted"}) _anim->resetTrigger(older);
    _anim->setTrigger(trigger);
}

void HighlightedButton::rest(bool useTransition) {
    _isPressed = false;
    play(useTransition ? "Normal" : "NormalNoTransition");
}

bool HighlightedButton::choose() {
    // Works as a switch: the first call highlights and answers true, the second one rests the
    // button and answers false.
    if (_isPressed) {
        rest(true);
        return false;
    }
    _isPressed = true;
    play("Highlighted");
    return true;
}

// ---- One button ----

void HospitalTopBarButtonLogic::describe(Fields& fields) {
    fields("buttonType", buttonType);
    fields.method("OnButtonClick", this, &HospitalTopBarButtonLogic::OnButtonClick);
}

void HospitalTopBarButtonLogic::Init(Ref<HospitalTopBarLogic> controller) {
    _controller = controller;
    findAnimator();
}

void HospitalTopBarButtonLogic::OnButtonClick() {
    AudioManager::Instance()->PlaySFX(buttonType == HospitalTopBarButtons::EDITMODE
                                          ? AudioEventsType::ButtonUpgrade
                                          : AudioEventsType::ButtonSelectHospital);
    _controller->OnButtonClick(buttonType);
}

void HospitalTopBarButtonLogic::onSelection() { choose(); }

// ---- The one that holds others ----

void HospitalTopBarContainerButtonLogic::describe(Fields& fields) {
    fields.method("OnButtonClick", this, &HospitalTopBarContainerButtonLogic::OnButtonClick);
}

void HospitalTopBarContainerButtonLogic::Init(Ref<HospitalMainViewController> sceneController) {
    _sceneController = sceneController;
    findAnimator();
}

void HospitalTopBarContainerButtonLogic::OnButtonClick() {
    GameLog::Log("Social login: hamburger button was clicked! is pressed? {}.", _isPressed);
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    if (_isPressed) {
        // The guide, who may have kept it open, is gone: she covers the button while she speaks.
        avoidToCancelOnFocus = false;
        // The flag above has to fall first, or this call would return early and leave the
        // container open.
        return CancelHighlightedState(true);
    }
    choose();
    _sceneController->GridLogic()->DeselectLastRoom();
    _sceneController->HudLogic()->refreshNarrativeButtonState();
}

void HospitalTopBarContainerButtonLogic::CancelHighlightedState(bool useTransition) {
    // While the flag is set, a new focus on the hospital can't close the container.
    if (avoidToCancelOnFocus)
        return GameLog::Log("CancelHighlightedState was not executed because avoidToCancelOnFocus is true.");
    rest(useTransition);
}

}  // namespace game
