/*
 * Runs one op-block: it creates the wound or the sequence of actions, moves the camera in, passes
 * the finger on to the work, answers wrong tools and places, and reports the end to the
 * SurgeryController. registerController has to come before setInitData, which builds the work that
 * the touch methods need. For a wound the callback at the end of a camera move carries the flow
 * on: after the first move the work begins, after the last one the op-block is finished. Touch
 * handling and the nurse's hints share the times of the last progress, step and stroke.
 */
#include "game/surgery/flow/operation_stage.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/render/line_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/easing.h"
#include "engine/scene/world.h"
#include "engine/ui/control.h"
#include "engine/ui/graphic.h"
#include "engine/ui/ui.h"
#include "game/core/input/input_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/general_tables.h"
#include "game/data/rows/operation_tables.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/look/closing.h"
#include "game/surgery/look/patient_coat.h"
#include "game/surgery/tools/operation_hud_logic.h"
#include "game/surgery/tools/wound_helpers_logic.h"
#include "game/surgery/wounds/wound_base.h"
#include "game/ui/audio_manager.h"
#include "game/ui/effects/vfx_manager.h"

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<OperationStage> registered;

constexpr const char* noQteId = "None";
/// Who has only just got on, or heard something, knows where to work.
constexpr double secondsToKnow = 0.5;
/// Who holds a tool beside its place for so long believes that it works.
constexpr double secondsToDoubt = 1;
/// Who rubs in short strokes may begin the next one before seeing that the step is done.
constexpr double secondsToNotice = 2;
/// So far from where a cut ends, or from the line itself, the scalpel has left it. As parts of the screen's height.
constexpr float besideCut = 0.06f, besideLine = 0.12f;
/// A finger that strays no further is at rest. Of the screen's height.
constexpr float atRest = 0.02f;

struct ToolSound {
    AudioEventsType first = AudioEventsType::None, thenLoops = AudioEventsType::None;
};

// A tool that isn't listed gets None for both sounds, by which PlaySfxForActiveTool knows that
// there is nothing to play. The second sound of the applicator depends on the effect, that of the
// scalpel on the special state.
ToolSound soundOf(OperationToolEntries tool, VFXId effect, SpecialSFXState state) {
    using enum AudioEventsType;
    switch (tool) {
        case OperationToolEntries::LASER: return {UseLaserIntro, UseLaserLoop};
        case OperationToolEntries::APPLICATOR:
            return {UseApplicatorStart, effect == VFXId::ToolApplicatorHealing ? HealBurnAction : UseApplicatorLoop};
        case OperationToolEntries::SCALPEL:
            return {UseScalpelStart, state == SpecialSFXState::TumorRemoval ? RemoveTumorAction : UseScalpelLoop};
        case OperationToolEntries::RAZOR: return {UseRazorLoop, UseRazorLoop};
        case OperationToolEntries::SUCTION: return {UseSuctionLoop, UseSuctionLoop};
        default: return {};
    }
}

}  // namespace

void OperationStage::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(woundTemplate, templateForHoof, templateForSplitHoof, templateForRoundEar,
                                    templateForHangingEar, templateForCrown, _steps, _place, _plaster, defaultCamera,
                                    defaultCamSize, defaultCamRotation, cameraMovements, stageMusic, stageAmbienceMusic,
                                    stageSnapshot, _toolsVfxConfiguration));
}

// The camera goes first, so that a move that ends in this frame already lets the finger through to
// the work.
void OperationStage::frameStep() {
    if (_movingCameraDefinition) moveCameraUpdate(Clock::get().delta());
    followFinger();
    if (_work) getWoundHelper()->letHandsWait(!hasWorkFor(getCurrentSelectedTool()));
    // The player also counts as busy while takesTouches is false, so that this time doesn't add up
    // to a reminder.
    _advice.breakSilence(Clock::get().delta(), !takesTouches() || (_isTouched && hasWorkFor(getCurrentSelectedTool())));
}

void OperationStage::registerController(SurgeryController& controller) { _surgerycontroller = &controller; }

OperationHudLogic& OperationStage::hud() const { return *_surgerycontroller->HudLogic(); }

// The start

