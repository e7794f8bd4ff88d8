/*
 * Leads a surgery from loading to its score. InitSequence makes a controller for each planned
 * operation that has something to do and opens the brief; selectOperation starts the routine that
 * fades it out and hands over to the chosen one. finishOperationPart returns to the brief until
 * the surgery is won, lost or left, and then shows the score. Life and time are kept by the HUD
 * and carry over between operations. _selectedOperation, the hold on the transition and _isOver
 * tell what is going on, and calls that come at the wrong moment are dropped by them.
 */
#include "game/surgery/flow/brief_scene_controller.h"

#include "engine/audio/audio_source.h"
#include "engine/render/camera.h"
#include "engine/render/line_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "game/backend/web_request_manager.h"
#include "game/boosts/consumable_manager.h"
#include "game/boosts/perks_helper.h"
#include "game/core/conventions/constants.h"
#include "game/core/device/ui_safe_area_utils.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/operation_tables.h"
#include "game/data/rows/patient_tables.h"
#include "game/data/rows/surgery_tuning_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/brief/brief_screen_logic.h"
#include "game/surgery/brief/hypothermy_offer.h"
#include "game/surgery/brief/patient_card_logic.h"
#include "game/surgery/emergencies/operation_qte_hud_logic.h"
#include "game/surgery/flow/exit_question.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/flow/surgery_pause.h"
#include "game/surgery/look/patient_coat.h"
#include "game/surgery/look/surgery_arrival.h"
#include "game/surgery/look/surgery_patient.h"
#include "game/surgery/score/end_operation_screen_logic.h"
#include "game/surgery/score/score_screen_logic.h"
#include "game/surgery/score/surgery_score.h"
#include "game/surgery/score/unlock_reward_screen_logic.h"
#include "game/surgery/tools/operation_hud_logic.h"
#include "game/surgery/tools/surgery_message_system_logic.h"
#include "game/ui/audio_manager.h"
#include "game/ui/effects/vfx_manager.h"
#include "game/ui/models/operation_main_view_model.h"
#include "game/ui/tutorials/tutorial_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<BriefSceneController> registered;

}  // namespace

void BriefSceneController::describe(Fields& fields) {
    SceneController::describe(fields);
    describeMembers(fields,
                    MEMBERS(operationCamera, linesCamera, _briefScreenLogic, _hudLogic, _qteHud, _surgeryMessageLogic,
                            _playerHudLogic, _pause, _arrival, _endOperationScreenLogic, _failOperationScreenLogic,
                            _scoreScreenLogic, _unlockRewardScreenLogic, _qteContainer, lineHelper, _qteAlertTime,
                            _qteFadeTime, AudioAreasUsedInScene, _briefingMenuMusic, _warningMusic, _qteMusic,
                            _closeApplication, _gameObjectsToDeactivateByMainThread));
    fields.method("finishOperation", this, &BriefSceneController::finishOperation);
}

// The start, behind the loading screen

Routine BriefSceneController::InitSequence(SceneModelPtr model) {
    _operationModel = std::dynamic_pointer_cast<OperationMainViewModel>(model);
    // A model of another kind, or none, is replaced by an empty one, since everything below reads
    // it without asking.
    if (!_operationModel) _operationModel = std::make_shared<OperationMainViewModel>();
    _sceneModel = _operationModel;
    _isInitialized = true;
    for (const auto& screen : {&_hudLogic->object(), &_qteHud->object(), &_playerHudLogic->object()})
        screen->setActive(false);
    // Comes before the screens are set up, as it may write the difficulty into the model that they
    // are given. A failure is only acted on after them: no operation is loaded then, and
    // OnPostLoading breaks off with screens that are ready for it.
    const bool isDifficultyKnown = findDifficulty();
    _hudLogic->Init(*this);
    _playerHudLogic->Init(nullptr);
    _briefScreenLogic->Init(*this, *_operationModel);
    _unlockRewardScreenLogic->Init(_operationModel->unlockedRewardsImgPath, _operationModel->unlockedRewardsImgBundles,
                                   _operationModel->unlockedRewardsDescLocKey, _operationModel->unlockedContentType);
    _endOperationScreenLogic->Init(*this);
    _failOperationScreenLogic->Init(*this);
    _scoreScreenLogic->Init(*this);
    _pause->Init(*this);
    for (const auto& rule : _gameObjectsToDeactivateByMainThread) rule.TryToDeactivate();
    if (!isDifficultyKnown) co_return;

    // Needed before dressPatient, which may look for the kind of animal among the planned
    // operations.
    _plan = SurgeryPlan::of(*_operationModel);
    dressPatient();
    co_await AudioManager::Instance()->LoadSFXForScene(AudioAreasUsedInScene);
    VFXManager::Instance()->InitForScene(_vfxPoolForScene);
    co_await loadOperations();
    // All of them may have been dropped as empty; OnPostLoading deals with that.
    if (_plan.operations.empty()) co_return;
    co_await showBrief();
    _arrival->showPatient(true);
    AudioManager::Instance()->StopCurrentMusic(true);
    PlayBriefSceneMusic();
    InputManager::Instance()->SetDragThresholdForOperations();
}

