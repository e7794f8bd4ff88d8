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
        hasFailed_ = true;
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
    if (views_.parts.empty()) {
        for (Camera* camera : object().componentsBelow<Camera>()) views_.parts.push_back(camera);
        for (Canvas* canvas : object().componentsBelow<Canvas>()) views_.parts.push_back(canvas);
        for (TouchReceiver* receiver : object().componentsBelow<TouchReceiver>())
            touchReceivers_.parts.push_back(receiver);
    }
    views_.turn(state, [&](const Component& view) {
        return view.object().tag == TOP_BAR_CAMERA_TAG || std::ranges::count(camerasToIgnore, &view, &Ref<Camera>::get);
    });
    touchReceivers_.turn(state, [](const Component& receiver) { return receiver.object().tag == TOP_BAR_CAMERA_TAG; });
}

void SceneController::Switches::turn(bool on, const std::function<bool(const Component&)>& isLeftAlone) {
    const bool isFirstTime = wereOn.empty();
    for (const Ref<Component>& part : parts) {
        if (!part || isLeftAlone(*part)) continue;
        // Menus come and go on canvases, so each is as it was when it was last switched off.
        const bool isCanvas = dynamic_cast<Canvas*>(part.get());
        if (isCanvas && on && !wereOn.contains(part.get())) continue;
        if (isFirstTime || (isCanvas && !on)) wereOn.try_emplace(part.get(), part->isEnabled());
        const auto known = wereOn.find(part.get());
        part->setEnabled(on && (known == wereOn.end() || known->second || (isCanvas && part->isEnabled())));
        if (isCanvas && on) wereOn.erase(known);
    }
}

}  // namespace game
