#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace engine {
class Text;
class Toggle;
}  // namespace engine

namespace game {

class BriefSceneController;

/// `Hypothermy` is the cooling blanket that the player may take into a surgery: it gives more life, once.
class HypothermyOffer : public Component {
public:
    void describe(Fields& fields) override;
    void Init(BriefSceneController& controller) { _sceneController = &controller; }

    bool hypothermyOn() const;
    void ToggleHypothermy(bool isOn);
    /// Shows how many blankets the player has. Without any, there is no choice.
    void UpdateConsumablesAmount();
    /// The player begins to operate: a blanket that was chosen is used up. Answers whether one was.
    bool SetConsumableInUse();
    void LockHypothermyState();

private:
    Ref<BriefSceneController> _sceneController;
    Ref<Toggle> _consumableHypothermyToggle;
    Ref<Text> _consumableHypothermyText;
    /// Shows that the surgery has its cooling blanket.
    Ref<SceneObject> _consumableHypothermyFeedbackObj;
    Ref<SceneObject> _HypotermyConsumableVFX;
    Ref<SceneObject> _storeButton;
    bool _isLocked = false;
};

}  // namespace game
