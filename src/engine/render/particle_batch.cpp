/*
 * Draws particles with one instanced call: the vertex shader makes the four corners, and the
 * buffer holds one Instance for each particle. Instances are collected first, since that can
 * change the glyph atlas, and uploaded last. The clouds of one call must share their texture
 * pointer, because only that of the first is bound; clouds without a texture use the atlas, emoji
 * and dots alike.
 */
#include "engine/render/particle_batch.h"

#include "engine/render/glyph_atlas.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cstddef>

namespace engine {
namespace {

constexpr int particleUnit = 0;

// Vertices 0 to 3 become the corners (-1, -1), (1, -1), (-1, 1) and (1, 1). The constructor puts
// the version line and the declarations of place, halfSize, part, color and glow before this text.
constexpr const char* particleVertexSource = R"(
uniform mat4 worldToClip;
uniform vec3 right;
uniform vec3 up;

out vec2 at;
out vec2 textureAt;
flat out vec4 tint;
flat out float light;
flat out float isDot;

void main() {
    at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2 - 1;
    vec2 corner = at * halfSize;
    float c = cos(place.w), s = sin(place.w);
    vec2 turned = vec2(corner.x * c - corner.y * s, corner.x * s + corner.y * c);
    gl_Position = worldToClip * vec4(place.xyz + right * turned.x + up * turned.y, 1);
    textureAt = part.xy + part.zw * (at * 0.5 + 0.5);
    tint = vec4(color.rgb * color.a, color.a);
    light = glow;
    isDot = part.z == 0 ? 1 : 0;
}
)";

// Blending keeps 1 - alpha of what lies behind, so lowering alpha but not the colour turns
// covering into adding: an alpha of 0.8 with a glow of 0.5 becomes 0.4 and leaves 0.6 of the
// background. A dot has half its strength halfway to the rim.
constexpr const char* particleFragmentSource = R"(#version 330 core
in vec2 at;
in vec2 textureAt;
flat in vec4 tint;
flat in float light;
flat in float isDot;

uniform sampler2D picture;
uniform float isPremultiplied;

out vec4 result;

void main() {
    vec4 texel = texture(picture, textureAt);
    texel.rgb *= mix(texel.a, 1, isPremultiplied);
    float dot = clamp(1 - length(at), 0, 1);
    result = tint * mix(texel, vec4(dot * dot * (3 - 2 * dot)), isDot);
    result.a *= 1 - light;
}
)";

}  // namespace

// The shader's place takes in turn as its fourth number, so turn must stay right behind position
// in Instance.
const InstanceInputs ParticleBatch::inputs(sizeof(Instance), {{"vec4 place", offsetof(Instance, position)},
                                                              {"vec2 halfSize", offsetof(Instance, halfSize)},
                                                              {"vec4 part", offsetof(Instance, part)},
                                                              {"vec4 color", offsetof(Instance, color)},
                                                              {"float glow", offsetof(Instance, glow)}});

ParticleBatch::ParticleBatch()
    : shader_("particles", "#version 330 core\n" + inputs.declarations() + particleVertexSource,
              particleFragmentSource) {}

void ParticleBatch::draw(std::span<const ParticleCloud* const> clouds, const CameraView& camera) {
    collect(clouds, camera);
    if (instances_.empty()) return;

    Texture* const own = clouds.front()->texture;
    shader_.use();
    shader_.set("worldToClip", camera.worldToClip());
    // The rows of the view matrix hold the camera's axes in the world; transposed, they can be
    // taken out as columns.
    const glm::mat4 axes = glm::transpose(camera.worldToCamera);
    shader_.set("right", glm::vec3(axes[0]));
    shader_.set("up", glm::vec3(axes[1]));
    shader_.set("picture", particleUnit);
    shader_.set("isPremultiplied", own ? 0.f : 1.f);
    (own ? *own : GlyphAtlas::get().texture()).bind(particleUnit);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDisable(GL_CULL_FACE);
    upload();
    glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, static_cast<GLsizei>(instances_.size()));
}

void ParticleBatch::collect(std::span<const ParticleCloud* const> clouds, const CameraView& camera) {
    const auto addAll = [&] {
        // Each pass starts empty, as instances from a failed one point to places that the cleared
        // atlas no longer holds.
        instances_.clear();
        return std::ranges::all_of(clouds, [&](const ParticleCloud* cloud) { return add(*cloud, camera); });
    };
    // A second time only when the pictures didn't fit beside older ones.
    if (!addAll()) addAll();
}

bool ParticleBatch::add(const ParticleCloud& cloud, const CameraView& camera) {
    Rect part{0, 0, 0, 0};
    glm::vec2 shape{0.5f};
    const auto fitShape = [&](float width, float height) {
        // The longer side becomes 0.5: a picture of 64 by 32 gives (0.5, 0.25), and a particle of
        // size 2 then reaches 1 and 0.5 from its middle. The 1 keeps an empty picture from
        // dividing by zero.
        shape = glm::vec2(width, height) / std::max({width, height, 1.f}) / 2.f;
    };
    if (cloud.texture) {
        part = {0, 0, 1, 1};
        fitShape(static_cast<float>(cloud.texture->width()), static_cast<float>(cloud.texture->height()));
    } else if (!cloud.picture.empty()) {
        float largest = 0;
        for (const Particle& particle : *cloud.particles) largest = std::max(largest, particle.size);
        GlyphAtlas& atlas = GlyphAtlas::get();
        // One picture serves the whole cloud, so it is asked for in the pixel size of the largest
        // particle, measured at the cloud's middle.
        const GlyphId id = atlas.picture(cloud.picture, largest * camera.pixelsPerUnit(cloud.position));
        const std::optional<Rect> place = atlas.place(id);
        if (!place) {
            atlas.clear();
            return false;
        }
        // Going on would draw dots, since the shader takes a part without width for one.
        if (place->width <= 0) return true;
        const glm::vec2 whole(atlas.texture().width(), atlas.texture().height());
        part = {place->x / whole.x, place->y / whole.y, place->width / whole.x, place->height / whole.y};
        fitShape(place->width, place->height);
    }
    for (const Particle& particle : *cloud.particles)
        instances_.push_back(
            {particle.position, particle.turn, shape * particle.size, part, particle.color, cloud.glow});
    return true;
}

void ParticleBatch::upload() {
    glBindVertexArray(vertexArray_.name());
    glBindBuffer(GL_ARRAY_BUFFER, buffer_.name());
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(instances_.size() * sizeof(Instance)), instances_.data(),
                 GL_STREAM_DRAW);
    inputs.readFrom(0);
}

}  // namespace engine
