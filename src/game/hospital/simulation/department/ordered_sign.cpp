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
    // There is seldom an order at all, and each free place asks in every frame.
    const auto place = BuildingOrder::underWay() > 0 ? _department->Container() : nullptr;
    setShown(_sign, place && BuildingOrder::isUnderWayFor(place->RoomNumber()));
}

}  // namespace game
