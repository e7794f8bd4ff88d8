#pragma once

#include "engine/base/hold.h"
#include "game/core/indexed_stack.h"
#include "game/core/scenes/scene_controller.h"
#include "game/core/singleton.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// The menu to which the player returns after an operation, or with which the way home from a festival ends.
NAMED_ENUM(MenuBeforeOperationEnum, None, Narrative, Missions, Surgeries, Disaster, EditMode)

/// The panels that a new one closes.
enum class Closes { Nothing, Last, All };
/// What becomes of a panel that is asked for while another one loads.
enum class WhileLoading { Refuse, Wait };

/// Decides what is on screen: one full scene, and above it a stack of panels (the additive scenes).
///
/// All that takes several frames runs here, whoever asks for it; a caller may await the handle. A screen whose set-up
/// fails is left again at once, and the player is told.
class SceneTransitionManager : public Singleton<SceneTransitionManager> {
public:
    void started() override;

    // Full scenes
    /// Refused while another load runs.
    RoutineHandle LoadSceneAsync(SceneIndexEnum sceneToLoad, SceneModelPtr model);
    RoutineHandle BackToLastScene();
    /// Loads the current full scene again with the same model.
    RoutineHandle ResetScene();

    // Panels
    /// Opens a panel on top.
    RoutineHandle AddSceneAsync(SceneIndexEnum sceneToAdd, SceneModelPtr model, Closes closes = Closes::Nothing,
                                WhileLoading whileLoading = WhileLoading::Refuse);
    RoutineHandle AddSceneAsync(SceneModelPtr sceneToAdd, Closes closes = Closes::Nothing,
                                WhileLoading whileLoading = WhileLoading::Refuse);
    /// Closes the top panel. What is then on top gets the focus.
    RoutineHandle CloseCurrentAdditiveScene();
    RoutineHandle CloseAdditiveScene(Ref<SceneController> sceneToClose);
    RoutineHandle CloseAdditiveSceneRoutine(Ref<SceneController> sceneToClose, bool focusLastAdditiveScene);
    RoutineHandle CloseAllAditiveScenes();
    /// Passes over the panels on the way down: only the full scene gets the focus.
    RoutineHandle CloseAllAditiveScenesNoFocus();
    void RequestFocusOnLatestScene();
    /// Lets the scene below the top stop drawing, or draw again; a panel that hides it calls this.
    void ToggleLastSceneCamera(Ref<SceneController> currentController, bool state);

    // What is on screen
    bool IsAvailableForTransition() const { return !_loading.isHeld() && !_closingAdditiveScene.isHeld(); }
    bool IsAnyAdditiveSceneActive() const { return _additiveSceneStack.Count() > 0; }
    Ref<SceneController> CurrentSceneController() const { return _currentScene; }
    /// The full scene's controller if it is one of this kind: `currentScene<HospitalMainViewController>()`
    template <class Controller>
    Ref<Controller> currentScene() const {
        return dynamic_cast<Controller*>(_currentScene.get());
    }
    SceneIndexEnum GetLastSceneIndexOnScreen() const;
    /// Waits until the start and any change of scenes are over: an earlier message would close with the scene below it.
    static Wait untilPlaying();
    Ref<SceneController> GetLastSceneControllerOnScreen() const;
    /// The lowest panel of this kind, else the full scene if it is of this kind.
    Ref<SceneController> GetLastSceneControllerOnScreenOfType(SceneIndexEnum type) const;
    /// The screen that lies below the top one.
    Ref<SceneController> GetPreviousSceneController() const;
    static bool IsSceneLoaded(std::string_view sceneName);
    static bool IsLastScene(std::string_view sceneName);
    static Ref<SceneController> GetSceneController(const std::vector<std::unique_ptr<SceneObject>>& rootObjects);

    /// What the player sees while a new scene's art is fetched.
    enum class Cover { LoadingScreen, ServerOverlay };
    /// Fetches the art of a scene that is loaded, before the player sees it.
    static Routine WaitForABPrefetchLoadOperation(Ref<Scene> scene, Cover cover);
    /// A new scene's art is being fetched.
    static bool WaitingForAbLoad() { return _waitingForAbLoad.isHeld(); }

    /// A screen is on top, for the first time or again.
    Event<SceneIndexEnum> OnSceneFocus;

    MenuBeforeOperationEnum menuBeforeOperation = MenuBeforeOperationEnum::None;

protected:
    void OnAwake() override { World::get().keep(object()); }

private:
    Routine takeOverFirstScene();
    Routine replaceFullScene(SceneIndexEnum sceneToLoad, SceneModelPtr model);
    Routine leaveFullScene();
    Routine enterFullScene(SceneIndexEnum index, SceneModelPtr model);
    Routine openPanel(SceneIndexEnum sceneToAdd, SceneModelPtr model, Closes closes);
    Routine enterPanel(SceneIndexEnum index, SceneModelPtr model, Closes closes);
    /// Once the panel is gone, the one below gets the focus if it may; the full scene gets it always.
    Routine closePanel(std::function<Ref<SceneController>()> which, bool focusesNextPanel);
    Routine CloseCurrentAdditiveSceneRoutine(bool focusesNextPanel);
    Routine closeAllPanels(bool focusesPanels);
    Routine remove(Ref<SceneController> panel);
    RoutineHandle refuseLoad() const;
    void hideLoadingScreen() const;

    Held _loading, _replacingFullScene, _closingAdditiveScene;
    Ref<SceneController> _currentScene;
    SceneModelPtr _currentSceneModel, _previousSceneModel;
    IndexedStack<Ref<SceneController>> _additiveSceneStack;
    static inline Held _waitingForAbLoad;
};

}  // namespace game
