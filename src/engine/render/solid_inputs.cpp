/*
 * Describes to the graphics card how a copy of a mesh lies in memory, and writes the matching
 * declarations for shaders. Both come from one table, so they cannot drift apart.
 */
#include "engine/render/solid_inputs.h"

namespace engine {

const InstanceInputs& SolidCopy::inputs() {
    // solidInputs() gives locations 0 to 3 to the mesh.
    constexpr unsigned afterVertex = 4;
    static const InstanceInputs all(sizeof(SolidCopy),
                                    {{"vec4 toWorldX", offsetof(SolidCopy, toWorldX)},
                                     {"vec4 toWorldY", offsetof(SolidCopy, toWorldY)},
                                     {"vec4 toWorldZ", offsetof(SolidCopy, toWorldZ)},
                                     {"vec4 color", offsetof(SolidCopy, color)},
                                     {"vec4 texturePlace", offsetof(SolidCopy, textureOffset)}},
                                    afterVertex);
    return all;
}

std::string solidInputs() {
    return R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 vertexColor;
)" + SolidCopy::inputs().declarations() +
           R"(
vec3 worldPlace() {
    vec4 local = vec4(position, 1);
    return vec3(dot(toWorldX, local), dot(toWorldY, local), dot(toWorldZ, local));
}
)";
}

}  // namespace engine
