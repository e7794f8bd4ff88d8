/*
 * Registers the component type, so that the engine knows it.
 */
#include "game/services/social_user_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<SocialUserManager> registered;

}  // namespace
}  // namespace game
