#pragma once

#include "game/core/input/input_camera.h"
#include "game/core/scenes/scene_controller.h"
#include "game/hospital/screen/hospital_top_bar_logic.h"
#include "game/ui/audio_event_area_type.h"

namespace game {

class SceneMusicController;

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
    void OnBackTransition() override;
    void ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore = {}) override;
    bool IsSceneCameraEnabled() const;

    /// Also after a story scene, which brought its own music.
    virtual void PlayHospitalMusic(bool isAfterNarrative);

    /// Who works in the room has changed, or is fresh again. There are no rooms yet.
    void UpdateStaffEfficiency(int /*roomNumber*/) {}
    /// Asks whether the player wants to leave the game.
    void DisplayExitGamePopUp();

protected:
    /// Puts the player's rooms in their places in the house. For now they only stand there.
    void showDepartments();

    Ref<Camera> mainCameraForScene;
    Ref<InputCamera> _inputCameraLogic;
    Ref<HospitalTopBarLogic> _hudLogic;
    std::vector<AudioEventAreaType> AudioAreasUsedInScene;
    Ref<SceneMusicController> _sceneMusicController;
    std::string _closeApplicationTitle, _closeApplicationSubTitle, _closeApplicationDesc;
    std::string _closeApplicationConfirm, _closeApplicationDeny;
};

}  // namespace game
