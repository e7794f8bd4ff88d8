#pragma once

#include "engine/scene/tweens.h"
#include "engine/ui/canvas.h"
#include "game/core/game.h"

/// Movements that begin when their object first appears. Their times are in seconds.
namespace game {

class TweenRotation : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;

private:
    /// Degrees around x, y and z.
    glm::vec3 rotateTo{0};
    float rotationTime = 1;
    LoopMode loopType = LoopMode::once;
};

class TweenScale : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;

private:
    glm::vec3 scaleTo{1};
    float scaleTime = 1;
    LoopMode loopType = LoopMode::once;
};

class TweenAlphaUI : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;

private:
    Ref<CanvasGroup> RectTransForAlpha;
    float targetAlpha = 1;
    float alphaTime = 1;
    LoopMode loopType = LoopMode::once;
};

}  // namespace game
