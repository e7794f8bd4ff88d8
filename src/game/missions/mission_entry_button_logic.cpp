/*
 * Keeps a mission's button in step with the state of the mission, and fills in the description
 * when the button is selected. Init stores the status, the profile's record and the description
 * and draws the button from them; the other methods read these members, so most of them need an
 * Init with a status first. While the description is shown, UpdateMissionRequirementStatus keeps
 * its requirements and button current as well. refresh compares the state with _lastState and lets
 * updateCompleted redraw everything when the goal is reached.
 */
#include "game/missions/mission_entry_button_logic.h"

#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/extensions.h"
#include "game/data/data_manager.h"
#include "game/data/mission_tables.h"
#include "game/data/patient_tables.h"
#include "game/data/surgery_tuning_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/mission_call_to_action_sprite_config.h"
#include "game/missions/mission_canvas_bg_colors_config.h"
#include "game/missions/mission_description_helper.h"
#include "game/missions/mission_description_logic.h"
#include "game/missions/mission_main_canvas_logic.h"
#include "game/missions/mission_manager.h"
#include "game/missions/mission_requirements_controller.h"
#include "game/profile/names_in_texts.h"
#include "game/profile/profile_mission_data.h"
#include "game/surgery/brief/patient_card_logic.h"
#include "game/ui/audio_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<MissionEntryButtonLogic> registered;

constexpr const char* claimButton = "MissionList/Mission_Complete_Button";

const MissionCanvasBgColorsConfig& colors() { return MissionCanvasBgColorsConfig::get(); }

bool isSurgery(const MissionRow& mission) { return MissionManager::isOperationMission(mission.OBJECTIVEFAMILY); }

}  // namespace

// Without a status the button only becomes unclickable, and nothing is stored or drawn. Otherwise
// the members are set first, because the drawing steps after them take no arguments and read the
// status, the id and the type from there.
void MissionEntryButtonLogic::Init(Ref<MissionMainCanvasLogic> controller, const std::shared_ptr<MissionStatus>& status,
                                   CallToActionType type, int listIdx,
                                   const RecordPtr<ProfileActiveMissionData>& missionData,
                                   Ref<MissionDescriptionLogic> missionDescriptionLogic, bool isNew) {
    _button->setInteractable(status != nullptr);
    if (!status) return;
    _uiController = controller;
    _missionStatus = status;
    _missionData = missionData;
    _missionDescriptionLogic = missionDescriptionLogic;
    _missionId = status->id;
    _listIdx = listIdx;
    _callToActionType = type;
    // refresh measures change against this. A mission that is claimable from the start is drawn so
    // by the steps below, and doesn't count as newly completed later.
    _lastState = status->missionState;
    _isShowingDescription = false;
    const auto& row = *status->missionData;
    _team = {row.Staff, row.Staffskillrequired};

    _descriptionText->setText(localised(row.Missiontitle));
    _slider->setValue(MissionManager::Instance()->getProgress(missionData));
    setCallToActionIcon();
    showKind();
    // Has to come before UpdateMissionRequirementStatus at the end, which reads _isLockedByLevel
    // to choose between the requirements and the slider.
    checkForLockedState();
    setShown(_newOverlay, isNew);
    setShown(_selectedGroup, false);
    setShown(_claimButtonSymbol, isClaimable());
    setShown(_activeButtonSymbol, !isClaimable());
    setShown(_inProgress, false);
    UpdateMissionRequirementStatus();
}

// What it is

bool MissionEntryButtonLogic::isClaimable() const {
    return _missionStatus && _missionStatus->missionState == MissionStates::CompletedWaitPrize;
}

// Wider than isClaimable: a killed mission is finished too, so it asks for no staff, but there is
// no reward to claim.
bool MissionEntryButtonLogic::GetCurrentMissionFinished() const {
    return isClaimable() || (_missionStatus && _missionStatus->missionState == MissionStates::Killed);
}

bool MissionEntryButtonLogic::hasStaff() const {
    return MissionManager::hasStaffAndEnergy(_missionData->staffIds, *_missionStatus->missionData);
}

bool MissionEntryButtonLogic::mustForceToLastPosInList() const {
    return _missionStatus && MissionManager::isEpisodePieceMission(_missionStatus->missionData);
}

// The text follows the family of the goal, but the colours follow the state first: a claimable
// surgery is still labelled as a surgery and wears the colours of a completed mission.
void MissionEntryButtonLogic::showKind() {
    const auto& row = *_missionStatus->missionData;
    const char* kind = isSurgery(row)                                           ? "General/Message_Active"
                       : MissionManager::isResearchMission(row.OBJECTIVEFAMILY) ? "General/Message_Research"
                                                                                : "General/Message_Objective";
    _missiontype->setText(localised(kind));
    if (isClaimable())
        setColors(colors().completeBgColor, colors().completeBorderColor);
    else if (mustForceToLastPosInList())
        setColors(colors().episodePieceBgColor, colors().episodePieceBorderColor);
    else if (isSurgery(row))
        setColors(colors().activeBgColor, colors().activeBorderColor);
    else
        setColors(colors().objectiveBgColor, colors().objectiveBorderColor);
}

