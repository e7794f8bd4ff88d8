#include "game/surgery/flow/brief_scene_controller.h"

#include "engine/render/camera.h"
#include "engine/render/line_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "game/core/conventions/constants.h"
#include "game/core/input/input_manager.h"
#include "game/data/data_manager.h"
#include "game/data/operation_tables.h"
#include "game/data/surgery_tuning_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/perks_helper.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/flow/brief_screen_logic.h"
#include "game/surgery/flow/exit_question.h"
#include "game/surgery/flow/hypothermy_offer.h"
#include "game/surgery/flow/operation_hud_logic.h"
#include "game/surgery/flow/operation_main_view_model.h"
#include "game/surgery/flow/operation_qte_hud_logic.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/flow/surgery_message_system_logic.h"
#include "game/ui/audio_manager.h"
#include "game/ui/effects/vfx_manager.h"
#include "game/ui/player/player_top_bar_logic.h"
#include "game/ui/tutorial_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<BriefSceneController> registered;

}  // namespace

void BriefSceneController::describe(Fields& fields) {
    SceneController::describe(fields);
    fields("operationCamera", operationCamera);
    fields("linesCamera", linesCamera);
    fields("_briefScreenLogic", _briefScreenLogic);
    fields("_hudLogic", _hudLogic);
    fields("_qteHud", _qteHud);
    fields("_surgeryMessageLogic", _surgeryMessageLogic);
    fields("_playerHudLogic", _playerHudLogic);
    fields("_qteContainer", _qteContainer);
    fields("lineHelper", lineHelper);
    fields("_qteAlertTime", _qteAlertTime);
    fields("_qteFadeTime", _qteFadeTime);
    fields("AudioAreasUsedInScene", AudioAreasUsedInScene);
    fields("_briefingMenuMusic", _briefingMenuMusic);
    fields("_warningMusic", _warningMusic);
    fields("_qteMusic", _qteMusic);
}

// The start, behind the loading screen

Routine BriefSceneController::InitSequence(SceneModelPtr model) {
    _operationModel = std::dynamic_pointer_cast<OperationMainViewModel>(model);
    if (!_operationModel) _operationModel = std::make_shared<OperationMainViewModel>();
    _sceneModel = _operationModel;
    _isInitialized = true;
    if (!findDifficulty()) co_return;
    // Until the scene has it: a silent screen that keeps the operation going.
    if (!_qteHud) _qteHud = &object().addChild("OperationQteHud").add<OperationQteHudLogic>();
    _hudLogic->Init(*this);
    _playerHudLogic->Init(nullptr);
    _briefScreenLogic->Init(*this, *_operationModel);
    _hudLogic->object().setActive(false);
    _qteHud->object().setActive(false);
    ManageTopBarHud(false);

    _plan = SurgeryPlan::of(*_operationModel);
    co_await AudioManager::Instance()->LoadSFXForScene(AudioAreasUsedInScene);
    VFXManager::Instance()->InitForScene(_vfxPoolForScene);
    co_await loadOperations();
    if (_plan.operations.empty()) co_return;

    std::vector<const OperationsMainDataEntriesData*> operations;
    for (const auto& operation : _plan.operations) operations.push_back(operation.get());
    co_await _briefScreenLogic->showOperations(operations);
    _briefScreenLogic->highlightNext(guidesPlayer());
    if (!_plan.descriptions.empty()) _briefScreenLogic->showDescription(_plan.descriptions.front());
    _briefScreenLogic->showDifficulty(*_difficultyData);
    _briefScreenLogic->showLifeAndTime(_surgeryLifePoints, _operationTime);
    _briefScreenLogic->Hypothermy()->UpdateConsumablesAmount();
    _briefScreenLogic->playEntry();
    AudioManager::Instance()->StopCurrentMusic(true);
    PlayBriefSceneMusic();
    InputManager::Instance()->SetDragThresholdForOperations();
}

bool BriefSceneController::findDifficulty() {
    const auto data = DataManager::Instance();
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

Routine BriefSceneController::loadOperations() {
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
        _operationTime += controller.operationTime();
        _parTime += controller.parTime();
    }
    _surgeryLifePoints = _difficultyData->Startlifepoints +
                         static_cast<int>(PerksHelper::GetPerkBonus(DepartmentPerksIds::HigherPatientHealth));
    _hudLogic->InitLife(*this);
}

SurgeryController& BriefSceneController::makeOperation(std::size_t number) {
    SceneObject& made = object().addChild("Operation" + std::to_string(number));
    SurgeryController& controller = made.add<SurgeryController>();
    SceneObject& line = World::get().copy(*lineHelper, &made);
    line.setActive(false);
    controller.setStitchLine(&line.require<LineRenderer>());
    return controller;
}

Routine BriefSceneController::OnPostLoading() {
    if (_surgeryControlers.empty()) breakOff();
    const bool isCovered = TutorialManager::RequestTutorialOnScreenLoad(TutorialId::Surgery);
    _tutorialSteps.begin(GetOperationEntryId(), isCovered);
    co_return;
}

