/*
 * Recolours the solids below an object once, at creation, where their shared material's colour
 * equals a key of the map.
 */
#include "game/hospital/look/repaint.h"

#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

namespace game {
namespace {

const Registered<Repaint> registered;

}  // namespace

void Repaint::describe(Fields& fields) { fields("colors", colors_); }

void Repaint::created() {
    for (MeshRenderer* solid : object().componentsBelow<MeshRenderer>()) {
        // Read before any change, so a colour just given isn't replaced again.
        const Color former = solid->sharedMaterial()->color;
        for (const auto& [from, to] : colors_)
            if (parseColor(from) == former) solid->setColor(to);
    }
}

}  // namespace game
