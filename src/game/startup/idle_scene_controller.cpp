#include "game/startup/idle_scene_controller.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<IdleSceneController> registered;

}  // namespace
}  // namespace game