Routine BriefSceneController::showBrief() {
    // The screen gets borrowed pointers; _plan is what keeps the operations alive.
    std::vector<const OperationsMainDataEntriesData*> operations;
    for (const auto& operation : _plan.operations) operations.push_back(operation.get());
    co_await _briefScreenLogic->showOperations(operations);
    _briefScreenLogic->highlightNext(guidesPlayer());
    describeNext();
    _briefScreenLogic->showDifficulty(*_difficultyData);
    // These are the full amounts that loadOperations worked out, so the brief can't be shown
    // before it. Later visits to the brief show what the HUD has left.
    _briefScreenLogic->showLifeAndTime(_surgeryLifePoints, _operationTime);
    takeStockOfConsumables();
    _briefScreenLogic->playEntry();
}

void BriefSceneController::describeNext() {
    const std::size_t next = _briefScreenLogic->nextOperation();
    // Past the last description, the one shown before stays.
    if (next < _plan.descriptions.size()) _briefScreenLogic->showDescription(_plan.descriptions[next]);
}

bool BriefSceneController::findDifficulty() {
    const auto data = DataManager::Instance();
    // A reference, so that a difficulty found here stays in the model and getDifficulty returns it
    // as well. With 0 in the model and 3 at the first required operation, both end up as 3.
    int& difficulty = _operationModel->difficulty;
    if (difficulty < 1) {
        GameLog::Log("Operation has no difficulty, will load difficulty from operations data");
        if (const auto& ids = _operationModel->requiredOperationsID; !ids.empty())
            if (const auto first = data->OperationsMainDataMap.get(ids.front())) difficulty = first->Difficulty;
    }
    _difficultyData = data->DifficultyDataMap.get(difficulty);
    if (!_difficultyData) GameLog::LogError("Couldn't load difficulty data for difficulty: {}", difficulty);
    return bool(_difficultyData);
}

// A patient known by the entry id brings its own coat. For others, the first operation that names
// a kind decides which coats come into question; a grinding surgery passes no id along with it.
void BriefSceneController::dressPatient() const {
    if (const auto patient = patientOf(_operationModel->operationEntryId))
        return PatientCoat::choose(patient->Patientbriefimagepath, std::string(enumName(patient->ANIMALTYPE)));
    std::string kind;
    for (const auto& operation : _plan.operations)
        if (kind.empty()) kind = operation->Practicekind;
    PatientCoat::chooseAny(kind, _operationModel->isGrindingSurgery ? "" : _operationModel->operationEntryId);
}

Routine BriefSceneController::loadOperations() {
    _arrival->prepare();
    std::set<OperatedPlace> places;
    // The list is emptied and filled again with only those that have something to do, in step with
    // _surgeryControlers, so that one index fits both. If the second of three is empty, the third
    // gets index 1 in each, and its object is named "Operation2".
    const auto planned = std::exchange(_plan.operations, {});
    for (const auto& operation : planned) {
        SurgeryController& controller = makeOperation(_plan.operations.size() + 1);
        co_await controller.loadOpblocksRoutine(*operation, *this);
        if (controller.isEmpty()) {
            GameLog::LogError("Operation {} has nothing to do", operation->Entryid);
            controller.object().destroy();
            continue;
        }
        _plan.operations.push_back(operation);
        _surgeryControlers.push_back(&controller);
        GameLog::Log("Operation {} loaded", _plan.operations.size());
        // One clock runs for the whole surgery, so the times add up: operations of 60 and 45
        // seconds give 105.
        _operationTime += controller.operationTime();
        _parTime += controller.parTime();
        // A set, as several operations may work on the same place, which is then prepared once.
        for (const OperatedPlace place : controller.workPlaces()) places.insert(place);
    }
    _arrival->prepareFor(places);
    // Relies on the difficulty data that InitSequence has checked. A fraction in the bonus is cut
    // off, and the sum has to stand before the HUD sets up its life from this controller.
    _surgeryLifePoints = _difficultyData->Startlifepoints +
                         static_cast<int>(PerksHelper::GetPerkBonus(DepartmentPerksIds::HigherPatientHealth));
    _hudLogic->InitLife(*this);
}

