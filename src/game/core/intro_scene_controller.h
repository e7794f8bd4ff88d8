#pragma once

#include "game/core/scene_controller.h"

namespace engine {
class Animator;
}

namespace game {

/// The title that greets the player. Behind it the managers arrive and the game gets ready.
class IntroSceneController : public SceneController {
public:
    void describe(Fields& fields) override;
    void created() override;

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;

    /// The title has been seen; without it the loading screen shows until the game is ready.
    void OnLogosAnimationEnd();
    /// Whether the player hasn't begun the story yet.
    static bool CanShowFTUEIntro();

private:
    Ref<Animator> IntroLogos;
    bool _titleWasSeen = false;
};

}  // namespace game
