#pragma once

#include "game/core/scenes/scene_controller.h"

namespace game {

/// The title that greets the player. Behind it the managers arrive and the game gets ready.
class IntroSceneController : public SceneController {
public:
    void describe(Fields& fields) override;
    void created() override;

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;

    /// The title has been seen, and the player may go on once the game is ready.
    void OnLogosAnimationEnd() { _titleWasSeen = true; }
    /// Whether the player hasn't begun the story yet.
    static bool CanShowFTUEIntro();

private:
    bool _titleWasSeen = false;
};

}  // namespace game
