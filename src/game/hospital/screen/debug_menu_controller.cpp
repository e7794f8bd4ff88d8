/*
 * Hands testers' shortcuts on to the disaster manager and the player's profile, and keeps a speed
 * factor as static state, so that it can be read without an open menu. The shortcuts are
 * registered by name in `describe`. The debug button and the HUD switch their own objects off as
 * soon as they are created.
 */
#include "game/hospital/screen/debug_menu_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/disasters/disaster_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/profile/profile_manager.h"

#include <algorithm>
#include <limits>

namespace game {
namespace {

const Registered<DebugMenuController> registered;
const Registered<DebugScreenButtonLogic> registeredDebugButton;
const Registered<DebugHudManager> registeredHud;

}  // namespace

void DebugMenuController::describe(Fields& fields) {
    SceneController::describe(fields);
    fields.method("ResetAllDisasters", this, &DebugMenuController::ResetAllDisasters);
    fields.method("FailCurrentDisaster", this, &DebugMenuController::FailCurrentDisaster);
    fields.method("WinCurrentDisaster", this, &DebugMenuController::WinCurrentDisaster);
    fields.method("EndInterDisasterColdown", this, &DebugMenuController::EndInterDisasterColdown);
}

void DebugMenuController::SetSpeedModifier(float value) {
    // Zero and negative values become the smallest positive float, so the factor stays above 0,
    // while 0.5 passes unchanged.
    _speedModifier = std::max(value, std::numeric_limits<float>::denorm_min());
}

Ref<HospitalMainViewController> DebugMenuController::HospitalController() {
    return SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>();
}

void DebugMenuController::ResetAllDisasters() { DisasterManager::Instance()->ResetAllDisasters(); }

void DebugMenuController::FailCurrentDisaster() {
    // Only a disaster that is going on can be marked as failed; without one, the shortcut does
    // nothing.
    if (DisasterManager::Instance()->CurrentDisaster())
        DisasterManager::Instance()->SetCurrentDisasterWaitingForFailureConfirmation();
}

void DebugMenuController::WinCurrentDisaster() { DisasterManager::Instance()->WinCurrentDisaster(); }

void DebugMenuController::EndInterDisasterColdown() {
    // The default value replaces the stored end of the pause, so there is no later moment left to
    // wait for.
    ProfileManager::Instance()->LocalProfileData->InterDisasterGenerationColdownEnd = {};
}

void DebugScreenButtonLogic::describe(Fields& fields) {
    fields.method("OnClick", this, &DebugScreenButtonLogic::OnClick);
}
void DebugScreenButtonLogic::created() { object().setActive(false); }
void DebugHudManager::created() { object().setActive(false); }

}  // namespace game
