/*
 * Reads a scene's sky colours and its sun, sky and ground light through describe(), and overwrites
 * the render list's sky and light with them at each show().
 */
#include "engine/render/sky_background.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

const Registered<SkyBackground> registered;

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

}  // namespace engine
