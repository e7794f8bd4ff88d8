/*
 * Opens a panel for one mission, taken from the model or, without one, from the first department
 * of the current event that has any. InitSequence finds the hospital screen below and the
 * mission's status, and the entry button does the showing. OnPostLoading clears away the
 * hospital's buttons and signs that would be in the way, and OnDispose closes the tray, zooms out
 * and brings back the department signs. Both the hospital and the mission may be missing, so the
 * later steps check for them.
 */
#include "game/events/grounds/event_mission_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/rows/live_event_tables.h"
#include "game/data/types/donation_types.h"
#include "game/events/grounds/event_department_grid_logic.h"
#include "game/events/grounds/event_hospital_main_view_controller.h"
#include "game/events/grounds/event_mission_entry_button_logic.h"
#include "game/events/mission_event_manager.h"
#include "game/events/mission_event_mission_manager.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/board/mission_description_logic.h"
#include "game/staff/staff_tray_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<EventMissionSceneController> registered;

}  // namespace

void EventMissionSceneController::describe(Fields& fields) {
    EventPanelController::describe(fields);
    describeMembers(fields, MEMBERS(_missionEntryButtonLogic, _missionDescriptionLogic, _debugPanelContainer));
    fields.method("OnBackTransition", this, &EventMissionSceneController::OnBackTransition);
}

// ---- The mission ----

Routine EventMissionSceneController::InitSequence(SceneModelPtr model) {
    const auto flow = SceneTransitionManager::Instance();
    // Null if there is no such screen or it is of another type. The panel then still opens, but
    // leaves the surroundings as they are.
    _hospitalMainViewController = dynamic_cast<EventHospitalMainViewController*>(
        flow->GetLastSceneControllerOnScreenOfType(SceneIndexEnum::EventHospital).get());
    const auto missions = MissionEventMissionManager::Instance();
    co_await until([missions] { return missions->Initialized(); });
    closeWithEvent();
    HandleDebugLog();
    auto wanted = std::dynamic_pointer_cast<EventMissionSceneModel>(model);
    // The cast also fails for a model of another type. Both pointers are replaced, because the
    // base's InitSequence is given the model at the end.
    if (!wanted) model = wanted = firstMission();
    missions->checkMissionsCompletion();
    if (const auto mission = GetMissionStatus(wanted->departmentId, wanted->missionId)) {
        // If no mission is found, _mission stays null and the description is hidden, but the
        // base's sequence still runs and the panel can be closed as usual.
        showMission(mission);
    } else {
        GameLog::LogError("Department {} has no mission {}", wanted->departmentId, wanted->missionId);
        _missionDescriptionLogic->object().setActive(false);
    }
    co_await EventPanelController::InitSequence(std::move(model));
}

std::shared_ptr<EventMissionSceneModel> EventMissionSceneController::firstMission() {
    const auto event = MissionEventManager::Instance()->CurrentEvent();
    // Departments without missions are passed over: if the first has none and the second has two,
    // the first of those two is shown. Without a current event the loop finds nothing.
    for (const auto& [department, missions] : MissionEventMissionManager::Instance()->MissionsByDepartment)
        if (event && !missions.empty())
            return std::make_shared<EventMissionSceneModel>(event->status.Id, department, missions.front()->id);
    return std::make_shared<EventMissionSceneModel>("", "", "");
}

EventMissionSceneController::Mission EventMissionSceneController::GetMissionStatus(const std::string& departmentId,
                                                                                   const std::string& missionId) {
    // The list stays in a local because the iterator points into it. What is returned is the
    // record itself, or null if the department has no mission with this id.
    const auto missions = MissionEventMissionManager::Instance()->MissionsByDepartment.get(departmentId);
    const auto found = std::ranges::find(missions, missionId, [](const auto& mission) { return mission->id; });
    return found == missions.end() ? nullptr : *found;
}

void EventMissionSceneController::showMission(const Mission& mission) {
    if (mission->missionState == MissionStates::Dormant) {
        // A locked mission gets a chance to open now. The state is read again afterwards, since
        // the call may have changed it, and this must precede Init, which picks its list by that
        // state.
        MissionEventMissionManager::Instance()->AddOneMissionToList(*mission);
        if (mission->missionState == MissionStates::Dormant) GameLog::Log("Viewing locked mission: {}", mission->id);
    }
    _missionEntryButtonLogic->Init(mission, _missionDescriptionLogic, this);
    _mission = mission;
    HandleTopBarIcons(*mission);
}

void EventMissionSceneController::HandleTopBarIcons(const MissionEvent::MissionStatus& mission) const {
    if (mission.missionData->OBJECTIVEFAMILY != ObjectiveFamily::Donation) return;
    const auto resource = enumValue<ResearchResourceType>(mission.missionData->Objectiveid);
    // A donation of something that is no research resource has no counter to show here.
    if (!resource) return;
    if (_hospitalMainViewController)
        _hospitalMainViewController->PlayerHudLogic()->ShowResourceItemStatus(*resource);
    else
        GameLog::LogError("There is no hospital to show how much of {} there is", mission.missionData->Objectiveid);
}

// ---- The panel ----

void EventMissionSceneController::HandleDebugLog() const {
    if (_debugPanelContainer) _debugPanelContainer->setActive(false);
}

Routine EventMissionSceneController::OnPostLoading() {
    if (_hospitalMainViewController) {
        _hospitalMainViewController->HudLogic()->SetButtonGroupActivation(false, false);
        _hospitalMainViewController->PlayerHudLogic()->ToggleReputationInfo(false);
        _hospitalMainViewController->ToggleEventSigns(false);
        // Without a mission there is no department to single out, so all the signs stay.
        if (_mission) EventDepartmentGridLogic::Instance()->showSignsOnlyOf(_mission->missionData->Departmentid);
    }
    co_await EventPanelController::OnPostLoading();
}

void EventMissionSceneController::OnFocus() {
    // Builds the description anew, as things may have changed while another screen was on top.
    // Without a row it does nothing.
    _missionEntryButtonLogic->OnSelect();
    // The store has shown counters of its own.
    if (_mission) HandleTopBarIcons(*_mission);
    EventPanelController::OnFocus();
}

void EventMissionSceneController::OnBackTransition() {
    // The claim calls this itself once its animation hold has ended, so only the player's own
    // attempts are held back here.
    if (_missionEntryButtonLogic->IsAnimationRewards()) return;
    const auto& below = _hospitalMainViewController;
    // With the tray open, the first step back closes just the tray and the second leaves the
    // panel.
    if (below && below->StaffTrayManager()->isOpen()) return below->hideStaffTray();
    EventPanelController::OnBackTransition();
}

Routine EventMissionSceneController::OnDispose() {
    if (_hospitalMainViewController) {
        _hospitalMainViewController->hideStaffTray();
        _hospitalMainViewController->GridLogic()->ZoomToWholeHospital();
        EventDepartmentGridLogic::Instance()->showAllSigns();
    }
    co_await EventPanelController::OnDispose();
}

}  // namespace game