SurgeryController& BriefSceneController::makeOperation(std::size_t number) {
    SceneObject& made = object().addChild("Operation" + std::to_string(number));
    SurgeryController& controller = made.add<SurgeryController>();
    made.add<UISafeAreaUtils::ContainerSafeAreaUpdater>();
    // Each operation has a line of its own, a child of its object, so that it goes when an empty
    // operation is destroyed.
    SceneObject& line = World::get().copy(*lineHelper, &made);
    line.setActive(false);
    controller.setStitchLine(&line.require<LineRenderer>());
    return controller;
}

Routine BriefSceneController::OnPostLoading() {
    // Reached when the difficulty is unknown or no operation had anything to do. No tutorial may
    // begin on such a surgery.
    if (_surgeryControlers.empty()) {
        breakOff();
        co_return;
    }
    const bool isCovered = TutorialManager::RequestTutorialOnScreenLoad(TutorialId::Surgery);
    _tutorialSteps.begin(GetOperationEntryId(), isCovered);
    co_return;
}

void BriefSceneController::OnFocus() {
    GameLog::Log("Operation scene on focus");
    _tutorialSteps.goOn(GetOperationEntryId());
    takeStockOfConsumables();
    SceneController::OnFocus();
}

// Asked for the brief and again whenever the scene gets the focus. The outcome uses what was found
// last, not what holds when the score is shown.
void BriefSceneController::takeStockOfConsumables() {
    const auto consumables = ConsumableManager::Instance();
    _insuranceActive = consumables->IsInsuranceEffectActive();
    _campaignActive = consumables->IsCampaignEffectActive();
    GameLog::Log("Consumable effects: Insurance? {}, Campaign? {}", _insuranceActive, _campaignActive);
    _briefScreenLogic->Hypothermy()->UpdateConsumablesAmount();
}

// The surgery

OperationTypes BriefSceneController::GetOperationType() const { return _operationModel->operationType; }
const std::string& BriefSceneController::GetOperationEntryId() const { return _operationModel->operationEntryId; }
int BriefSceneController::getDifficulty() const { return _operationModel->difficulty; }
const std::string& BriefSceneController::getForcedQte() const { return _operationModel->forcedQte; }

bool BriefSceneController::IsToolUnavailable(OperationToolEntries toolToCheck) const {
    // Before the scene has its model, no tool counts as unavailable.
    return _operationModel && std::ranges::count(_operationModel->toolsToDeactivateOnHud, toolToCheck) > 0;
}

void BriefSceneController::selectOperation(int operation) {
    // The hold covers the time of the fade and the arrival, the index the operation after it, so a
    // second press is dropped in both.
    if (_isInSelectedOperationTransition.isHeld() || _selectedOperation >= 0) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_F);
    start(SelectedOperationRoutine(operation));
    _tutorialSteps.end(GetOperationEntryId());
}

Routine BriefSceneController::SelectedOperationRoutine(int operation) {
    // Held until the routine is left, on the early way out too.
    const Hold transition = _isInSelectedOperationTransition.hold();
    _selectedOperation = operation;
    _briefScreenLogic->selectButton(operation);
    const auto pack = _briefScreenLogic->Hypothermy();
    // Once active, it lasts for the whole surgery: the first condition keeps a later operation
    // from using up another one.
    if (!_hypothermicActive && pack->SetConsumableInUse()) {
        _hypothermicActive = true;
        GameLog::Log("Hypothermy consumable activated for this operation!");
        _hudLogic->ActivateConsumableFeedback(ConsumableType::Hypothermy, true);
    }
    co_await _briefScreenLogic->fadeOut();
    const auto chosen = _surgeryControlers.at(static_cast<std::size_t>(operation));
    // The arrival is played before the first operation only; the flag stays set until the timer is
    // started below.
    if (_firstOperation) {
        const auto patient = patientOf(GetOperationEntryId());
        co_await _arrival->play(patient ? patient->Petkey : "", chosen->workPlaces().front());
    }
    _arrival->showPatient(false);
    _operationController = chosen;
    _hudLogic->object().setActive(true);
    _qteContainer->setActive(true);
    _operationController->Init(*this);
    // If the surgery is over by now, its timer mustn't be started or resumed.
    if (_isOver) co_return;
    _hudLogic->RefreshLife(*this);
    // Only the first operation starts the clock and reports the start of the surgery. Later ones
    // let the clock run on with what was left.
    if (std::exchange(_firstOperation, false)) {
        _hudLogic->StartTimer(*this);
        AnalyticsManager::GameSurgeryStart(_operationModel->operationEntryId, _plan.difficulty(),
                                           _operationModel->missionTypeIdentifier);
    } else {
        _hudLogic->ResumeTimer();
    }
    _briefScreenLogic->endFade();
    _briefScreenLogic->object().setActive(false);
}

