#pragma once

#include "game/core/input/input_camera.h"
#include "game/core/scenes/scene_controller.h"
#include "game/hospital/screen/construction_limits.h"
#include "game/hospital/screen/hospital_top_bar_logic.h"
#include "game/ui/audio_event_area_type.h"

namespace game {

class DepartmentGroupMenuLogic;
class HospitalFlowManager;
class NamingPopUps;
class PlayerTopBarLogic;
class SceneMusicController;
class SkinModes;
class StaffTrayManager;

/// What the hospital is opened with.
struct HospitalMainViewModel : SceneModel {
    HospitalMainViewModel() : SceneModel(SceneIndexEnum::HospitalMainView) {}
};

class DepartmentGridLogic;
class HospitalFlowManager;
class StaffEnergyRegeneratorManager;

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

    Ref<PlayerTopBarLogic> PlayerHudLogic() const { return _playerHudLogic; }
    void CheckForQueuedRankUpPopUp(float delay);
    Ref<DepartmentGroupMenuLogic> DepartmentMenu() const { return _departmentGroupMenuLogic; }
    Ref<StaffTrayManager> StaffTray() const { return _staffTrayManager; }
    void hideStaffTray();
    /// Brings a place for staff nearer that the tray would hide.
    void MoveToSlotInEditMode(const SceneObject& slot);

    Ref<DepartmentGridLogic> GridLogic() const { return _gridLogic; }
    Ref<HospitalFlowManager> FlowManager() const { return _flowManager; }
    Ref<StaffEnergyRegeneratorManager> StaffEnergyRegenerator() const { return _staffEnergyRegenerator; }
    Ref<ConstructionLimits> Limits() const { return _constructionLimits; }
    Ref<SkinModes> Skins() const { return _skinModes; }

    /// In edit mode, the player puts staff to work.
    bool IsInEditMode() const { return _isInEditMode; }
    void ToggleEditMode();
    Event<bool> OnToggleEditMode;

    /// Who works in the room has changed, or is fresh again.
    void UpdateStaffEfficiency(int roomNumber);
    /// Also after a story scene, which brought its own music.
    virtual void PlayHospitalMusic(bool isAfterNarrative);
    /// Asks whether the player wants to leave the game.
    void DisplayExitGamePopUp();

protected:
    Routine showRankUpAfter(float delay);
    /// Puts all departments in their places, and lets them work from where they were.
    Routine openHospital();

    Ref<Camera> mainCameraForScene;
    Ref<InputCamera> _inputCameraLogic;
    Ref<HospitalTopBarLogic> _hudLogic;
    Ref<PlayerTopBarLogic> _playerHudLogic;
    Ref<NamingPopUps> _namingPopUps;
    Ref<DepartmentGridLogic> _gridLogic;
    Ref<HospitalFlowManager> _flowManager;
    Ref<StaffEnergyRegeneratorManager> _staffEnergyRegenerator;
    Ref<ConstructionLimits> _constructionLimits;
    Ref<SkinModes> _skinModes;
    Ref<StaffTrayManager> _staffTrayManager;
    Ref<DepartmentGroupMenuLogic> _departmentGroupMenuLogic;
    std::vector<AudioEventAreaType> AudioAreasUsedInScene;
    Ref<SceneMusicController> _sceneMusicController;
    std::string _closeApplicationTitle, _closeApplicationSubTitle, _closeApplicationDesc;
    std::string _closeApplicationConfirm, _closeApplicationDeny;
    bool _isInEditMode = false;
};

}  // namespace game
