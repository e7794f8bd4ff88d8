/*
 * Presents the mission of the moment in a town rescue as an entry of the mission board. Init takes
 * the mission's record, finds its row, and hands both to the shared entry through show; the
 * overrides then answer with state, progress, texts and button label. A donation mission also
 * fills a panel in the description, and a click on the description is passed on to the canvas that
 * owns the entry. Init has to come first, since the overrides use the record and the row without
 * checking them.
 */
#include "game/disasters/disaster_mission_entry_button_logic.h"

#include "engine/scene/component_types.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/rows/mission_tables.h"
#include "game/disasters/disaster_internal_canvas_logic.h"
#include "game/disasters/disaster_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/board/mission_description_logic.h"
#include "game/missions/board/mission_donation_logic.h"
#include "game/missions/board/mission_main_canvas_logic.h"
#include "game/missions/mission_progress.h"
#include "game/missions/story/mission_manager.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<DisasterMissionEntryButtonLogic> registered;

}  // namespace

void DisasterMissionEntryButtonLogic::Init(const RecordPtr<DisasterMissionStatus>& mission,
                                           Ref<MissionDescriptionLogic> missionDescriptionLogic,
                                           Ref<DisasterInternalCanvasLogic> controller) {
    // The members are set before show, so that the overrides can already answer if it asks for
    // them.
    _uiCustomController = controller;
    _missionStatus = mission;
    _missionConfig = mission->GetMissionDataEntriesData();
    show(nullptr, 0, _missionConfig, mission->profileActiveData, missionDescriptionLogic, false);
}

// What it is

MissionStates DisasterMissionEntryButtonLogic::state() const { return _missionStatus->missionState; }
// The manager works this out for its own current mission and not for the record held here, so the
// entry has to stand for that same mission.
float DisasterMissionEntryButtonLogic::progress() const {
    return DisasterManager::Instance()->GetCurrentDisasterMissionProgress();
}
std::string DisasterMissionEntryButtonLogic::progressText() const {
    const int amount = _missionConfig->Objectiveamount;
    // A claimable mission counts as full whatever was recorded: with an amount of 5 and a progress
    // of 3 it passes 5 and 5, and before that 3 and 5.
    return missionProgress(isClaimable() ? amount : _missionStatus->profileActiveData->objectiveProgress, amount);
}
std::string DisasterMissionEntryButtonLogic::title() const { return _missionConfig->Missiontitle; }
std::string DisasterMissionEntryButtonLogic::description() const {
    return isClaimable() ? _missionConfig->Successdescription : _missionConfig->Missiondescription;
}

// The description

void DisasterMissionEntryButtonLogic::OnSelect() {
    // With the description already open, a second selection doesn't run the base again.
    if (_isShowingDescription) return;
    GoalMissionEntry::OnSelect();
    showDonation();
}

void DisasterMissionEntryButtonLogic::UpdateMissionRequirementStatus() {
    GoalMissionEntry::UpdateMissionRequirementStatus();
    // The player may have got what was missing.
    if (_isShowingDescription) showDonation();
}

std::string DisasterMissionEntryButtonLogic::actionLabel() const {
    // It pays nothing by itself.
    if (isClaimable()) return "General/Message_Confirm";
    // Asked only for the Departments family, because only there is Objectiveid read as a
    // department type. Without a hospital the answer is false.
    const auto isBeingBuilt = [this] {
        return hospital() && hospital()->GridLogic()->GetFirstDepartmentOfTypeInConstruction(
                                 Constants::ParseEnum<DepartmentType>(_missionConfig->Objectiveid));
    };
    // A department mission has started once a department of its type is under construction. Any
    // other has started from the outset unless it is a surgery, so the base chooses the label only
    // for surgeries and for departments not yet being built.
    const bool isStarted =
        _missionConfig->OBJECTIVEFAMILY == ObjectiveFamily::Departments ? isBeingBuilt() : !isSurgery();
    return isStarted ? "General/message_start_in_progress" : GoalMissionEntry::actionLabel();
}

// Runs at each selection and each update, and also hides the panel: the description may still show
// it from before.
void DisasterMissionEntryButtonLogic::showDonation() const {
    const auto& panel = _missionDescriptionLogic->donationContainer;
    if (!panel) return;
    // A claimable donation mission has its goal behind it, so nothing more is asked for.
    const bool isAsked = _missionConfig->OBJECTIVEFAMILY == ObjectiveFamily::Donation && !isClaimable();
    panel->object().setActive(isAsked);
    if (isAsked)
        panel->init(*_missionDescriptionLogic, Constants::ParseEnum<DonationTypes>(_missionConfig->Objectiveid),
                    _missionConfig->Objectiveamount);
}

void DisasterMissionEntryButtonLogic::onDescriptionClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    _uiCustomController->start(_uiCustomController->OnMissionButtonClick());
}

}  // namespace game
