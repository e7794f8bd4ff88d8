#pragma once

#include "engine/scene/component.h"
#include "game/data/types/mission_types.h"
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"
#include "game/ui/difficulty_image.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

class ButtonHighlightController;
class MissionButtonGodBoxController;
class MissionDonationLogic;
class MissionEntryButtonBase;
class MissionRewardHelper;
class MissionStaffController;
class StaffBoostHUDHandler;
struct MissionRow;
struct TeamRequirements;

/// Whether a mission has the staff and the room that it needs, and how far it is.
struct MissionReadiness {
    bool staffFulfilled = false;
    bool departmentFulfilled = true;
    bool missionInProgress = false;
    bool missionFinished = false;
};

/// Shows one mission in full: what it wants, who helps, what there is to win, and a button. It belongs to one entry of
/// a list at a time, which fills it and answers the button.
class MissionDescriptionLogic : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;

    // Whose mission it shows
    void setDescriptionButton(Ref<MissionEntryButtonBase> button);
    void removeDescription();
    /// Empty while no mission is shown.
    std::string getSelectedMissionId() const;
    void onCloseClick();
    void onButtonClick();
    /// Answers a button that only testers have.
    void debugFinishMission();
    /// Something may have changed that the shown mission needs.
    void refresh() const;
    /// Draws the player's eye to the button.
    void pointToAction(bool isShown) const;

    // What entries tell it
    void SetMissionRequirementStatus(const MissionReadiness& readiness, const TeamRequirements& wanted) const;
    void setReputationAmount(const std::string& reputationValue) const;
    void setLockedInformation(bool isBlocked, int levelRequiredToUnlock) const;
    /// While another topic is researched, a mission about research can't go on.
    void HandleResearchStartedStatus(const MissionRow& mission) const;
    static bool CanTriggerMissionCallToAction(ObjectiveFamily objectiveFamily, const std::string& objectiveId);
    void OverrideButtonsConfigurationForFTUE() const;

    /// The player takes one reward after the other, and can touch nothing meanwhile.
    Routine animateRewards();
    /// Lets the player see how much energy the team has left. The energy is spent, so they can't leave meanwhile.
    Routine showEnergy();

    // What entries fill in. Screens may leave out what their missions don't have.
    Ref<Image> background, titleIcon, rewardBackground, rewardTitleBackground;
    Ref<Text> titleText, descriptionText, roomName, timeText, grindText, buttonText, rewardText, difficultyText;
    Ref<SceneObject> roomGroup, timeGroup, grindTimer, difficultyGroup, reputationGroup, requirementsGroup, rewardBox,
        fullTillHint, costsGems;
    Ref<Button> button, closeButton;
    Ref<MissionStaffController> missionStaffController;
    std::vector<DifficultyImage> operationDifficultyBackgrounds;
    std::vector<Ref<MissionRewardHelper>> missionRewards;
    Ref<MissionDonationLogic> donationContainer;
    std::vector<Ref<StaffBoostHUDHandler>> _staffBoostRewardHandler;
    Ref<StaffBoostHUDHandler> _staffBoostTimeHandler;
    bool shouldShowRewardBox = true;

private:
    /// Answers a tap on the button while the mission can't begin.
    void pointOutWhatIsMissing() const;

    Ref<SceneObject> missionLockedContainer;
    Ref<Text> reputationText, missionLockedText;
    Ref<SceneObject> _staffRequirementSuccess, _staffRequirementFailed;
    Ref<SceneObject> _departmentRequirementSuccess, _departmentRequirementFailed;
    Ref<ButtonHighlightController> _actionHighlight;
    Ref<MissionButtonGodBoxController> _godBoxbutton;
    std::vector<ElementsToDeactivateByMainThread> _gameObjectsToDeactivateByMainThread;
    /// Seconds from one reward to the next, as the player takes them.
    float rewardAnimWaitTime = 0.83f;

    Ref<MissionEntryButtonBase> _buttonBase;
};

}  // namespace game
