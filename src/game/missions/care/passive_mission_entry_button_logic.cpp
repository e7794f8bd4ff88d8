/*
 * Shows one care mission in the list and, while it is selected, fills the description beside it.
 * Init ties the entry to a status and a record, and showState paints what depends on the state and
 * remembers that state in _lastState. On refresh a changed state leads to a full repaint, while a
 * running mission whose state is the same only moves its bar and time. Presses are handed to the
 * canvas controller, and the entry learns their effect by reading the state again.
 */
#include "game/missions/care/passive_mission_entry_button_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/tweens.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/conventions/durations.h"
#include "game/core/extensions.h"
#include "game/data/names.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/missions/board/mission_canvas_bg_colors_config.h"
#include "game/missions/board/mission_description_helper.h"
#include "game/missions/board/mission_description_logic.h"
#include "game/missions/board/mission_main_canvas_logic.h"
#include "game/missions/board/mission_requirements_controller.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/records/profile_mission_data.h"
#include "game/ui/audio_manager.h"
#include "game/ui/staff_boost_hud_handler.h"

namespace game {
namespace {

const Registered<PassiveMissionEntryButtonLogic> registered;

const MissionCanvasBgColorsConfig& careColors() { return MissionCanvasBgColorsConfig::get(); }

}  // namespace

void PassiveMissionEntryButtonLogic::Init(Ref<MissionMainCanvasLogic> controller,
                                          const std::shared_ptr<PassiveMissionStatus>& status, int listIdx,
                                          const RecordPtr<ProfileProcessingPassiveMissionData>& missionData,
                                          Ref<MissionDescriptionLogic> missionDescriptionLogic, bool isNew) {
    _button->setInteractable(status != nullptr);
    // An entry that was never given a status stays inert: its button is off, state answers Dormant
    // and refresh returns at once.
    if (!status) return;
    _passiveMissionStatus = status;
    _missionData = missionData;
    const auto& row = *status->passiveMissionData;
    begin(controller, missionDescriptionLogic, listIdx, status->id, row.Title, {row.Staff, row.Staffskillrequired},
          isNew);
    showState();
    // refresh moves the bar for running missions and fills it when it sees one finish. A mission
    // already finished at this point would get neither, so its bar is filled here.
    if (isClaimable()) _slider->setValue(1);
}

// What it is

PassiveMissionStates PassiveMissionEntryButtonLogic::state() const {
    return _passiveMissionStatus ? _passiveMissionStatus->passiveMissionState : PassiveMissionStates::Dormant;
}

// A killed mission counts as finished although there is nothing to claim.
bool PassiveMissionEntryButtonLogic::GetCurrentMissionFinished() const {
    return isClaimable() || state() == PassiveMissionStates::Killed;
}

bool PassiveMissionEntryButtonLogic::mustForceToLastPosInList() const {
    return _passiveMissionStatus &&
           PassiveMissionManager::isEpisodePieceMission(*_passiveMissionStatus->passiveMissionData);
}

bool PassiveMissionEntryButtonLogic::isEndFree() const {
    // The order of the tests means that a free rush is looked up only for a running mission.
    return GetCurrentMissionInProgresss() && PassiveMissionManager::isRushFree(_missionData->id);
}

void PassiveMissionEntryButtonLogic::showState() {
    // Noted before UpdateMissionRequirementStatus runs its completion check. Should that move the
    // state on, the next refresh still sees a difference and repaints.
    _lastState = state();
    _missiontype->setText(localised("General/Message_Passive"));
    // Being claimable comes before being an episode piece, so a finished piece has the colours of
    // completion.
    if (isClaimable())
        setColors(careColors().completeBgColor, careColors().completeBorderColor);
    else if (mustForceToLastPosInList())
        setColors(careColors().episodePieceBgColor, careColors().episodePieceBorderColor);
    else
        setColors(careColors().pasiveBgColor, careColors().pasiveBorderColor);
    // The lock has to be settled before UpdateMissionRequirementStatus, which hides both the
    // requirements and the bar of a locked mission.
    checkForLockedState();
    setCallToActionIcon(isClaimable() ? CallToActionType::CollectReward : CallToActionType::Manage,
                        pictureOf(_passiveMissionStatus->passiveMissionData->DEPARTMENTTYPE));
    setShown(_claimButtonSymbol, isClaimable());
    setShown(_activeButtonSymbol, !isClaimable());
    setShown(_inProgress, GetCurrentMissionInProgresss());
    UpdateMissionRequirementStatus();
}

void PassiveMissionEntryButtonLogic::checkForLockedState() {
    updateLockedState(PassiveMissionManager::Instance()->isMissionBlockedByPlayerLevel(*_passiveMissionStatus),
                      _passiveMissionStatus->passiveMissionData->Playerlevelrequired);
}

void PassiveMissionEntryButtonLogic::setLockedInformation(bool isBlocked, int levelRequiredToUnlock) {
    MissionEntryButtonBase::setLockedInformation(isBlocked, levelRequiredToUnlock);
    _slider->object().setActive(!isBlocked && (GetCurrentMissionInProgresss() || GetCurrentMissionFinished()));
}

void PassiveMissionEntryButtonLogic::UpdateMissionRequirementStatus() {
    const auto manager = PassiveMissionManager::Instance();
    // Completion is checked first, so that the state read below is up to date.
    manager->checkMissionsCompletion();
    const auto& row = *_passiveMissionStatus->passiveMissionData;
    // Outside the list a mission counts as having its staff and room, since these are asked for
    // only before the start. Without this a running mission could show as lacking what it already
    // uses.
    const bool isBusy = state() != PassiveMissionStates::InList;
    const bool isStaffMet = isBusy || manager->canStartPassiveMission(_missionData),
               isDepartmentMet = isBusy || manager->hasEmptyDepartment(row);
    _requirementsGroup->Initialize(isStaffMet, isDepartmentMet, true);
    // The requirements and the bar never show together: an unlocked mission in the list has the
    // requirements, an unlocked busy one the bar, and a locked one neither.
    _requirementsGroup->object().setActive(!isBusy && !_isLockedByLevel);
    _slider->object().setActive(isBusy && !_isLockedByLevel);
    // The description belongs to the selected entry, so the others must not write to it.
    if (!_isShowingDescription) return;

    const auto& description = *_missionDescriptionLogic;
    description.roomName->setColor(isDepartmentMet ? careColors().textNormalColor : careColors().textWarningColor);
    // A busy mission passes the first two tests, which leaves the button usable for rushing or
    // claiming.
    description.button->setInteractable(isStaffMet && isDepartmentMet && !_isLockedByLevel);
    description.SetMissionRequirementStatus(
        {.staffFulfilled = isStaffMet,
         .departmentFulfilled = isDepartmentMet,
         .missionInProgress = GetCurrentMissionInProgresss(),
         .missionFinished = GetCurrentMissionFinished()},
        {row.Staffenergyrequired, row.Staffskillrequired, row.Staffskilllevelrequired});
}

// The description

void PassiveMissionEntryButtonLogic::OnSelect() {
    if (_isShowingDescription) return;
    MissionEntryButtonBase::OnSelect();
    checkForLockedState();
    setStaticDescriptionState(_isLockedByLevel);
    // Follows setStaticDescriptionState, which sets up the team, because the rewards and times
    // depend on the bonus factors kept in _missionData.
    setRewardsAndTimesWithBonuses();
    describeAction();
    checkForButtonLockState(_isLockedByLevel);
    // The guide is told that no staff choice is pending when the mission can be claimed or ended
    // for free; a locked mission gets no guidance.
    if (!_isLockedByLevel)
        guidePlayer(isClaimable() || isEndFree(), _missionData->staffIds, *_passiveMissionStatus->passiveMissionData);
}

void PassiveMissionEntryButtonLogic::setStaticDescriptionState(bool isMissionLocked) {
    MissionEntryButtonBase::setStaticDescriptionState(isMissionLocked);
    const auto& description = *_missionDescriptionLogic;
    const auto& row = *_passiveMissionStatus->passiveMissionData;
    description.titleText->setText(localised(row.Title));
    description.roomName->setText(fmt::format("{} | {} {}",
                                              Constants::GetDepartmentLocalizedNameByCategory(row.DEPARTMENTTYPE),
                                              localised("MissionList/Mission_Room_Level"), row.Mindepartmentlevel));
    setShown(description.roomGroup, !isMissionLocked);
    setShown(description.timeGroup, !isMissionLocked && !isClaimable());
    // Care missions show neither difficulty nor reputation. These parts are switched off in case
    // the entry of another kind of mission left them on.
    setShown(description.difficultyGroup, false);
    setShown(description.reputationGroup, false);
    for (const auto& [target, levels] : description.operationDifficultyBackgrounds) target->setActive(false);
    // The team can be changed only while the mission waits in the list.
    showTeam(isMissionLocked, _missionData, _passiveMissionStatus, state() == PassiveMissionStates::InList);
}

void PassiveMissionEntryButtonLogic::setRewardsAndTimesWithBonuses() {
    const auto& row = *_passiveMissionStatus->passiveMissionData;
    if (const auto& boost = _missionDescriptionLogic->_staffBoostTimeHandler)
        boost->set(_missionData->totalEmpathySkillBonusFactor);
    updateMissionRewards(row.Rewardstype, row.Rewardsamount, *_missionData);
    updateMissionTimes(false);
    UpdateMissionRequirementStatus();
    _missionDescriptionLogic->OverrideButtonsConfigurationForFTUE();
}

void PassiveMissionEntryButtonLogic::updateMissionTimes(bool withSeconds) const {
    const auto [passed, total] = PassiveMissionManager::Instance()->updatePassiveMissionData(_missionData);
    // Shows what is left, not what has passed: 600 of 3600 seconds gives 3000.
    Constants::formatTimeAndSetText(_missionDescriptionLogic->timeText, total - passed, withSeconds);
}

void PassiveMissionEntryButtonLogic::describeAction() const {
    const auto& row = *_passiveMissionStatus->passiveMissionData;
    // Claiming is tested before running, and whatever is neither gets the label for starting.
    const char* label = isClaimable()                    ? "MissionList/Mission_Complete_Button"
                        : GetCurrentMissionInProgresss() ? "General/Message_Rush"
                                                         : "General/Message_Start";
    _missionDescriptionLogic->buttonText->setText(localised(label));
    // The gem sign appears only when the press would cost something, that is, for a running
    // mission whose end is not free.
    setShown(_missionDescriptionLogic->costsGems, GetCurrentMissionInProgresss() && !isEndFree());
    _missionDescriptionLogic->descriptionText->setText(
        MissionDescriptionHelper::getDescriptionInfo(isClaimable() ? row.Claimdescription : row.Description));
}

void PassiveMissionEntryButtonLogic::onDescriptionClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    // The routine is started on the controller and not on this entry, so it doesn't depend on an
    // entry that may be replaced when the list is redrawn.
    _uiController->start(_uiController->OnPassiveMissionButtonClick(_missionData));
    // The routine may already have changed the state before its first wait; what changes after
    // that is picked up by a later refresh.
    refresh();
}

