/*
 * Plays an op-block's actions in order, with animations around them. started() plays the opening,
 * whose callback calls startOpAction(0); a finished action calls endOpAction(), which leads to
 * startPartAnimation(), whose callback starts the next action or reports the wound ready. While an
 * action runs, _currentOpActionsConfig points to it, and updates, touches and questions about
 * tools are handed on to it; between two actions it is null and they are not. registerStage() has
 * to come before started(), which uses the stage at once.
 */
#include "game/surgery/actions/operation_action_controller.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "game/surgery/actions/new_tray_controller.h"
#include "game/surgery/look/closing.h"
#include "game/surgery/wounds/wound_base.h"
#include "game/ui/effects/vfx_manager.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<OperationActionController> registeredController;
const Registered<OperationAreaHelper> registeredArea;

/// An animation that hasn't begun by then never will.
constexpr double secondsToBegin = 1;
/// The screen has a mark for each.
constexpr std::size_t mostSteps = 10;
/// Draws back, so that one sees the closed patient.
constexpr const char* closingAnimation = "Close";

}  // namespace

void OpActionsConfig::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(opActionConfig, endAnimation, startMessage, endMessage));
}

void OperationAreaHelper::describe(Fields& fields) { fields("areaSize", areaSize); }

void OperationActionController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(mainCamera, animator, startAnimation, operationActionsConfig, trayController));
    // An empty list would leave startOpAction(0) without an element to index.
    fields.check([this] {
        if (operationActionsConfig.empty() || operationActionsConfig.size() > mostSteps)
            throw ContentError(object().path() + " needs 1 to 10 actions");
    });
}

// The sequence

void OperationActionController::AwakeActions() {
    for (const auto& step : operationActionsConfig) {
        step.opActionConfig->awakeActions(*this);
        // Steps stay disabled until startOpAction() reaches them.
        step.opActionConfig->setEnabled(false);
    }
    if (trayController) trayController->object().setActive(false);
    // A second pass, so that awakeActions() has run for all steps, not just the earlier ones, when
    // the first late call comes.
    for (const auto& step : operationActionsConfig) step.opActionConfig->lateAwakeActions(*this);
}

void OperationActionController::started() {
    _operationstage->setProgressSteps(static_cast<int>(operationActionsConfig.size()));
    // With fadeDirEnter the alpha is 1 - part, so the black-out falls from 1 to 0 while the
    // animation plays.
    start(animationAndDelayedAction(startAnimation, true, true, [this] {
        _operationstage->moveLineCameraToMainCamera();
        startOpAction(0);
    }));
}

// The action is enabled and has its stage before internalStart(), because actions such as the
// blends use _operationstage there.
void OperationActionController::startOpAction(int part) {
    _currentOpAction = part;
    const OpActionsConfig& step = operationActionsConfig[static_cast<std::size_t>(part)];
    _currentOpActionsConfig = step.opActionConfig;
    OperationActionBase& action = *step.opActionConfig;
    action.setEnabled(true);
    action.registerStage(*_operationstage);
    action.internalStart();
    if (auto* wound = dynamic_cast<WoundBase*>(&action)) wound->OnCameraFinishedMovement();
    _operationstage->showMessage(step.startMessage);
    _operationstage->operationChangeState();
    // A finger that is still down goes on working without a new press.
    if (_finger) action.goOnWith(*_finger);
}

void OperationActionController::endOpAction() {
    VFXManager::Instance()->StopAllActiveVFX();
    _operationstage->StopSfxForActiveTool();
    // The pointer is needed for this call and cleared right after it, so that lateStep() no longer
    // reaches the finished action. _currentOpAction keeps its index for startPartAnimation().
    _currentOpActionsConfig->EndRoutine();
    _currentOpActionsConfig = nullptr;
    _operationstage->ResetToolGlows();
    _operationstage->succeedProgressStep();
    // During a QTE no animation starts here; the sequence stands still until startPartAnimation()
    // is called from outside.
    if (_operationstage->IsOnQte())
        _finger.reset();
    else
        startPartAnimation();
}

