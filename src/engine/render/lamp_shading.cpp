/*
 * Lights surfaces with one lamp and its soft shadows. In each frame beginFrame() gathers what
 * throws shadows and, if that differs from the last time, draws depth and its square from the
 * lamp's side and blurs them. beginCamera() then gives camera and lamp to the lit programs, and
 * useFor() picks a program for a material and adds the material's own values. The order matters:
 * beginCamera() uses the matrix and the switch that beginFrame() sets. While shadows are drawn,
 * useFor() hands out the shadow program instead.
 */
#include "engine/render/lamp_shading.h"

#include "engine/render/drawing_power.h"
#include "engine/render/material.h"
#include "engine/render/solid_inputs.h"

#include <epoxy/gl.h>
#include <glm/gtc/matrix_transform.hpp>

#include <string>

namespace engine {
namespace {

/// Widgets use the units between.
constexpr int surfaceUnit = 0, shadowUnit = 2;
constexpr int shadowSide = 512, weakShadowSide = 256;

/// The colour of a place in the light.
const std::string shading = R"(
uniform sampler2D shadows;
uniform vec3 eye;
uniform vec3 lampWay, lampTarget, lamp;   // towards the lamp
uniform float lampReach;                   // 1 / radius
uniform vec3 sky, ground;
uniform vec3 scatter;   // what shines through where the light fades
uniform vec2 gloss;     // strength, sharpness
uniform float rim;

vec3 shaded(vec3 base, vec3 worldAt, vec3 n, vec3 shadowAt) {
    // How far the place lies behind what the lamp sees there, against how uneven that is.
    vec2 seen = textureLod(shadows, shadowAt.xy, 0).rg;
    float behind = shadowAt.z - 0.002 - seen.x, spread = max(seen.y - seen.x * seen.x, 0.000004);
    float open = behind <= 0 ? 1 : smoothstep(0.2, 1.0, spread / (spread + behind * behind));
    vec2 border = abs(shadowAt.xy - 0.5);
    open = mix(open, 1, smoothstep(0.42, 0.49, max(border.x, border.y)));

    vec3 toEye = normalize(eye - worldAt), toLamp = lampWay;
    float soft = clamp((dot(n, toLamp) + 0.35) / 1.35, 0, 1);
    vec3 off = worldAt - lampTarget, across = (off - lampWay * dot(off, lampWay)) * lampReach;
    float pool = 1 / (1 + dot(across, across));

    vec3 light = mix(ground, sky, n.y * 0.5 + 0.5) * mix(0.8, 1, pool) + lamp * soft * mix(0.12, 1, open) * pool;
    light += scatter * (1 - abs(2 * soft * open - 1)) * 0.6;
    vec3 color = base * light;
    float edge = 1 - max(dot(n, toEye), 0);
    color += (base * 0.5 + 0.5) * rim * edge * edge * edge * (0.4 + 0.6 * max(n.y, 0));
#ifndef MATT
    if (gloss.x > 0) color += gloss.x * pow(max(dot(n, normalize(toEye + toLamp)), 0), gloss.y) * mix(0.25, 1, open);
#endif
    // Bright colours bend instead of turning white.
    color = min(color, 1.25);
    vec3 over = max(color - 0.75, 0);
    return color - over * over;
}
)";

/// With BY_VERTEX it does the whole work.
const std::string lampVertexSource = solidInputs() + R"(
uniform mat4 worldToClip;
uniform mat4 worldToShadow;
uniform float vertexColors;

out vec4 tint;
out vec2 textureAt;
#ifndef BY_VERTEX
out vec3 worldAt;
out vec3 facing;
out vec3 shadowAt;
#endif

void main() {
    vec3 world = worldPlace();
    gl_Position = worldToClip * vec4(world, 1);
    vec3 n = vec3(dot(toWorldX.xyz, normal), dot(toWorldY.xyz, normal), dot(toWorldZ.xyz, normal));
    n /= max(length(n), 1e-6);  // what is folded to nothing has no normal
    vec3 inShadow = (worldToShadow * vec4(world + n * 0.02, 1)).xyz * 0.5 + 0.5;
    tint = color * mix(vec4(1), vertexColor, vertexColors);
    textureAt = uv * texturePlace.zw + texturePlace.xy;
#ifdef BY_VERTEX
#ifdef TEXTURED
    // The picture's colours are not known here; this is about how light they are.
    tint.rgb = shaded(tint.rgb * 0.82, world, n, inShadow) / 0.82 * tint.a;
#else
    tint.rgb = shaded(tint.rgb, world, n, inShadow) * tint.a;
#endif
#else
    worldAt = world;
    facing = n;
    shadowAt = inShadow;
#endif
}
)";

// Works out the light for each pixel. A normal mixed between vertices gets shorter, so it is
// brought back to length one first. Opacity is multiplied in after the lighting.
const std::string lampFragmentSource = R"(
in vec2 textureAt;
in vec4 tint;
in vec3 worldAt;
in vec3 facing;
in vec3 shadowAt;

uniform sampler2D picture;

out vec4 result;

