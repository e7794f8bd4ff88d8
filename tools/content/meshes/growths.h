#pragma once

#include "meshes/faces.h"

namespace tools {

/// What troubles patients is blue.
inline const glm::vec3 trouble = hex(0x7f8ff0);

/// Things lie on the ground; what is a wound's own mesh lies in its x-y plane, and outside is towards z.
engine::MeshFile asWound(engine::MeshFile mesh);

/// Round bumps on a form. Submesh 0 is the body that was made after it, each further one a polyp, whose picture lies
/// over it as the surgeon sees it.
engine::MeshFile withPolyps(const Form& ground, engine::MeshFile body, const std::vector<glm::vec2>& places,
                            float size = 1);

}  // namespace tools