// _currentOpAction is still the step just done. With 3 steps, index 1 gives 2 < 3 and leads on to
// step 2; index 2 gives 3 < 3, which is false, and ends the op-block.
void OperationActionController::startPartAnimation() {
    const OpActionsConfig& step = operationActionsConfig[static_cast<std::size_t>(_currentOpAction)];
    if (_currentOpAction + 1 < static_cast<int>(operationActionsConfig.size())) {
        start(animationAndDelayedAction(step.endAnimation, false, false, [this] {
            startOpAction(_currentOpAction + 1);
            _operationstage->moveLineCameraToMainCamera();
        }));
    } else {
        // The patient stays in view behind the end of the operation.
        const bool isLast = _operationstage->isEndOperationBlock();
        auto* closing = isLast ? object().componentBelow<Closing>() : nullptr;
        if (closing) closing->close(*mainCamera);
        // With fadeDirEnter off the alpha rises from 0 to 1, so a block that isn't the last one
        // ends in black. A Closing found below this object replaces the step's own end animation.
        start(animationAndDelayedAction(closing ? closingAnimation : step.endAnimation, !isLast, false,
                                        [this] { _operationstage->woundReady(); }));
        if (isLast) _operationstage->endOperationPauseTimer();
    }
    _operationstage->showMessage(step.endMessage);
}

// A coroutine: the name and the callback are taken by value, because they are read after
// suspensions, when the caller's own may be gone.
Routine OperationActionController::animationAndDelayedAction(std::string animationName, bool useFade, bool fadeDirEnter,
                                                             std::function<void()> onEndAnim) {
    const auto fade = [&](float part) {
        if (useFade) _operationstage->setBlackOutAlpha(fadeDirEnter ? 1 - part : part);
    };
    if (animator && animator->hasState(animationName)) {
        _operationstage->setCameraMoving(true);
        // Only an animation that really plays forgets the finger. Without one it stays, and
        // startOpAction() hands it to the next action.
        _finger.reset();
        fade(0);
        animator->play(animationName);
        // The new state may not show in the frame of play(), so wait for it, but no longer than
        // secondsToBegin. The length is waited out either way.
        const double latest = Clock::get().gameTime() + secondsToBegin;
        while (animator->currentState() != animationName && Clock::get().gameTime() < latest) co_await nextFrame();
        const auto length = static_cast<float>(animator->lengthOf(animationName));
        for (float timer = 0; timer < length;) {
            timer += Clock::get().delta();
            // The last frame can overshoot: a timer of 1.2 with length 1 is capped at 1.
            fade(std::min(timer / length, 1.f));
            co_await nextFrame();
        }
    } else {
        // An empty name asks for no animation and isn't an error. Either way the fade jumps to its
        // end value and the callback follows without a wait.
        if (!animationName.empty()) GameLog::LogError("{} has no animation {}", object().path(), animationName);
        fade(1);
    }
    // Comes before the callback, so that the next action doesn't start with the camera still
    // marked as moving.
    _operationstage->setCameraMoving(false);
    onEndAnim();
}

// Touches

void OperationActionController::lateStep() {
    if (_currentOpActionsConfig) _currentOpActionsConfig->internalLateUpdate(Clock::get().delta());
}

void OperationActionController::onPress(glm::vec2 fingerPos) {
    // Kept even when no action runs, so that a press between two steps can reach the next one
    // through goOnWith().
    _finger = fingerPos;
    if (_currentOpActionsConfig) _currentOpActionsConfig->onPress(fingerPos);
    _operationstage->PlaySfxForActiveTool();
}

void OperationActionController::followFinger(glm::vec2 fingerPos) {
    _finger = fingerPos;
    if (_currentOpActionsConfig) _currentOpActionsConfig->followFinger(fingerPos);
}

void OperationActionController::onRelease() {
    _finger.reset();
    if (_currentOpActionsConfig) _currentOpActionsConfig->onRelease();
    _operationstage->StopSfxForActiveTool();
}

void OperationActionController::pointToMark() {
    if (_currentOpActionsConfig) _currentOpActionsConfig->pointToMark();
}

bool OperationActionController::hasWorkFor(OperationToolEntries tool) const {
    return _currentOpActionsConfig && _currentOpActionsConfig->hasWorkFor(tool);
}

SpecialMessages OperationActionController::getMistakeMessage() const {
    return _currentOpActionsConfig ? _currentOpActionsConfig->getMistakeMessage() : SpecialMessages::None;
}

SpecialMessages OperationActionController::getWrongToolMessage() const {
    return _currentOpActionsConfig ? _currentOpActionsConfig->getWrongToolMessage() : SpecialMessages::None;
}

SpecialMessages OperationActionController::getMisuseMessage() const {
    return _currentOpActionsConfig ? _currentOpActionsConfig->getMisuseMessage() : SpecialMessages::None;
}

SpecialMessages OperationActionController::getCorrectToolMessage(OperationToolEntries buttonType) const {
    return _currentOpActionsConfig ? _currentOpActionsConfig->getCorrectToolMessage(buttonType) : SpecialMessages::None;
}

}  // namespace game
