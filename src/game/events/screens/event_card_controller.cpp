/*
 * Fills a festival's card with its texts and picture, and closes it again. The text keys are made
 * from the festival's id, and the picture is chosen by its variant. The card doesn't look for a
 * festival itself: a derived screen calls setLocalization when it has one.
 */
#include "game/events/screens/event_card_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/rows/live_event_tables.h"
#include "game/events/runtime_event_data.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/ui/custom_sfx_controller.h"

namespace game {
namespace {

const Registered<EventCardController> registered;

}  // namespace

void EventCardController::describe(Fields& fields) {
    EventPanelController::describe(fields);
    describeMembers(fields, MEMBERS(_eventTitleText, _eventSubtitleText, _eventHistoryText, _pictureContainer,
                                    _pictures, _closeSfx));
    // Bound through the base class, yet an override such as the one in EventEndSceneController
    // still runs, since the method is virtual.
    fields.method("OnBackTransition", static_cast<SceneController*>(this), &SceneController::OnBackTransition);
}

void EventCardController::OnFocus() {
    // The hospital's counters show beside it, which a visit to the store has changed.
    const auto hospital = SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>();
    // The card may also open where no hospital is on the screen, and then there are no counters to
    // change.
    if (hospital) hospital->PlayerHudLogic()->toggleTrainingCardsInfo(false);
    EventPanelController::OnFocus();
}

void EventCardController::setLocalization(const RuntimeEventData& event) const {
    _eventTitleText->setKey("Event_Title." + event.status.Id);
    _eventSubtitleText->setKey("Event_Popup_subtitle." + event.status.Id);
    _eventHistoryText->setKey("Event_Popup_story." + event.status.Id);
    // A variant without a picture leaves the container as it is. Each call adds a new picture, so
    // a card should call this once.
    if (const auto picture = _pictures.find(event.status.EventData().Abvariant); picture != _pictures.end())
        World::get().instantiate(picture->second, _pictureContainer.get());
}

void EventCardController::close() {
    _closeSfx->PlaySFX();
    SceneTransitionManager::Instance()->CloseAdditiveScene(this);
}

}  // namespace game
