/*
 * Shows one side mission as an entry of the mission screen. Init keeps the mission's record and
 * its table row, and then leaves the display to the inherited show; the overrides here supply
 * state, progress and texts from those two. A click goes back to the screen's controller together
 * with the mission.
 */
#include "game/missions/tasks/secondary_mission_entry_button_logic.h"

#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/missions/board/mission_canvas_bg_colors_config.h"
#include "game/missions/board/mission_main_canvas_logic.h"
#include "game/missions/tasks/secondary_mission_manager.h"
#include "game/profile/mission_ids.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<SecondaryMissionEntryButtonLogic> registered;

}  // namespace

void SecondaryMissionEntryButtonLogic::Init(Ref<MissionMainCanvasLogic> controller, int listIdx,
                                            const RecordPtr<ProfileActiveSecondaryMissionData>& missionData,
                                            Ref<MissionDescriptionLogic> missionDescriptionLogic, bool isNew) {
    // Both members have to be set before show, since the overrides read them without checking for
    // null.
    _mission = missionData;
    _missionConfig = SecondaryMissionManager::rowOf(missionData);
    show(controller, listIdx, _missionConfig, missionData, missionDescriptionLogic, isNew);
}

// Read from the shared record at each call, so a change of state needs no new Init.
MissionStates SecondaryMissionEntryButtonLogic::state() const { return _mission->missionState; }
float SecondaryMissionEntryButtonLogic::progress() const { return SecondaryMissionManager::getProgress(_mission); }
std::string SecondaryMissionEntryButtonLogic::progressText() const {
    return SecondaryMissionManager::getProgressText(_mission);
}
bool SecondaryMissionEntryButtonLogic::canStart() const {
    return SecondaryMissionManager::canStartSecondaryMission(_mission);
}

std::string SecondaryMissionEntryButtonLogic::title() const {
    return drawnFrom(_missionConfig->Missiontitle, _mission->textToUseNumber);
}

std::string SecondaryMissionEntryButtonLogic::description() const {
    // The same number picks from either list, so the success text belongs to the description that
    // was shown before.
    return drawnFrom(isClaimable() ? _missionConfig->Successdescription : _missionConfig->Missiondescription,
                     _mission->textToUseNumber);
}

void SecondaryMissionEntryButtonLogic::showKind() {
    // The inherited look is applied first and stays for claimable missions; only open social ones
    // replace its label and colours.
    GoalMissionEntry::showKind();
    if (callToAction() != CallToActionType::SocialMission || isClaimable()) return;
    _missiontype->setText(localised("General/Message_Social"));
    const auto& colors = MissionCanvasBgColorsConfig::get();
    setColors(colors.socialBgColor, colors.socialBorderColor);
}

void SecondaryMissionEntryButtonLogic::onDescriptionClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    // The click's routine is started on the controller, not on this entry, so it is the controller
    // that runs it.
    _uiController->start(_uiController->OnSecondaryMissionButtonClick(callToAction(), _mission));
}

}  // namespace game