bool BriefSceneController::isOperating() const {
    // An index alone isn't enough: it is set before the fade begins, and stays set while the
    // screen after an operation is shown.
    return _selectedOperation >= 0 && !_isInSelectedOperationTransition.isHeld() && !_isOver &&
           !_endOperationScreenLogic->isShown() && !_failOperationScreenLogic->isShown();
}

bool BriefSceneController::isLastOperation() const {
    // The one under way isn't counted yet: with 2 of 3 finished, it is the last. After
    // finishOperationPart has raised the count, this no longer holds.
    return _finishOperations + 1 == static_cast<int>(_plan.operations.size());
}

void BriefSceneController::keepWin() {
    // The result is put together as a win ahead of the score screen, but only if no operation is
    // left to do and neither time nor life has run out.
    if (isLastOperation() && !isLost()) keepWinUntilScore(outcome(true, false));
}

void BriefSceneController::ShowEndOperationScreen() {
    if (!isOperating()) return;
    // Time spent on the screen that follows mustn't count against the player.
    _hudLogic->PauseTimer(false);
    const auto& operation = _plan.operations[static_cast<std::size_t>(_selectedOperation)];
    for (const OperatedPlace place : _operationController->operatedPlaces()) _healedPlaces.push_back(place);
    _endOperationScreenLogic->ShowEndOperationScreen(*operation, true, isLastOperation());
}

void BriefSceneController::ShowFailOperationScreen() {
    if (!isOperating()) return;
    const auto stage = _operationController->CurrentOperationStage();
    stage->StopSfxForActiveTool();
    // Bumps that sing and kettles that whistle would go on below the tune of this screen.
    for (AudioSource* sound : stage->object().componentsBelow<AudioSource>()) sound->stop();
    _operationController->cancelQteAlert();
    VFXManager::Instance()->StopAllActiveVFX();
    // Stops the clock as well, since isLost and the outcome still read it after this screen.
    _hudLogic->PauseTimer(false);
    const auto& operation = _plan.operations[static_cast<std::size_t>(_selectedOperation)];
    _failOperationScreenLogic->ShowEndOperationScreen(*operation, false, isLastOperation());
}

void BriefSceneController::finishOperationPart(bool exitedOperation) {
    if (_isOver) return;
    leaveOperation();
    ++_finishOperations;
    // The count is raised already, so it is compared without the 1 that isLastOperation adds.
    const bool wasLastOperation = _finishOperations == static_cast<int>(_plan.operations.size());
    // Asked before the win: whoever finishes the third of three operations with no life left has
    // still lost.
    if (isLost() || exitedOperation) {
        // Only after the last one, a closing tune has taken its place.
        if (!wasLastOperation) AudioManager::Instance()->StopCurrentMusic(false);
        return ShowScoreScreen(false, exitedOperation);
    }
    if (wasLastOperation) return ShowScoreScreen(true, false);

    // leaveOperation has cleared the index but not the controller, so the places just worked on
    // can still be asked for here.
    _arrival->patient()->closeWounds(_operationController->workPlaces());
    describeNext();
    _briefScreenLogic->highlightNext(guidesPlayer());
    // The next operation begins with these remains, not with the full amounts.
    _briefScreenLogic->showLifeAndTime(_hudLogic->GetRemainingLifePoints(), _hudLogic->getRemainingTime());
    PlayBriefSceneMusic();
    _briefScreenLogic->playEntry();
    _arrival->showPatient(true);
}