void OperationStage::setInitData(MoveType startMove, MoveType endMove, Ref<LineRenderer> stitchLine) {
    if (woundTemplate.empty()) throw MissingObject("Not wound defined in the operation stage");
    _currentStepProgress = 0;
    _isDone = false;
    _advice.showOn(_surgerycontroller->HudLogic());
    SceneObject& work = World::get().instantiate(templateForPatient(), &object());
    work.setActive(true);
    _mainCamera = _surgerycontroller->getOperationCamera();
    _lineCamera = _surgerycontroller->getLinesCamera();
    _stitchLine = stitchLine;
    // The way in fades from black to clear; woundReady turns the direction round for the way out.
    _useFadeAlpha = _fadeDirEnterStage = true;
    _forceToolHighlight = false;
    _currentSpecialSfxState = SpecialSFXState::None;
    // Actions are looked up only where there is no wound, so one of the two pointers stays null
    // and tells the kinds apart later. _work points at whichever was found, and the touch methods
    // use it for both.
    _activeWound = work.component<WoundBase>();
    _activeOpActionController = _activeWound ? nullptr : work.component<OperationActionController>();
    _work = _activeWound ? Ref<ToolWork>(_activeWound.get()) : Ref<ToolWork>(_activeOpActionController.get());
    if (!_work) throw MissingObject(woundTemplate + " has neither a wound nor actions");
    if (_surgerycontroller->isStartOperationBlock()) playMusic();
    if (_activeWound)
        startWound(startMove, endMove);
    else
        startActions();
}

// The first entry whose condition holds and whose template isn't empty wins, so the order ranks
// them. A patient with round ears whose skull is operated on gets the round ear template, and the
// one for the crown only if the former is empty. Split hooves don't fall back on the template for
// plain hooves.
const std::string& OperationStage::templateForPatient() const {
    const PatientCoat patient = PatientCoat::current();
    const bool isOnCrown = std::ranges::any_of(_surgerycontroller->workPlaces(), [](OperatedPlace place) {
        return place == OperatedPlace::Skull || place == OperatedPlace::Cloud;
    });
    for (const auto& [isFor, other] : {std::pair(patient.hasHooves && patient.hasSplitHooves, &templateForSplitHoof),
                                       {patient.hasHooves && !patient.hasSplitHooves, &templateForHoof},
                                       {patient.hasRoundEars, &templateForRoundEar},
                                       {patient.hasHangingEars, &templateForHangingEar},
                                       {isOnCrown, &templateForCrown}})
        if (isFor && !other->empty()) return *other;
    return woundTemplate;
}

void OperationStage::startWound(MoveType startMove, MoveType endMove) {
    _activeWound->registerStage(*this);
    _mainCamera->object().setActive(true);
    hud().changeMainCamera(_mainCamera);
    // Stays black until the move fades it, or until startCameraMovement clears it because there is
    // no move.
    hud().setBlackOutAlpha(1);
    // Both point into cameraMovements, so that list must not change its size while they are in
    // use. One definition may serve as start and end; among several of the same type the last one
    // wins.
    _startCameraMovement = _endCameraMovement = nullptr;
    for (auto& move : cameraMovements) {
        if (move.type != startMove && move.type != endMove) continue;
        // The poses belong to the wound that has just been created, so they can't be computed any
        // earlier.
        move.calculateHelperVars(_activeWound->cameras);
        if (move.type == startMove) _startCameraMovement = &move;
        if (move.type == endMove) _endCameraMovement = &move;
    }
    // Without a move the wound is seen at once, so it has to be ready.
    _activeWound->startAlone();
    // Has to be set before startCameraMovement, which calls it at once when there is no move.
    onEndCameraMovement = [this] {
        giveStartMessage();
        _activeWound->OnCameraFinishedMovement();
        // The player may have taken the tool on the way.
        if (hasWorkFor(getCurrentSelectedTool())) _activeWound->showToolTutorial();
    };
    startCameraMovement(_startCameraMovement);
}

void OperationStage::startActions() {
    _activeOpActionController->registerStage(*this);
    _activeOpActionController->AwakeActions();
    hud().setBlackOutAlpha(1);
    // The actions bring their own camera. _mainCamera has to follow, because finger distances are
    // measured by its pixel size.
    _mainCamera->object().setActive(false);
    _mainCamera = _activeOpActionController->mainCamera;
    hud().changeMainCamera(_mainCamera);

    // The count is raised before it is compared: with a limit of 3, the highlights are forced at
    // counts 1, 2 and 3, and no longer at 4.
    const int shown = ++ProfileManager::Instance()->LocalProfileData->NewWoundsShowCounter.findOrAdd(woundTemplate);
    _forceToolHighlight =
        shown <= DataManager::Instance()->generalValue(GeneralDataEntriesId::NewOpsTimesToForceHighlights).Intvalue;
}

void OperationStage::playMusic() { _surgerycontroller->StartMusic(stageMusic, stageAmbienceMusic, stageSnapshot); }

// The camera

