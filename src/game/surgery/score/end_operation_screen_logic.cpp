/*
 * Shows the result of an operation and then moves the scene on, by whichever comes first: the
 * continue button, the application being paused or a timed delay. Init must supply the scene
 * controller before anything is shown, because both the texts and the final step go through it.
 * The active state of the animator's object serves as the shared "is shown" flag, and hiding the
 * screen is what turns later requests away.
 */
#include "game/surgery/score/end_operation_screen_logic.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "game/data/rows/operation_tables.h"
#include "game/profile/names_in_texts.h"
#include "game/services/analytics_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/look/patient_picture.h"
#include "game/surgery/tools/operation_hud_logic.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<EndOperationScreenLogic> registered;

}  // namespace

void EndOperationScreenLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(endOperationScreenCanvas, endOperationScreenAnimator, operationTitle, _screenTitle,
                                    _reason, _patient, _screenTitleReward, _nextScreenDelay, _completeSurgeryMusic));
    fields.method("OnContinueButton", this, &EndOperationScreenLogic::OnContinueButton);
}

// A game that is put away may never come back, and what was won counts only with the score.
void EndOperationScreenLogic::applicationPaused(bool isPaused) {
    if (isPaused) goOnIfShown();
}

void EndOperationScreenLogic::Init(BriefSceneController& sc) {
    _sceneController = &sc;
    ToggleScreen(false);
}

bool EndOperationScreenLogic::isShown() const { return endOperationScreenAnimator->object().isActive(); }

void EndOperationScreenLogic::ToggleScreen(bool enable) {
    endOperationScreenCanvas->setEnabled(enable);
    endOperationScreenAnimator->object().setActive(enable);
    if (enable && _screenTitle) OnLocalizeTitleScreen();
}

void EndOperationScreenLogic::OnLocalizeTitleScreen() {
    _screenTitle->setText(Constants::ParsePlayerHospitalAndPatientName(localised(_screenTitleReward), ""));
}

void EndOperationScreenLogic::ShowEndOperationScreen(const OperationsMainDataEntriesData& operationData, bool playerWon,
                                                     bool wasSurgeryCompleted) {
    operationTitle->setKey(operationData.Brieftitle);
    // Time still on the clock means that something else ended the operation, so 12 seconds left
    // selects the life text and 0 the time text.
    if (_reason)
        _reason->setKey(_sceneController->HudLogic()->getRemainingTime() > 0 ? "SurgeryMenus/Life_Is_Up"
                                                                             : "SurgeryMenus/Time_Is_Up");
    _patient->wearPlasters(_sceneController->healedPlaces());
    // Kept for OnContinueButton, which reports a different code for a win and a loss.
    _playerWon = playerWon;
    if (wasSurgeryCompleted && _completeSurgeryMusic) {
        AudioManager::Instance()->StopCurrentMusic(false);
        AudioManager::Instance()->PlayMusic(_completeSurgeryMusic, false, true, false);
    }
    ToggleScreen(true);
    // Ends a wait left from an earlier showing, so that it can't close this one too soon.
    _delay.stop();
    _delay = start(DelayedNextScreenLoad(_nextScreenDelay));
}

// Calls goOn directly, since goOnIfShown would stop the very routine that is running.
Routine EndOperationScreenLogic::DelayedNextScreenLoad(float delay) {
    co_await seconds(delay);
    goOn();
}

void EndOperationScreenLogic::OnContinueButton() {
    // Checked here as well as in goOnIfShown, so that a late tap neither plays the sound nor
    // counts as a click.
    if (!isShown()) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectSurgery);
    AnalyticsManager::UIElementClicked(_playerWon ? "SUCC_001" : "FAIL_001");
    goOnIfShown();
}

void EndOperationScreenLogic::goOnIfShown() {
    if (!isShown()) return;
    // Without this the pending delay would still fire and finish the operation part a second time.
    _delay.stop();
    goOn();
}

void EndOperationScreenLogic::goOn() {
    // Hidden before the controller is told, so anything that asks isShown during that call already
    // gets false.
    ToggleScreen(false);
    _sceneController->finishOperationPart(false);
}

}  // namespace game