void BriefSceneController::OnFocus() {
    GameLog::Log("Operation scene on focus");
    _tutorialSteps.goOn(GetOperationEntryId());
    _briefScreenLogic->Hypothermy()->UpdateConsumablesAmount();
    SceneController::OnFocus();
}

// The surgery

OperationTypes BriefSceneController::GetOperationType() const { return _operationModel->operationType; }
const std::string& BriefSceneController::GetOperationEntryId() const { return _operationModel->operationEntryId; }
int BriefSceneController::getDifficulty() const { return _operationModel->difficulty; }
bool BriefSceneController::IsToolUnavailable(OperationToolEntries toolToCheck) const {
    return _operationModel && std::ranges::count(_operationModel->toolsToDeactivateOnHud, toolToCheck) > 0;
}

void BriefSceneController::selectOperation(int operation) {
    if (_isInSelectedOperationTransition.isHeld() || _selectedOperation >= 0) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_F);
    start(SelectedOperationRoutine(operation));
    _tutorialSteps.end(GetOperationEntryId());
}

Routine BriefSceneController::SelectedOperationRoutine(int operation) {
    const Hold transition = _isInSelectedOperationTransition.hold();
    _selectedOperation = operation;
    _briefScreenLogic->selectButton(operation);
    const auto pack = _briefScreenLogic->Hypothermy();
    if (!_hypothermicActive && pack->SetConsumableInUse()) {
        _hypothermicActive = true;
        GameLog::Log("Hypothermy consumable activated for this operation!");
        _hudLogic->ActivateConsumableFeedback(ConsumableType::Hypothermy, true);
    }
    co_await _briefScreenLogic->fadeOut();
    _operationController = _surgeryControlers.at(static_cast<std::size_t>(operation));
    _hudLogic->object().setActive(true);
    _qteContainer->setActive(true);
    _operationController->Init(*this);
    _hudLogic->RefreshLife(*this);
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

void BriefSceneController::ShowEndOperationScreen() { finishOperationPart(false); }
void BriefSceneController::ShowFailOperationScreen() {}

void BriefSceneController::finishOperationPart(bool /*exitedOperation*/) {
    _briefScreenLogic->object().setActive(true);
    endOperation();
    ++_finishOperations;
    if (static_cast<std::size_t>(_finishOperations) < _plan.descriptions.size())
        _briefScreenLogic->showDescription(_plan.descriptions[static_cast<std::size_t>(_finishOperations)]);
    _briefScreenLogic->highlightNext(guidesPlayer());
    if (_finishOperations != static_cast<int>(_plan.operations.size())) {
        PlayBriefSceneMusic();
        return _briefScreenLogic->playEntry();
    }
    _briefScreenLogic->HideBriefingElements();
    GoToDepartmentsView();
}

void BriefSceneController::endOperation() {
    _hudLogic->hideMessage();
    _hudLogic->object().setActive(false);
    _qteHud->object().setActive(false);
    _qteContainer->setActive(false);
    if (_selectedOperation < 0) return;
    _operationController->cancelQteAlert();
    _operationController->object().setActive(false);
    _briefScreenLogic->markFinished(_selectedOperation);
    _briefScreenLogic->selectButton(-1);
    _selectedOperation = -1;
}

bool BriefSceneController::guidesPlayer() const {
    return ProfileManager::Instance()->LocalProfileData->MainNarrativeThread <= _hudLogic->MissionCapForFeedback();
}

void BriefSceneController::breakOff() {
    _briefScreenLogic->object().setActive(false);
    tellSurgeryCannotGoOn();
}

void BriefSceneController::OnGoToHospital() { GoToDepartmentsView(); }

void BriefSceneController::GoToDepartmentsView() {
    AudioManager::Instance()->StopCurrentMusic(true);
    HospitalMainViewController::GoToHospital();
}

void BriefSceneController::ManageHypotermy(bool state) {
    _briefScreenLogic->showLife(_hudLogic->GetRemainingLifePoints() +
                                (state ? Constants::ADDITIONAL_LIFES_PER_HYPOTERMY : 0));
}

void BriefSceneController::ManageTopBarHud(bool state) { _playerHudLogic->object().setActive(state); }

// Music

void BriefSceneController::PlayBriefSceneMusic() {
    if (!_isPlayingWarningMusic) AudioManager::Instance()->PlayMusic(_briefingMenuMusic, true);
}

void BriefSceneController::ShowUnlockRewardsScreen() {}
void BriefSceneController::pauseOperation() {}
void BriefSceneController::resumeOperation() {}
void BriefSceneController::OnTryToExitOperation() {}
void BriefSceneController::showCountdown() {}
void BriefSceneController::resumeQteFast() {}

void BriefSceneController::PlayWarningMusic() {
    if (std::exchange(_isPlayingWarningMusic, true)) return;
    AudioManager::Instance()->PlayMusic(_warningMusic, true);
}

void BriefSceneController::OnLiveLow() {
    _hudLogic->ShowEndlessFeedback();
    PlayWarningMusic();
}

bool BriefSceneController::TryReplayWarningMusic() {
    if (_isPlayingWarningMusic) AudioManager::Instance()->PlayMusic(_warningMusic, true);
    return _isPlayingWarningMusic;
}

}  // namespace game
