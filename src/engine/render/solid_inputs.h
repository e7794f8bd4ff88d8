#pragma once

namespace engine {

/// What shaders of solid bodies get for each vertex: first of the mesh, then of the copy that is drawn.
inline constexpr const char* solidInputs = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 vertexColor;
layout(location = 4) in vec4 toWorldX;
layout(location = 5) in vec4 toWorldY;
layout(location = 6) in vec4 toWorldZ;
layout(location = 7) in vec4 color;
layout(location = 8) in vec4 texturePlace;

vec3 worldPlace() {
    vec4 local = vec4(position, 1);
    return vec3(dot(toWorldX, local), dot(toWorldY, local), dot(toWorldZ, local));
}
)";

}  // namespace engine