void OperationStage::startCameraMovement(CameraMovementDefinitions* move, float atLeast, float after) {
    if (_movingCamera) return GameLog::Log("Camera already moving");
    if (move) {
        // The timer starts below zero, so the view rests for `after` seconds first: with 1.5
        // seconds of rest and a move of 2, the end comes after 3.5. `atLeast` stretches a move
        // that would be too short.
        _movingCameraTimer = -after;
        _movingCameraTime = std::max(move->moveTime, atLeast);
        _movingCamera = true;
        _movingCameraDefinition = move;
        // Takes the start pose now, since moveCameraUpdate leaves the camera alone while the timer
        // is below zero.
        moveCamera(move->at(0));
        return;
    }
    // This way needs a wound, which owns the poses, so it isn't open to a sequence of actions. The
    // end callback runs before this call returns.
    CameraPose pose = poseOf(_activeWound->cameras, defaultCamera);
    pose.rotation = defaultCamRotation;
    pose.size = defaultCamSize;
    moveCamera(pose);
    // What ends the move may begin the next op-block, which darkens the screen itself.
    hud().setBlackOutAlpha(0);
    if (onEndCameraMovement) onEndCameraMovement();
}

void OperationStage::moveCameraUpdate(float dt) {
    if (isPaused()) return;
    _movingCameraTimer += dt;
    if (_movingCameraTimer < 0) return;
    // Fast at first, then slower: after half the time quadOut gives 0.75, so that on the way in
    // only a quarter of the black is left.
    const float part = eased(Easing::quadOut, _movingCameraTimer / _movingCameraTime);
    moveCamera(_movingCameraDefinition->at(part));
    if (_useFadeAlpha) hud().setBlackOutAlpha(_fadeDirEnterStage ? 1 - part : part);
    if (part < 1) return;
    // Both marks go before the callback runs, because it may start the next move, and
    // startCameraMovement refuses one while _movingCamera is set.
    _movingCameraDefinition = nullptr;
    _movingCamera = false;
    if (onEndCameraMovement) onEndCameraMovement();
}

void OperationStage::moveCamera(const CameraPose& pose) {
    // Position and target have to differ, since a vector of length zero has no direction.
    const glm::vec3 direction = glm::normalize(pose.target - pose.position);
    // Looking straight down, the top of the picture is the far side of the table.
    const glm::vec3 up = std::abs(direction.y) > 0.999f ? glm::vec3(0, 0, 1) : glm::vec3(0, 1, 0);
    SceneObject& camera = _mainCamera->object();
    camera.setPosition(pose.position);
    // The roll is applied after the look rotation and about the line of sight, so it turns the
    // picture without shifting the target from its centre.
    camera.setRotation(glm::angleAxis(glm::radians(pose.rotation), direction) * glm::quatLookAtLH(direction, up));
    _mainCamera->orthographicSize = pose.size;
    moveLineCameraToMainCamera();
}

void OperationStage::moveLineCameraToMainCamera() { _lineCamera->copyViewFrom(*_mainCamera); }

// Touches

void OperationStage::enableInputs() {
    const auto input = InputManager::Instance();
    if (!input) return;
    // Removing the handlers first keeps a second call from adding them twice, which would pass
    // each touch on two times.
    disableInputs();
    input->onPressEvent.add(this, &OperationStage::onPress);
    input->onPressingEvent.add(this, &OperationStage::onPressing);
    input->onReleaseEvent.add(this, &OperationStage::onRelease);
}

void OperationStage::disableInputs() {
    const auto input = InputManager::Instance();
    if (!input) return;
    input->onPressEvent.removeAllOf(this);
    input->onPressingEvent.removeAllOf(this);
    input->onReleaseEvent.removeAllOf(this);
}

// Also true before there is any work, which is why code behind this test uses _work unchecked.
bool OperationStage::ignoresTouches() const { return !_work || _movingCamera || isPaused(); }

void OperationStage::onPress(glm::vec2 fingerPos) {
    // Ends a stroke that is still open while its own marks are in place; only then are they
    // cleared for the new one.
    letGo();
    _isAtDonePlace = _isToldOfTool = _isShownPlace = false;
    _pressedAt.reset();
    _finger = Input::get().touches().empty() ? 0 : Input::get().touches().front().finger;
    // A touch that begins on a control is ignored until it is released. One that comes too early,
    // for example during a camera move, is only noted, and onPressing begins its stroke as soon as
    // touches count again.
    _isOnButton = bool(Ui::get().hitTest(fingerPos).control);
    _isEarly = !_isOnButton && ignoresTouches();
    if (!_isOnButton && !_isEarly) beginStroke(fingerPos);
}

