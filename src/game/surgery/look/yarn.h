#pragma once

#include "engine/scene/scene_object.h"
#include "game/core/game.h"

#include <glm/vec3.hpp>

#include <vector>

namespace engine {
class Camera;
}

namespace game {

/// Lays a stitch of thick yarn over a wound, from one place to another in the space of the skin's object. It stays
/// there with the skin, and bows towards the eye that looks on; on a round body, `rise` more in its middle.
void sewYarn(SceneObject& skin, const glm::vec3& from, const glm::vec3& to, const Camera& eye, float rise = 0);
/// All that were laid there.
std::vector<SceneObject*> stitchesOn(const SceneObject& skin);

}  // namespace game
