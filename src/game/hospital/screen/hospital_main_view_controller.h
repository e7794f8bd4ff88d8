#pragma once

#include "game/core/input/input_camera.h"
#include "game/core/scenes/scene_controller.h"
#include "game/hospital/screen/hospital_top_bar_logic.h"

namespace game {

class HospitalFlowManager;
class NamingPopUps;
class PlayerTopBarLogic;

/// What the hospital is opened with.
struct HospitalMainViewModel : SceneModel {
    HospitalMainViewModel() : SceneModel(SceneIndexEnum::HospitalMainView) {}
};

/// Drives the hospital, the screen from which the player reaches everything else.
class HospitalMainViewController : public SceneController {
public:
    void describe(Fields& fields) override;

    /// Takes the player to the hospital from wherever the game is.
    static RoutineHandle GoToHospital();

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    Routine OnDispose() override;
    void OnBackTransition() override;
    void PlayWorldUiVfx(SceneObject& target, AttractorType type, bool forceSingleInstance) override;
    /// Brings the counters back that panels have hidden, and shows what waited for the player.
    void OnFocus() override;
    void ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore = {}) override;
    bool IsSceneCameraEnabled() const;

    /// Who works in the room has changed, or is fresh again. There are no rooms yet.
    void UpdateStaffEfficiency(int /*roomNumber*/) {}
    /// There is no staff tray yet.
    void hideStaffTray() {}
    Ref<PlayerTopBarLogic> PlayerHudLogic() const { return _playerHudLogic; }
    /// None as long as there are no patients.
    Ref<HospitalFlowManager> FlowManager() const { return _flowManager; }
    void CheckForQueuedRankUpPopUp(float delay);
    /// Asks whether the player wants to leave the game.
    void DisplayExitGamePopUp();

protected:
    Routine showRankUpAfter(float delay);
    /// Puts the player's rooms in their places in the house. For now they only stand there.
    void showDepartments();

    Ref<Camera> mainCameraForScene;
    Ref<InputCamera> _inputCameraLogic;
    Ref<HospitalTopBarLogic> _hudLogic;
    Ref<PlayerTopBarLogic> _playerHudLogic;
    Ref<HospitalFlowManager> _flowManager;
    Ref<NamingPopUps> _namingPopUps;
    std::string _closeApplicationTitle, _closeApplicationSubTitle, _closeApplicationDesc;
    std::string _closeApplicationConfirm, _closeApplicationDeny;
};

}  // namespace game
