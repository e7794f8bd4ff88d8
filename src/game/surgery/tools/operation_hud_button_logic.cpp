/*
 * A tap is judged against the tools that the current stage needs, then answered by a message, a
 * sound, an animation and sometimes a lost life point. `Init` must run first, since a tap goes
 * through the controller it stores. After a counted tap the button ignores others until
 * `CancelHighlightedState` or `disabled` clears `_isPressed`; the controller does the former once
 * a different tool is taken.
 */
#include "game/surgery/tools/operation_hud_button_logic.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/tools/operation_hud_logic.h"
#include "game/surgery/tools/wound_helpers_logic.h"
#include "game/ui/audio_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<OperationHudButtonLogic> registered;

}  // namespace

void OperationHudButtonLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(buttonType, _glow, _toolName, _anim));
    fields.method("OnButtonClick", this, &OperationHudButtonLogic::OnButtonClick);
}

void OperationHudButtonLogic::Init(OperationHudLogic& controller, bool mustDisableTool, bool showsName) {
    _controller = &controller;
    _anim->setTrigger("Normal");
    _toolName->setActive(showsName);
    if (mustDisableTool) object().setActive(false);
}

void OperationHudButtonLogic::OnButtonClick() {
    // The controller is asked first and notes the time of a tap it accepts, so even a tap on a
    // pressed button starts the short wait between taps.
    if (!_controller->acceptsToolTap() || _isPressed) return;
    _isPressed = true;
    const auto stage = _controller->SceneController()->operationController()->CurrentOperationStage();
    const auto& needed = stage->CurrentNeededTool();
    // A stage with an empty list accepts whatever tool is taken.
    const bool isRight = needed.empty() || std::ranges::count(needed, buttonType) > 0;
    if (isRight)
        stage->ShowCorrectToolMessage(buttonType);
    else
        stage->ShowWrongToolMessage();
    _controller->woundHelperLogic->hideHelper(!isRight);
    if (isRight)
        answerRightChoice();
    else
        answerWrongChoice(!stage->isCameraMoving());
    // Wrong tools are reported too: the controller has to release the button pressed before.
    _controller->OnButtonClick(buttonType);
}

void OperationHudButtonLogic::answerRightChoice() {
    // Only beginners are praised for finding a tool.
    const bool isBeginner =
        ProfileManager::Instance()->LocalProfileData->MainNarrativeThread < _controller->MissionCapForFeedback();
    AudioManager::Instance()->PlaySFX(isBeginner ? AudioEventsType::ToolSelected
                                                 : AudioEventsType::ButtonSelectHospital);
    _anim->setTrigger(isBeginner ? "Pressed" : "Highlighted");
}

void OperationHudButtonLogic::answerWrongChoice(bool costsLife) {
    AudioManager::Instance()->PlaySFX(AudioEventsType::WrongToolSelected);
    _anim->setTrigger("Negative");
    // Without the cooldown, two wrong tools in quick succession cost two points.
    if (costsLife) _controller->InflictLifeDamage(false);
}

void OperationHudButtonLogic::CancelHighlightedState() {
    _isPressed = false;
    _anim->setTrigger("Normal");
}

}  // namespace game
