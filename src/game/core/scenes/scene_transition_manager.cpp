/*
 * Takes the player from one full scene to another and stacks panels on top of the current one. An
 * opening loads the scene, waits for its assets, sets its controller up and then runs
 * OnPostLoading. Holds keep the routines from crossing: _loading during an opening,
 * _replacingFullScene during a change of full scene, _closingAdditiveScene while a panel closes.
 * The current and previous models outlive their controllers, and resetting or going back loads a
 * scene again from them.
 */
#include "game/core/scenes/scene_transition_manager.h"

#include "engine/base/guarded.h"
#include "engine/scene/component_types.h"
#include "game/core/assets/asset_bundle_load_root.h"
#include "game/core/initialization.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/loading_screen_logic.h"
#include "game/core/scenes/scene_part.h"

#include <algorithm>
#include <iterator>

namespace game {
namespace {

const Registered<SceneTransitionManager> registered;

/// Runs a screen's hook to its end. A screen that fails there must not stop the way to the next one.
Routine completed(Routine hook) {
    try {
        co_await std::move(hook);
    } catch (const std::exception& error) {
        log::error("scene hook: {}", error.what());
    }
}

// Started on its own and not awaited: the wait for a playable screen can outlast the routine that
// found the failure, and that one still has the loading screen to hide.
Routine tellOfFailedScreen() {
    co_await SceneTransitionManager::untilPlaying();
    if (const auto popUps = PopUpManager::Instance()) popUps->TellOfFailedScreen();
}

Ref<LoadingScreenLogic> loadingScreen() {
    const auto initialization = Initialization::Instance();
    return initialization ? initialization->LoadingScreenLogic() : nullptr;
}

void focus(SceneController& scene) {
    guarded("OnFocus", [&] { scene.OnFocus(); });
}

// Collects Refs before anything runs on them, as a part can be gone by the time its turn comes.
template <class T>
std::vector<Ref<T>> componentsIn(const Scene& scene) {
    std::vector<Ref<T>> found;
    for (const auto& object : scene.objects())
        for (T* component : object->componentsBelow<T>()) found.push_back(component);
    return found;
}

}  // namespace

// The first scene

void SceneTransitionManager::started() { start(takeOverFirstScene()); }

Routine SceneTransitionManager::takeOverFirstScene() {
    const auto activeController = [] { return GetSceneController(World::get().activeScene().objects()); };
    co_await until([=] { return bool(activeController()); });
    // Kept twice on purpose: first stays as it is while _currentScene can change during the wait,
    // and comparing them shows whether this scene is still the current one.
    const Ref<SceneController> first = _currentScene = activeController();
    co_await Initialization::untilReady();
    // A restart may have left the first scene meanwhile.
    if (!first || _currentScene != first) co_return;

    GameLog::Log("Game Initialization -> Scene name: {}", first->object().name);
    // Called directly and not through setUp, so an error here is only logged and doesn't mark the
    // screen as failed.
    co_await completed(first->InitSequence(nullptr));
    // The controller may have gone while its set-up was waiting.
    if (!first) co_return;
    _currentSceneModel = first->GetSceneModel();
    co_await completed(first->OnPostLoading());
    hideLoadingScreen();
}

// Full scenes

RoutineHandle SceneTransitionManager::LoadSceneAsync(SceneIndexEnum sceneToLoad, SceneModelPtr model) {
    if (_loading.isHeld()) return refuseLoad();
    return start(replaceFullScene(sceneToLoad, std::move(model)));
}

// Going back is a normal load, so the scene just left becomes the previous one. From StoreScene
// back to HospitalMainView, a second call leads to StoreScene again.
RoutineHandle SceneTransitionManager::BackToLastScene() {
    // The first scene of the game has a model without a scene of its own: there is no way back to it.
    if (!_previousSceneModel || _previousSceneModel->sceneIndex == SceneIndexEnum::TarvoSDKInitializer) {
        GameLog::LogWarning("There's no previous scene!!");
        return {};
    }
    return LoadSceneAsync(_previousSceneModel->sceneIndex, _previousSceneModel);
}

RoutineHandle SceneTransitionManager::ResetScene() {
    if (!_currentSceneModel) {
        GameLog::LogError("There's no current scene?!");
        return {};
    }
    // The same model object is used again, so whatever the screen has written into it survives the
    // reset.
    return LoadSceneAsync(_currentSceneModel->sceneIndex, _currentSceneModel);
}

// The request is dropped, not queued. The empty handle is the caller's only sign of it, and the
// log names the current scene, not the one asked for.
RoutineHandle SceneTransitionManager::refuseLoad() const {
    const SceneIndexEnum current = _currentSceneModel ? _currentSceneModel->sceneIndex : SceneIndexEnum::Max;
    GameLog::Log("Already loading a scene! Scene: {}", enumName(current));
    return {};
}

Routine SceneTransitionManager::replaceFullScene(SceneIndexEnum sceneToLoad, SceneModelPtr model) {
    {
        // The inner block gives these holds up before OnPostLoading, so that a screen can open the
        // next one from there. The way to the hospital after a failure needs this too, because
        // LoadSceneAsync refuses while _loading is held.
        const Hold loading = _loading.hold(), replacing = _replacingFullScene.hold();
        const auto load = World::get().loadScene(enumName(sceneToLoad));
        // The old scene stays until it has put its things away.
        load->mayGoLive = false;
        if (const auto screen = loadingScreen()) screen->ActivateLoadingLoop(true);
        const Hold inputBlock = InputManager::Instance()->DeactivateInput(false);
        // Putting the old scene away and fading in overlap. Only when both are done may the new
        // scene go live, so the change happens behind a full cover.
        co_await leaveFullScene();
        co_await until([] { return !loadingScreen() || !loadingScreen()->isFadingIn(); });
        load->mayGoLive = true;
        co_await until([load] { return load->isDone; });
        // Has to stand before enterFullScene, which overwrites the current model.
        _previousSceneModel = _currentSceneModel;
        co_await enterFullScene(sceneToLoad, std::move(model));
        co_await endOfFrame();
    }
    // A scene that wasn't found or has no controller counts as failed, just like one whose set-up
    // threw, because leaveFullScene has cleared _currentScene.
    const bool hasFailed = !_currentScene || _currentScene->hasFailed();
    // The hospital is the way out of every screen. Its own is the question whether to quit.
    if (hasFailed && sceneToLoad != SceneIndexEnum::HospitalMainView)
        LoadSceneAsync(SceneIndexEnum::HospitalMainView, nullptr);
    else if (_currentScene)
        co_await completed(_currentScene->OnPostLoading());
    if (hasFailed) start(tellOfFailedScreen());
    hideLoadingScreen();
}

Routine SceneTransitionManager::leaveFullScene() {
    if (_currentScene) co_await completed(_currentScene->OnDispose());
    // Cleared before the panels close. Closing the last panel focuses the full scene, and that
    // would switch the cameras of a disposed scene on again.
    _currentScene = nullptr;
    InputManager::Instance()->ResetEvents();
    co_await closeAllPanels(true);
}

Routine SceneTransitionManager::enterFullScene(SceneIndexEnum index, SceneModelPtr model) {
    const std::string name(enumName(index));
    const Ref<Scene> scene = World::get().findScene(name);
    if (!scene) {
        GameLog::LogError("Cannot find the current loaded scene!!! Name: {}", name);
        co_return;
    }
    // The assets come first, so InitSequence can count on this wait being over.
    co_await WaitForABPrefetchLoadOperation(scene, Cover::LoadingScreen);
    _currentScene = GetSceneController(scene->objects());
    if (!_currentScene) {
        GameLog::LogError("Current Scene Controller is null! Check the main scene object!");
        co_return;
    }
    co_await _currentScene->setUp(index, std::move(model));
    // Taken from the controller, since its InitSequence may choose a model of its own. After a
    // failure setUp has made sure that there is one.
    _currentSceneModel = _currentScene->GetSceneModel();
}

// Panels

RoutineHandle SceneTransitionManager::AddSceneAsync(SceneIndexEnum sceneToAdd, SceneModelPtr model, Closes closes,
                                                    WhileLoading whileLoading) {
    if (_loading.isHeld() && whileLoading == WhileLoading::Refuse) return refuseLoad();
    return start(openPanel(sceneToAdd, std::move(model), closes));
}

RoutineHandle SceneTransitionManager::AddSceneAsync(SceneModelPtr sceneToAdd, Closes closes,
                                                    WhileLoading whileLoading) {
    // Read before the move: inside one call, the pointer could be emptied before the index is
    // taken from it.
    const SceneIndexEnum index = sceneToAdd->sceneIndex;
    return AddSceneAsync(index, std::move(sceneToAdd), closes, whileLoading);
}

Routine SceneTransitionManager::openPanel(SceneIndexEnum sceneToAdd, SceneModelPtr model, Closes closes) {
    while (_loading.isHeld()) co_await endOfFrame();
    {
        // Nothing waits between the check above and this hold, so of several panels in the queue
        // only one goes on; the others see it held and keep waiting.
        const Hold loading = _loading.hold();
        const auto load = World::get().addScene(enumName(sceneToAdd));
        // Under a pop-up or over another panel, buttons keep working.
        Hold inputBlock;
        if (InputManager::Instance()->IsInputActive()) inputBlock = InputManager::Instance()->DeactivateInput(false);
        co_await until([load] { return load->isDone; });
        co_await enterPanel(sceneToAdd, std::move(model), closes);
    }
    const Ref<SceneController> top = IsAnyAdditiveSceneActive() ? _additiveSceneStack.Peek() : nullptr;
    if (top && top->hasFailed()) {
        // closePanel gives up at once while another panel is closing, which would leave the failed
        // one on screen. The panel is passed by value, so a later one opened above it isn't closed
        // in its place.
        co_await until([this] { return !_closingAdditiveScene.isHeld(); });
        co_await closePanel([top] { return top; }, true);
        start(tellOfFailedScreen());
    } else if (top) {
        co_await completed(top->OnPostLoading());
    }
    hideLoadingScreen();
}

Routine SceneTransitionManager::enterPanel(SceneIndexEnum index, SceneModelPtr model, Closes closes) {
    const Ref<Scene> scene = World::get().findScene(enumName(index));
    if (!scene) co_return;
    co_await WaitForABPrefetchLoadOperation(scene, Cover::ServerOverlay);
    const Ref<SceneController> panel = GetSceneController(scene->objects());
    if (!panel) {
        GameLog::LogError("Current Scene Controller is null! Check the main scene object!");
        // Without a controller it can't go on the stack and nothing could close it later, so its
        // objects are destroyed here.
        for (const auto& object : scene->objects()) object->destroy();
        World::get().mergeIntoActive(*scene);
        co_return;
    }
    // Older panels go only now, so they stay in view while the new one loads. With StoreScene and
    // GachaScene open, Last takes away GachaScene and All takes both. Last uses remove directly,
    // so the panel below gets no focus in between.
    if (closes == Closes::All)
        co_await closeAllPanels(true);
    else if (closes == Closes::Last && IsAnyAdditiveSceneActive())
        co_await remove(_additiveSceneStack.Pop());
    // On the stack before its set-up, so openPanel finds it there if it fails and can close it.
    _additiveSceneStack.Push(panel);
    World::get().mergeIntoActive(*scene);
    co_await panel->setUp(index, std::move(model));
}

RoutineHandle SceneTransitionManager::CloseCurrentAdditiveScene() {
    return start(CloseCurrentAdditiveSceneRoutine(true));
}

RoutineHandle SceneTransitionManager::CloseAdditiveScene(Ref<SceneController> sceneToClose) {
    return CloseAdditiveSceneRoutine(sceneToClose, true);
}

RoutineHandle SceneTransitionManager::CloseAdditiveSceneRoutine(Ref<SceneController> sceneToClose,
                                                                bool focusLastAdditiveScene) {
    return start(closePanel([sceneToClose] { return sceneToClose; }, focusLastAdditiveScene));
}

RoutineHandle SceneTransitionManager::CloseAllAditiveScenes() { return start(closeAllPanels(true)); }
RoutineHandle SceneTransitionManager::CloseAllAditiveScenesNoFocus() { return start(closeAllPanels(false)); }

// The top is looked up when closePanel asks for it, not when the call is made, because the stack
// can change in between.
Routine SceneTransitionManager::CloseCurrentAdditiveSceneRoutine(bool focusesNextPanel) {
    return closePanel([this] { return _additiveSceneStack.Peek(); }, focusesNextPanel);
}

// Closes the panel that which names, once any wait is over. A call during another closing is
// dropped with a warning, so callers that depend on the result wait for _closingAdditiveScene
// first.
Routine SceneTransitionManager::closePanel(std::function<Ref<SceneController>()> which, bool focusesNextPanel) {
    if (_closingAdditiveScene.isHeld()) {
        GameLog::LogWarning("Already closing another additive scene!");
        co_return;
    }
    const Hold closing = _closingAdditiveScene.hold();
    if (_loading.isHeld()) co_await nextFrame();
    if (!IsAnyAdditiveSceneActive()) co_return;
    const Ref<SceneController> panel = which();
    // False when the panel isn't on the stack, for instance because it was closed before. This
    // keeps it from being disposed of twice. It leaves the stack before OnDispose runs, so the
    // screen below already counts as the top one.
    if (!_additiveSceneStack.Remove(panel)) co_return;
    co_await remove(panel);
    const Ref<SceneController> next = GetLastSceneControllerOnScreen();
    // The full scene gets its focus even when focusesNextPanel is false. Closing three panels that
    // way skips OnFocus for the two uncovered panels and calls it once for the full scene.
    if (next && (focusesNextPanel || !IsAnyAdditiveSceneActive())) focus(*next);
    // So that the press of the back key that closed this panel can't close the next one too.
    co_await endOfFrame();
}

Routine SceneTransitionManager::closeAllPanels(bool focusesPanels) {
    while (IsAnyAdditiveSceneActive()) {
        // Without this wait closePanel would return at once during another closing, and the loop
        // could go round without ever letting that closing finish.
        co_await until([this] { return !_closingAdditiveScene.isHeld(); });
        co_await CloseCurrentAdditiveSceneRoutine(focusesPanels);
    }
}

Routine SceneTransitionManager::remove(Ref<SceneController> panel) {
    if (panel) co_await completed(panel->OnDispose());
    // Checked again because OnDispose can take several frames, and the panel may be destroyed in
    // that time.
    if (panel) panel->object().destroy();
}

// Meant for panels only: with none open, the full scene isn't focused.
void SceneTransitionManager::RequestFocusOnLatestScene() {
    if (!IsAnyAdditiveSceneActive()) return;
    if (const auto top = _additiveSceneStack.Peek()) focus(*top);
}

void SceneTransitionManager::ToggleLastSceneCamera(Ref<SceneController> currentController, bool state) {
    // Something may have opened over the panel since.
    const auto panel = std::ranges::find(_additiveSceneStack, currentController);
    // Looks for the screen below currentController. For the lowest panel that is the full scene,
    // for a higher one the panel under it. A controller that isn't on the stack falls back to the
    // screen below the top.
    const Ref<SceneController> previous = panel == _additiveSceneStack.end()     ? GetPreviousSceneController()
                                          : panel == _additiveSceneStack.begin() ? _currentScene
                                                                                 : *std::prev(panel);
    // With fewer than two panels the fallback is the full scene, which may be currentController
    // itself; a screen must not switch its own cameras here.
    if (previous && previous != currentController) previous->ToggleCamerasOnOff(state);
}

// Sets up the scene's parts, then loads its asset roots one after another. The hold and the
// overlay last until the routine ends, so the cover stays through every root.
Routine SceneTransitionManager::WaitForABPrefetchLoadOperation(Ref<Scene> scene, Cover cover) {
    const Hold waiting = _waitingForAbLoad.hold();
    for (const auto& each : componentsIn<PartSetUpWithScene>(*scene))
        guarded("part of a scene", [&] { each->setUpWithScene(); });
    const auto roots = componentsIn<AssetBundleLoadRoot>(*scene);
    const auto initialization = Initialization::Instance();
    Hold overlay;
    if (cover == Cover::ServerOverlay && initialization) overlay = initialization->ShowServerLoadingOverlay();
    // In a change of full scene the loading screen is up already, so this swaps its loop for the
    // progress bar, and only if there is something to load.
    if (cover == Cover::LoadingScreen && !roots.empty())
        if (const auto screen = loadingScreen()) screen->ActivateDownloadingLoop(true);
    for (const auto& root : roots) {
        // Asked at each turn, because a root can be destroyed or switched off while an earlier one
        // loads.
        if (!root || !root->isEnabled()) continue;
        // Not on the root itself, which it switches off.
        SceneTransitionManager::Instance()->start(root->ForceInactiveABs());
        // An error in one root is logged and the next root still loads.
        co_await completed(root->LoadAllRootABs(cover == Cover::LoadingScreen));
    }
}

// What is on screen

SceneIndexEnum SceneTransitionManager::GetLastSceneIndexOnScreen() const {
    // Reads the model, not the controller: between two full scenes there is no controller, and the
    // answer is still the scene being left.
    if (!IsAnyAdditiveSceneActive()) return _currentSceneModel ? _currentSceneModel->sceneIndex : SceneIndexEnum::Max;
    const Ref<SceneController> top = _additiveSceneStack.Peek();
    return top ? top->sceneIndex() : SceneIndexEnum::Max;
}

// Looks the manager up at each check, so the wait can begin before there is one. The start-up
// screens don't count as playing, and neither does Max, which also stands for a first scene
// without a model.
Wait SceneTransitionManager::untilPlaying() {
    return until([] {
        if (!Instance() || !Instance()->IsAvailableForTransition()) return false;
        switch (Instance()->GetLastSceneIndexOnScreen()) {
            case SceneIndexEnum::TarvoSDKInitializer:
            case SceneIndexEnum::SceneLoader:
            case SceneIndexEnum::Intro:
            case SceneIndexEnum::InitializationIdle:
            case SceneIndexEnum::IntroVideo:
            case SceneIndexEnum::Max: return false;
            default: return true;
        }
    });
}

Ref<SceneController> SceneTransitionManager::GetLastSceneControllerOnScreen() const {
    return IsAnyAdditiveSceneActive() ? _additiveSceneStack.Peek() : _currentScene;
}

Ref<SceneController> SceneTransitionManager::GetLastSceneControllerOnScreenOfType(SceneIndexEnum type) const {
    // Gone controllers are skipped. Panels are searched before the full scene, so a panel wins if
    // both have the index.
    const auto isOfType = [type](const Ref<SceneController>& scene) { return scene && scene->sceneIndex() == type; };
    if (const auto panel = _additiveSceneStack.Find(isOfType)) return panel;
    return isOfType(_currentScene) ? _currentScene : nullptr;
}

Ref<SceneController> SceneTransitionManager::GetPreviousSceneController() const {
    const int panels = _additiveSceneStack.Count();
    // With three panels this is index 1, the one under the top. With one panel or none it is the
    // full scene, so without panels the result is the top screen itself.
    return panels >= 2 ? _additiveSceneStack[panels - 2] : _currentScene;
}

bool SceneTransitionManager::IsSceneLoaded(std::string_view sceneName) { return World::get().findScene(sceneName); }
bool SceneTransitionManager::IsLastScene(std::string_view sceneName) {
    // Compares with the first scene in the world's list, whatever panels are open. The list must
    // not be empty.
    return World::get().scenes().front()->name == sceneName;
}

// Takes the first controller in the order of the root objects. Null means that there is none:
// takeOverFirstScene keeps asking, and the openings log an error.
Ref<SceneController> SceneTransitionManager::GetSceneController(
    const std::vector<std::unique_ptr<SceneObject>>& rootObjects) {
    for (const auto& object : rootObjects)
        if (SceneController* controller = object->componentBelow<SceneController>()) return controller;
    return nullptr;
}

void SceneTransitionManager::hideLoadingScreen() const {
    // A screen may have sent the player on to the next one already.
    if (_replacingFullScene.isHeld()) return;
    if (const auto screen = loadingScreen()) screen->Hide();
}

}  // namespace game