void OperationStage::beginStroke(glm::vec2 fingerPos) {
    _isTouched = true;
    _strokeBeganAt = Clock::get().gameTime();
    // MAX stands for an empty hand.
    if (getCurrentSelectedTool() == OperationToolEntries::MAX) {
        hud().pointToTools();
        remind("TakeTool");
    }
    _work->onPress(fingerPos);
    _pressedAt = fingerPos;
}

void OperationStage::onPressing(glm::vec2 fingerPos) {
    if (_isOnButton || ignoresTouches()) return;
    const auto& touches = Input::get().touches();
    // When the finger of this stroke is gone but another one is still down, the stroke ends
    // instead of jumping to the other finger.
    if (std::ranges::none_of(touches, [this](const Touch& touch) { return touch.finger == _finger; })) return letGo();
    if (std::exchange(_isEarly, false)) beginStroke(fingerPos);
    _isTouched = true;
    _fingerPlace = fingerPos;
    hud().keepWoundRatioAt(fingerPos);
    // A quick finger is elsewhere by now, but its stroke begins where it came down.
    if (const auto start = std::exchange(_pressedAt, std::nullopt)) _work->followFinger(*start);
    // Tested again, because following the start point may have completed a step, and with it begun
    // a complication or the camera move out.
    if (!_isOnQte && !ignoresTouches()) _work->followFinger(fingerPos);
    // A hint may come while the finger is still down. tellWhereToWork sets _gotOnAt to the
    // present, which makes wasInVain false in the next frames, so the hint isn't given again in
    // each of them.
    if (Clock::get().gameTime() > _strokeBeganAt + secondsToDoubt && wasInVain()) tellWhereToWork();
}

void OperationStage::onRelease() {
    // A quick finger moves on until it is lifted.
    const auto& touches = Input::get().touches();
    if (touches.size() == 1 && touches.front().phase == TouchPhase::Ended) onPressing(touches.front().position);
    _isOnButton = _isEarly = false;
    letGo();
}

// Handles the frames without a touch or with several: the stroke stays with the finger that began
// it and ends when that finger is lifted, cancelled or no longer listed. A single touch is left to
// the events of the InputManager.
void OperationStage::followFinger() {
    const auto& touches = Input::get().touches();
    if (touches.size() == 1) return;
    const auto own = std::ranges::find(touches, _finger, &Touch::finger);
    if (_isTouched && !_isOnQte && own != touches.end()) onPressing(own->position);
    if (own == touches.end() || own->phase == TouchPhase::Ended || own->phase == TouchPhase::Cancelled) letGo();
}

void OperationStage::letGo() {
    // While touches are ignored the stroke stays open. followFinger calls this again in later
    // frames, so a finger lifted during a pause releases the work once the pause is over.
    if (!_isTouched || ignoresTouches()) return;
    _isTouched = false;
    _work->onRelease();
    if (wasInVain() || hasLeftCut()) tellWhereToWork();
}

// Tells whether the stroke has had no effect and the player should hear why. Complications, steps
// just done and times when no tool is asked for are ruled out first; after that a needed tool is
// judged by other rules than a wrong one.
bool OperationStage::wasInVain() const {
    const OperationToolEntries tool = getCurrentSelectedTool();
    const bool isNeeded = std::ranges::count(_currentNeededTool, tool) > 0,
               tellsByItself = tool == OperationToolEntries::FORCEPS || tool == OperationToolEntries::NEEDLE_THREAD;
    if (_isOnQte || _currentNeededTool.empty() || _isAtDonePlace || hasJustDoneStep()) return false;
    // An empty hand has been sent to the tools by beginStroke already, and forceps and needle
    // count as tools that answer by themselves.
    if (isNeeded ? tellsByItself : tool == OperationToolEntries::MAX) return false;
    // The sucker works at rest, and one can hold it beside the fluid for a long time.
    if (isNeeded && tool == OperationToolEntries::SUCTION)
        return !_isShownPlace && _gotOnAt < Clock::get().gameTime() - secondsToDoubt;
    if (isNeeded && isHeldStill()) return !_isShownPlace;
    // A stroke that began at 10.0 was in vain if the last progress and the last message both came
    // before 9.5. Progress during the stroke is later than its start, and so makes this false.
    return std::max(_gotOnAt, _advice.spokeAt()) < _strokeBeganAt - secondsToKnow;
}

