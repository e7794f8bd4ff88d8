/*
 * Shows the sign while the room's place in the grid has a building order under way, and looks
 * again at the pace of `_nextLook`, not on each frame.
 */
#include "game/hospital/simulation/department/ordered_sign.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/extensions.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/grid/building_orders.h"
#include "game/hospital/simulation/grid/department_container_logic.h"

namespace game {
namespace {

const Registered<OrderedSign> registered;

}  // namespace

void OrderedSign::describe(Fields& fields) { describeMembers(fields, MEMBERS(_department, _sign)); }

void OrderedSign::lateStep() {
    if (!_nextLook.isDue()) return;
    // A department without a container has no room number to ask about, so its sign is hidden.
    const auto place = _department->Container();
    setShown(_sign, place && BuildingOrder::isUnderWayFor(place->RoomNumber()));
}

}  // namespace game
