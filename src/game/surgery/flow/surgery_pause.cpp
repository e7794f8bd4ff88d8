/*
 * Halts and restarts whatever the player is busy with in an operation. Pausing raises the
 * controller's IsPaused, opens the menu and stops either the clock or the complication; resuming
 * lowers the flag and sets the clock going at once, while a complication waits for the countdown
 * routine. Init() comes first, since it stores the controller that the other methods work through.
 */
#include "game/surgery/flow/surgery_pause.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"
#include "game/core/connection/time_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/flow/pause_screen_logic.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/tools/operation_hud_logic.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<SurgeryPause> registered;

constexpr int firstNumber = 3;

}  // namespace

void SurgeryPause::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_pauseScreenLogic, _countdownCanvas, _countdownAnimator, _countdownTime));
}

void SurgeryPause::Init(BriefSceneController& controller) {
    _sceneController = &controller;
    _pauseScreenLogic->Init(controller);
    _countdownCanvas->setEnabled(false);
    TimeManager::Instance()->onConnectionErrorMessageShown.add(this, &SurgeryPause::onConnectionErrorMessageShown);
}

// Also null before Init(), so callers test the result before they touch the operation.
Ref<SurgeryController> SurgeryPause::playedOperation() const {
    return _sceneController && _sceneController->isOperating() ? _sceneController->operationController() : nullptr;
}

void SurgeryPause::pauseOperation() {
    const auto operation = playedOperation();
    if (!operation) return;
    operation->CurrentOperationStage()->StopSfxForActiveTool();
    _sceneController->IsPaused = true;
    _pauseScreenLogic->ToggleMenu(true);
    operation->pauseQteAlert();
    if (!operation->IsPlayingQte()) return _sceneController->HudLogic()->PauseTimer(false);
    // A pause during the countdown drops it with its canvas; resuming then counts again from the
    // full number.
    if (_runningQteCountdown.isRunning()) forceEndCountdown();
    operation->pauseQte();
}

void SurgeryPause::resumeOperation() {
    // Lowered before the countdown starts, as resumeQteFast() refuses to go on while it is set.
    _sceneController->IsPaused = false;
    const auto operation = playedOperation();
    if (!operation) return;
    operation->resumeQteAlert();
    if (operation->IsPlayingQte()) return showCountdown();
    _sceneController->HudLogic()->ResumeTimer();
    // Time can't run out any more for a surgeon who has done everything.
    if (operation->isDone()) _sceneController->HudLogic()->stopClock();
}

void SurgeryPause::pressResume() { _pauseScreenLogic->OnResumeButton(); }
void SurgeryPause::hideScreen() { _pauseScreenLogic->ToggleMenu(false); }

// The countdown

void SurgeryPause::showCountdown() {
    // Two routines at once would double the sounds and resume the complication twice.
    _runningQteCountdown.stop();
    _runningQteCountdown = start(showCountdownRoutine());
}

Routine SurgeryPause::showCountdownRoutine() {
    _countdownCanvas->setEnabled(true);
    _countdownAnimator->setTrigger("Play");
    for (int number = firstNumber; number > 0; --number) {
        AudioManager::Instance()->PlaySFX(AudioEventsType::QTEPounding);
        // The number only divides the time: with a _countdownTime of 3, each of the three sounds
        // is followed by one second.
        co_await seconds(_countdownTime / firstNumber);
    }
    _countdownCanvas->setEnabled(false);
    resumeQteFast();
}

void SurgeryPause::forceEndCountdown() {
    _runningQteCountdown.stop();
    _countdownAnimator->resetTrigger("Play");
    _countdownCanvas->setEnabled(false);
}

void SurgeryPause::resumeQteFast() {
    // The operation is looked up again here, because it may have ended while the numbers ran.
    if (_sceneController->IsPaused) return;
    if (const auto operation = playedOperation()) operation->resumeQte();
}

// What interrupts the player

void SurgeryPause::applicationPaused(bool isPaused) {
    const auto operation = playedOperation();
    // Coming back to the game resumes nothing: that is left to the player.
    if (!isPaused || !operation || _sceneController->IsPaused) return;
    // An emergency that waits for the guide's words goes on only when the player has read them.
    const bool waitsForPlayer =
        operation->IsPlayingQte() && operation->isQtePaused() && !_runningQteCountdown.isRunning();
    // A complication is also paused while its countdown runs, but that one would go on by itself,
    // so it does get the menu.
    if (!waitsForPlayer) pauseOperation();
}

void SurgeryPause::onConnectionErrorMessageShown() {
    if (playedOperation() && !_sceneController->IsPaused) pauseOperation();
}

}  // namespace game