// Compares the finger with the spot where the wound last changed. In a view 1000 pixels high it
// rests if it is less than 20 pixels away, more than a second after both the last progress and the
// start of the stroke. Without such a spot since the last step there is nothing to compare, and
// the answer is false.
bool OperationStage::isHeldStill() const {
    const HelperType guide = getWoundHelper()->currentHelper();
    if (guide == HelperType::Cut || guide == HelperType::Tumor || !_gotOnPlace) return false;
    return Clock::get().gameTime() > std::max(_gotOnAt, _strokeBeganAt) + secondsToDoubt &&
           glm::distance(_fingerPlace, *_gotOnPlace) < atRest * _mainCamera->pixelSize().y;
}

// After a step at 20.0 the tool that did it is spared until 22.0, while a different tool is judged
// at once.
bool OperationStage::hasJustDoneStep() const {
    return getCurrentSelectedTool() == _toolOfLastStep && Clock::get().gameTime() < _lastStepAt + secondsToNotice;
}

// True for the rest of a stroke that has completed a step, unless a wrong tool has been pointed
// out since. Mistakes and damage are skipped meanwhile, so that a finger that runs on costs
// nothing.
bool OperationStage::goesOnAfterStep() const { return _lastStepAt > _strokeBeganAt && !_isToldOfTool; }

// The place counts as done if the work has nothing more particular to say than that the tool is
// wrong, and the tool either has just finished a step or did the last one and is still asked for.
bool OperationStage::isDonePlace() const {
    const SpecialMessages message = _work->getMisuseMessage();
    const bool hasMoreToSay = message != SpecialMessages::None && message != CommonMessages::wrongTool;
    const bool isNeededElsewhere = getCurrentSelectedTool() == _toolOfLastStep && asksFor(_toolOfLastStep);
    return !hasMoreToSay && (isNeededElsewhere || hasJustDoneStep());
}

bool OperationStage::hasLeftCut() const {
    if (_isOnQte || !_gotOnPlace || !hasWorkFor(getCurrentSelectedTool())) return false;
    if (getWoundHelper()->currentHelper() != HelperType::Cut) return false;
    // In a view 1000 pixels high the finger may be up to 60 pixels from where the cut last grew.
    if (glm::distance(_fingerPlace, *_gotOnPlace) > besideCut * _mainCamera->pixelSize().y) return true;
    // What opens widely also gives way to a cut beside its line.
    const glm::vec2 onScreen = (_fingerPlace / _mainCamera->pixelSize() - 0.5f) * canvasSize();
    // The finger is now in canvas units around the middle of the screen, so the limit is a part of
    // the canvas height as well: 120 units where that is 1000.
    return getWoundHelper()->distanceToCutLine(onScreen) > besideLine * canvasSize().y;
}

// MAX has to be excluded here, because asksFor accepts any value while no tool is named. Beyond
// that, both the stage's list and the work itself have to want the tool.
bool OperationStage::hasWorkFor(OperationToolEntries tool) const {
    return tool != OperationToolEntries::MAX && asksFor(tool) && _work->hasWorkFor(tool);
}

void OperationStage::tellOfOtherTool() {
    const bool isOneNeeded = std::ranges::any_of(_currentNeededTool, [this](auto tool) { return hasWorkFor(tool); });
    // The step is done, and only has to come to its end.
    if (!isOneNeeded) return;
    hud().pointToTools();
    remindOfTool(_work->getMisuseMessage(), false);
}

// Answers a finger that works where all is done: if the tool still has work, its mark is pointed
// out, otherwise the player is sent to the tools and the instruction is repeated.
void OperationStage::hintAtNextWork() {
    if (hasWorkFor(getCurrentSelectedTool())) return _work->pointToMark();
    hud().pointToTools();
    _advice.repeatInstruction();
}

void OperationStage::tellWhereToWork() {
    // Has to be asked before _gotOnAt is set to the present, after which isHeldStill would be
    // false.
    const bool wasStill = isHeldStill();
    _gotOnAt = Clock::get().gameTime();
    if (!hasWorkFor(getCurrentSelectedTool())) return tellOfOtherTool();
    _isShownPlace = true;
    // Who holds it where all is done has made no mistake.
    AudioManager::Instance()->PlaySFX(wasStill ? AudioEventsType::OperationIdle : AudioEventsType::ButtonCancel);
    _work->pointToMark();
    const bool worksAtRest = getCurrentSelectedTool() == OperationToolEntries::SUCTION;
    const HelperType guide = getWoundHelper()->currentHelper();
    const std::string id = guide == HelperType::Cut     ? "BesideLine"
                           : guide == HelperType::Tumor ? "CutAround"
                           : !worksAtRest               ? "OverEachMark"
                           // Who has emptied one pool may hold the sucker there for long.
                           : _lastStepAt > _strokeBeganAt ? "DryHere"
                                                          : "BesideMark";
    // The sucker hides the mark, so that an instruction alone doesn't tell where it belongs. Nor does one tell to rub.
    if (worksAtRest || wasStill ? !_advice.isReminding(id) : !_advice.isExplaining(id)) remind(id);
}

