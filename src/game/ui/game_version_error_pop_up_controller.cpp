/*
 * Runs the accept action on a press, or the close action when no accept action is set.
 */
#include "game/ui/game_version_error_pop_up_controller.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<GameVersionErrorPopUpController> registered;

}  // namespace

void GameVersionErrorPopUpController::OnAcceptButton() { Run(_onAcceptAction ? _onAcceptAction : _onCloseAction); }

}  // namespace game
