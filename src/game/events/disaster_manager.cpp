/*
 * Registers DisasterManager with the scene's component types during static initialisation.
 */
#include "game/events/disaster_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<DisasterManager> registered;

}  // namespace
}  // namespace game
