/*
 * Static objects register the two pop-up controllers that close by neither tap nor back key.
 */
#include "game/core/pop_ups/pop_up_not_close_controller.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<PopUpNotCloseController> registeredPopUp;
const Registered<SmallPopUpNotCloseController> registeredSmallPopUp;

}  // namespace
}  // namespace game