void main() {
    vec4 base = tint;
#ifdef TEXTURED
    base *= texture(picture, textureAt);
#endif
    result = vec4(shaded(base.rgb, worldAt, facing / max(length(facing), 1e-6), shadowAt) * base.a, base.a);
}
)";

// The tint arrives lit and already multiplied by its opacity, so the texel is multiplied by its
// own before the two meet.
const std::string vertexLitFragmentSource = R"(
in vec2 textureAt;
in vec4 tint;

uniform sampler2D picture;

out vec4 result;

void main() {
    result = tint;
#ifdef TEXTURED
    vec4 texel = texture(picture, textureAt);
    result *= vec4(texel.rgb * texel.a, texel.a);
#endif
}
)";

const std::string shadowVertexSource = "#version 330 core\n" + solidInputs() + R"(
uniform mat4 worldToClip;
void main() { gl_Position = worldToClip * vec4(worldPlace(), 1); }
)";

/// Depth and its square can be blurred like a picture, which makes soft shadows of them.
constexpr const char* shadowFragmentSource = R"(#version 330 core
out vec2 result;
void main() { result = vec2(gl_FragCoord.z, gl_FragCoord.z * gl_FragCoord.z); }
)";

// One triangle that covers the whole target: vertices 0, 1 and 2 land at (-1, -1), (3, -1) and
// (-1, 3), and the visible part gets texture places from 0 to 1.
constexpr const char* blurVertexSource = R"(#version 330 core
out vec2 at;
void main() {
    at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2;
    gl_Position = vec4(at * 2 - 1, 0, 1);
}
)";

// The weights add up to one: 0.2 in the middle, then 0.136, 0.112, 0.088 and 0.064 on either side.
// With a step of one texel, the places at 1.5, 3.5, 5.5 and 7.5 lie between two texels, so linear
// filtering reads both at once.
constexpr const char* blurFragmentSource = R"(#version 330 core
in vec2 at;
uniform sampler2D picture;
uniform vec2 step;
out vec2 result;
void main() {
    result = texture(picture, at).rg * 0.2;
    for (int i = 1; i <= 4; ++i)
        result += (texture(picture, at + step * (2 * i - 0.5)).rg + texture(picture, at - step * (2 * i - 0.5)).rg)
                  * (0.16 - 0.024 * i);
}
)";

glm::vec3 channelsOf(const Color& color) { return {color.r, color.g, color.b}; }

}  // namespace

// GLSL wants the version first, so the defines follow it. The shading function goes into the stage
// that does the lighting: the vertex shader with BY_VERTEX, otherwise the fragment shader.
Shader LampShading::shader(const char* name, const std::string& defines) {
    const bool isByVertex = defines.find("BY_VERTEX") != std::string::npos;
    const std::string head = "#version 330 core\n" + defines;
    return {name, head + (isByVertex ? shading : "") + lampVertexSource,
            head + (isByVertex ? vertexLitFragmentSource : shading + lampFragmentSource)};
}

LampShading::LampShading()
    : shadow_("shadow", shadowVertexSource, shadowFragmentSource),
      blur_("blur", blurVertexSource, blurFragmentSource) {}

void LampShading::beginFrame(const RenderList& list, const DrawSolids& draw) {
    isOn_ = list.lamp.has_value();
    if (!isOn_) return;
    const LampLight& lamp = *list.lamp;
    // The lamp stands at target + from, so the far plane lies shadowReach behind the target: with
    // from 10 long and a reach of 6, it is at 16.
    const float reach = lamp.shadowReach, far = glm::length(lamp.from) + reach;
    // Any way may be up in the shadow's picture, but not the lamp's own.
    const glm::vec3 way = glm::normalize(lamp.from),
                    up = std::abs(way.z) < 0.9f ? glm::vec3(0, 0, 1) : glm::vec3(0, 1, 0);
    ShadowScene scene;
    scene.worldToShadow =
        glm::orthoLH(-reach, reach, -reach, reach, 0.1f, far) * glm::lookAtLH(lamp.target + lamp.from, lamp.target, up);
    scene.side = DrawingPower::isWeak() ? weakShadowSide : shadowSide;
    // From vertex to vertex a fine shadow would show as a row of teeth.
    scene.blur = lamp.shadowBlur * (DrawingPower::isWeak() ? 2.f : 1.f);
    std::vector<const RenderList::Solid*> solids;
    for (const RenderList::Solid& solid : list.solids)
        if (solid.material->throwsShadow && !solid.material->isTransparent) {
            solids.push_back(&solid);
            scene.throwers.push_back({solid.mesh->shapeId(), solid.submesh, solid.toWorld});
        }

    glActiveTexture(GL_TEXTURE0 + shadowUnit);
    if (scene == shown_) return glBindTexture(GL_TEXTURE_2D, pictures_[0].name());
    // The side starts at 0, so the first frame with a lamp makes the targets.
    if (scene.side != shown_.side) makeTargets(scene.side);
    // drawShadows() reads matrix, side and blur from here, so this has to come before it.
    shown_ = std::move(scene);
    drawShadows(solids, draw);
}

