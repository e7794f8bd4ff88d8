/*
 * Holds the GLSL for the quads of a `UiBatch` and describes to OpenGL how a `UiQuad` lies in
 * memory. One vertex shader serves three fragment shaders: a full one that branches by kind of
 * paint, and two short ones for large boxes and large pictures. `madeOf` joins the pieces, taking
 * the declarations of the vertex inputs from `UiQuad::inputs`. The input names there and the
 * numbers of `UiPaint` are used literally in the shader text, so they have to change together.
 */
#include "engine/render/ui_quad.h"

#include <cstddef>
#include <string>

namespace engine {
namespace {

// Places the four corners, which `gl_VertexID` 0 to 3 turns into (-1, -1), (1, -1), (-1, 1) and
// (1, 1). All kinds but glyphs (4) grow by about a pixel, so that the soft edge has room, and by
// the blur. `pixelAlong` finds that pixel from the change of the projected position along an axis,
// perspective included. For kinds below 3 `part` is the area to cut to, and the corners are
// clamped into it; for the others it holds texture coordinates. `measures` carries border width,
// blur, stripe width and grayscale, in this order.
constexpr const char* quadVertexSource = R"(
uniform mat4 canvasToClip;
uniform vec2 halfViewport;

out vec2 at;
out vec2 clipAt;
flat out vec2 halfSize;
flat out vec4 uv;
flat out vec4 cornerRadii;
flat out vec4 colorA;
flat out vec4 colorB;
flat out vec4 colorC;
flat out vec4 lengths;
flat out uint paint;
flat out float turn;

// Units of the quad to one pixel along an axis, at the middle of the quad.
float pixelAlong(vec3 axis, vec4 middle) {
    vec4 step = canvasToClip * vec4(axis, 0);
    vec2 pixels = (step.xy * middle.w - middle.xy * step.w) / (middle.w * middle.w) * halfViewport;
    return 1 / max(length(pixels), 0.001);
}

void main() {
    halfSize = rect.zw / 2;
    vec2 center = rect.xy + halfSize;
    vec2 margin = vec2(0);
    if (kind < 4u) {
        vec4 middle = canvasToClip * vec4(origin + axisX * center.x + axisY * center.y, 1);
        // A quad behind the camera does not show anyway.
        if (middle.w > 0) margin = vec2(pixelAlong(axisX, middle), pixelAlong(axisY, middle));
        margin = min(margin, halfSize + 1) + measures.y;
    }
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2 - 1;
    at = corner * (halfSize + margin);
    if (kind < 3u) at = clamp(at, part.xy, part.xy + part.zw);
    vec2 local = center + at;
    vec3 position = origin + axisX * local.x + axisY * local.y;
    clipAt = vec2(dot(clipX, vec3(local, 1)), dot(clipY, vec3(local, 1)));
    gl_Position = canvasToClip * vec4(position, 1);

    uv = part;
    cornerRadii = radii;
    colorA = color;
    colorB = secondColor;
    colorC = thirdColor;
    lengths = measures;
    paint = kind;
    turn = sweep;
}
)";

// Colours leave multiplied by their opacity.
constexpr const char* fragmentStart = R"(#version 330 core
in vec2 at;
in vec2 clipAt;
flat in vec2 halfSize;
flat in vec4 uv;
flat in vec4 cornerRadii;
flat in vec4 colorA;
flat in vec4 colorB;
flat in vec4 colorC;
flat in vec4 lengths;
flat in uint paint;
flat in float turn;

uniform sampler2D atlas;
uniform sampler2D picture;

out vec4 result;

vec4 premultiplied(vec4 color) { return vec4(color.rgb * color.a, color.a); }

// Distance to the edge of the box, negative inside.
float edgeDistance() {
    vec2 radiusPair = at.y > 0 ? cornerRadii.xy : cornerRadii.wz;
    float radius = at.x < 0 ? radiusPair.x : radiusPair.y;
    vec2 q = abs(at) - halfSize + radius;
    return min(max(q.x, q.y), 0) + length(max(q, 0)) - radius;
}
)";

