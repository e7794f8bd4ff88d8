#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace engine {
struct Ray;
}

namespace game {

/// The cloth around the place that is operated on. Beside it is a MeshCollider that is off: tools work through the
/// cloth, but no touch of it is a mistake.
class Drape : public Component {
public:
    /// Whether one lies over what a ray meets at this distance.
    static bool covers(const Ray& ray, float distance);
};

}  // namespace game
