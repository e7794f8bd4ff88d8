/*
 * Holds a lamp's light settings and, when shown, puts a copy into the render list, aimed at its
 * object's position; the last lamp shown replaces any before it.
 */
#include "engine/render/lamp.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

const Registered<Lamp> registered;

}  // namespace

void Lamp::describe(Fields& fields) {
    fields("from", light.from);
    fields("color", light.color);
    fields("sky", light.sky);
    fields("ground", light.ground);
    fields("reach", light.reach);
    fields("shadowReach", light.shadowReach);
    fields("shadowBlur", light.shadowBlur);
}

void Lamp::show(RenderList& list) {
    light.target = object().position();
    list.lamp = light;
}

}  // namespace engine
