#include "game/hospital/screen/hospital_main_view_controller.h"

#include "engine/app/application.h"
#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/input/input_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/screen/departments/department_group_menu_logic.h"
#include "game/hospital/screen/naming_pop_ups.h"
#include "game/hospital/screen/skins/skin_modes.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/hospital_floor_manager.h"
#include "game/hospital/simulation/hospital_flow_manager.h"
#include "game/hospital/simulation/hospital_simulation_manager.h"
#include "game/missions/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/staff/staff_energy_regenerator_manager.h"
#include "game/staff/staff_tray_manager.h"
#include "game/staff/training_order.h"
#include "game/ui/audio_manager.h"
#include "game/ui/player/player_rank_view.h"
#include "game/ui/player/player_top_bar_logic.h"
#include "game/ui/pop_up_manager.h"
#include "game/ui/scene_music_controller.h"
#include "game/ui/small_pop_up_model.h"

namespace game {
namespace {

const Registered<HospitalMainViewController> registered;

}  // namespace

void HospitalMainViewController::describe(Fields& fields) {
    SceneController::describe(fields);
    fields("mainCameraForScene", mainCameraForScene);
    fields("_inputCameraLogic", _inputCameraLogic);
    fields("_hudLogic", _hudLogic);
    fields("_playerHudLogic", _playerHudLogic);
    fields("_namingPopUps", _namingPopUps);
    fields("_gridLogic", _gridLogic);
    fields("_flowManager", _flowManager);
    fields("_staffEnergyRegenerator", _staffEnergyRegenerator);
    fields("_constructionLimits", _constructionLimits);
    fields("_skinModes", _skinModes);
    fields("_staffTrayManager", _staffTrayManager);
    fields("_departmentGroupMenuLogic", _departmentGroupMenuLogic);
    fields("AudioAreasUsedInScene", AudioAreasUsedInScene);
    fields("_sceneMusicController", _sceneMusicController);
    fields("_closeApplicationTitle", _closeApplicationTitle);
    fields("_closeApplicationSubTitle", _closeApplicationSubTitle);
    fields("_closeApplicationDesc", _closeApplicationDesc);
    fields("_closeApplicationConfirm", _closeApplicationConfirm);
    fields("_closeApplicationDeny", _closeApplicationDeny);
}

RoutineHandle HospitalMainViewController::GoToHospital() {
    const auto model = std::make_shared<HospitalMainViewModel>();
    if (MissionEventManager::Instance()->IsInEventWorld()) model->sceneIndex = SceneIndexEnum::EventHospital;
    return SceneTransitionManager::Instance()->LoadSceneAsync(model->sceneIndex, model);
}

Routine HospitalMainViewController::InitSequence(SceneModelPtr model) {
    if (_isInitialized) co_return;
    _sceneModel = model ? std::move(model) : std::make_shared<HospitalMainViewModel>();
    _inputCameraLogic->Init();
    _hudLogic->Init(this);
    VFXManager::Instance()->InitForScene(_vfxPoolForScene);
    _playerHudLogic->Init(this);
    _playerHudLogic->ConsumablesRegistration(true);
    _inputCameraLogic->SetCameraToPosition({0, 0, _inputCameraLogic->maxZDistance});
    InputManager::Instance()->SetDragThresholdForHospital();
    co_await openHospital();
    _playerHudLogic->UpdatePatients();
    _playerHudLogic->UpdateBeds(false);
    co_await AudioManager::Instance()->LoadSFXForScene(AudioAreasUsedInScene);
    _isInitialized = true;
}

Routine HospitalMainViewController::openHospital() {
    const auto profiles = ProfileManager::Instance();
    if (profiles->LocalProfileData->InitializeFTUE) profiles->SetProfileForFTUE();
    const auto clock = HospitalSimulationManager::Instance();
    clock->init();
    HospitalFloorManager::Instance()->Initialize();
    _constructionLimits->Init(this);
    _skinModes->Init(this);
    _flowManager->Init();
    _staffEnergyRegenerator->init();
    _staffTrayManager->init(this);
    _departmentGroupMenuLogic->Init(this);
    co_await _gridLogic->Init(this);
    clock->startSimulation();
    TrainingOrder::takeUp();
}

void HospitalMainViewController::ToggleEditMode() {
    _isInEditMode = !_isInEditMode;
    hideStaffTray();
    _gridLogic->DeselectLastRoom();
    _gridLogic->ToggleEditMode(_isInEditMode);
    OnToggleEditMode.raise(_isInEditMode);
}

void HospitalMainViewController::hideStaffTray() {
    if (_staffTrayManager->isOpen()) _staffTrayManager->hideTray();
}

void HospitalMainViewController::MoveToSlotInEditMode(const SceneObject& slot) {
    constexpr float lowest = 0.3f, highest = 0.9f;
    const float height = mainCameraForScene->worldToViewport(slot.position()).y;
    if (height < lowest || height > highest) _inputCameraLogic->ZoomToWorldPoint(slot.position(), true);
}

void HospitalMainViewController::UpdateStaffEfficiency(int roomNumber) {
    if (const auto department = _gridLogic->departmentAt(DepartmentGridLogic::GetGridFromRoomNumber(roomNumber)))
        department->UpdateStaffEfficiency();
}

Routine HospitalMainViewController::OnDispose() {
    _playerHudLogic->ConsumablesRegistration(false);
    _gridLogic->DestroyAllDepartments();
    co_await endOfFrame();
    co_await SceneController::OnDispose();
}

Routine HospitalMainViewController::OnPostLoading() {
    _inputCameraLogic->ZoomOutInstantly();
    PlayHospitalMusic(false);
    co_return;
}

void HospitalMainViewController::OnFocus() {
    _playerHudLogic->ToggleResourceItemsInfo(false);
    _playerHudLogic->object().setActive(true);
    _playerHudLogic->toggleTrainingCardsInfo(false);
    const auto showRankUp = [bar = _playerHudLogic] { return bar->PlayerRank()->checkForQueuedRankUpPopUp(); };
    const bool isNaming = _namingPopUps->isOpen() || _namingPopUps->CheckForNamingPopUpsDisplay(showRankUp);
    if (isNaming || !showRankUp()) MissionManager::Instance()->checkForQueuedSeasonEndPopUp();
    SceneController::OnFocus();
}

void HospitalMainViewController::PlayWorldUiVfx(SceneObject& target, AttractorType type, bool forceSingleInstance) {
    VFXManager::Instance()->PlayUIVfx(UIVfXAttractor::AttractorToVFXid(type), target,
                                      _playerHudLogic->attractorFor(type), forceSingleInstance);
}

void HospitalMainViewController::CheckForQueuedRankUpPopUp(float delay) { start(showRankUpAfter(delay)); }

Routine HospitalMainViewController::showRankUpAfter(float delay) {
    co_await seconds(delay);
    _playerHudLogic->PlayerRank()->checkForQueuedRankUpPopUp();
}

void HospitalMainViewController::PlayHospitalMusic(bool /*isAfterNarrative*/) { _sceneMusicController->PlayMusic(); }

void HospitalMainViewController::OnBackTransition() {
    const auto flow = SceneTransitionManager::Instance();
    if (!_isInitialized || !flow->IsAvailableForTransition()) return;
    if (PopUpManager::Instance()->IsAnyActivePopUp())
        PopUpManager::Instance()->CloseCurrentPopUp(true);
    else if (flow->IsAnyAdditiveSceneActive())
        flow->CloseCurrentAdditiveScene();
    else if (_staffTrayManager->isOpen())
        hideStaffTray();
    else if (_isInEditMode)
        ToggleEditMode();
    else
        DisplayExitGamePopUp();
}

void HospitalMainViewController::DisplayExitGamePopUp() {
    const auto question = std::make_shared<SmallPopUpModel>();
    question->titleTextKey = _closeApplicationTitle;
    question->secondaryTitleKey = _closeApplicationSubTitle;
    question->descriptionTextKey = _closeApplicationDesc;
    question->buttonAcceptTextKey = _closeApplicationConfirm;
    question->buttonDeniedTextKey = _closeApplicationDeny;
    question->onAcceptAction = [] { Application::get().quit(); };
    question->onDeclineAction = [] { PopUpManager::Instance()->CloseCurrentPopUp(); };
    PopUpManager::Instance()->ShowPopUp(question);
}

void HospitalMainViewController::ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore) {
    SceneController::ToggleCamerasOnOff(state, camerasToIgnore);
    if (_isInitialized) _inputCameraLogic->setEnabled(state);
}

bool HospitalMainViewController::IsSceneCameraEnabled() const {
    return mainCameraForScene && mainCameraForScene->isEnabled();
}

}  // namespace game