void MissionEntryButtonLogic::setCallToActionIcon() {
    // The lock goes before any other picture, so picture isn't asked while the player's level is
    // too low.
    setIcon(MissionManager::Instance()->isMissionBlockedByPlayerLevel(*_missionStatus)
                ? _uiController->MissionLockedImage()
                : picture());
}

std::string MissionEntryButtonLogic::picture() const {
    // Whoever lies on the table, or the room that is wanted, says more than a sign for what the button does.
    const auto& row = *_missionStatus->missionData;
    // A surgery without a known patient goes on to the next choices instead of staying without a
    // picture.
    if (const auto patient = isSurgery(row) ? patientOf(_missionId) : nullptr) return patient->Patientbriefimagepath;
    // Only an id that names a department can give a room's picture, and an empty path falls
    // through to the sign for the type.
    if (const auto room = enumValue<DepartmentType>(row.Objectiveid))
        if (const std::string toy = pictureOf(*room); !toy.empty()) return toy;
    return MissionCallToActionSpriteConfig::GetSprite(_callToActionType);
}

void MissionEntryButtonLogic::checkForLockedState() {
    updateLockedState(MissionManager::Instance()->isMissionBlockedByPlayerLevel(*_missionStatus),
                      _missionStatus->missionData->Playerlevelrequired);
}

// Shows the requirements or the slider, but not both. An unfinished mission with a team shows the
// requirements; one without a team shows the slider, unless it is a surgery; one locked by level
// shows neither.
void MissionEntryButtonLogic::UpdateMissionRequirementStatus() {
    const auto& row = *_missionStatus->missionData;
    // A finished mission counts as ready without looking at its staff, so that missing staff or
    // energy can't block the claim.
    const bool isFinished = GetCurrentMissionFinished(), isReady = isFinished || hasStaff();
    const bool needsStaff = !isFinished && !_team.categories.empty() && !_isLockedByLevel;
    _requirementsGroup->Initialize(isReady, true, false);
    _requirementsGroup->object().setActive(needsStaff);
    _slider->object().setActive(!needsStaff && !_isLockedByLevel && !isSurgery(row));
    // The rest writes to the description, which this button may touch only while it is the one on
    // show.
    if (!_isShowingDescription) return;

    _missionDescriptionLogic->button->setInteractable(isReady && !_isLockedByLevel);
    _missionDescriptionLogic->SetMissionRequirementStatus(
        {.staffFulfilled = isReady, .missionFinished = isFinished},
        {row.Staffenergyrequired, row.Staffskillrequired, row.Staffskilllevelrequired});
    if (isReady && !_isLockedByLevel) _missionDescriptionLogic->HandleResearchStartedStatus(row);
}

// The description

void MissionEntryButtonLogic::OnSelect() {
    // A second press on the selected button would only build the same description again.
    if (_isShowingDescription) return;
    MissionEntryButtonBase::OnSelect();
    // Looks at the lock again, since the player may have risen a level since Init. Everything
    // below depends on the result, so this has to come first.
    checkForLockedState();
    setStaticDescriptionState(_isLockedByLevel);
    setRewardsAndTimesWithBonuses();
    showDifficulty();
    describeAction();
    checkForButtonLockState(_isLockedByLevel);
    // A locked mission has nothing the player could be guided to.
    if (!_isLockedByLevel) guidePlayer(isClaimable(), _missionData->staffIds, *_missionStatus->missionData);
}

// Sets the parts that don't change while the description is open. Groups for rooms and times are
// hidden, and the staff's controller is set up only if the mission names a team and isn't locked.
void MissionEntryButtonLogic::setStaticDescriptionState(bool isMissionLocked) {
    MissionEntryButtonBase::setStaticDescriptionState(isMissionLocked);
    const auto& description = *_missionDescriptionLogic;
    description.titleText->setText(
        Constants::ParsePlayerHospitalAndPatientName(localised(_missionStatus->missionData->Missiontitle), ""));
    setShown(description.roomGroup, false);
    setShown(description.timeGroup, false);
    const bool needsStaff = !_team.categories.empty() && !isMissionLocked;
    setShown(description.requirementsGroup, needsStaff);
    if (needsStaff)
        description.missionStaffController->init(
            _team, _missionData, nullptr, hospital(),
            [self = Ref(this)] {
                // Called back by the staff's controller, so that the rewards and the state of the
                // button follow a change of the team. The check on self skips this when the button
                // is no longer there.
                if (self) self->setRewardsAndTimesWithBonuses();
            },
            _missionStatus->missionState == MissionStates::InList);
}

