/*
 * Polls the back key in each frame and closes the current pop-up with it; with no pop-up open, the
 * key has no effect here.
 */
#include "game/startup/idle_scene_controller.h"

#include "engine/input/input.h"
#include "engine/scene/component_types.h"
#include "game/core/pop_ups/pop_up_manager.h"

namespace game {
namespace {

const Registered<IdleSceneController> registered;

}  // namespace

void IdleSceneController::frameStep() {
    const auto popUps = PopUpManager::Instance();
    if (Input::get().isBackPressed() && popUps && popUps->IsAnyActivePopUp()) popUps->CloseCurrentPopUp(true);
}

}  // namespace game
