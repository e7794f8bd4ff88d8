#include "game/core/scenes/scene_controller.h"

#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"

namespace game {
namespace {

/// The top bar's; it shows over the panels too.
constexpr std::string_view TOP_BAR_CAMERA_TAG = "AlwaysVisibleCamera";

/// It, and what lies on it, such as the hand on somebody in the staff tray.
bool isOnTopBar(const SceneObject& object) {
    return object.tag == TOP_BAR_CAMERA_TAG || (object.parent() && isOnTopBar(*object.parent()));
}

/// Switched on, each is as it was before the first switch.
void turnAsAtFirst(auto& parts, bool on, const auto& isLeftAlone) {
    const bool isFirstTime = parts.wereOn.empty();
    for (const auto& part : parts.all) {
        if (!part || isLeftAlone(*part)) continue;
        if (isFirstTime) parts.wereOn.emplace(part.get(), part->isEnabled());
        const auto known = parts.wereOn.find(part.get());
        part->setEnabled(on && (known == parts.wereOn.end() || known->second));
    }
}

/// Menus come and go on canvases: switched on, each is as it was when it was last switched off.
void turnAsAtLast(auto& parts, bool on, const auto& isLeftAlone) {
    for (const auto& part : parts.all) {
        if (!part || isLeftAlone(*part)) continue;
        if (!on) {
            parts.wereOn.try_emplace(part.get(), part->isEnabled());
            part->setEnabled(false);
        } else if (const auto last = parts.wereOn.extract(part.get())) {
            part->setEnabled(last.mapped() || part->isEnabled());
        }
    }
}

}  // namespace

void SceneController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_UICameraForScene, _vfxPoolForScene));
}

Routine SceneController::setUp(SceneIndexEnum index, SceneModelPtr model) {
    try {
        co_await InitSequence(model);
    } catch (const std::exception& error) {
        log::error("{} can't be set up: {}", enumName(index), error.what());
        if (!_sceneModel) _sceneModel = model ? model : std::make_shared<SceneModel>(index);
        _hasFailed = true;
        // Nothing lies below the hospital: it stays, and has to answer the back key.
        if (index == SceneIndexEnum::HospitalMainView) _isInitialized = true;
    }
}

Routine SceneController::InitSequence(SceneModelPtr model) {
    _sceneModel = std::move(model);
    _isInitialized = true;
    co_return;
}
Routine SceneController::OnPostLoading() { co_return; }
Routine SceneController::OnDispose() { co_return; }
void SceneController::PlayWorldUiVfx(SceneObject&, AttractorType, bool) {}
void SceneController::PlayUiVfx(SceneObject&, AttractorType, bool) {}

void SceneController::frameStep() {
    const auto flow = SceneTransitionManager::Instance();
    if (!_isInitialized || !flow || !flow->IsAvailableForTransition() || !Input::get().isBackPressed()) return;
    // A second press must not ask again for the pop-up that the first one brings.
    if (const auto popUps = PopUpManager::Instance(); popUps && popUps->IsLoading()) return;
    const auto initialization = Initialization::Instance();
    if (initialization && initialization->IsServerLoadingOverlayShowing()) {
        GameLog::Log("Server response waiting screen active, back button supressed");
        return;
    }
    // Every open scene comes here; only the one on top answers.
    if (_sceneModel && flow->GetLastSceneIndexOnScreen() == _sceneModel->sceneIndex) OnBackTransition();
}

void SceneController::OnBackTransition() {
    const auto flow = SceneTransitionManager::Instance();
    if (!_isInitialized || !flow->IsAvailableForTransition()) return;
    const auto popUps = PopUpManager::Instance();
    if (popUps && popUps->IsAnyActivePopUp())
        popUps->CloseCurrentPopUp(true);
    else if (flow->IsAnyAdditiveSceneActive())
        flow->CloseCurrentAdditiveScene();
    else
        flow->BackToLastScene();
}

void SceneController::OnFocus() {
    ToggleCamerasOnOff(true);
    if (_sceneModel) SceneTransitionManager::Instance()->OnSceneFocus.raise(_sceneModel->sceneIndex);
}

void SceneController::ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore) {
    if (!_isInitialized) {
        GameLog::Log("Trying to toggle cameras to state [{}] on scene [{}], which has not been initialized", state,
                     object().name);
        return;
    }
    if (_cameras.all.empty() && _canvases.all.empty()) {
        for (Camera* camera : object().componentsBelow<Camera>()) _cameras.all.push_back(camera);
        for (Canvas* canvas : object().componentsBelow<Canvas>()) _canvases.all.push_back(canvas);
        for (TouchReceiver* receiver : object().componentsBelow<TouchReceiver>())
            _touchReceivers.all.push_back(receiver);
    }
    const auto isTopBar = [](const Component& part) { return isOnTopBar(part.object()); };
    turnAsAtFirst(_cameras, state, [&](const Camera& camera) {
        return isTopBar(camera) || std::ranges::count(camerasToIgnore, &camera, &Ref<Camera>::get);
    });
    turnAsAtLast(_canvases, state, isTopBar);
    turnAsAtFirst(_touchReceivers, state, isTopBar);
}

}  // namespace game