// Ends the whole surgery at once with the given result, however many operations are left. Whatever
// screen is up has to be closed first, as the score takes its place.
void BriefSceneController::finishOperation(bool finishedSuccesfully) {
    if (_isOver || _isInSelectedOperationTransition.isHeld()) return;
    _pause->hideScreen();
    for (const auto& screen : {_endOperationScreenLogic, _failOperationScreenLogic}) screen->ToggleScreen(false);
    leaveOperation();
    ShowScoreScreen(finishedSuccesfully, false);
}

void BriefSceneController::leaveOperation() {
    _briefScreenLogic->object().setActive(true);
    _hudLogic->hideMessage();
    // May be reached from the brief with nothing selected; then there is no operation to leave or
    // to mark, and only the screens change. -1 stands for none.
    if (_selectedOperation >= 0) {
        _operationController->leave();
        _briefScreenLogic->markFinished(_selectedOperation);
        _briefScreenLogic->selectButton(-1);
        _selectedOperation = -1;
    }
    _hudLogic->object().setActive(false);
    _qteHud->object().setActive(false);
    _qteContainer->setActive(false);
}

bool BriefSceneController::isLost() const {
    // The HUD has the running values; _operationTime and _surgeryLifePoints keep those from the
    // start.
    return _hudLogic->getRemainingTime() <= 0 || _hudLogic->GetRemainingLifePoints() < 1;
}

void BriefSceneController::ShowScoreScreen(bool win, bool isAbandoned) {
    // Set before anything else, so that a further call to finish is dropped and the surgery is
    // scored once.
    _isOver = true;
    _arrival->showPatient(false);
    _briefScreenLogic->HideBriefingElements();
    finishSurgery(outcome(win, isAbandoned), *_scoreScreenLogic);
}

// Gathers the result from the model, the plan, the HUD and all operations, without changing any of
// them. keepWin calls it before the surgery is over, ShowScoreScreen after.
SurgeryOutcome BriefSceneController::outcome(bool win, bool isAbandoned) const {
    SurgeryOutcome outcome;
    outcome.won = win;
    outcome.isAbandoned = isAbandoned;
    outcome.operationEntryId = _operationModel->operationEntryId;
    outcome.operationType = _operationModel->operationType;
    outcome.missionTypeIdentifier = _operationModel->missionTypeIdentifier;
    outcome.isPractice = _plan.isPractice;
    outcome.isGrindingSurgery = _operationModel->isGrindingSurgery;
    outcome.difficulty = _difficultyData->Difficultylevel;
    outcome.operationsDifficulty = _plan.difficulty();
    // Content is only unlocked by a win, even if the model names some.
    outcome.hasUnlockedContent = win && _unlockRewardScreenLogic->HasUnlockedContent();
    outcome.operationTime = _operationTime;
    outcome.parTime = _parTime;
    outcome.timeLeft = _hudLogic->getRemainingTime();
    outcome.lifePoints = _hudLogic->GetRemainingLifePoints();
    outcome.errors = _hudLogic->getErrors();
    for (const auto& operation : _surgeryControlers) {
        outcome.surgeryActions += operation->surgeryActions();
        // A mean over all operations, while the actions are a sum: 0.8 and 0.6 add 0.4 and 0.3,
        // which gives 0.7. Those never begun are divided by as well.
        outcome.toolsEfficiency += operation->getToolsEfficiency() / static_cast<float>(_surgeryControlers.size());
    }
    outcome.insuranceActive = _insuranceActive;
    outcome.campaignActive = _campaignActive;
    return outcome;
}

void BriefSceneController::ShowUnlockRewardsScreen() { _unlockRewardScreenLogic->ShowUnlockedRewardScreen(); }

bool BriefSceneController::guidesPlayer() const {
    // The cap itself is included: if it were 5, a player at 5 would still be guided and one at 6
    // no longer.
    return ProfileManager::Instance()->LocalProfileData->MainNarrativeThread <= _hudLogic->MissionCapForFeedback();
}

// Ends without a score or an outcome. There may be no operation yet, as when nothing could be
// loaded.
void BriefSceneController::breakOff() {
    _isOver = true;
    if (_operationController) _operationController->leave();
    for (const auto& screen : {&_hudLogic->object(), &_qteHud->object(), &_briefScreenLogic->object()})
        screen->setActive(false);
    tellSurgeryCannotGoOn();
}

// Rest, and the way out

