#pragma once

#include "engine/scene/component.h"
#include "engine/scene/routine.h"
#include "game/core/game.h"

namespace engine {
class Animator;
}

namespace game {

/// Skipping takes two taps: the first button gives way, for a moment, to one that asks to confirm. What that one does
/// is the scene's business.
class SkipButton : public Component {
public:
    void describe(Fields& fields) override;

    void TriggerSkipConfirmation();

private:
    Routine askToConfirm();

    Ref<SceneObject> _skipButton;
    /// Shows its button while "Active" is set.
    Ref<Animator> _confirmButtonAnimator;
    /// Seconds that the player has to confirm.
    float _confirmationTime = 0;
};

}  // namespace game
