/*
 * Fits an object to its parent's height by scale, on being enabled and again each frame. With a
 * height of 648, a parent of 1000 by 1296 gives scale 2 and a size of 500 by 648.
 */
#include "engine/ui/scaled_to_height.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/place.h"

namespace engine {
namespace {

const Registered<ScaledToHeight> registered;

}  // namespace

void ScaledToHeight::describe(Fields& fields) { fields("height", height_); }

void ScaledToHeight::fit() {
    const glm::vec2 room = Place::of(*object().parent()).size();
    const float scale = room.y / height_;
    // The size is divided by the scale below, so a parent without height changes nothing.
    if (scale <= 0) return;
    object().setLocalScale({scale, scale, 1});
    Place::of(object()).setSize(room / scale);
}

}  // namespace engine
