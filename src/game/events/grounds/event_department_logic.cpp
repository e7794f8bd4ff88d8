/*
 * Turns the saved progress of one department into what stands and shows on the grounds. Init is
 * the single path for every refresh: it joins the grid, lets the runtime status advance the saved
 * record to the present time, keeps the resulting outlook, and updates labels, countdown,
 * builders, building and signs from it. It runs once the event manager is ready, then again on
 * event and mission signals and when a countdown ends. Taps and the questions about patients and
 * rewards read only the kept outlook, so they are as fresh as the last Init.
 */
#include "game/events/grounds/event_department_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/core/connection/time_manager.h"
#include "game/core/input/input_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/events/grounds/event_department_asset_logic.h"
#include "game/events/grounds/event_department_grid_logic.h"
#include "game/events/grounds/event_mission_scene_controller.h"
#include "game/events/mission_event_manager.h"
#include "game/events/mission_event_mission_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/hop.h"
#include "game/ui/time_label_logic.h"

namespace game {
namespace {

const Registered<EventDepartmentLogic> registered;

constexpr const char* DEPARTMENT_LOCKED_LOC_KEY = "Event/General/New_Cases_In";
constexpr const char* DEPARTMENT_UPGRADING_LOC_KEY = "DepartmentMenus/Building_Progress_Title";

}  // namespace

void EventDepartmentLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_departmentId, _departmentAssetController, _uiContainer, _highlightContainer,
                                    _buildingSite, _finishEffect, _viewPoint, _guide, _signs, _timerLabel,
                                    _timerController, _missionsCompleted, _levelLabel, _lockedStateConfig,
                                    _availableStateConfig, _readyToClaimStateConfig, _upgrading, _ended));
    fields.method("OnClick", this, &EventDepartmentLogic::OnClick);
}

void EventDepartmentLogic::started() { start(initOnceReady()); }

Routine EventDepartmentLogic::initOnceReady() {
    // The outlook is still None here, so this hides all state parts and the container until the
    // first Init has something to show.
    UpdateVisualState();
    co_await until([] {
        const auto events = MissionEventManager::Instance();
        return events && events->Initialized();
    });
    Init();
}

void EventDepartmentLogic::listen() {
    // Init runs many times, but the handlers may be added only once. The exchange returns the old
    // value, so only the first call gets past this line. Without it each refresh would add more
    // handlers, and each signal would run Init more often than the last.
    if (std::exchange(_eventsReady, true)) return;
    const auto events = MissionEventManager::Instance();
    const auto refresh = [this](const RuntimeEventStatus& event) {
        if (event.IsActive()) Init();
    };
    events->OnEventStart.add(this, refresh);
    events->OnEventEnd.add(this, refresh);
    events->OnEventScoreChange.add(this, [this](const RuntimeEventPlayerProgress&) { Init(); });
    MissionEventMissionManager::Instance()->OnGlobalEventMissionCompletitionCheck.add(this,
                                                                                      &EventDepartmentLogic::Init);
}

void EventDepartmentLogic::Init() {
    // Joining comes before all the checks, so the grid counts this department even when there is
    // no event or no data for it. Otherwise a camera trip that waits for the full number could
    // wait on.
    if (const auto grid = EventDepartmentGridLogic::Instance()) grid->SubscribeDepartment(_departmentId, this);
    const auto events = MissionEventManager::Instance();
    if (!events || !events->Initialized())
        return GameLog::LogWarning(
            "Unable to initialize EventDepartmentLogic. EventManager is null or is not initialized");
    // Has to follow the check above, since it uses the event manager without testing it.
    listen();
    const auto event = events->CurrentEvent();
    // The outlook from the last successful refresh stays in place on this path, which is why
    // OnClick asks for the event again before it uses the mission.
    if (!event) return GameLog::LogWarning("Unable to initialize EventDepartmentLogic. There is no event active");
    if (_departmentId.empty()) {
        GameLog::LogWarning("Unable to initialize department. DepartmentId is null");
        // A default outlook has the state None and no mission, so the signs disappear and a tap
        // leads to no patient.
        _outlook = {};
        UpdateVisualState();
        return SafeSetDepartmentEvo(0);
    }
    // Another event may have begun, while the player is still where the last one was.
    if (DataManager::Instance()->EventDepartmentsDataMap.get(event->status.Id).get(_departmentId).empty()) return;
    if (_departmentAssetController) _departmentAssetController->Init(_departmentId);
    // A department without a record gets one here. The result is null only when the profile has no
    // record of the event itself.
    const auto saved = EventDepartmentRuntimeStatus::GetDepartmentStatus(event->status.Id, _departmentId);
    if (!saved) return GameLog::LogError("The profile has no record of event {}", event->status.Id);

    // This object lives only for the length of the call, but it shares the saved record, so a
    // stage that is begun or finished in advance() stays in the profile data.
    EventDepartmentRuntimeStatus status(saved, event->status.Id, _departmentId);
    const auto missions = MissionEventMissionManager::Instance()->MissionsByDepartment.get(_departmentId);
    // Has to be read before the next line replaces the outlook, as it is the only trace that
    // building was going on until now.
    const bool wasBuilding = _outlook.state == State::Upgrading;
    _outlook = status.advance(missions, event->status.StartTime(), TimeManager::Instance()->CurrentTime());
    // Comes after advance(), which may have raised the stage that the level label shows.
    showProgress(status, missions);
    showCountdown();
    showBuilders(wasBuilding);
    SafeSetDepartmentEvo(status.currentEvo());
    UpdateVisualState();
}