// Boxes and pictures are shaped by their distance to the edge: a pixel centred on it is half
// covered, and one half a pixel outside not at all. Stripes repeat every two widths, so a width of
// 12 gives 12 of stripe and 12 of gap. The border covers the inside up to `lengths.x` from the
// edge. The sweep angle starts at the top and runs clockwise, so 0.25 leaves the upper right
// quarter. Grayscale comes last and may work on multiplied colours, because brightness is a plain
// weighted sum.
constexpr const char* fullSource = R"(
void main() {
    if (any(greaterThan(abs(clipAt), vec2(1)))) discard;

    vec2 unit = at / halfSize * 0.5 + 0.5;
    if (paint == 4u) {
        result = texture(atlas, uv.xy + uv.zw * unit) * premultiplied(mix(colorB, colorA, unit.y));
    } else {
        float distance = edgeDistance();
        float pixel = max(length(vec2(dFdx(distance), dFdy(distance))), 1e-6);
        float coverage = lengths.y > 0 ? 1 - smoothstep(-lengths.y, lengths.y, distance)
                                       : clamp(0.5 - distance / pixel, 0, 1);
        vec4 inside = premultiplied(colorA);
        if (paint == 1u) inside = premultiplied(mix(colorB, colorA, clamp(unit.y, 0, 1)));
        if (paint == 2u) inside = premultiplied(mix(colorA, colorB, min(length(at / halfSize), 1)));
        if (paint == 3u) {
            vec4 texel = texture(picture, uv.xy + uv.zw * clamp(unit, 0, 1));
            inside = premultiplied(texel * colorA);
        }
        if (lengths.z > 0) {
            float along = (at.x + at.y) * 0.70710678;
            float stripe = abs(fract(along / (2 * lengths.z)) - 0.5) * 2 * lengths.z - lengths.z / 2;
            vec4 over = premultiplied(colorB) * clamp(0.5 + stripe / pixel, 0, 1);
            inside = inside * (1 - over.a) + over;
        }
        if (lengths.x > 0)
            inside = mix(premultiplied(colorC), inside, clamp(0.5 - (distance + lengths.x) / pixel, 0, 1));
        result = inside * coverage;
    }
    if (turn < 1) {
        float angle = fract(atan(at.x, at.y) / 6.2831853);
        result *= clamp((turn - angle) * 6.2831853 * length(at) + 0.5, 0, 1);
    }
    result.rgb = mix(result.rgb, vec3(dot(result.rgb, vec3(0.299, 0.587, 0.114))), lengths.w);
}
)";

// Software drivers follow every branch for every pixel, so large areas do without them.
constexpr const char* largeBoxSource = R"(
void main() {
    if (any(greaterThan(abs(clipAt), vec2(1)))) discard;
    float distance = edgeDistance();
    float pixel = max(length(vec2(dFdx(distance), dFdy(distance))), 1e-6);
    vec2 place = at / halfSize;
    float share = paint == 2u ? 1 - length(place) : place.y * 0.5 + 0.5;
    result = premultiplied(mix(colorB, colorA, clamp(share, 0, 1))) *
             clamp(0.5 - distance / pixel, 0, 1);
}
)";

// Does the same as the full shader for a picture, but ignores blur, stripes, border, sweep and
// grayscale. A quad that uses one of these must not be sent here.
constexpr const char* largePictureSource = R"(
void main() {
    if (any(greaterThan(abs(clipAt), vec2(1)))) discard;
    float distance = edgeDistance();
    float pixel = max(length(vec2(dFdx(distance), dFdy(distance))), 1e-6);
    vec4 texel = texture(picture, uv.xy + uv.zw * clamp(at / halfSize * 0.5 + 0.5, 0, 1));
    result = premultiplied(texel * colorA) * clamp(0.5 - distance / pixel, 0, 1);
}
)";

// `#version` has to come first in a shader, so the vertex inputs are put between it and the
// source. The fragment side has its own version line at the top of `fragmentStart`, along with the
// inputs and helpers that all three endings use.
Shader madeOf(const char* name, const char* fragmentEnd) {
    return {name, "#version 330 core\n" + UiQuad::inputs().declarations() + quadVertexSource,
            std::string(fragmentStart) + fragmentEnd};
}

}  // namespace

const InstanceInputs& UiQuad::inputs() {
    // Each text is a GLSL declaration whose name `quadVertexSource` uses. `measures` reads four
    // floats starting at `borderWidth`, so `borderWidth`, `blur`, `stripeWidth` and `grayscale`
    // must stay next to each other and in this order. The entries marked `true` are the `Rgba8`
    // colours, which the shader sees as `vec4`.
    static const InstanceInputs all(sizeof(UiQuad), {{"vec3 origin", offsetof(UiQuad, origin)},
                                                     {"vec3 axisX", offsetof(UiQuad, axisX)},
                                                     {"vec3 axisY", offsetof(UiQuad, axisY)},
                                                     {"vec4 rect", offsetof(UiQuad, rect)},
                                                     {"vec4 part", offsetof(UiQuad, part)},
                                                     {"vec4 radii", offsetof(UiQuad, radii)},
                                                     {"vec3 clipX", offsetof(UiQuad, clipX)},
                                                     {"vec3 clipY", offsetof(UiQuad, clipY)},
                                                     {"vec4 color", offsetof(UiQuad, color), true},
                                                     {"vec4 secondColor", offsetof(UiQuad, secondColor), true},
                                                     {"vec4 thirdColor", offsetof(UiQuad, thirdColor), true},
                                                     {"vec4 measures", offsetof(UiQuad, borderWidth)},
                                                     {"uint kind", offsetof(UiQuad, paint)},
                                                     {"float sweep", offsetof(UiQuad, sweep)}});
    return all;
}

Shader uiQuadShader() { return madeOf("ui", fullSource); }
// Blends `color` and `secondColor` whatever the paint, so a box of one colour needs it in both
// fields. For `Radial` the first colour is in the middle, otherwise at the top.
Shader uiLargeBoxShader() { return madeOf("large box", largeBoxSource); }
Shader uiLargePictureShader() { return madeOf("large picture", largePictureSource); }

}  // namespace engine
