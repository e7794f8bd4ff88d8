#pragma once

#include "game/core/input/input_camera.h"
#include "game/core/scenes/scene_controller.h"
#include "game/data/types/audio_event_area_type.h"
#include "game/hospital/screen/construction_limits.h"
#include "game/hospital/screen/hospital_top_bar_logic.h"
#include "game/services/rate_us_manager.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace game {

class DepartmentGridLogic;
class DepartmentGroupMenuLogic;
class GodVoiceControlerLogic;
class HospitalFlowManager;
class HospitalInfoLogic;
class HospitalPromotions;
class MissionSeasonPictures;
class NamingPopUps;
class PlayerTopBarLogic;
class SceneMusicController;
class SkinModes;
class StaffEnergyRegeneratorManager;
class StaffTrayManager;
class SurgeryMenuLogic;
struct GameBoostStatus;
struct MissionStatus;

/// What the hospital is opened with.
struct HospitalMainViewModel : SceneModel {
    HospitalMainViewModel() : SceneModel(SceneIndexEnum::HospitalMainView) {}

    /// What stands in each place, from the top left. The list replaces the profile's when it names every place.
    std::vector<DepartmentType> departmentsTypeList;
    bool ShowEpisodeCollectionOnLoad = false;
};

/// Drives the hospital, the screen from which the player reaches everything else. It holds the order of steps; what
/// the hospital can do stands in the components that it brings together.
class HospitalMainViewController : public SceneController {
public:
    void describe(Fields& fields) override;

    /// Takes the player to the hospital from wherever the game is.
    static RoutineHandle GoToHospital(std::shared_ptr<HospitalMainViewModel> model = nullptr);

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    Routine OnDispose() override;
    void PlayWorldUiVfx(SceneObject& target, AttractorType type, bool forceSingleInstance) override;
    /// The answer to the back key: what covers the hospital closes first, then the hospital leaves its mode.
    void OnBackTransition() override;
    /// Brings back what panels have hidden, and shows what has waited for the player meanwhile.
    void OnFocus() override;
    void ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore = {}) override;
    /// False while the player builds, furnishes, puts people to work or looks at a menu.
    bool mayBeInterrupted() const override;
    bool IsSceneCameraEnabled() const;

    // What belongs to the hospital
    Ref<HospitalTopBarLogic> HudLogic() const { return _hudLogic; }
    Ref<PlayerTopBarLogic> PlayerHudLogic() const { return _playerHudLogic; }
    Ref<DepartmentGroupMenuLogic> DepartmentGroupLogic() const { return _departmentGroupMenuLogic; }
    Ref<HospitalInfoLogic> HospitalInfoMenuLogic() const { return _hospitalInfoMenuLogic; }
    Ref<game::StaffTrayManager> StaffTrayManager() const { return _staffTrayManager; }
    Ref<DepartmentGridLogic> GridLogic() const { return _gridLogic; }
    Ref<HospitalFlowManager> FlowManager() const { return _flowManager; }
    Ref<StaffEnergyRegeneratorManager> StaffEnergyRegenerator() const { return _staffEnergyRegenerator; }
    Ref<ConstructionLimits> Limits() const { return _constructionLimits; }
    Ref<SkinModes> Skins() const { return _skinModes; }
    Ref<HospitalPromotions> Promotions() const { return _promotions; }
    Ref<MissionSeasonPictures> SeasonPictures() const { return _seasonPictures; }
    /// Shows the hints (`GodVoice`); none where the missions of the story have nothing to point to.
    Ref<game::GodVoiceControlerLogic> GodVoiceControlerLogic() const { return _godVoiceControlerLogic; }

    /// In edit mode, the player puts staff to work. It can't be entered while choosing where to build.
    bool IsInEditMode() const { return _isInEditMode; }
    /// Answers whether edit mode is on now.
    bool ToggleEditMode();
    Event<bool> OnToggleEditMode;
    void hideStaffTray();
    /// Moves the view to a place for staff that the tray would hide.
    void MoveToSlotInEditMode(const SceneObject& slot);
    bool IsViewMoving() const;

    // Rooms by their number
    /// To be called when the room's staff have changed, or are fresh again.
    void UpdateStaffEfficiency(int roomNumber);

    // What follows when the player returns from another screen
    void CheckForQueuedRankUpPopUp(float delay);
    void ShowHospitalInfoMenu();
    /// Explains the hospital to a player who hasn't been told yet.
    void checkForHospitalTutorial();
    /// Has the guide point to the way to other players, in the open menu.
    void TriggerSocialHudButtonGodBox() { start(pointToFriends()); }
    /// Tells how a mission went that the player has been rewarded for.
    void DisplayEndNarrative(const MissionStatus& status);
    /// The hospital's music also starts again after a story scene, which brought its own music.
    virtual void PlayHospitalMusic(bool isAfterNarrative);
    /// Where a hint about a menu points to.
    glm::vec2 getMenuPos(const std::string& stringId);
    /// Asks whether the player wants to leave the game.
    void DisplayExitGamePopUp();

    /// Off while the player opens a box, so that no mission ends meanwhile.
    bool CheckMissionsFlag = true;
    /// When the current step of the tutorial began.
    DateTime TutorialStepStartTime;

