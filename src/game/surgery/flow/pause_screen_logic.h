#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"

#include <vector>

namespace engine {
class Canvas;
class Toggle;
}  // namespace engine

namespace game {

class BriefSceneController;

/// Lets the player pause an operation, leave it, and switch the sound.
class PauseScreenLogic : public Component {
public:
    void describe(Fields& fields) override;

    void Init(BriefSceneController& sc);
    void ToggleMenu(bool enable);
    void OnResumeButton();
    void OnExitButton();
    void OnToggleMusic();
    void OnToggleSfx();

private:
    void InitializeButtons();

    Ref<SceneObject> pauseObj;
    Ref<Canvas> pauseCanvas;
    Ref<engine::Toggle> ToggleMusic, ToggleSfx;
    std::vector<ElementsToDeactivateByMainThread> _elementsToDeactivate;

    Ref<BriefSceneController> _sceneController;
    /// False while `Init` sets the switches, so that this doesn't count as the player's touch.
    bool _isInitialized = false;
};

}  // namespace game
