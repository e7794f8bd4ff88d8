/*
 * The entry of a mission that the player has taken on. It answers the questions of
 * GoalMissionEntry, such as title, state and progress, from the status and the profile record that
 * Init stores, and asks MissionManager for what has to be worked out. On top of that it adds the
 * look of research and episode missions, the lock by level, guidance when it is chosen, and the
 * start of the action through the controller.
 */
#include "game/missions/board/mission_entry_button_logic.h"

#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/rows/mission_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/board/mission_canvas_bg_colors_config.h"
#include "game/missions/board/mission_main_canvas_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/records/profile_mission_data.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<MissionEntryButtonLogic> registered;

}  // namespace

void MissionEntryButtonLogic::Init(Ref<MissionMainCanvasLogic> controller, const std::shared_ptr<MissionStatus>& status,
                                   int listIdx, const RecordPtr<ProfileActiveMissionData>& missionData,
                                   Ref<MissionDescriptionLogic> missionDescriptionLogic, bool isNew) {
    // Status and record are stored before show, because the overrides below read them and may be
    // needed from there on. A missing status gives show no row; title, description and state need
    // one.
    _missionStatus = status;
    _activeMission = missionData;
    show(controller, listIdx, status ? status->missionData : nullptr, missionData, missionDescriptionLogic, isNew);
}

// What it is

MissionStates MissionEntryButtonLogic::state() const { return _missionStatus->missionState; }
float MissionEntryButtonLogic::progress() const { return MissionManager::Instance()->getProgress(_activeMission); }
std::string MissionEntryButtonLogic::progressText() const {
    return MissionManager::Instance()->getProgressText(_activeMission);
}
bool MissionEntryButtonLogic::canStart() const { return MissionManager::Instance()->canStartMission(_activeMission); }
std::string MissionEntryButtonLogic::title() const { return _missionStatus->missionData->Missiontitle; }

std::string MissionEntryButtonLogic::description() const {
    const auto& row = *_missionStatus->missionData;
    // Once the reward can be claimed, the text tells of the success instead of the task.
    return isClaimable() ? row.Successdescription : row.Missiondescription;
}

bool MissionEntryButtonLogic::mustForceToLastPosInList() const {
    // Tests the status first, so it may be asked before a mission is set. showKind uses the same
    // answer to recognise an episode piece.
    return _missionStatus && MissionManager::isEpisodePieceMission(_missionStatus->missionData);
}

void MissionEntryButtonLogic::showKind() {
    // The base goes first, so that the research label and the episode colours below replace its
    // own.
    GoalMissionEntry::showKind();
    if (MissionManager::isResearchMission(_row->OBJECTIVEFAMILY))
        _missiontype->setText(localised("General/Message_Research"));
    const auto& colors = MissionCanvasBgColorsConfig::get();
    // An episode piece that can be claimed keeps the colours that the base gave it.
    if (mustForceToLastPosInList() && !isClaimable())
        setColors(colors.episodePieceBgColor, colors.episodePieceBorderColor);
}

void MissionEntryButtonLogic::checkForLockedState() {
    // Must be up to date before the entry is chosen, as OnSelect guides the player only if the
    // level is reached.
    updateLockedState(MissionManager::Instance()->isMissionBlockedByPlayerLevel(*_missionStatus),
                      _missionStatus->missionData->Playerlevelrequired);
}

// The description

void MissionEntryButtonLogic::OnSelect() {
    // OnClick has the same test, but OnSelect can also be called directly, and the selection must
    // not run twice.
    if (_isShowingDescription) return;
    GoalMissionEntry::OnSelect();
    // For a claimable mission the button is all that is left to press; otherwise the staff decide
    // which step is marked.
    if (!_isLockedByLevel) guidePlayer(isClaimable(), _activeMission->staffIds, *_row);
}

std::string MissionEntryButtonLogic::actionLabel() const {
    const ObjectiveFamily family = _row->OBJECTIVEFAMILY;
    // Asked only when the other tests leave it open. The family is tested first, since only for
    // departments is the objective's id read as a room type; on screens without a hospital the
    // answer is no.
    const auto isBeingBuilt = [&] {
        return family == ObjectiveFamily::Departments && hospital() &&
               hospital()->GridLogic()->GetFirstDepartmentOfTypeInConstruction(
                   Constants::ParseEnum<DepartmentType>(_row->Objectiveid));
    };
    const bool isTold = _missionStatus->hasShowNarrative && family != ObjectiveFamily::Surgeries &&
                        family != ObjectiveFamily::SurgeriesNotGrind;
    // Claiming goes before everything else. A department mission whose room is under construction
    // reads as in progress, but once claimable it gets the label of the base.
    if (!isClaimable() && (isTold || isBeingBuilt())) return "General/message_start_in_progress";
    return GoalMissionEntry::actionLabel();
}

void MissionEntryButtonLogic::onDescriptionClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    // Runs on the controller rather than on the entry, so this kind of entry needs one when its
    // button is pressed.
    _uiController->start(_uiController->OnMissionButtonClick(_missionId, callToAction(), _activeMission));
}

}  // namespace game
