/*
 * Gives the room frames the colour of the house, whichever of the two is created first: a new
 * front looks for the source of the colour, and a new source paints all fronts it finds.
 */
#include "game/hospital/look/house_front.h"

#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"

namespace game {
namespace {

const Registered<HouseFront> registered;
const Registered<HouseFrontColor> registeredColor;

}  // namespace

void HouseFront::created() {
    // Without a source the front keeps its present colour until one is created and paints it.
    if (const auto* house = World::get().find<HouseFrontColor>()) paint(house->color);
}

void HouseFront::paint(const Color& color) { object().require<MeshRenderer>().setColor(color); }

void HouseFrontColor::describe(Fields& fields) { fields("color", color); }

void HouseFrontColor::created() {
    for (HouseFront* front : World::get().findAll<HouseFront>()) front->paint(color);
}

}  // namespace game