void LampShading::drawShadows(std::vector<const RenderList::Solid*>& solids, const DrawSolids& draw) {
    glBindFramebuffer(GL_FRAMEBUFFER, targets_[0].name());
    glViewport(0, 0, shown_.side, shown_.side);
    glEnable(GL_DEPTH_TEST);
    glDisable(GL_BLEND);
    glDepthMask(GL_TRUE);
    glFrontFace(GL_CW);
    // Empty places get depth 1 and square 1, the farthest there is, and so throw no shadow.
    glClearColor(1, 1, 0, 0);
    glClear(GL_DEPTH_BUFFER_BIT | GL_COLOR_BUFFER_BIT);
    shadow_.use();
    shadow_.set("worldToClip", shown_.worldToShadow);
    // Lets useFor() answer with the shadow program while the callback draws.
    isDrawingShadows_ = true;
    draw(solids);
    isDrawingShadows_ = false;
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    blur(shown_.blur);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

void LampShading::makeTargets(int side) {
    glBindRenderbuffer(GL_RENDERBUFFER, depth_.name());
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, side, side);
    // The first target comes last so that it stays bound for the depth attachment below. The
    // second takes only the blur's output and needs no depth.
    for (const int i : {1, 0}) {
        glBindFramebuffer(GL_FRAMEBUFFER, targets_[i].name());
        glBindTexture(GL_TEXTURE_2D, pictures_[i].name());
        // Full floats, because the shading subtracts the squared mean depth from the mean square,
        // and the two are nearly equal.
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RG32F, side, side, 0, GL_RG, GL_FLOAT, nullptr);
        for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        for (const GLenum axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, axis, GL_CLAMP_TO_EDGE);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, pictures_[i].name(), 0);
    }
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth_.name());
}

/// Along one side into the second picture, along the other back into the first.
void LampShading::blur(float width) {
    // The core profile needs a bound vertex array to draw, though this triangle takes no
    // attributes.
    glBindVertexArray(noVertices_.name());
    blur_.use();
    blur_.set("picture", shadowUnit);
    glActiveTexture(GL_TEXTURE0 + shadowUnit);
    // Pass 0 reads picture 0 and writes picture 1 with a step along x; pass 1 goes back with a
    // step along y. So neither pass reads the picture it writes.
    for (const int from : {0, 1}) {
        glBindFramebuffer(GL_FRAMEBUFFER, targets_[1 - from].name());
        glBindTexture(GL_TEXTURE_2D, pictures_[from].name());
        // Counts in texels of the large picture whatever the side is, so a width covers the same
        // share of either picture: a width of 2 gives 2 / 512, one texel of the small one.
        blur_.set("step", glm::vec2(1 - from, from) * width / static_cast<float>(shadowSide));
        glDrawArrays(GL_TRIANGLES, 0, 3);
    }
    // The second pass left picture 1 bound, but the lit programs read picture 0 from this unit.
    glBindTexture(GL_TEXTURE_2D, pictures_[0].name());
}

void LampShading::beginCamera(const RenderList& list, const CameraView& camera) {
    if (!isOn_) return;
    const LampLight& lamp = *list.lamp;
    for (Shader* shader :
         {&plain_, &textured_, &byVertex_, &texturedByVertex_, &mattByVertex_, &mattTexturedByVertex_}) {
        shader->use();
        shader->set("worldToClip", camera.worldToClip());
        shader->set("worldToShadow", shown_.worldToShadow);
        shader->set("eye", camera.position);
        shader->set("lampWay", glm::normalize(lamp.from));
        shader->set("lampTarget", lamp.target);
        shader->set("lamp", channelsOf(lamp.color));
        // At a distance of reach from the lamp's axis, the pool of light falls to half: 1 / (1 +
        // 1). The reach must not be 0.
        shader->set("lampReach", 1 / lamp.reach);
        shader->set("sky", channelsOf(lamp.sky));
        shader->set("ground", channelsOf(lamp.ground));
        shader->set("picture", surfaceUnit);
        shader->set("shadows", shadowUnit);
    }
}

// Lighting by pixel is for strong machines and materials that do not ask for vertex light; gloss
// makes no difference to the choice there. By vertex, a material without gloss gets a MATT
// program, which leaves out the highlight.
Shader& LampShading::shaderFor(const Material& material) {
    if (!material.isLitByVertex && !DrawingPower::isWeak()) return material.texture ? textured_ : plain_;
    if (material.gloss > 0) return material.texture ? texturedByVertex_ : byVertex_;
    return material.texture ? mattTexturedByVertex_ : mattByVertex_;
}

Shader* LampShading::useFor(const Material& material) {
    if (isDrawingShadows_) {
        shadow_.use();
        return &shadow_;
    }
    if (!isOn_ || !material.isLit) return nullptr;
    Shader& shader = shaderFor(material);
    shader.use();
    // Materials share the programs, so these values are set anew at each use.
    shader.set("scatter", channelsOf(material.scatter));
    shader.set("gloss", glm::vec2(material.gloss, material.sharpness));
    shader.set("rim", material.rim);
    return &shader;
}

}  // namespace engine
