/*
 * Fills one pop-up's texts and buttons from a model and turns taps into calls of that model's
 * actions. On creation it puts itself on the manager's stack, still unfilled; the manager then
 * hides it, calls Init and finally Reveal. The handlers go through Run, so that the manager knows
 * whose action is running. Close is a request to the manager, which asks OnForcedClose before it
 * destroys the pop-up.
 */
#include "game/core/pop_ups/pop_up_controller.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"

namespace game {
namespace {

const Registered<PopUpController> registered;

}  // namespace

void PopUpController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_mainCanvas, _titleText, _descriptionText, _buttonObjects, _buttonTextLabels,
                                    _canCloseFromBackTransition, _openingAnimation));
    fields.method("OnAcceptButton", this, &PopUpController::OnAcceptButton);
    fields.method("OnDeclineButton", this, &PopUpController::OnDeclineButton);
    fields.method("OnPassButton", this, &PopUpController::OnPassButton);
    fields.method("OnOutsideTap", this, &PopUpController::OnOutsideTap);
    fields.method("Close", this, &PopUpController::Close);
}

// Registers first, so the manager counts the pop-up as open before it is filled. Without a main
// canvas no CanvasGroup is looked up or added, and without a group ToggleInteraction and SetAlpha
// just log.
void PopUpController::created() {
    GameLog::Log("Registering popup: {}", object().name);
    PopUpManager::Instance()->SetPopUpController(*this, false);
    if (!_mainCanvas) return;
    _canvasGroup = _mainCanvas->object().component<CanvasGroup>();
    if (!_canvasGroup) _canvasGroup = &_mainCanvas->object().add<CanvasGroup>();
}

void PopUpController::Init(std::shared_ptr<PopUpModel> model) {
    popUpIndex = model->popUpIndex;
    // What the model leaves out stands in the scene.
    if (_titleText && !model->titleTextKey.empty()) _titleText->setKey(model->titleTextKey);
    if (_descriptionText && !model->descriptionTextKey.empty()) _descriptionText->setKey(model->descriptionTextKey);
    ConfigPopUpButton(PopUpButtonIndexes::ACCEPT, model->onAcceptAction, model->buttonAcceptTextKey);
    ConfigPopUpButton(PopUpButtonIndexes::DECLINE, model->onDeclineAction, model->buttonDeniedTextKey);
    ConfigPopUpButton(PopUpButtonIndexes::PASS, model->onPassAction, model->buttonPassTextKey);
    if (model->onCloseAction) _onCloseAction = model->onCloseAction;
    if (model->onForceCloseAction) _onForceCloseAction = model->onForceCloseAction;
}

void PopUpController::ConfigPopUpButton(PopUpButtonIndexes buttonIndex, std::function<void()> action,
                                        const std::string& locKey) {
    const auto index = static_cast<std::size_t>(buttonIndex);
    // The label is set even if the button is then hidden. The bounds checks let a scene have fewer
    // labels or buttons than there are indexes.
    if (!locKey.empty() && index < _buttonTextLabels.size() && _buttonTextLabels[index])
        _buttonTextLabels[index]->setKey(locKey);
    if (!action) {
        if (index < _buttonObjects.size() && _buttonObjects[index]) _buttonObjects[index]->setActive(false);
        return;
    }
    if (buttonIndex == PopUpButtonIndexes::ACCEPT) _onAcceptAction = std::move(action);
    if (buttonIndex == PopUpButtonIndexes::DECLINE) _onDeclineAction = std::move(action);
    if (buttonIndex == PopUpButtonIndexes::PASS) _onPassAction = std::move(action);
}

void PopUpController::OnAcceptButton() {
    // The close action only stands in for a missing accept action here, while OnOutsideTap runs
    // both.
    Run(_onAcceptAction ? _onAcceptAction : _onCloseAction);
    Close();
}

void PopUpController::OnDeclineButton() { Run(_onDeclineAction); }
void PopUpController::OnPassButton() { Run(_onPassAction); }

// With a decline action, a tap outside counts as declining, and the pop-up stays open unless that
// action closes it. Otherwise the accept and close actions both run, in that order, where they
// exist.
void PopUpController::OnOutsideTap() {
    if (_onDeclineAction) return Run(_onDeclineAction);
    Run(_onAcceptAction);
    Run(_onCloseAction);
    Close();
}

// An override that returns true makes ClosePopUpRoutine stop before the removal. It has to call
// this version, or run the force-close action itself, if that action is still to happen.
bool PopUpController::OnForcedClose() {
    Run(_onForceCloseAction);
    return false;
}

void PopUpController::Close() { PopUpManager::Instance()->ClosePopUp(this); }

void PopUpController::Run(const std::function<void()>& action) {
    // The action may close the pop-up and so destroy itself; the copy lives on.
    if (const auto copy = action) PopUpManager::Instance()->RunActionOf(this, copy);
}

void PopUpController::ConfigureCanvasSortOrder(int sortOrder) {
    if (_mainCanvas) _mainCanvas->setSortOrder(sortOrder);
}

// Without a canvas the answer is 0, below the manager's default base of 20, so
// CurrentPopUpController prefers a pop-up that has one.
int PopUpController::canvasSortOrder() const { return _mainCanvas ? _mainCanvas->sortOrder() : 0; }

void PopUpController::ToggleInteraction(bool value) {
    if (!_canvasGroup) return Log("No CanvasGroup assigned");
    _canvasGroup->setInteractable(value);
    _canvasGroup->setBlocksRaycasts(value);
}

void PopUpController::SetAlpha(float value) {
    if (!_canvasGroup) return Log("No CanvasGroup assigned");
    _canvasGroup->setAlpha(value);
}

void PopUpController::ToggleActionButtons(bool state) {
    for (const Ref<SceneObject>& button : _buttonObjects)
        if (button) button->require<Button>().setInteractable(state);
}

void PopUpController::Hide() {
    if (_mainCanvas) _mainCanvas->setEnabled(false);
    if (_openingAnimation) _openingAnimation->setEnabled(false);
}

void PopUpController::Reveal() {
    // AddPopUpAsync still blocks all buttons at this point, but the newest claim decides, so this
    // pop-up's buttons work. The Hold is a member, so the claim lasts as long as the controller.
    _input = InputManager::Instance()->GiveInputToPopUp();
    if (_mainCanvas) _mainCanvas->setEnabled(true);
    if (_openingAnimation) _openingAnimation->setEnabled(true);
}

void PopUpController::Log(std::string_view text) const { GameLog::Log("[{}] - {}", object().name, text); }

}  // namespace game
