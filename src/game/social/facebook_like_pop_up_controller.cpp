/*
 * Registers the pop-up's controller, which adds nothing to SmallPopUpController.
 */
#include "game/social/facebook_like_pop_up_controller.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<FacebookLikePopUpController> registered;

}  // namespace
}  // namespace game
