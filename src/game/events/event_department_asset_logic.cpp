/*
 * Registers EventDepartmentAssetLogic with the scene's component types during static
 * initialisation.
 */
#include "game/events/event_department_asset_logic.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<EventDepartmentAssetLogic> registered;

}  // namespace
}  // namespace game