// Tools

OperationToolEntries OperationStage::getCurrentSelectedTool() const { return _surgerycontroller->getCurrentTool(); }

void OperationStage::SetVfxForCurrentTool() {
    const auto config =
        std::ranges::find(_toolsVfxConfiguration, getCurrentSelectedTool(), &VfxActiveToolsConfig::Tool);
    _vfxForCurrentTool = config == _toolsVfxConfiguration.end() ? VFXId::Unassigned : config->vfxForActiveTool;
}

// A tool already in hand joins the needed ones too, and only its glow is left out. onToolLaidAside
// makes up for that if the tool is put down while it still has work.
void OperationStage::ShowSelectToolGlow(OperationToolEntries tool) {
    _currentNeededTool.push_back(tool);
    if (tool != getCurrentSelectedTool()) hud().SetToolGlow(tool, _forceToolHighlight, true);
}

void OperationStage::onToolLaidAside(OperationToolEntries tool) {
    SetVfxForCurrentTool();
    const bool isNeeded = std::ranges::count(_currentNeededTool, tool) > 0;
    if (isNeeded && hasWorkFor(tool)) hud().SetToolGlow(tool, _forceToolHighlight, true);
    if (_work) _work->onToolChanged();
}

bool OperationStage::asksFor(OperationToolEntries tool) const {
    return _currentNeededTool.empty() || std::ranges::count(_currentNeededTool, tool) > 0;
}

// Empties the list of needed tools as well. Until the next ShowSelectToolGlow, asksFor accepts any
// tool and wasInVain stays false.
void OperationStage::ResetToolGlows() {
    _currentNeededTool.clear();
    hud().ResetToolGlows();
}

void OperationStage::PlaySfxForActiveTool() {
    // A sound that is running isn't started again. StopSfxForActiveTool has to clear the mark
    // before another tool can be heard.
    if (_activeToolSfx != AudioEventsType::None || !asksFor(getCurrentSelectedTool())) return;
    const ToolSound sound = soundOf(getCurrentSelectedTool(), _vfxForCurrentTool, _currentSpecialSfxState);
    if (sound.first == AudioEventsType::None) return;
    _activeToolSfx = sound.first;
    AudioManager::Instance()->PlaySFX(sound.first, false, sound.thenLoops, true);
}

void OperationStage::StopSfxForActiveTool() {
    // StopCurrentSFX isn't told which sound to stop, so it is reached only if a tool sound was
    // started here; a second call does nothing.
    if (std::exchange(_activeToolSfx, AudioEventsType::None) != AudioEventsType::None)
        AudioManager::Instance()->StopCurrentSFX();
}

// Messages

void OperationStage::showMessage(const std::string& id) { _advice.instruct(id); }

void OperationStage::remind(const std::string& id) { _advice.remind(id); }

// Only a wound can owe the message, because it is the end of its camera move that gives it. A
// sequence of actions shows it at once.
void OperationStage::showStartMessage() {
    // The last words of the op-block before can be read until the view has arrived.
    _owesStartMessage = _activeWound && hud().isMessageShown();
    if (!_owesStartMessage) showMessage(stageData().Startmessageid);
}

void OperationStage::giveStartMessage() {
    if (std::exchange(_owesStartMessage, false)) showMessage(stageData().Startmessageid);
}

void OperationStage::showEndMessage() { showMessage(stageData().Endmessageid); }

// Messages are counted from 1: with three entries, 1 to 3 find a text, while 0 and 4 give null,
// for which the callers show nothing.
const std::string* OperationStage::specialMessage(SpecialMessages number) const {
    const std::vector<std::string>& all = stageData().Specialmessages;
    const auto index = static_cast<std::size_t>(number);
    return index >= 1 && index <= all.size() ? &all[index - 1] : nullptr;
}

void OperationStage::showSpecialMessage(SpecialMessages number) {
    if (const std::string* id = specialMessage(number)) showMessage(*id);
}

void OperationStage::showReminder(SpecialMessages number) {
    if (const std::string* id = specialMessage(number)) remind(*id);
}

