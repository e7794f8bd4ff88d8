/*
 * Shows one daily operation as an entry in the mission list, with a countdown until its deadline.
 * Init binds the entry to a mission record and its table row; from then on each frame lets the
 * manager check the deadline, refreshes the entry and redraws the time. The overrides read the
 * mission's state anew at each call, so an operation that is won or missed changes its texts,
 * colours and button without a new Init. Clicks go on to the canvas controller.
 */
#include "game/missions/daily/grind_mission_entry_button_logic.h"

#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/durations.h"
#include "game/core/extensions.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/missions/board/mission_call_to_action_sprite_config.h"
#include "game/missions/board/mission_canvas_bg_colors_config.h"
#include "game/missions/board/mission_description_logic.h"
#include "game/missions/board/mission_main_canvas_logic.h"
#include "game/missions/daily/grind_mission_manager.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<GrindMissionEntryButtonLogic> registered;

}  // namespace

// Both fields are set before show, because the overrides for title, state and progress read them.
// The deadline is checked first as well, so that a mission whose time ran out in the meantime
// appears as failed from the start.
void GrindMissionEntryButtonLogic::Init(Ref<MissionMainCanvasLogic> controller, int listIdx,
                                        const RecordPtr<ProfileActiveGrindMissionData>& missionData,
                                        Ref<MissionDescriptionLogic> missionDescriptionLogic) {
    _mission = missionData;
    _missionConfig = GrindMissionManager::rowOf(missionData);
    GrindMissionManager::Instance()->checkDeadline(missionData);
    show(controller, listIdx, _missionConfig, missionData, missionDescriptionLogic, false);
}

// Does nothing until Init has found a row. The deadline comes before the refresh, so that a
// mission that fails in this frame is also drawn as failed in it.
void GrindMissionEntryButtonLogic::frameStep() {
    if (!_missionConfig) return;
    GrindMissionManager::Instance()->checkDeadline(_mission);
    refresh();
    if (state() == MissionStates::InList) showTimeLeft();
}

// What it is

MissionStates GrindMissionEntryButtonLogic::state() const { return _mission->missionState; }
bool GrindMissionEntryButtonLogic::hasFailed() const { return state() == MissionStates::FailedGrind; }
// A missed operation counts as finished too, which ends the countdown and hides the requirements.
bool GrindMissionEntryButtonLogic::GetCurrentMissionFinished() const {
    return hasFailed() || GoalMissionEntry::GetCurrentMissionFinished();
}
float GrindMissionEntryButtonLogic::progress() const { return GrindMissionManager::getProgress(_mission); }
std::string GrindMissionEntryButtonLogic::title() const { return _missionConfig->Missiontitle; }
std::string GrindMissionEntryButtonLogic::description() const {
    return hasFailed()     ? "MissionList/Mission_Failed_Description"
           : isClaimable() ? _missionConfig->Successdescription
                           : _missionConfig->Missiondescription;
}

CallToActionType GrindMissionEntryButtonLogic::callToAction() const {
    return hasFailed() ? CallToActionType::CollectFail : GoalMissionEntry::callToAction();
}

NamedAsset GrindMissionEntryButtonLogic::picture() const {
    return {MissionCallToActionSpriteConfig::GetSprite(CallToActionType::Grind)};
}

// The failure colours go on after the base class has set its own, so they have the last word. The
// same text field holds either the outcome or the time left.
void GrindMissionEntryButtonLogic::showKind() {
    GoalMissionEntry::showKind();
    const auto& colors = MissionCanvasBgColorsConfig::get();
    if (hasFailed()) setColors(colors.failGrindBgColor, colors.failGrindBorderColor);
    if (GetCurrentMissionFinished())
        _missiontype->setText(localised(hasFailed() ? "General/State_Failed" : "General/State_Completed"));
    else
        showTimeLeft();
}

void GrindMissionEntryButtonLogic::showTimeLeft() const {
    const TimeSpan left = _mission->grindMaxTimeWaiting - TimeManager::Instance()->CurrentTime();
    Constants::formatTimeAndSetText(_missiontype, left, true);
    // The description panel is handed in from outside, so an entry writes to it only while its own
    // description is open.
    if (_isShowingDescription) Constants::formatTimeAndSetText(_missionDescriptionLogic->grindText, left, true);
}

// The description

void GrindMissionEntryButtonLogic::OnSelect() {
    // Selecting the open entry again changes nothing.
    if (_isShowingDescription) return;
    GoalMissionEntry::OnSelect();
    setShown(_missionDescriptionLogic->difficultyGroup, false);
}

void GrindMissionEntryButtonLogic::setStaticDescriptionState(bool isMissionLocked) {
    GoalMissionEntry::setStaticDescriptionState(isMissionLocked);
    setShown(_missionDescriptionLogic->grindTimer, !GetCurrentMissionFinished());
    if (GetCurrentMissionFinished()) setShown(_missionDescriptionLogic->requirementsGroup, false);
    // Nobody is paid for coming too late.
    if (hasFailed()) setShown(_missionDescriptionLogic->rewardBox, false);
}

std::string GrindMissionEntryButtonLogic::actionLabel() const {
    return hasFailed() ? "MissionList/Mission_Failed_Button" : GoalMissionEntry::actionLabel();
}

// The current call to action goes along, so one button serves each state: for a missed mission it
// is CollectFail, otherwise what the base class chooses.
void GrindMissionEntryButtonLogic::onDescriptionClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    _uiController->start(_uiController->OnGrindMissionButtonClick(callToAction(), _mission));
}

}  // namespace game
