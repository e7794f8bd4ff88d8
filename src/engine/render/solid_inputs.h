#pragma once

#include "engine/base/color.h"
#include "engine/render/instance_inputs.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <string>

namespace engine {

/// What one copy of a mesh has of its own.
struct SolidCopy {
    glm::vec4 toWorldX, toWorldY, toWorldZ;
    Color color;
    glm::vec2 textureOffset, textureScale;

    static const InstanceInputs& inputs();
};

/// What shaders of solid bodies get for each vertex: first of the mesh, then of the copy that is drawn.
std::string solidInputs();

}  // namespace engine
