#pragma once

#include "meshes/faces.h"

namespace tools {

// The places of the body that op-blocks work on, seen from above. As they are moulded, one unit is half a metre: x to
// the right, y towards the eye, z up the screen.

/// Half of a place, whose picture lies over all of it.
inline constexpr glm::vec2 halfPlace(3.2f, 2.0f);
/// Half of the window in the cloth over it.
inline constexpr glm::vec2 halfWindow(2.74f, 1.66f);

/// What shows between the leaves of fur, whose colour is the patient's.
inline const glm::vec3 coat = hex(0xe8bda2);
inline const glm::vec3 skin = hex(0xffc8b8), organ = hex(0xffe0b5), lining = hex(0xc4b5f8), bone = hex(0xffefd2);

float bump(float away, float wide);
/// How high the body is around a place.
float restAt(const glm::vec2& at);
/// Skin that was shaved around the middle.
Clay ground(const glm::vec3& p, const glm::vec2& shaved);

using Move = std::function<glm::vec3(const glm::vec3&)>;

/// The form from above. `shapes` move every vertex of the first one, which is "closed" where there are others.
///
/// Fur grows beyond `bare`, as far as the window in the cloth shows it.
engine::MeshFile place(const glm::vec2& bare, const Form& form, const std::vector<FaceOn>& faces,
                       const std::vector<std::pair<std::string, Move>>& shapes = {});

}  // namespace tools
