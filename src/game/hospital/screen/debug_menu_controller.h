#pragma once

#include "game/core/scenes/scene_controller.h"

namespace game {

class HospitalMainViewController;

struct DebugMenuModel : SceneModel {
    DebugMenuModel() : SceneModel(SceneIndexEnum::DebugMenuScreen) {}
};

/// Shortcuts for those who test the game. Nothing opens this screen.
class DebugMenuController : public SceneController {
public:
    void describe(Fields& fields) override;

    /// A factor on the length of the rooms' cycles; 1 leaves it as the tables say.
    static float SpeedModifier() { return _speedModifier; }
    static void SetSpeedModifier(float value);

    /// None while another screen shows.
    static Ref<HospitalMainViewController> HospitalController();

    void ResetAllDisasters();
    void FailCurrentDisaster();
    void WinCurrentDisaster();
    /// Lets the next town rescue (`Disaster`) come without a pause.
    void EndInterDisasterColdown();

private:
    static inline float _speedModifier = 1;
};

/// The button that would open the menu.
class DebugScreenButtonLogic : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void OnClick() {}
};

/// Would show the version and the frame rate over the game.
class DebugHudManager : public Component {
public:
    void created() override;
};

}  // namespace game
