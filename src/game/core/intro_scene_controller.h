#pragma once

#include "game/core/scene_controller.h"

namespace game {

/// The title that greets the player. Behind it the managers arrive and the game gets ready.
class IntroSceneController : public SceneController {
public:
    void created() override;

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;

    /// Brings the managers in, unless they are there.
    void OnLogosAnimationEnd();
    /// Whether the player hasn't begun the story yet.
    static bool CanShowFTUEIntro();
};

}  // namespace game
