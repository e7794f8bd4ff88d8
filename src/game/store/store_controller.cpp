#include "game/store/store_controller.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<StoreController> registered;

}  // namespace
}  // namespace game
