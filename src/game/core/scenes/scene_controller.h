#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/core/scenes/attractor_type.h"
#include "game/core/scenes/scene_model.h"

#include <functional>
#include <map>
#include <vector>

namespace engine {
class Camera;
class Canvas;
class TouchReceiver;
}  // namespace engine

namespace game {

/// What drives one screen. Every scene that the scene flow opens has exactly one, and the flow calls its hooks:
/// `InitSequence`, `OnPostLoading`, `OnFocus` whenever the screen is on top again, and `OnDispose`.
class SceneController : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// Runs `InitSequence`. Should that throw, the screen has failed.
    Routine setUp(SceneIndexEnum index, SceneModelPtr model);
    bool hasFailed() const { return _hasFailed; }

    /// Sets the screen up behind the loading screen. An override ends by running this one.
    virtual Routine InitSequence(SceneModelPtr model);
    /// Runs once the player can touch the screen.
    virtual Routine OnPostLoading();
    /// Runs before the screen goes.
    virtual Routine OnDispose();

    /// Lets a reward fly from an object to its counter.
    virtual void PlayWorldUiVfx(SceneObject& target, AttractorType type, bool forceSingleInstance);
    virtual void PlayUiVfx(SceneObject& target, AttractorType type, bool forceSingleInstance);

    /// The answer to the back key: closes the top pop-up, else the top panel, else returns to the last full scene.
    virtual void OnBackTransition();
    virtual void OnFocus();
    /// Whether the player is doing nothing in this full scene that an unasked message would spoil.
    virtual bool mayBeInterrupted() const { return false; }
    /// Switches what the screen draws, and its buttons. Switched on, cameras and buttons are as before the first
    /// switch, and canvases as before they were last switched off.
    virtual void ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore = {});

    bool IsInitialized() const { return _isInitialized; }
    const SceneModelPtr& GetSceneModel() const { return _sceneModel; }
    /// The index of the screen's model, `Max` without one.
    SceneIndexEnum sceneIndex() const { return _sceneModel ? _sceneModel->sceneIndex : SceneIndexEnum::Max; }
    Ref<Camera> UICameraForScene() const { return _UICameraForScene; }
    Ref<SceneObject> VfxPoolForScene() const { return _vfxPoolForScene; }

protected:
    Ref<Camera> _UICameraForScene;
    SceneModelPtr _sceneModel;
    Ref<SceneObject> _vfxPoolForScene;
    bool _isInitialized = false;

private:
    /// Parts of one kind, and whether each was on.
    template <class T>
    struct Parts {
        std::vector<Ref<T>> all;
        std::map<const T*, bool> wereOn;
    };

    Parts<Camera> _cameras;
    Parts<Canvas> _canvases;
    Parts<TouchReceiver> _touchReceivers;
    bool _hasFailed = false;
};

}  // namespace game
