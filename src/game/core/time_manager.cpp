/*
 * Registers the clock as a component type while the program starts.
 */
#include "game/core/time_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<TimeManager> registered;

}  // namespace
}  // namespace game
