/*
 * Lets the ordinary mission button serve a mission of a disaster. Init copies the profile's record
 * into a MissionStatus, which the base class works on, and refresh carries later changes of state
 * over. Progress comes from DisasterManager instead. The description gets one addition, a donation
 * panel, which is set whenever the description is filled or the requirements are checked while it
 * is open.
 */
#include "game/events/disaster_mission_entry_button_logic.h"

#include "engine/scene/component_types.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/mission_tables.h"
#include "game/events/disaster_internal_canvas_logic.h"
#include "game/events/disaster_manager.h"
#include "game/missions/mission_description_logic.h"
#include "game/missions/mission_donation_logic.h"
#include "game/missions/mission_manager.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<DisasterMissionEntryButtonLogic> registered;

}  // namespace

void DisasterMissionEntryButtonLogic::Init(const RecordPtr<DisasterMissionStatus>& mission,
                                           Ref<MissionDescriptionLogic> missionDescriptionLogic,
                                           Ref<DisasterInternalCanvasLogic> controller) {
    _uiCustomController = controller;
    _mission = mission;
    const auto status = std::make_shared<MissionStatus>();
    status->id = mission->id;
    status->missionState = mission->missionState;
    status->missionData = mission->GetMissionDataEntriesData();
    const auto& row = *status->missionData;
    // A mission that waits to be closed gets CollectReward whatever its objective is; before that,
    // the objective decides what the button does.
    const auto type =
        status->missionState == MissionStates::CompletedWaitPrize
            ? CallToActionType::CollectReward
            : MissionManager::getCallToActionType(row.OBJECTIVEFAMILY, row.Objectiveid, row.OBJECTIVEAMOUNTDIRECTION);
    MissionEntryButtonLogic::Init(nullptr, status, type, 0, mission->profileActiveData, missionDescriptionLogic, false);
}

void DisasterMissionEntryButtonLogic::onDescriptionClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    _uiCustomController->start(_uiCustomController->OnMissionButtonClick());
}

// The base reads the copy made in Init, so the state must be copied before the base refreshes.
// Until Init has run there is no record, and nothing happens.
void DisasterMissionEntryButtonLogic::refresh() {
    if (!_mission) return;
    _missionStatus->missionState = _mission->missionState;
    MissionEntryButtonLogic::refresh();
}

// The manager answers for its current mission, not for _mission, so this button must stand for the
// current one.
float DisasterMissionEntryButtonLogic::progress() const {
    return DisasterManager::Instance()->GetCurrentDisasterMissionProgress();
}

std::string DisasterMissionEntryButtonLogic::actionLabel() const {
    // It pays nothing by itself.
    if (isClaimable()) return "General/Message_Confirm";
    const ObjectiveFamily family = _missionStatus->missionData->OBJECTIVEFAMILY;
    // A department mission counts as started only while something is being built. Any other family
    // counts as started at once, unless it is an operation mission, which keeps the base's label.
    const bool isStarted =
        family == ObjectiveFamily::Departments ? isBeingBuilt() : !MissionManager::isOperationMission(family);
    return isStarted ? "General/message_start_in_progress" : MissionEntryButtonLogic::actionLabel();
}

void DisasterMissionEntryButtonLogic::describeAction() const {
    MissionEntryButtonLogic::describeAction();
    showDonation();
}

void DisasterMissionEntryButtonLogic::UpdateMissionRequirementStatus() {
    MissionEntryButtonLogic::UpdateMissionRequirementStatus();
    // The player may have got what was missing.
    if (_isShowingDescription) showDonation();
}

void DisasterMissionEntryButtonLogic::showDonation() const {
    const auto& panel = _missionDescriptionLogic->donationContainer;
    if (!panel) return;
    const auto& row = *_missionStatus->missionData;
    // The panel is switched off as well as on, so that one left open by a donation doesn't stay
    // for another mission. Once the goal is reached, nothing more is asked.
    const bool isAsked = row.OBJECTIVEFAMILY == ObjectiveFamily::Donation && !isClaimable();
    panel->object().setActive(isAsked);
    if (isAsked)
        panel->init(*_missionDescriptionLogic, Constants::ParseEnum<DonationTypes>(row.Objectiveid),
                    row.Objectiveamount);
}

}  // namespace game