void OperationStage::ShowCorrectToolMessage(OperationToolEntries buttonType) {
    // Comes first, so that the nurse keeps it as the instruction to repeat later, even if the
    // words about the tool replace it right away.
    giveStartMessage();
    const SpecialMessages message = _work->getCorrectToolMessage(buttonType);
    // This stage explains a message number once. When it comes up again, taking the tool just
    // hides what is on the screen. Numbers without a text are noted as well.
    if (std::ranges::count(_rightToolMessagesShown, message) > 0) {
        _advice.hide();
    } else {
        const std::string* id = specialMessage(message);
        _advice.explainTool(id ? *id : "");
        _rightToolMessagesShown.push_back(message);
    }
    if (_activeWound) _activeWound->showToolTutorial();
}

// A wrong tool taken while the camera moves is passed on as costing no life, so it gets the milder
// reminder unless the work has words of its own.
void OperationStage::ShowWrongToolMessage() { remindOfTool(_work->getWrongToolMessage(), !isCameraMoving()); }

void OperationStage::remindOfTool(SpecialMessages message, bool costsLife) {
    const bool saysMore = message != SpecialMessages::None && message != CommonMessages::wrongTool;
    // Words of the work itself come first, then the common ones for a lost life.
    if (saysMore || costsLife) return showReminder(saysMore ? message : CommonMessages::wrongTool);
    // Why the last heart was lost can be read first.
    const std::string* ofLostHeart = specialMessage(CommonMessages::wrongTool);
    if (!ofLostHeart || !_advice.isReminding(*ofLostHeart)) remind("OtherTool");
}

// Right and wrong

void OperationStage::ShowGoodFeedback() {
    _advice.takeBackReminder();
    hud().ShowGoodFeedback();
}
void OperationStage::ShowSilentGoodFeedback() {
    _advice.takeBackReminder();
    hud().ShowSilentGoodFeedback();
}

void OperationStage::ShowBadFeedback() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
    hud().ShowBadFeedback();
    showReminder(_work->getMistakeMessage());
}

void OperationStage::InflictLifeDamange() {
    if (!goesOnAfterStep()) hud().InflictLifeDamage(true);
}

void OperationStage::operationMistake(glm::vec2 fingerPos) {
    if (!isInMistakeArea(fingerPos) || goesOnAfterStep()) return;
    // Nobody should wonder where a life has gone, or why nothing happens.
    const bool costsLife = hud().operationMistake(fingerPos), isAnswered = _isToldOfTool || _isAtDonePlace;
    // isAnswered was read before this line, so the first mistake at a finished place still gets
    // its hint. Later ones in the same stroke stay unanswered unless they cost a life.
    _isAtDonePlace |= isDonePlace();
    if (!costsLife && isAnswered) return;
    if (!costsLife && _isAtDonePlace) return hintAtNextWork();
    _isToldOfTool = true;
    AudioManager::Instance()->PlaySFX(AudioEventsType::WrongToolSelected);
    remindOfTool(_work->getMisuseMessage(), costsLife);
}
bool OperationStage::isInMistakeArea(glm::vec2 fingerPos) const { return hud().isInMistakeArea(fingerPos); }
void OperationStage::operationChangeState() {
    _gotOnPlace.reset();
    // If the old value stayed, a new step that begins with the same ratio wouldn't count as
    // progress in changeWoundRatio.
    _woundRatio = 0;
    // Who did right in the end is forgiven what the finger did on its way there.
    _isToldOfTool = false;
    _toolOfLastStep = getCurrentSelectedTool();
    _lastStepAt = Clock::get().gameTime();
    hud().operationChangeState();
}
void OperationStage::addSurgeryAction(int amount) { _surgerycontroller->addSurgeryAction(amount); }
void OperationStage::addToolEfficiency(float efficiency) { _surgerycontroller->addToolEfficiency(efficiency); }

// The screen around the patient

Ref<WoundHelpersLogic> OperationStage::getWoundHelper() const { return hud().woundHelperLogic; }
glm::vec2 OperationStage::canvasSize() const { return hud().canvasSize(); }
glm::vec2 OperationStage::withinReach(glm::vec2 screenPos) const { return hud().withinReach(screenPos); }

void OperationStage::changeWoundRatio(float value, glm::vec2 fingerPos) {
    // Only a positive value that differs from the last one is progress: 0.3 after 0.2 renews the
    // time and the place, a second 0.3 doesn't. Rubbing without effect thus lets _gotOnAt grow
    // old, which wasInVain looks for. A value of 0 reaches the HUD, but isn't stored.
    if (value > 0 && std::exchange(_woundRatio, value) != value) {
        _advice.takeBackReminder();
        _gotOnAt = Clock::get().gameTime();
        _isShownPlace = false;
        _gotOnPlace = fingerPos;
    }
    hud().changeWoundRatio(value, fingerPos);
}
void OperationStage::setBlackOutAlpha(float alpha) { hud().setBlackOutAlpha(alpha); }