void BriefSceneController::pauseOperation() { _pause->pauseOperation(); }
void BriefSceneController::resumeOperation() { _pause->resumeOperation(); }
void BriefSceneController::showCountdown() { _pause->showCountdown(); }
void BriefSceneController::resumeQteFast() { _pause->resumeQteFast(); }
bool BriefSceneController::isPauseShown() const { return IsPaused || _pause->isCountingDown(); }

void BriefSceneController::OnTryToExitOperation() {
    const auto popUps = PopUpManager::Instance();
    // Keeps the question from being asked on top of another pop-up, or of itself.
    if (popUps->IsAnyActivePopUp() || popUps->IsLoading()) return;
    const char* cost = _operationModel->needsStaffEnergy ? "SurgeryMenus/Menu_Pause_Exit_PopUp_Desc"
                                                         : "SurgeryMenus/Menu_Pause_Exit_Free_Desc";
    // The pause screen stays until this is called; only then does the surgery end, as an abandoned
    // one.
    askToLeaveSurgery(cost, [self = Ref(this)] {
        self->_pause->hideScreen();
        self->finishOperationPart(true);
    });
}

// Goes from what lies on top to what lies below: a pop-up, the running operation, a screen at the
// end, then the brief. The first that applies takes the press, so the order matters.
void BriefSceneController::OnBackTransition() {
    const auto popUps = PopUpManager::Instance();
    if (_isInSelectedOperationTransition.isHeld() || WebRequestManager::Instance()->ServerIsOffline()) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectSurgery);
    if (popUps->IsAnyActivePopUp()) return popUps->CloseCurrentPopUp(true);
    // During an operation, the same press opens the pause and closes it again.
    if (isOperating()) return IsPaused ? _pause->pressResume() : _hudLogic->showPauseScreen();
    // That one goes on by itself.
    if (_failOperationScreenLogic->isShown() || continueFromEnd()) return;
    // With an operation behind them, players are asked before they leave; earlier, the brief's own
    // way back is taken if it is shown, and otherwise the question about closing the game.
    if (_finishOperations > 0) return OnTryToExitOperation();
    if (_briefScreenLogic->isWayBackShown()) return _briefScreenLogic->OnBackButton();
    _closeApplication.show();
}

// Presses the button of whichever of these screens is up. False means that none is, and the press
// back is still to be used.
bool BriefSceneController::continueFromEnd() {
    if (_endOperationScreenLogic->isShown())
        _endOperationScreenLogic->OnContinueButton();
    else if (_scoreScreenLogic->CanvasActive())
        _scoreScreenLogic->OnGoToHospital();
    else if (_unlockRewardScreenLogic->isShown())
        _unlockRewardScreenLogic->OnContinueButton();
    else
        return false;
    return true;
}

void BriefSceneController::OnGoToHospital() {
    AudioManager::Instance()->StopCurrentMusic(true);
    HospitalMainViewController::GoToHospital();
}

void BriefSceneController::ManageHypotermy(bool state) {
    // Changes only the number on the brief, to show what the pack would add; the life that the HUD
    // counts stays as it is.
    _briefScreenLogic->showLife(_hudLogic->GetRemainingLifePoints() +
                                (state ? Constants::ADDITIONAL_LIFES_PER_HYPOTERMY : 0));
}

void BriefSceneController::ManageTopBarHud(bool state) {
    // A sequence still running is stopped before the bar it belongs to is switched off.
    if (!state) _playerHudLogic->StopSpentSequence();
    _playerHudLogic->object().setActive(state);
}

// Music

void BriefSceneController::PlayBriefSceneMusic() {
    // Once the warning has begun, returning to the brief doesn't replace it.
    if (!_isPlayingWarningMusic) AudioManager::Instance()->PlayMusic(_briefingMenuMusic, true);
}

void BriefSceneController::PlayWarningMusic() {
    // Marks the warning as playing and starts it the first time only; later calls leave the tune
    // running instead of beginning it anew.
    if (std::exchange(_isPlayingWarningMusic, true)) return;
    AudioManager::Instance()->PlayMusic(_warningMusic, true);
}

void BriefSceneController::OnLiveLow() {
    _hudLogic->ShowEndlessFeedback();
    PlayWarningMusic();
}

// Starts the warning over if it had begun before, and tells the caller whether it did, so that
// other music can be chosen if not.
bool BriefSceneController::TryReplayWarningMusic() {
    if (_isPlayingWarningMusic) AudioManager::Instance()->PlayMusic(_warningMusic, true);
    return _isPlayingWarningMusic;
}

}  // namespace game
