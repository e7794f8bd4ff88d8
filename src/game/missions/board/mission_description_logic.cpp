/*
 * Drives the panel that shows one mission on behalf of one entry of the list. The entry that owns
 * the panel is kept in _buttonBase: setDescriptionButton swaps it and tells the former owner,
 * removeDescription clears it and hides the panel. Presses of the button and refresh go out to the
 * owner, which answers by writing the public fields and calling the setters here. A tap on the
 * button that the Ui refuses is answered by the panel itself, from the requirement marks that were
 * set last.
 */
#include "game/missions/board/mission_description_logic.h"

#include "engine/input/input.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "engine/ui/ui.h"
#include "game/core/extensions.h"
#include "game/core/input/input_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/missions/board/mission_donation_logic.h"
#include "game/missions/board/mission_entry_button_base.h"
#include "game/missions/board/mission_staff_controller.h"
#include "game/missions/guidance/mission_button_god_box_controller.h"
#include "game/missions/story/mission_manager.h"
#include "game/research/research_topic_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/hop.h"
#include "game/ui/mission_reward_helper.h"
#include "game/ui/staff_boost_hud_handler.h"

#include <utility>

namespace game {
namespace {

const Registered<MissionDescriptionLogic> registered;

}  // namespace

// _buttonBase is left out of the lists, since setDescriptionButton sets it while the game runs.
void MissionDescriptionLogic::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(background, titleIcon, rewardBackground, rewardTitleBackground, titleText, descriptionText,
                            roomName, timeText, grindText, buttonText, rewardText, difficultyText));
    describeMembers(fields, MEMBERS(roomGroup, timeGroup, grindTimer, difficultyGroup, requirementsGroup, rewardBox,
                                    button, costsGems, fullTillHint, closeButton, missionStaffController,
                                    operationDifficultyBackgrounds, missionRewards, donationContainer,
                                    _staffBoostRewardHandler, _staffBoostTimeHandler, shouldShowRewardBox));
    describeMembers(fields, MEMBERS(reputationGroup, missionLockedContainer, reputationText, missionLockedText,
                                    _staffRequirementSuccess, _staffRequirementFailed, _departmentRequirementSuccess,
                                    _departmentRequirementFailed, _actionHighlight, _godBoxbutton,
                                    _gameObjectsToDeactivateByMainThread, rewardAnimWaitTime));
    fields.method("onCloseClick", this, &MissionDescriptionLogic::onCloseClick);
    fields.method("debugFinishMission", this, &MissionDescriptionLogic::debugFinishMission);
    fields.method("onButtonClick", this, &MissionDescriptionLogic::onButtonClick);
}

void MissionDescriptionLogic::created() {
    if (!Ui::exists()) return;
    // The signal hands over whichever control refused a tap, so it is compared by address with
    // this panel's button. Without a Ui nothing is subscribed, and refused taps stay unanswered.
    Ui::get().onRefusedTap.add(this, [this](const Control& control) {
        if (&control == button.get()) pointOutWhatIsMissing();
    });
}

// Whose mission it shows

void MissionDescriptionLogic::setDescriptionButton(Ref<MissionEntryButtonBase> owner) {
    // The new owner is stored before the former one is told, so getSelectedMissionId already gives
    // the new id during descriptionRemoved. An entry that is set again isn't told, or it would
    // lose its selected mark while it is still shown.
    if (const auto former = std::exchange(_buttonBase, owner); former && former != owner) former->descriptionRemoved();
    // animateRewards switches the button off and leaves it so; the next mission needs it back.
    button->object().setActive(true);
    setShown(costsGems, false);
    if (_godBoxbutton) _godBoxbutton->Refresh(getSelectedMissionId());
    // The mark that another mission's way has set must not stand on this one's button.
    if (_actionHighlight)
        _actionHighlight->object().setActive(
            DataManager::Instance()->HighlightDataMap.contains(getSelectedMissionId()));
    // Comes last, so that switching the button on above can't undo what these elements turn off.
    OverrideButtonsConfigurationForFTUE();
}

void MissionDescriptionLogic::removeDescription() {
    // The owner is cleared before it is told, so a second call finds none and merely hides the
    // panel again.
    if (const auto former = std::exchange(_buttonBase, nullptr)) former->descriptionRemoved();
    object().setActive(false);
}

std::string MissionDescriptionLogic::getSelectedMissionId() const {
    return _buttonBase ? _buttonBase->MissionId() : "";
}

void MissionDescriptionLogic::onCloseClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    removeDescription();
}

void MissionDescriptionLogic::onButtonClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_A);
    if (_buttonBase) _buttonBase->onDescriptionClick();
}

void MissionDescriptionLogic::debugFinishMission() {
    if (_buttonBase) _buttonBase->debugFinishMission();
}

void MissionDescriptionLogic::refresh() const {
    // May be called at any time; while no mission is shown there is nobody to ask.
    if (!_buttonBase) return;
    _buttonBase->refresh();
    _buttonBase->UpdateMissionRequirementStatus();
    if (_godBoxbutton) _godBoxbutton->Refresh(getSelectedMissionId());
}

