#include "game/store/iap_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<IAPManager> registered;

}  // namespace
}  // namespace game