// Its progress

void PassiveMissionEntryButtonLogic::refresh() {
    if (!_passiveMissionStatus) return;
    // The progress is updated before the comparison, so that a mission whose time has just run out
    // is seen as changed in this same call.
    const auto [passed, total] = PassiveMissionManager::Instance()->updatePassiveMissionData(_missionData);
    if (state() != _lastState) {
        // Read before showState, whose completion check could move the state on, so that the
        // animation and the guide work from the same answer.
        const bool isDone = isClaimable();
        showState();
        if (isDone) start(RushFillAnimation());
        // While rewards fly, the description is left alone so that nothing is redrawn underneath
        // them.
        if (_isShowingDescription && !_uiController->IsAnimatingRewards()) {
            setStaticDescriptionState(_isLockedByLevel);
            describeAction();
            guidePlayer(isDone, _missionData->staffIds, *_passiveMissionStatus->passiveMissionData);
        }
    } else if (GetCurrentMissionInProgresss()) {
        // With 900 of 3600 seconds passed the bar stands at 0.25. A total of zero counts as full,
        // which avoids dividing by it.
        _slider->setValue(total > TimeSpan() ? static_cast<float>(passed.totalSeconds() / total.totalSeconds()) : 1);
        if (_isShowingDescription) updateMissionTimes(true);
    } else if (_isShowingDescription) {
        // Staff or rooms may become free or busy while the description is open, so a mission that
        // isn't running has its requirements checked again on each refresh.
        UpdateMissionRequirementStatus();
    }
}

Routine PassiveMissionEntryButtonLogic::RushFillAnimation() {
    constexpr double time = 0.15;
    // Starts from where the bar stands, for example from 0.4 to 1 in 0.15 seconds. The callback
    // has its own Ref to the slider and doesn't need this entry.
    co_await Tweens::get().start(object(), _slider->value(), 1, time,
                                 [bar = _slider](float value) { bar->setValue(value); });
}

}  // namespace game