// Rewards are worked out with the profile's record of the mission, which also holds the staff
// assigned to it; readiness depends on the same staff, so both are renewed together.
void MissionEntryButtonLogic::setRewardsAndTimesWithBonuses() {
    const auto& row = *_missionStatus->missionData;
    updateMissionRewards(row.Missionrewardtype, row.Missionrewardamount, *_missionData);
    UpdateMissionRequirementStatus();
}

void MissionEntryButtonLogic::showDifficulty() const {
    const auto& row = *_missionStatus->missionData;
    const auto& description = *_missionDescriptionLogic;
    const auto difficulty = DataManager::Instance()->DifficultyDataMap.get(row.Difficulty);
    // Requires a difficulty as well as a surgery, so the pointer is dereferenced below only when
    // isShown is true.
    const bool isShown = isSurgery(row) && difficulty;
    if (isSurgery(row) && !difficulty)
        GameLog::LogError("Couldn't load difficulty data for difficulty: {}", row.Difficulty);
    setShown(description.difficultyGroup, isShown);
    if (isShown) description.difficultyText->setText(localised(difficulty->Difficultynamekey));
    // Visits each background, so that those of the mission shown before are switched off again.
    // For level 2, one listed for levels 2 and 3 is on and one for level 1 is off; without a
    // difficulty all are off.
    for (const auto& [target, levels] : description.operationDifficultyBackgrounds)
        target->setActive(isShown && std::ranges::count(levels, difficulty->Difficultylevel) > 0);
}

void MissionEntryButtonLogic::describeAction() const {
    const auto& row = *_missionStatus->missionData;
    _missionDescriptionLogic->buttonText->setText(localised(actionLabel()));
    _missionDescriptionLogic->descriptionText->setText(MissionDescriptionHelper::getDescriptionInfo(
        row, isClaimable() ? row.Successdescription : row.Missiondescription, _missionId));
}

// The first match wins: claim, then in progress, then start or locked. A claimable mission thus
// offers the claim even if its story is marked as told.
std::string MissionEntryButtonLogic::actionLabel() const {
    if (isClaimable()) return claimButton;
    const auto& row = *_missionStatus->missionData;
    const ObjectiveFamily family = row.OBJECTIVEFAMILY;
    // A lambda, so that the grid is searched only if isTold hasn't settled the label. The family
    // is checked before the id is parsed, because only there is it known to name a department.
    const auto isBeingBuilt = [&] {
        return family == ObjectiveFamily::Departments && hospital() &&
               hospital()->GridLogic()->GetFirstDepartmentOfTypeInConstruction(
                   Constants::ParseEnum<DepartmentType>(row.Objectiveid));
    };
    const bool isTold = _missionStatus->hasShowNarrative && family != ObjectiveFamily::Surgeries &&
                        family != ObjectiveFamily::SurgeriesNotGrind;
    if (isTold || isBeingBuilt()) return "General/message_start_in_progress";
    return MissionDescriptionLogic::CanTriggerMissionCallToAction(family, row.Objectiveid) ? "General/Message_Start"
                                                                                           : "General/Message_Locked";
}

void MissionEntryButtonLogic::onDescriptionClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    // Passes the type as it is now: after updateCompleted that is CollectReward, and no longer the
    // type given to Init.
    _uiController->start(_uiController->OnMissionButtonClick(_missionStatus->id, _callToActionType, _missionData));
}

// Its progress

void MissionEntryButtonLogic::refresh() {
    if (!_missionStatus) return;
    // Holds only for the step from InList to CompletedWaitPrize. The line at the end then moves
    // _lastState on, so the next refresh doesn't redraw the button again.
    if (isClaimable() && _lastState == MissionStates::InList)
        updateCompleted();
    else if (_missionStatus->missionState == MissionStates::InList)
        _slider->setValue(MissionManager::Instance()->getProgress(_missionData));
    _lastState = _missionStatus->missionState;
}

void MissionEntryButtonLogic::updateCompleted() {
    // Has to be set before setCallToActionIcon, which may choose the picture by this type.
    _callToActionType = CallToActionType::CollectReward;
    // The slider is set to full by hand, as refresh no longer updates it once the mission has left
    // InList.
    _slider->setValue(1);
    showKind();
    setCallToActionIcon();
    setShown(_activeButtonSymbol, false);
    setShown(_claimButtonSymbol, true);
    UpdateMissionRequirementStatus();
    // An open description is rewritten as well, so that it offers the claim and shows the text for
    // success. Otherwise OnSelect does this when the button is next selected.
    if (!_isShowingDescription) return;
    setStaticDescriptionState(_isLockedByLevel);
    describeAction();
    guidePlayer(true, _missionData->staffIds, *_missionStatus->missionData);
}

}  // namespace game
