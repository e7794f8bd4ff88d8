#pragma once

#include "engine/base/hold.h"
#include "engine/scene/component.h"
#include "game/data/types/call_to_action_type.h"
#include "game/profile/records/records.h"

#include <set>
#include <string>
#include <vector>

namespace engine {
class Image;
class ScrollView;
class Slider;
class Text;
class Toggle;
}  // namespace engine

namespace game {

class GrindMissionEntryButtonLogic;
class HospitalMainViewController;
class MissionDescriptionLogic;
class MissionEntryButtonBase;
class MissionEntryButtonLogic;
class PassiveMissionEntryButtonLogic;
class SecondaryMissionEntryButtonLogic;
struct MissionMainSceneModel;
struct MissionStatus;
struct ProfileActiveGrindMissionData;
struct ProfileActiveMissionData;
struct ProfileActiveSecondaryMissionData;
struct ProfileProcessingPassiveMissionData;

/// The missions on two tabs, those of the season and the tasks (`Secondary`, `Grind`) beside them, and the description
/// of one of them. What the description's button does stands in mission_screen_actions.cpp.
class MissionMainCanvasLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init(const MissionMainSceneModel& missionModel);
    void onPostLoadingScene() { start(waitForIntroAnimation()); }
    void onMissionSceneFocus();
    /// Describes this mission, on whichever tab it stands.
    void showMission(const std::string& id);

    // How many missions wait for the player
    static int getCurrentAmountMissionOnSeasonList();
    static int getCurrentAmountMissionsOnTaskList();
    static int getTotalMissionsReadyToClaim();

    /// The hospital below the screen, if there is one.
    static Ref<HospitalMainViewController> getHospitalController();
    bool isOnSeasonTab() const;
    const std::string& MissionLockedImage() const { return _missionLockedImage; }
    const Ref<MissionDescriptionLogic>& GetMissionDescriptionLogic() const { return _missionDescriptionLogic; }
    bool IsAnimatingRewards() const { return _animatingRewards.isHeld(); }

    // The button of the description, for each kind of mission: starts it, or pays what there is to claim. The type is
    // what the entry shows.
    Routine OnMissionButtonClick(std::string entryId, CallToActionType type,
                                 RecordPtr<ProfileActiveMissionData> missionData);
    Routine OnPassiveMissionButtonClick(RecordPtr<ProfileProcessingPassiveMissionData> missionData);
    Routine OnSecondaryMissionButtonClick(CallToActionType type,
                                          RecordPtr<ProfileActiveSecondaryMissionData> missionData);
    Routine OnGrindMissionButtonClick(CallToActionType type, RecordPtr<ProfileActiveGrindMissionData> missionData);

private:
    // The lists
    void showTab(bool isSeason);
    void updateListMissions();
    void updateListPassiveMissions();
    void updateListSecondaryMissions();
    void updateListGrindMissions();
    void updateMissionsNumberNotification() const;
    /// Missions that win a reel (`EpisodePiece`) stand last.
    void reorderMissionsAccordingToConfiguration() const;
    void refreshLockedStateForAllMissions() const;
    /// Looks again every second for missions that have come meanwhile, or are done.
    Routine newListMissionsUpdate();
    /// The entries that show, in the order of the lists.
    std::vector<Ref<MissionEntryButtonBase>> shownEntries() const;
    int missionsOnTab() const;
    static int missionsToCollect(bool isSeasonTab);
    bool isNew(const std::string& missionId) const { return !_oldMissionsInList.contains(missionId); }

    // The season's header
    void updateSeasonEpisodeConfiguration(bool isInitialization);
    void showOnEpisodeCompleteEffect();
    Routine waitForIntroAnimation();

    // Which mission is described
    Routine selectMission(std::string id);
    /// Selects the first care mission, else the first of the story; missions that win a reel come last.
    Routine selectFirstMission();
    /// Shows new players which entry to tap while nothing else on the screen is marked.
    Routine guideToEntries();
    bool checkForForcedMissionSelection() const;
    /// The entry of a mission; none when the tab doesn't show it.
    Ref<MissionEntryButtonBase> entryOf(const std::string& id) const;
    /// Scrolls to the entry, marks it, and describes its mission.
    void showAndSelect(MissionEntryButtonBase& entry) const;

    // What the button does (mission_screen_actions.cpp)
    Routine claim(std::shared_ptr<MissionStatus> status, RecordPtr<ProfileActiveMissionData> missionData);
    Routine startMission(std::shared_ptr<MissionStatus> status, CallToActionType type,
                         RecordPtr<ProfileActiveMissionData> missionData);
    Routine claimPassiveMission(RecordPtr<ProfileProcessingPassiveMissionData> missionData);
    template <class Manager, class Mission>
    Routine playTask(Ref<Manager> missions, CallToActionType type, Mission missionData);
    void rushPassiveMission(const RecordPtr<ProfileProcessingPassiveMissionData>& missionData);
    Routine AnimateRewardsLogic();
    void finishClaim();
    void updateListAfterReward();

    // From the scene
    Ref<ScrollView> _missionMainCanvasScroll;
    std::vector<Ref<MissionEntryButtonLogic>> _buttonLogicList;
    std::vector<Ref<PassiveMissionEntryButtonLogic>> _buttonPassiveLogicList;
    std::vector<Ref<SecondaryMissionEntryButtonLogic>> _buttonSecondaryLogicList;
    std::vector<Ref<GrindMissionEntryButtonLogic>> _buttonGrindLogicList;
    std::string _missionLockedImage;
    Ref<MissionDescriptionLogic> _missionDescriptionLogic;
    /// This time and the next are in seconds.
    float _waitTimeForShowingMission = 0.5f;
    float _waitTimeForMenuIntro = 0.4f;
    Ref<SceneObject> _seasonDataContainer, _comingSoonDataContainer, _chooseOneContainer;
    /// Tells what to do with missions that are done, while the tab has any.
    Ref<SceneObject> _greenOnesLabel;
    Ref<Text> _seasonTabTitle, _seasonTitle, _episodeTitle;
    Ref<Image> _seasonBanner, _seasonBackground;
    Ref<Slider> _seasonProgressBar;
    /// In seconds.
    float _seasonProgressBarFillTime = 0.5f;
    Ref<SceneObject> _episodeCompletedParticles;
    Ref<SceneObject> _seasonMissionsNumberContainer, _tasksMissionsNumberContainer;
    Ref<Text> _seasonMissionsNumberText, _tasksMissionsNumberText;
    /// On the tab that isn't open: a reward waits there.
    Ref<SceneObject> _seasonRewardMark, _tasksRewardMark;
    Ref<Toggle> _seasonToggle, _tasksToggle;
    std::string _rushPassiveTitle, _rushPassiveDesc, _rushPassiveDecline;

    /// Ids of the missions that were there when the player came; others are marked as new.
    std::set<std::string> _oldMissionsInList;
    /// How many missions the tab had when it was last shown.
    int _currentMissionsInList = 0;
    Held _animatingRewards;
    /// Held while the description's button is still at work on a press.
    Held _ignoreDescriptionButton;
};

}  // namespace game