protected:
    // What every hospital's start has in common
    /// Whether the tables are complete enough to play.
    static bool hasRules();
    Routine showScreen();
    /// From here on the screen listens to what happens in the game.
    void beginPlay();

    Ref<Camera> mainCameraForScene;
    Ref<InputCamera> _inputCameraLogic;
    Ref<HospitalTopBarLogic> _hudLogic;
    Ref<PlayerTopBarLogic> _playerHudLogic;
    Ref<HospitalInfoLogic> _hospitalInfoMenuLogic;
    Ref<SurgeryMenuLogic> _surgeryMenuLogic;
    Ref<NamingPopUps> _namingPopUps;
    Ref<DepartmentGridLogic> _gridLogic;
    Ref<HospitalFlowManager> _flowManager;
    Ref<StaffEnergyRegeneratorManager> _staffEnergyRegenerator;
    Ref<ConstructionLimits> _constructionLimits;
    Ref<HospitalPromotions> _promotions;
    Ref<RateUsManager> _rateUsManager;
    Ref<SkinModes> _skinModes;
    Ref<MissionSeasonPictures> _seasonPictures;
    Ref<game::StaffTrayManager> _staffTrayManager;
    Ref<DepartmentGroupMenuLogic> _departmentGroupMenuLogic;
    Ref<game::GodVoiceControlerLogic> _godVoiceControlerLogic;

private:
    // The start of the player's own hospital, step by step
    void prepareScreen();
    Routine openDepartments();
    Routine startWork();
    void greetPlayer();
    Routine MissionCheckingRoutine();
    /// Tells of a new town rescue (`Disaster`), also to a player who only watches the hospital.
    void lookOutForDisasters();
    /// What has happened meanwhile is told one thing after the other, once the player has time for it.
    void tellNews();
    Routine tellAllNews();
    bool tellNextNews();
    /// Opens the panel that the player left for an operation, or else shows what a new player has to know.
    void returnToLastPanel();
    void startTutorialStep();

    void HandleGameBoostStatusUpdate(const std::shared_ptr<GameBoostStatus>& boost);
    void showRefreshedStaff(int staffId);
    /// The clock was set back: everything is to be worked out anew.
    void startAgain();
    Routine showRankUpAfter(float delay);
    Routine pointToFriends();

    std::vector<AudioEventAreaType> AudioAreasUsedInScene;
    Ref<SceneMusicController> _sceneMusicController;
    std::string _closeApplicationTitle, _closeApplicationSubTitle, _closeApplicationDesc;
    std::string _closeApplicationConfirm, _closeApplicationDeny;
    /// Seconds between two looks at the goals of missions.
    float _missionCheckLapse = 3;

    bool _isInEditMode = false;
    RoutineHandle _news;
    /// A boost works on the whole hospital, which the player should see.
    bool _zoomOutCameraBecauseOfGameBoostStarted = false;
};

}  // namespace game
