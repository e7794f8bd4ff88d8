#pragma once

#include "game/core/scenes/scene_controller.h"

namespace game {

/// The title, which stands over the loading screen while the managers arrive and the game gets ready. Nothing waits
/// for it.
class IntroSceneController : public SceneController {
public:
    void describe(Fields& fields) override;
    void created() override;

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    Routine OnDispose() override;

    /// Brings in the managers, unless they are there.
    void OnLogosAnimationEnd();
    /// Whether the player is new (`FTUE`) and hasn't begun the story yet.
    static bool CanShowFTUEIntro();

private:
    Routine bringManagers();

    Ref<SceneObject> IntroLogos;
    /// Stands in until the loading screen is there.
    Ref<SceneObject> _backdrop;
    RoutineHandle _managersArrive;
};

}  // namespace game