void MissionDescriptionLogic::pointToAction(bool isShown) const {
    if (!_actionHighlight) return;
    if (isShown)
        _actionHighlight->RequestHighlightNoStep();
    else
        _actionHighlight->DisableHighlightNoStep();
}

// What entries tell it

void MissionDescriptionLogic::pointOutWhatIsMissing() const {
    // A mark that the screen leaves out counts as not shown, so nothing is reported as missing on
    // its account.
    const auto isShown = [](const auto& mark) { return mark && mark->isActive(); };
    const bool lacksDepartment = isShown(_departmentRequirementFailed);
    if (lacksDepartment && roomGroup) hop(*roomGroup);
    // With only the room missing, just the room hops; with room and staff missing, both are
    // pointed out. If the room is there, the staff controller is asked even without a failed staff
    // mark, so that the tap still gets an answer.
    if (missionStaffController && (!lacksDepartment || isShown(_staffRequirementFailed)))
        missionStaffController->pointOutWhatIsMissing();
}

void MissionDescriptionLogic::SetMissionRequirementStatus(const MissionReadiness& readiness,
                                                          const TeamRequirements& wanted) const {
    missionStaffController->RefreshStaffRequirements(readiness.missionInProgress, readiness.missionFinished, wanted);
    // A finished mission counts as having staff and room, whatever the other flags say:
    // missionFinished with staffFulfilled false still shows the success mark. In each pair one
    // mark is the opposite of the other, so both are written every time.
    const bool hasStaff = readiness.missionFinished || readiness.staffFulfilled;
    const bool hasDepartment = readiness.missionFinished || readiness.departmentFulfilled;
    setShown(_staffRequirementSuccess, hasStaff);
    setShown(_staffRequirementFailed, !hasStaff);
    setShown(_departmentRequirementSuccess, hasDepartment);
    setShown(_departmentRequirementFailed, !hasDepartment);
}

void MissionDescriptionLogic::setReputationAmount(const std::string& reputationValue) const {
    reputationGroup->setActive(true);
    reputationText->setText(reputationValue);
}

void MissionDescriptionLogic::setLockedInformation(bool isBlocked, int levelRequiredToUnlock) const {
    // The level matters only while blocked; updateLockedState passes 0 otherwise, and the text is
    // then left alone.
    setShown(missionLockedContainer, isBlocked);
    if (isBlocked && missionLockedText)
        missionLockedText->setText(formatText(localised("General/Min_Level_Required"), {levelRequiredToUnlock}));
}

void MissionDescriptionLogic::HandleResearchStartedStatus(const MissionRow& mission) const {
    // Missions of other kinds keep the button as it was. For research this can switch the button
    // on as well as off, so a later call overrides what checkForButtonLockState has set.
    if (MissionManager::isResearchMission(mission.OBJECTIVEFAMILY))
        button->setInteractable(CanTriggerMissionCallToAction(mission.OBJECTIVEFAMILY, mission.Objectiveid));
}

bool MissionDescriptionLogic::CanTriggerMissionCallToAction(ObjectiveFamily objectiveFamily,
                                                            const std::string& objectiveId) {
    const auto topics = ResearchTopicManager::Instance();
    // The cases go from free to strict. With no topic active, every research mission may go on.
    // While topic A is active, a mission for topic B is refused, unless trees can't be replayed
    // and B has been reset. The mission for A itself passes only while its data value is exactly
    // 1.
    if (!MissionManager::isResearchMission(objectiveFamily) || !topics->IsAnyResearchTopicActive()) return true;
    if (!topics->AreTreesReplayable() && topics->HasBeenReset(objectiveId)) return true;
    return topics->IsResearchTopicActive(objectiveId) &&
           MissionManager::getDataValue(objectiveFamily, objectiveId) == 1;
}

void MissionDescriptionLogic::OverrideButtonsConfigurationForFTUE() const {
    for (const auto& waiting : _gameObjectsToDeactivateByMainThread) waiting.TryToDeactivate();
}

Routine MissionDescriptionLogic::showEnergy() {
    constexpr double lookAtEnergy = 0.5;
    // Both holds live as named locals until the routine ends. As temporaries they would be gone
    // before the wait, and the player could leave during it.
    const Hold block = InputManager::Instance()->DeactivateInput(false), backKey = Input::get().takeBackKey();
    // The slots are updated before the wait, so that the half second shows the energy that is
    // left.
    missionStaffController->slotsUpdate();
    co_await seconds(lookAtEnergy);
}

Routine MissionDescriptionLogic::animateRewards() {
    // There is nothing left to collect.
    button->object().setActive(false);
    // The whole list is passed on, including boxes that updateMissionRewards has switched off
    // because the mission has fewer rewards.
    co_await MissionRewardHelper::claimAll(missionRewards, rewardAnimWaitTime);
}

}  // namespace game
