/*
 * Turns a tap on the tray's extra slot into a visit to the store's recruitment tab. The tap plays
 * a sound and starts a routine that opens the store, using the hospital controller from init, so
 * init has to come before the first tap.
 */
#include "game/staff/staff_slot_empty_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/initialization.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/ui/audio_manager.h"
#include "game/ui/models/store_scene_model.h"

namespace game {
namespace {

const Registered<StaffSlotEmptyController> registered;

}  // namespace

void StaffSlotEmptyController::describe(Fields& fields) {
    fields.method("onButtonPressed", this, &StaffSlotEmptyController::onButtonPressed);
}

void StaffSlotEmptyController::onButtonPressed() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    start(openStore());
}

Routine StaffSlotEmptyController::openStore() {
    // A local of the routine, so the overlay is held across the wait below.
    const Hold overlay = Initialization::Instance()->ShowServerLoadingOverlay();
    const auto store = std::make_shared<StoreSceneModel>();
    store->hospitalController = _sceneController;
    store->storeInitTab = StoreTabsType::Recruitment;
    store->disableOtherTabsButConsumables = true;
    co_await SceneTransitionManager::Instance()->AddSceneAsync(store, Closes::Last);
    // Comes after the wait, so the tray stays until the store has been added.
    _sceneController->hideStaffTray();
}

}  // namespace game
