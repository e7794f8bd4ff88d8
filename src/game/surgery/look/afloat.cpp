/*
 * Compares the parent's height in each frame with the one at creation, moves and perhaps shrinks
 * the object by that share, and switches itself off at the end.
 */
#include "game/surgery/look/afloat.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

#include <glm/common.hpp>

#include <algorithm>

namespace game {
namespace {

const Registered<Afloat> registered;

}  // namespace

void Afloat::describe(Fields& fields) {
    fields("to", to_);
    fields("depth", depth_);
    fields("arrives", arrives_);
    fields("shrinksFrom", shrinksFrom_);
}

void Afloat::created() {
    from_ = object().localPosition();
    surface_ = object().parent()->localPosition().y;
}

void Afloat::frameStep() {
    // With a depth of 0.43 and arrives at 0.55, the target is reached after 0.2365.
    const float sunk = (surface_ - object().parent()->localPosition().y) / depth_;
    object().setLocalPosition(glm::mix(from_, to_, std::clamp(sunk / arrives_, 0.f, 1.f)));
    if (shrinksFrom_ < 1) object().setLocalScale(glm::vec3(1 - glm::smoothstep(shrinksFrom_, 1.f, sunk)));
    // From now on it can be taken.
    if (sunk > 0.999f) setEnabled(false);
}

}  // namespace game
