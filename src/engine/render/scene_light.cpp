/*
 * Hands a scene's sky, its light and a near lamp to the renderer. describe() ties the names of a
 * scene's data to the fields, and show() writes them over the render list's one sky, light and
 * lamp, so the component shown last wins.
 */
#include "engine/render/scene_light.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

const Registered<SkyBackground> registeredSky;
const Registered<Lamp> registeredLamp;

}  // namespace

void SkyBackground::describe(Fields& fields) {
    fields("top", sky.top);
    fields("bottom", sky.bottom);
    fields("sunDirection", light.sunDirection);
    fields("sunLight", light.sun);
    fields("skyLight", light.sky);
    fields("groundLight", light.ground);
}

void SkyBackground::show(RenderList& list) {
    list.sky = sky;
    list.light = light;
}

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
    // Taken anew at each show, so the light follows its object; a target set elsewhere is
    // overwritten.
    light.target = object().position();
    list.lamp = light;
}

}  // namespace engine
