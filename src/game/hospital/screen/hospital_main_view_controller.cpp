#include "game/hospital/screen/hospital_main_view_controller.h"

#include "engine/app/application.h"
#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/input/input_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/department_tables.h"
#include "game/events/mission_event_manager.h"
#include "game/profile/profile_manager.h"
#include "game/ui/audio_manager.h"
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
    _inputCameraLogic->SetCameraToPosition({0, 0, _inputCameraLogic->maxZDistance});
    InputManager::Instance()->SetDragThresholdForHospital();
    const auto profiles = ProfileManager::Instance();
    if (profiles->LocalProfileData->InitializeFTUE) profiles->SetProfileForFTUE();
    showDepartments();
    co_await AudioManager::Instance()->LoadSFXForScene(AudioAreasUsedInScene);
    _isInitialized = true;
}

void HospitalMainViewController::showDepartments() {
    for (const auto& department : ProfileManager::Instance()->LocalProfileData->GetDepartmentsbyWing(0)) {
        const auto row = DataManager::Instance()->RoomsTypeDataMap.get(department->Type);
        const std::string path =
            fmt::format("House/Floor{}/Rooms/Room{}", department->RoomNumber / 100, department->RoomNumber % 100);
        SceneObject* emptyRoom = object().find(path);
        if (!row || !emptyRoom) continue;
        SceneObject& room = World::get().instantiate(row->Assetname, emptyRoom->parent());
        room.setLocalPosition(emptyRoom->localPosition());
        emptyRoom->destroy();
    }
}

Routine HospitalMainViewController::OnPostLoading() {
    _inputCameraLogic->ZoomOutInstantly();
    PlayHospitalMusic(false);
    co_return;
}

void HospitalMainViewController::PlayHospitalMusic(bool /*isAfterNarrative*/) { _sceneMusicController->PlayMusic(); }

void HospitalMainViewController::OnBackTransition() {
    const auto flow = SceneTransitionManager::Instance();
    if (!_isInitialized || !flow->IsAvailableForTransition()) return;
    if (PopUpManager::Instance()->IsAnyActivePopUp())
        PopUpManager::Instance()->CloseCurrentPopUp(true);
    else if (flow->IsAnyAdditiveSceneActive())
        flow->CloseCurrentAdditiveScene();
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
    if (!_isInitialized) return;
    _inputCameraLogic->setEnabled(state);
    const bool isCovered =
        PopUpManager::Instance()->IsAnyActivePopUp() || SceneTransitionManager::Instance()->IsAnyAdditiveSceneActive();
    if (!isCovered) InputManager::Instance()->ActivateInput();
}

bool HospitalMainViewController::IsSceneCameraEnabled() const {
    return mainCameraForScene && mainCameraForScene->isEnabled();
}

}  // namespace game
