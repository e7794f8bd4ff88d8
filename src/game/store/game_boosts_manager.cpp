/*
 * Registers the boosts manager as a component through a static object.
 */
#include "game/store/game_boosts_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<GameBoostsManager> registered;

}  // namespace
}  // namespace game