// Progress

void OperationStage::setProgressSteps(int number) {
    // A mismatch is only logged; the number that was passed in is the one used.
    if (number != _steps) GameLog::LogError("{} has {} steps, but tells of {}", object().name, number, _steps);
    _totalSteps = number;
    hud().setProgressSteps(number);
    if (stageData().Qteid == noQteId) return;
    // A table value below 1 leaves the step to chance. The max keeps the range valid when there
    // are no steps.
    _stepToShowQte = stageData().Steptoshowqte >= 1 ? stageData().Steptoshowqte
                                                    : Random::ofThisThread().between(1, std::max(number, 1));
}

void OperationStage::succeedProgressStep() {
    _gotOnAt = Clock::get().gameTime();
    hud().succeedProgressStep();
    ++_currentStepProgress;
    if (isEndStep()) {
        // Only the last words, which follow, are heard into the next op-block.
        _advice.hide();
        smile();
    } else {
        _advice.endExplanation();
    }
    // Compared after the count has gone up, so a value of 2 starts the complication when the
    // second step is done. It may also follow the last step, and then onEndQte brings the op-block
    // to its end.
    if (_currentStepProgress == _stepToShowQte && _surgerycontroller->hasQte()) startQte();
}

void OperationStage::smile() {
    // Both objects are optional and found by name below the stage; where they are missing, the
    // picture stays as it is.
    if (SceneObject* worried = object().findDescendant("Worried")) worried->setActive(false);
    if (SceneObject* glad = object().findDescendant("Glad")) glad->setActive(true);
}

// Silences the nurse, the touches and the tool before the complication begins. onEndQte has to
// lift the silence and enable the touches again.
void OperationStage::startQte() {
    _isOnQte = true;
    _advice.setSilent(true);
    disableInputs();
    StopSfxForActiveTool();
    _surgerycontroller->startOpblockQte();
}

void OperationStage::onEndQte() {
    _isOnQte = false;
    // Lifted before anything else is said, since the nurse would drop the end message below.
    _advice.setSilent(false);
    enableInputs();
    AudioManager::Instance()->StopCurrentMusic(false);
    if (!_surgerycontroller->TryReplayWarningMusic()) playMusic();
    if (!_activeWound) return _activeOpActionController->startPartAnimation();
    // A wound with steps left goes on by itself. After its last step the end message and
    // woundReady follow from here.
    if (!isEndStep()) return _activeWound->onEndQte();
    showEndMessage();
    woundReady();
}

bool OperationStage::isEndOperationBlock() const { return _surgerycontroller->isEndOperationBlock(); }
bool OperationStage::isPaused() const { return hud().IsPaused(); }

void OperationStage::woundReady() {
    _isDone = true;
    // The patient stays in view behind the end of the operation.
    const bool isLast = isEndOperationBlock();
    // Stops the clock and keeps the win before the camera moves out, so neither depends on that
    // move coming to its end.
    if (isLast) endOperationPauseTimer();
    _useFadeAlpha = !isLast;
    _fadeDirEnterStage = false;
    _surgerycontroller->StartNextStageMusic();
    StopSfxForActiveTool();
    VFXManager::Instance()->StopAllActiveVFX();
    // A sequence of actions has no move out, so its end is reported at once.
    if (!_activeWound) return endOperationStage();
    const float untilClosed = isLast ? closePatient() : 0;
    onEndCameraMovement = [this] { endOperationStage(); };
    // In the last op-block the move lasts at least as long as the closing: a closing of 5 seconds
    // stretches a move of 2 to 5. In the others the view first rests for secondsOfPride.
    startCameraMovement(_endCameraMovement, untilClosed, isLast ? 0 : _activeWound->secondsOfPride());
}

float OperationStage::closePatient() {
    auto* closing = _activeWound->object().componentBelow<Closing>();
    // Zero leaves the move its own length, because startCameraMovement takes the longer of the two
    // times.
    if (!closing) return 0;
    closing->close(*_mainCamera, _activeWound.get());
    return Closing::secondsInAll();
}

void OperationStage::endOperationStage() { _surgerycontroller->finishOperationBlock(); }

void OperationStage::endOperationPauseTimer() {
    hud().stopClock();
    hud().RestEndlessFeedback();
    _surgerycontroller->keepWin();
}

}  // namespace game
