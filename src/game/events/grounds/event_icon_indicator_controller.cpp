/*
 * Drives the button through one routine, followEvent, which runs at the start and again whenever
 * an event starts or ends. It waits for the event manager, subscribes once, refreshes the progress
 * display, and then greets the player at home or leads to the first patient on the grounds. Both
 * of these wait until the player is free and no ended event is still to be closed. Clicks come in
 * separately through Interact, which chooses between closing an event, telling its story and
 * changing worlds.
 */
#include "game/events/grounds/event_icon_indicator_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/free_screen.h"
#include "game/core/assets/pictures.h"
#include "game/events/grounds/event_department_grid_logic.h"
#include "game/events/grounds/event_hospital_hud_controller.h"
#include "game/events/grounds/event_place.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/god_box_manager.h"

#include <utility>

namespace game {
namespace {

const Registered<EventIconIndicatorController> registered;

MissionEventManager& events() { return *MissionEventManager::Instance(); }

/// One festival takes its leave before the next one speaks.
Routine untilFestivalMaySpeak() {
    // The end is checked after the wait, because an event may run out while the player is busy. If
    // one is due, the wait starts over.
    do co_await untilPlayerIsFreeFor(Unasked::Offer);
    while (events().IsEventEndDue());
}

}  // namespace

void EventIconIndicatorController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_eventProgressController, _hospitalMainView, _eventTitle, _eventPicture));
    fields.method("Interact", this, &EventIconIndicatorController::Interact);
    fields.method("ShowEventStartPopUp", this, &EventIconIndicatorController::ShowEventStartPopUp);
    fields.method("ShowEventHud", this, &EventIconIndicatorController::ShowEventHud);
}

void EventIconIndicatorController::created() { _eventProgressController.Hide(); }

// The manager carries its routines: the icon may be hidden meanwhile.
void EventIconIndicatorController::started() { events().start(followEvent()); }

void EventIconIndicatorController::destroyed() {
    // The flag is shared by all these buttons, so only the one that set it may clear it. Left set
    // by a button that goes away while it waits, it would keep every later one from leading.
    if (_isLeading) _onGodBoxStep = false;
}

// ---- While an event takes place ----

Routine EventIconIndicatorController::followEvent() {
    co_await until([] { return events().Initialized(); });
    listen();
    _eventProgressController.Initialize(*this);
    // Stands before the check for an active event, so that one which is over but not yet closed is
    // still closed when nothing else is on.
    CheckNotificationIcon();
    if (!events().IsAnyEventActive()) co_return;
    showWhereItLeads();
    if (events().IsInEventWorld())
        co_await leadToFirstPatient();
    else
        co_await greet();
}

void EventIconIndicatorController::listen() {
    // followEvent comes through here on each start and end. Without the flag every pass would add
    // the handlers once more.
    if (std::exchange(_eventsReady, true)) return;
    const auto follow = [this](const RuntimeEventStatus&) { events().start(followEvent()); };
    events().OnEventStart.add(this, follow);
    events().OnEventEnd.add(this, follow);
    if (!_hospitalMainView) return;
    _hospitalMainView->OnToggleEditMode.add(this, &EventIconIndicatorController::HideEventButton);
    if (const auto limits = _hospitalMainView->Limits())
        limits->OnToggleSelectionMode.add(this, &EventIconIndicatorController::HideEventButton);
}

void EventIconIndicatorController::showWhereItLeads() const {
    const auto event = events().CurrentEvent();
    if (_eventTitle) _eventTitle->setText(localised("Event_Title." + event->status.Id));
    if (const auto* place = EventPlace::of(*event); place && _eventPicture)
        showPicture(*_eventPicture, {place->picture});
}

Routine EventIconIndicatorController::greet() {
    // Kept across the wait, so that the event found afterwards can be compared with the one that
    // was to be announced.
    const auto event = events().CurrentEvent();
    if (event->SeenTodayEventStartPopUp()) co_return;
    co_await untilFestivalMaySpeak();
    // The player may have gone there, or the event may be over.
    if (events().CurrentEvent() != event || events().IsInEventWorld() || event->SeenTodayEventStartPopUp()) co_return;
    // Marked before the pop-up opens: another greet that waited at the same time then finds the
    // day done and stops.
    event->SetSeenTodayEventStartPopUp();
    ShowEventStartPopUp();
}

Routine EventIconIndicatorController::leadToFirstPatient() {
    // The order matters: the shared flag is set only if the guide can run at all. If it was set
    // already, another button is leading and this one leaves it alone.
    if (!GodBoxManager::CanExecuteGodBox(GodBoxID::EventFirstMissionStart) || std::exchange(_onGodBoxStep, true))
        co_return;
    _isLeading = true;
    co_await untilFestivalMaySpeak();
    co_await endOfFrame();
    if (const auto grid = EventDepartmentGridLogic::Instance()) {
        co_await grid->TargetCameraToDepartment(grid->firstWithPatient());
        GodBoxManager::RequestGodBoxDisplay(GodBoxID::EventFirstMissionStart);
    }
    // Cleared even when there was no grid and the guide was never asked for, so that a later
    // attempt can still lead.
    _onGodBoxStep = _isLeading = false;
}

void EventIconIndicatorController::HideEventButton(bool editingMode) {
    // Calling Initialize again is harmless: it subscribes only once, and it hides the display if
    // no event is on.
    if (editingMode)
        _eventProgressController.Hide();
    else
        _eventProgressController.Initialize(*this);
}

void EventIconIndicatorController::CheckNotificationIcon() const {
    if (events().IsEventEndDue()) events().ShowEventEndPopUp();
}

// ---- Its buttons ----

void EventIconIndicatorController::Interact() {
    const auto event = events().CurrentOrPreviousEvent();
    const bool isGoingHome = events().IsInEventWorld();
    // The way home must work without any event, while the way out needs one.
    if (!event && !isGoingHome) return;
    if (!isGoingHome && events().IsEventEndDue()) return CheckNotificationIcon();
    if (!isGoingHome && !event->SeenCurrentEventNarrative()) return events().ShowNarrative(true);
    if (_changingWorld) return;
    AnalyticsManager::UIElementClicked(isGoingHome ? "Event Button Go To Main Hospital"
                                                   : "Event Button Go To Event Hospital");
    // The loading screen silences what comes after it.
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    // Keeps the answer of ChangeGameWorld: further clicks are ignored once it is true, and after a
    // false the player can try again.
    _changingWorld = events().ChangeGameWorld(true);
}

void EventIconIndicatorController::ShowEventStartPopUp() {
    if (events().IsEventEndDue()) return CheckNotificationIcon();
    events().ShowEventStartPopUp();
}

void EventIconIndicatorController::ShowEventHud() {
    if (const auto hud = EventHospitalHUDController::Instance()) hud->Show();
}

}  // namespace game
