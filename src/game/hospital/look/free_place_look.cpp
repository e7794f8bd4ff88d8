/*
 * Shows one of its looks and hides the others, chosen once on creation by the number of the place
 * above it in the hierarchy. Without such a place, or without looks, it changes nothing.
 */
#include "game/hospital/look/free_place_look.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/hospital/simulation/grid/department_container_logic.h"

namespace game {
namespace {

const Registered<FreePlaceLook> registered;

}  // namespace

void FreePlaceLook::describe(Fields& fields) { fields("looks", looks_); }

void FreePlaceLook::created() {
    const auto* place = object().componentAbove<DepartmentContainerLogic>();
    if (!place || looks_.empty()) return;
    // With three looks, rooms 3, 4 and 5 get looks 0, 1 and 2. Consecutive numbers differ as long
    // as there are at least two looks.
    const auto shown = static_cast<std::size_t>(place->RoomNumber()) % looks_.size();
    for (std::size_t i = 0; i < looks_.size(); ++i) looks_[i]->setActive(i == shown);
}

}  // namespace game
