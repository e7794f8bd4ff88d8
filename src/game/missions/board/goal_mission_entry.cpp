/*
 * Fills a goal mission's entry and, while the entry is selected, the description panel beside it.
 * `show` binds the entry to a table row and a profile record, which the other methods read; what
 * differs by kind of mission comes from virtual methods such as `state`, `progress` and `title`.
 * `showState` redraws what depends on the state and remembers that state. `refresh` compares
 * against it to notice the moment when the mission ends.
 */
#include "game/missions/board/goal_mission_entry.h"

#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/extensions.h"
#include "game/data/data_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/patient_tables.h"
#include "game/data/rows/surgery_tuning_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/missions/board/mission_call_to_action_sprite_config.h"
#include "game/missions/board/mission_canvas_bg_colors_config.h"
#include "game/missions/board/mission_description_helper.h"
#include "game/missions/board/mission_description_logic.h"
#include "game/missions/board/mission_requirements_controller.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/names_in_texts.h"
#include "game/profile/records/profile_mission_data.h"
#include "game/surgery/brief/patient_card_logic.h"

#include <algorithm>

namespace game {
namespace {

const MissionCanvasBgColorsConfig& colors() { return MissionCanvasBgColorsConfig::get(); }

}  // namespace

void GoalMissionEntry::show(Ref<MissionMainCanvasLogic> controller, int listIdx, const RowPtr<MissionRow>& row,
                            const RecordPtr<ProfileMissionDataBase>& missionData,
                            Ref<MissionDescriptionLogic> missionDescriptionLogic, bool isNew) {
    // Without a row the entry stays as a dead button. `_row` is then null, which `refresh` and
    // `GetCurrentMissionFinished` test before they ask for the state.
    if (_button) _button->setInteractable(row != nullptr);
    _row = row;
    if (!row) return;
    _missionData = missionData;
    // The row and the record are set before this, because the virtual calls from here on may read
    // them. With a row, `missionData` must not be null.
    begin(controller, missionDescriptionLogic, listIdx, missionData->id, title(), {row->Staff, row->Staffskillrequired},
          isNew);
    showProgress();
    setShown(_inProgress, false);
    showState();
}

// What it is

bool GoalMissionEntry::isSurgery() const { return MissionManager::isOperationMission(_row->OBJECTIVEFAMILY); }
bool GoalMissionEntry::canStart() const { return MissionManager::hasStaffAndEnergy(_missionData->staffIds, *_row); }

bool GoalMissionEntry::GetCurrentMissionFinished() const {
    // A killed mission counts as finished although it has no prize to claim.
    return _row && (isClaimable() || state() == MissionStates::Killed);
}

CallToActionType GoalMissionEntry::callToAction() const {
    // A waiting prize comes before the sign of the objective itself.
    return isClaimable() ? CallToActionType::CollectReward
                         : MissionManager::getCallToActionType(_row->OBJECTIVEFAMILY, _row->Objectiveid,
                                                               _row->OBJECTIVEAMOUNTDIRECTION);
}

void GoalMissionEntry::showState() {
    // `refresh` relies on this value, so each redraw of the state has to store it.
    _lastState = state();
    showKind();
    // The lock is settled before the requirements are shown, since they depend on
    // `_isLockedByLevel`.
    checkForLockedState();
    setCallToActionIcon(callToAction(), picture());
    setShown(_claimButtonSymbol, isClaimable());
    setShown(_activeButtonSymbol, !isClaimable());
    UpdateMissionRequirementStatus();
}

void GoalMissionEntry::showKind() {
    if (_missiontype)
        _missiontype->setText(localised(isSurgery() ? "General/Message_Active" : "General/Message_Objective"));
    // The order matters: a surgery whose prize waits gets the colours of a complete mission, not
    // those of an active one.
    if (isClaimable())
        setColors(colors().completeBgColor, colors().completeBorderColor);
    else if (isSurgery())
        setColors(colors().activeBgColor, colors().activeBorderColor);
    else
        setColors(colors().objectiveBgColor, colors().objectiveBorderColor);
}

NamedAsset GoalMissionEntry::picture() const {
    // The search goes from the particular to the general: the surgery's patient, a picture set for
    // the objective id, then the room that the id names. A surgery whose patient isn't found goes
    // on to the later steps.
    if (const auto patient = isSurgery() ? patientOf(_missionId) : nullptr)
        return {patient->Patientbriefimagepath, patient->Patientbriefimageassetbundle};
    const std::string named = MissionCallToActionSpriteConfig::pictureOfObjective(_row->Objectiveid);
    if (!named.empty()) return {named};
    const auto room = enumValue<DepartmentType>(_row->Objectiveid);
    return room ? pictureOf(*room) : NamedAsset();
}

// A plain goal reports no lock; an entry with a level to wait for has to override this.
void GoalMissionEntry::checkForLockedState() { updateLockedState(false, 0); }

void GoalMissionEntry::UpdateMissionRequirementStatus() {
    // A finished mission is ready whatever its staff can do, or a tired team would keep the player
    // from the prize.
    const bool isFinished = GetCurrentMissionFinished(), isReady = isFinished || canStart();
    const bool needsStaff = !isFinished && !_team.categories.empty() && !_isLockedByLevel;
    if (_requirementsGroup) {
        _requirementsGroup->Initialize(isReady, true, false);
        _requirementsGroup->object().setActive(needsStaff);
    }
    // The bar and the staff requirements never show together. A mission locked by level shows
    // neither, and a surgery has no bar even when it needs no staff.
    _slider->object().setActive(!needsStaff && !_isLockedByLevel && !isSurgery());
    // The count follows the bar, so this has to come after the bar has been switched.
    if (_progressText)
        _progressText->object().setActive(_slider->object().isSelfActive() && !_progressText->text().empty());
    // Everything below writes to the description panel, which an entry may only do while its own
    // description is open.
    if (!_isShowingDescription) return;

    _missionDescriptionLogic->button->setInteractable(isReady && !_isLockedByLevel);
    _missionDescriptionLogic->SetMissionRequirementStatus(
        {.staffFulfilled = isReady, .missionFinished = isFinished},
        {_row->Staffenergyrequired, _row->Staffskillrequired, _row->Staffskilllevelrequired});
    // Whatever is researched now, a prize can be claimed.
    if (isReady && !isFinished && !_isLockedByLevel) _missionDescriptionLogic->HandleResearchStartedStatus(*_row);
}

// The description

void GoalMissionEntry::OnSelect() {
    if (_isShowingDescription) return;
    MissionEntryButtonBase::OnSelect();
    _missionDescriptionLogic->pointToAction(false);
    // The lock is checked anew before the steps below, because the description and the button are
    // both set from `_isLockedByLevel`.
    checkForLockedState();
    setStaticDescriptionState(_isLockedByLevel);
    setRewardsAndTimesWithBonuses();
    showDifficulty();
    describeAction();
    checkForButtonLockState(_isLockedByLevel);
}

void GoalMissionEntry::setStaticDescriptionState(bool isMissionLocked) {
    MissionEntryButtonBase::setStaticDescriptionState(isMissionLocked);
    const auto& description = *_missionDescriptionLogic;
    description.titleText->setText(Constants::ParsePlayerHospitalAndPatientName(localised(title()), ""));
    setShown(description.roomGroup, false);
    setShown(description.reputationGroup, false);
    setShown(description.timeGroup, false);
    showTeam(isMissionLocked, _missionData, nullptr, state() == MissionStates::InList);
}

void GoalMissionEntry::setRewardsAndTimesWithBonuses() {
    updateMissionRewards(_row->Missionrewardtype, _row->Missionrewardamount, *_missionData);
    UpdateMissionRequirementStatus();
}

void GoalMissionEntry::showDifficulty() const {
    const auto& panel = *_missionDescriptionLogic;
    const auto difficulty = DataManager::Instance()->DifficultyDataMap.get(_row->Difficulty);
    // Only surgeries have a difficulty to show. If its row is missing, that is logged and the
    // group stays hidden.
    const bool isShown = isSurgery() && difficulty;
    if (isSurgery() && !difficulty)
        GameLog::LogError("Couldn't load difficulty data for difficulty: {}", _row->Difficulty);
    setShown(panel.difficultyGroup, isShown);
    if (isShown) panel.difficultyText->setText(localised(difficulty->Difficultynamekey));
    // Each background is switched on or off, so none stays lit from a mission shown before.
    // `isShown` is tested first because `difficulty` may be null.
    for (const auto& [target, levels] : panel.operationDifficultyBackgrounds)
        target->setActive(isShown && std::ranges::count(levels, difficulty->Difficultylevel) > 0);
}

void GoalMissionEntry::describeAction() const {
    _missionDescriptionLogic->buttonText->setText(localised(actionLabel()));
    _missionDescriptionLogic->descriptionText->setText(
        MissionDescriptionHelper::getDescriptionInfo(*_row, description(), _missionId));
    setShown(_missionDescriptionLogic->fullTillHint, waitsForCollectedCash());
}

bool GoalMissionEntry::waitsForCollectedCash() const {
    using enum ObjectiveFamily;
    const bool countsWork = _row->OBJECTIVEFAMILY == Statistics || _row->OBJECTIVEFAMILY == CyclesPerDepartment;
    // The hint is for missions still under way; once the goal is reached, a full till no longer
    // matters to it.
    return state() == MissionStates::InList && countsWork && MissionManager::fullTillBefore(_row->Objectiveid);
}

std::string GoalMissionEntry::actionLabel() const {
    // The prize is tested first; otherwise a finished goal without a call to action would read as
    // locked.
    if (isClaimable()) return "MissionList/Mission_Complete_Button";
    return MissionDescriptionLogic::CanTriggerMissionCallToAction(_row->OBJECTIVEFAMILY, _row->Objectiveid)
               ? "General/Message_Start"
               : "General/Message_Locked";
}

// Its progress

void GoalMissionEntry::showProgress() const {
    _slider->setValue(progress());
    if (!_progressText) return;
    // Levels begin at 1: without a word, 1/2 would look like half of the way.
    const std::string unit =
        _row->OBJECTIVEFAMILY == ObjectiveFamily::DepartmentsUpgraded ? localised("General/LVL_Label") + " " : "";
    // A goal of one step needs no count.
    _progressText->setText(_row->Objectiveamount > 1 ? unit + progressText() : "");
}

// Updates the bar while the mission runs and redraws the rest once when it ends. On the step from
// `InList` to `CompletedWaitPrize`, `showState` stores the new state, so the next call returns
// early.
void GoalMissionEntry::refresh() {
    if (!_row) return;
    if (state() == MissionStates::InList) showProgress();
    // A failed daily operation also ends the entry's run here, though it has no prize.
    const bool isOver = isClaimable() || state() == MissionStates::FailedGrind;
    if (!isOver || _lastState != MissionStates::InList) return;

    // The state is no longer `InList`, so the bar was skipped above; without this it would stay at
    // its last step, such as 4/5.
    showProgress();
    showState();
    if (!_isShowingDescription) return;
    setStaticDescriptionState(_isLockedByLevel);
    describeAction();
    if (isClaimable()) guidePlayer(true, _missionData->staffIds, *_row);
}

}  // namespace game