// What it shows

void EventDepartmentLogic::showProgress(const EventDepartmentRuntimeStatus& status,
                                        const EventDepartmentRuntimeStatus::Missions& missions) {
    if (_missionsCompleted)
        _missionsCompleted->setText(
            fmt::format("{}/{}", EventDepartmentRuntimeStatus::GetCompletedMissions(missions), missions.size()));
    if (_levelLabel) _levelLabel->setText(fmt::format("{}/{}", status.currentEvo(), status.evosAmount()));
}

void EventDepartmentLogic::showCountdown() {
    const bool isLocked = _outlook.state == State::Locked;
    // Only these two states have a time span in their outlook. For the others the countdown is
    // ended.
    if (!isLocked && _outlook.state != State::Upgrading) return _timerController->Finish(true);
    _timerLabel->setText(localised(isLocked ? DEPARTMENT_LOCKED_LOC_KEY : DEPARTMENT_UPGRADING_LOC_KEY));
    // When the time is up, Init runs again, and advance() finds the span over and moves on to the
    // next state. The callback first checks that the department still exists.
    _timerController->Init(_outlook.from, _outlook.to, {}, [self = Ref(this)] {
        if (self) self->Init();
    });
}

void EventDepartmentLogic::showBuilders(bool wasBuilding) const {
    const bool isBuilding = _outlook.state == State::Upgrading;
    if (_buildingSite) _buildingSite->setActive(isBuilding);
    // The party is for the moment when building ends while the department is on display. On the
    // first refresh wasBuilding is false, so a stage that was finished while the player was away
    // gets none. Neither does one that is followed at once by the building of another.
    if (!_finishEffect || isBuilding || !wasBuilding) return;
    // Switching off first makes the effect start anew even if it is still active from an earlier
    // stage.
    _finishEffect->setActive(false);
    _finishEffect->setActive(true);
}

void EventDepartmentLogic::UpdateVisualState() {
    const std::pair<State, const std::vector<CanvasGroupConfig>&> looks[] = {
        {State::Locked, _lockedStateConfig},
        {State::Available, _availableStateConfig},
        {State::ReadyToClaim, _readyToClaimStateConfig},
        {State::Upgrading, _upgrading},
        {State::Ended, _ended},
    };
    // Everything goes off before anything goes on. In a single pass, a part shared by Locked and
    // Ended would be switched on for Locked and then off again when the turn came to Ended. None
    // has no entry, so it leaves all parts off.
    for (const auto& [state, parts] : looks)
        for (const auto& part : parts) part.SetActive(false);
    // Some parts belong to several states.
    for (const auto& [state, parts] : looks)
        if (state == _outlook.state)
            for (const auto& part : parts) part.SetActive(true);
    if (!_uiContainer) return;
    _uiContainer->setAlpha(_outlook.state == State::None ? 0 : 1);
    _uiContainer->setInteractable(_outlook.state != State::None);
}

void EventDepartmentLogic::SafeSetDepartmentEvo(int evoNumber) const {
    if (_departmentAssetController) _departmentAssetController->SetEvo(evoNumber);
}

bool EventDepartmentLogic::hasPatient() const {
    // The mission needs no null check, because advance() answers Available only together with a
    // mission.
    return _outlook.state == State::Available &&
           _outlook.mission->missionData->OBJECTIVEFAMILY != ObjectiveFamily::Donation;
}

void EventDepartmentLogic::OnSelect(bool state) const { _highlightContainer->setAlpha(state ? 1 : 0); }

void EventDepartmentLogic::showSigns(bool isShown) const {
    for (const auto& sign : _signs) sign->setActive(isShown);
}

// Without a point of its own, the department's own position serves.
glm::vec3 EventDepartmentLogic::viewPoint() const { return (_viewPoint ? *_viewPoint : object()).position(); }

// What a tap does

void EventDepartmentLogic::OnClick() {
    if (!InputManager::Instance()->NativeInputIsActive()) return;
    const auto grid = EventDepartmentGridLogic::Instance();
    const auto event = MissionEventManager::Instance()->CurrentEvent();
    // The outlook has a mission only when it is Available or ReadyToClaim. In the other states the
    // tap just makes the countdown hop.
    if (event && _outlook.mission) {
        SceneTransitionManager::Instance()->AddSceneAsync(
            std::make_shared<EventMissionSceneModel>(event->status.Id, _departmentId, _outlook.mission->id),
            Closes::Last);
        AnalyticsManager::UIElementClicked("Event Mission Button");
        grid->TargetCameraToDepartment(this);
    } else {
        // What it still waits for
        hop(_timerController->object());
    }
    // Selection follows the tap in both cases, and takes the highlight from the department that
    // had it before.
    grid->TriggerDepartmentSelect(_departmentId);
}

}  // namespace game
