/*
 * The surgery screen is driven from here: calls from the scene, the tool buttons and the work on
 * the patient are turned into changes of timer, life, step marks, wound bar and messages. `Init`
 * stores the scene controller and hides most of the screen, `InitLife` brings it back, and
 * `StartTimer` sets the clock going. Tool taps pass `acceptsToolTap` and come back through
 * `OnButtonClick`, which tells the operation and releases the previous button. Mistakes meet in
 * `InflictLifeDamage`, where one shared time decides whether they are forgiven.
 */
#include "game/surgery/tools/operation_hud_logic.h"

#include "engine/app/window.h"
#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/general_tables.h"
#include "game/data/rows/surgery_tuning_tables.h"
#include "game/services/analytics_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/score/feedback_logic.h"
#include "game/surgery/score/life_label_logic.h"
#include "game/surgery/tools/operation_hud_button_logic.h"
#include "game/surgery/tools/screen_shape.h"
#include "game/surgery/tools/surgery_message_system_logic.h"
#include "game/surgery/tools/wound_helpers_logic.h"
#include "game/ui/audio_manager.h"
#include "game/ui/game_time_label_logic.h"
#include "game/ui/models/operation_main_view_model.h"

#include <algorithm>
#include <glm/common.hpp>

namespace game {
namespace {

const Registered<OperationHudLogic> registered;

/// Between two taps on tools that both count.
constexpr double toolTapSeconds = 0.15;
// Message ids with this value are skipped by `showMessage`, just like empty ones.
constexpr const char* noMessage = "NONE";
/// The end of the time comes with a countdown.
constexpr int lastSeconds = 10;
/// Between the bar at the finger and the tools, in units of the canvas.
constexpr float sliderToolsGap = 12;

/// Switches on the first of these objects, and the others off.
void showFirst(const std::vector<Ref<SceneObject>>& objects, int number) {
    // With three objects and the number 2 they become on, on, off. Zero or a negative number
    // switches all of them off, and a number beyond the list switches all on.
    for (int i = 0; const auto& each : objects) each->setActive(i++ < number);
}

std::string dots(int number) {
    std::string row;
    for (int i = 0; i < number; ++i) row += "•";
    return row;
}

}  // namespace

void OperationHudLogic::describe(Fields& fields) {
    describeMembers(
        fields,
        MEMBERS(blackOutImage, _buttons, _pauseButton, myCanvas, _lifeLabelLogic, _surgeryTimerLogic, _lifeAnimator,
                _lifeMistakeCooldown, _timeBar, _lastSecondsObj, _lastSecondsLabel, _feedbackLogic, _lifeObject,
                _toolsGroupObj, woundHelperLogic, _qteAlert, _consumableHypothermyObj, areaHeight, areaWidth16_9,
                areaWidth16_10, areaWidth4_3, _dropMargin, _stepsObj, _stepsLabel, _dotsBefore, _dotsAfter,
                progressSteps, progressLines, progressStepsSucceed, slider, sliderAnimator, sliderProgress, sliderValue,
                sliderVerticalOffset, sliderVerticalLimit, sliderLowerLimit));
    fields.method("showPauseScreen", this, &OperationHudLogic::showPauseScreen);
    fields.method("OnBackButton", this, &OperationHudLogic::OnBackButton);
    fields.method("GoToBriefingScreen", this, &OperationHudLogic::GoToBriefingScreen);
    fields.method("ResetScene", this, &OperationHudLogic::ResetScene);
}

// The start

void OperationHudLogic::Init(BriefSceneController& controller) {
    _sceneController = &controller;
    const auto data = DataManager::Instance();
    const auto showsNamesUpTo = data->GeneralDataMap.get(GeneralDataEntriesId::OperationMaxDifficultyToShowToolNames);
    const auto difficulty = data->DifficultyDataMap.get(controller.getDifficulty());
    // Names are shown up to and including the configured difficulty: with a limit of 2, difficulty
    // 2 still has them and 3 doesn't. Without a configured limit they are shown.
    const bool showsNames = !showsNamesUpTo || showsNamesUpTo->Intvalue >= controller.getDifficulty();
    for (const auto& button : _buttons)
        button->Init(*this, controller.IsToolUnavailable(button->buttonType), showsNames);

    // These three stay hidden until `InitLife`.
    _lifeObject->setActive(false);
    _toolsGroupObj->object().setActive(false);
    _pauseButton->setActive(false);
    hideQteAlert();
    // Zero steps also hides the step display, until an operation sets its own number.
    setProgressSteps(0);

    _missionCapForFeedback = data->generalValue(GeneralDataEntriesId::MissionCapForSurgeryFeedback).Intvalue;
    // Without a row for this difficulty there are no glow hints, except those that `SetToolGlow`
    // is forced to show.
    _enableToolGlow = difficulty && difficulty->Hashints;

    woundHelperLogic->operationType = controller.GetOperationType();
}

// Needs `Init` before it, because both callbacks go through `_sceneController`: one leads to the
// fail screen, the other reports that life is low.
void OperationHudLogic::InitLife(BriefSceneController& briefController) {
    _lifeObject->setActive(true);
    _toolsGroupObj->object().setActive(true);
    _pauseButton->setActive(true);
    _lifeLabelLogic->Init(
        briefController, {}, [this] { _sceneController->ShowFailOperationScreen(); },
        [this] { _sceneController->OnLiveLow(); });
    _lifeAnimator->setTrigger("Start");
    _lifeAnimator->setBool("IsTimeOut", false);
    _isPaused = false;
}

void OperationHudLogic::RefreshLife(BriefSceneController& briefController) {
    _lifeLabelLogic->RefreshLifePoints(briefController);
}

void OperationHudLogic::ActivateConsumableFeedback(ConsumableType type, bool on) {
    // Other types of consumable have no sign on this screen and are ignored.
    if (type == ConsumableType::Hypothermy) _consumableHypothermyObj->setActive(on);
}

// Time

void OperationHudLogic::StartTimer(BriefSceneController& briefController) {
    // The timer reports back through three callbacks: one refreshes the countdown, one fails the
    // operation, and one starts the warning.
    _surgeryTimerLogic->Init(
        briefController.operationTime(), _timeBar, [this] { showLastSeconds(); }, [this] { finishTime(); },
        [this] { startTimeOut(); });
    // Sets the countdown for the new time right away, so that nothing old is left standing until
    // the timer first calls back.
    showLastSeconds();
}

void OperationHudLogic::showLastSeconds() {
    // Fractions are cut off: 10.9 seconds count as 10 and already show the countdown, while 0.9
    // counts as 0 and hides it.
    const int left = static_cast<int>(getRemainingTime());
    _lastSecondsObj->setActive(left > 0 && left <= lastSeconds);
    _lastSecondsLabel->setText(std::to_string(left));
}

void OperationHudLogic::startTimeOut() {
    _lifeAnimator->setTrigger("StartTimeOut");
    // The flag stays set until `finishTime` or the next `InitLife` clears it.
    _lifeAnimator->setBool("IsTimeOut", true);
    _sceneController->PlayWarningMusic();
}

void OperationHudLogic::finishTime() {
    _lifeAnimator->setBool("IsTimeOut", false);
    _sceneController->ShowFailOperationScreen();
}

void OperationHudLogic::PauseTimer(bool justClock) {
    stopClock();
    // Only a full pause blocks tool taps, through `acceptsToolTap`. With `justClock` the flag
    // keeps its value, so an earlier full pause isn't lifted.
    if (!justClock) _isPaused = true;
}

void OperationHudLogic::ResumeTimer() {
    // Ends both kinds of pause, whichever one came before.
    _isPaused = false;
    _surgeryTimerLogic->Resume();
}

void OperationHudLogic::stopClock() {
    _surgeryTimerLogic->Pause();
    // `ResumeTimer` doesn't switch this on again itself; the next `showLastSeconds` does, if the
    // time left calls for it.
    _lastSecondsObj->setActive(false);
}
float OperationHudLogic::getRemainingTime() const { return _surgeryTimerLogic->getRemainingTime(); }

// Life

int OperationHudLogic::GetRemainingLifePoints() const { return _lifeLabelLogic->getRemainingLife(); }
int OperationHudLogic::getErrors() const { return _lifeLabelLogic->getErrors(); }
void OperationHudLogic::AddToErrorCount() { _lifeLabelLogic->increaseErrorCount(); }

bool OperationHudLogic::InflictLifeDamage(bool useColdown) {
    const double now = Clock::get().gameTime();
    // With the default of 3 seconds, after a mistake at second 10 another at 12.9 is forgiven and
    // one at 13 counts. A forgiven mistake returns before the time is stored, so it doesn't
    // lengthen the wait. Damage without the cooldown does restart it.
    if (useColdown && now - _lastMistakeTime < _lifeMistakeCooldown) return false;
    _lastMistakeTime = now;
    _lifeAnimator->setTrigger("Mistake");
    _lifeLabelLogic->damageLife();
    return true;
}

bool OperationHudLogic::isInSafeArea(glm::vec2 fingerPos) const {
    const glm::vec2 screen = Window::currentSize(), part = fingerPos / screen;
    const float width = byScreenShape(screen, areaWidth16_9, areaWidth16_10, areaWidth4_3);
    // With the default fields on a screen of 1920 by 1080, the strips are 307 pixels wide at the
    // left and right and reach up to a y of 702. A finger above that height is outside them,
    // however near the side it is.
    return part.y <= areaHeight && (part.x <= width || part.x >= 1 - width);
}

bool OperationHudLogic::isInMistakeArea(glm::vec2 fingerPos) const { return !isInSafeArea(fingerPos); }

bool OperationHudLogic::operationMistake(glm::vec2 fingerPos) {
    // In the safe strips the second half isn't evaluated, so a touch there neither costs life nor
    // starts the cooldown. The result tells whether life was lost, not whether the finger was
    // wrong.
    return isInMistakeArea(fingerPos) && InflictLifeDamage(true);
}

// Uses the time of the last mistake without any damage, so only callers that ask for the cooldown
// are affected.
void OperationHudLogic::operationChangeState() { _lastMistakeTime = Clock::get().gameTime(); }

// Tools

bool OperationHudLogic::acceptsToolTap() {
    const double now = Clock::get().gameTime();
    // Refused taps don't move the stored time: after a tap at 1.0, one at 1.1 is refused and one
    // at 1.2 counts. The start value of -1 lets a tap at time 0 through.
    if (_isPaused || now - _lastToolTap < toolTapSeconds) return false;
    _lastToolTap = now;
    return true;
}

Ref<OperationHudButtonLogic> OperationHudLogic::buttonOf(OperationToolEntries tool) const {
    const auto found = std::ranges::find(_buttons, tool, [](const auto& button) { return button->buttonType; });
    // Callers must check for null, as a tool may have no button here.
    return found == _buttons.end() ? nullptr : *found;
}

void OperationHudLogic::OnButtonClick(OperationToolEntries tool) {
    // Forced, so that a glow which was itself forced goes out even where hints are disabled.
    SetToolGlow(tool, true, false);
    _sceneController->operationController()->changedTool(tool);
    const OperationToolEntries last = std::exchange(_lastToolSelected, tool);
    // The same tool again must keep its button as it is; going on would release the button that
    // was just pressed.
    if (last == tool) return;
    if (const auto button = buttonOf(last)) button->CancelHighlightedState();
}

void OperationHudLogic::SetToolGlow(OperationToolEntries tool, bool forced, bool active) {
    if (!forced && !_enableToolGlow) return;
    if (const auto button = buttonOf(tool)) button->setGlow(active);
}

void OperationHudLogic::ResetToolGlows() {
    for (const auto& button : _buttons) button->setGlow(false);
}

void OperationHudLogic::CleanSelectedButtons() {
    // `_lastToolSelected` is left alone. Taking the same tool afterwards therefore ends early in
    // `OnButtonClick`, and its new press stays visible.
    for (const auto& button : _buttons) button->CancelHighlightedState();
}

void OperationHudLogic::pointToTools() {
    _toolsGroupObj->setTrigger("Ask");
    AudioManager::Instance()->PlaySFX(AudioEventsType::OperationIdle);
}

glm::vec2 OperationHudLogic::withinReach(glm::vec2 screenPos) const {
    // The margin comes from the height for both directions, so it is equally wide on all sides:
    // 108 pixels on a screen 1080 high, with the default field.
    const glm::vec2 screen = Window::currentSize(), margin(_dropMargin * screen.y);
    const float toolsLeft = Place::of(_toolsGroupObj->object()).corners()[0].x;
    // The tools have to begin at least two margins from the left edge, or the lower bound would
    // exceed the upper one.
    return glm::clamp(screenPos, margin, glm::vec2(toolsLeft, screen.y) - margin);
}

// What is done

void OperationHudLogic::countStepsFrom(int before, int all) {
    // Nothing is redrawn here. The labels follow at the next `setProgressSteps` or
    // `succeedProgressStep`, so call this before them.
    _stepsBefore = before;
    _stepsOfOperation = all;
}

void OperationHudLogic::setProgressSteps(int number) {
    _currentProgress = 0;
    _totalProgress = number;
    showFirst(progressSteps, number);
    // Lines lie between the steps, hence one fewer. For zero steps this passes -1, which hides
    // them all.
    showFirst(progressLines, number - 1);
    showFirst(progressStepsSucceed, 0);
    showStep();
}

void OperationHudLogic::succeedProgressStep() {
    showFirst(progressStepsSucceed, ++_currentProgress);
    showStep();
}

void OperationHudLogic::showStep() {
    _stepsObj->setActive(_totalProgress > 0);
    // With 2 steps before and 3 in this block, the label starts at 3 and goes up to 5. The minimum
    // keeps it at 5 after the last success, when the count alone would give 6.
    const int step = _stepsBefore + std::min(_currentProgress + 1, _totalProgress);
    _stepsLabel->setText(formatText(localised("SurgeryHud/Step"), {step, _stepsOfOperation}));
    _dotsBefore->setText(dots(_stepsBefore));
    // Of 6 steps with 2 before and 3 in the block, one dot remains behind. A result of zero or
    // less gives an empty row.
    _dotsAfter->setText(dots(_stepsOfOperation - _stepsBefore - _totalProgress));
}

void OperationHudLogic::changeWoundRatio(float value, glm::vec2 fingerPos) {
    // Cut off, not rounded: 0.999 shows as 99%, so 100% isn't claimed before the wound is closed.
    const int percent = static_cast<int>(value * 100);
    sliderProgress->setValue(value);
    sliderValue->setText(std::to_string(percent) + "%");
    woundHelperLogic->tellProgress(value);
    // A good first stitch may close nothing yet, and shouldn't look like a failure.
    if (percent <= 0) return;
    keepWoundRatioAt(fingerPos);
    // Must follow `keepWoundRatioAt`, which sets the place anew from the finger and would undo
    // this shift.
    slider->setPosition(slider->position() + woundHelperLogic->wayOffMarks(*slider));
    // A quick finger may do both in one frame.
    sliderAnimator->resetTrigger(value < 1 ? "Done" : "Start");
    sliderAnimator->setTrigger(value < 1 ? "Start" : "Done");
}

void OperationHudLogic::keepWoundRatioAt(glm::vec2 fingerPos) {
    // Turns pixels into canvas units counted from the centre: at three quarters of the width of a
    // canvas 1280 wide, x is 0.25 * 1280 = 320. The camera isn't among the described members, so
    // `changeMainCamera` must have set it before.
    glm::vec2 place = (fingerPos / mainCamera->pixelSize() - 0.5f) * canvasSize();
    // The offset keeps the bar away from the finger, and the limits keep it within its range: with
    // the defaults, a finger at 250 would give 330 and ends at 290.
    place.y = std::clamp(place.y + sliderVerticalOffset, sliderLowerLimit, sliderVerticalLimit);
    slider->setPosition(place);
    // The tools would hide it.
    const glm::vec3 tools = Place::of(_toolsGroupObj->object()).corners()[0];
    // Measured from the bar's own place, so it has to be set to the finger first. If the tools
    // begin 100 units away and the bar is 200 wide, the room is 100 - 100 - 12 = -12, and the bar
    // moves 12 to the left.
    const float room = slider->toLocal(tools).x - slider->width() / 2 - sliderToolsGap;
    if (room < 0) slider->setPosition(place + glm::vec2(room, 0));
}

// Messages and overlays

void OperationHudLogic::showMessage(const std::string& id) {
    // The message is only queued and replaces one that still waits; the message box shows it in a
    // later frame step.
    if (!id.empty() && id != noMessage) _sceneController->SurgeryMessageLogic()->QueueMessage(id);
}

void OperationHudLogic::takeBackMessage(const std::string& id) {
    _sceneController->SurgeryMessageLogic()->TakeBackMessage(id);
}

bool OperationHudLogic::isMessageShown() const { return _sceneController->SurgeryMessageLogic()->MessageIsDisplayed(); }

void OperationHudLogic::hideMessage() { _sceneController->SurgeryMessageLogic()->ForceCloseMessage(); }
void OperationHudLogic::setBlackOutAlpha(float alpha) { blackOutImage->setAlpha(alpha); }
void OperationHudLogic::showQteAlert() { _qteAlert->object().setActive(true); }
void OperationHudLogic::hideQteAlert() { _qteAlert->object().setActive(false); }
// Only the animator stops; unlike with `hideQteAlert`, the object stays active.
void OperationHudLogic::pauseQteAlert() { _qteAlert->setEnabled(false); }
void OperationHudLogic::resumeQteAlert() { _qteAlert->setEnabled(true); }
glm::vec2 OperationHudLogic::canvasSize() const { return myCanvas->size(); }

// Feedback

void OperationHudLogic::ShowGoodFeedback() { _feedbackLogic->ShowGoodFeedback(); }
void OperationHudLogic::ShowSilentGoodFeedback() { _feedbackLogic->ShowSilentGoodFeedback(); }
void OperationHudLogic::ShowBadFeedback() { _feedbackLogic->ShowBadFeedback(); }
void OperationHudLogic::ShowTooEarlyBadFeedback() { _feedbackLogic->ShowTooEarlyBadFeedback(); }
void OperationHudLogic::ShowTooLateBadFeedback() { _feedbackLogic->ShowTooLateBadFeedback(); }
void OperationHudLogic::ShowEndlessFeedback() { _feedbackLogic->ShowEndlessBadFeedback(); }
void OperationHudLogic::RestEndlessFeedback() { _feedbackLogic->RestEndlessBadFeedback(); }

// For buttons

void OperationHudLogic::showPauseScreen() {
    // The pause button may be used while there is no operation, and then no tool sound has to
    // stop.
    if (const auto operation = _sceneController->operationController())
        operation->CurrentOperationStage()->StopSfxForActiveTool();
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonPause);
    _sceneController->pauseOperation();
    AnalyticsManager::UIElementClicked("HUDD_001");
}

void OperationHudLogic::OnBackButton() {
    AudioManager::Instance()->StopCurrentMusic(true);
    SceneTransitionManager::Instance()->BackToLastScene();
}

void OperationHudLogic::GoToBriefingScreen() {
    AudioManager::Instance()->StopCurrentMusic(true);
    SceneTransitionManager::Instance()->LoadSceneAsync(SceneIndexEnum::OperationScene,
                                                       std::make_shared<OperationMainViewModel>());
}

void OperationHudLogic::ResetScene() {
    AudioManager::Instance()->StopCurrentMusic(true);
    SceneTransitionManager::Instance()->ResetScene();
}

}  // namespace game
