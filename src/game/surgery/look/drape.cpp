/*
 * Asks the cloths in the world one after another and stops at the first that is hit; one that
 * isn't running covers nothing.
 */
#include "game/surgery/look/drape.h"

#include "engine/render/mesh_collider.h"
#include "engine/scene/component_types.h"
#include "engine/scene/world.h"

#include <algorithm>

namespace game {
namespace {

const Registered<Drape> registered;

}  // namespace

bool Drape::covers(const Ray& ray, float distance) {
    return std::ranges::any_of(World::get().findAll<Drape>(), [&](const Drape* cloth) {
        return cloth->isRunning() && cloth->object().require<MeshCollider>().hit(ray, distance);
    });
}

}  // namespace game
