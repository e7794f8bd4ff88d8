/*
 * Scrolls the texture of a mesh sideways by a step per frame that depends on the time passed.
 */
#include "game/hospital/screen/move_sky.h"

#include "engine/base/clock.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

#include <cmath>

namespace game {
namespace {

const Registered<MoveSky> registered;

}  // namespace

void MoveSky::describe(Fields& fields) { describeMembers(fields, MEMBERS(meshRenderer, speed)); }

void MoveSky::frameStep() {
    // Keeping only the fraction stops the offset from growing and losing precision: at 0.1 per
    // second it starts over after 10 seconds.
    _offset.x = std::fmod(_offset.x + Clock::get().delta() * speed, 1.f);
    meshRenderer->setTextureOffset(_offset);
}

}  // namespace game
