#pragma once

#include "engine/scene/easing.h"
#include "engine/ui/canvas.h"
#include "game/core/game.h"

namespace game {

/// Fades a part of a screen out and in again.
class ToggleCanvasState : public Component {
public:
    void describe(Fields& fields) override;
    void ToggleState();

private:
    Ref<CanvasGroup> _container;
    float _animTime = 0;
    Easing tweenType = Easing::linear;
};

/// Switches an object off and on again.
class ToggleEnabledState : public Component {
public:
    void describe(Fields& fields) override;
    void ToggleState();
    bool IsActive() const { return _container->isSelfActive(); }

private:
    Ref<SceneObject> _container;
};

}  // namespace game
