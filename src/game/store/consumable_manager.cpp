#include "game/store/consumable_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<ConsumableManager> registered;

}  // namespace
}  // namespace game
