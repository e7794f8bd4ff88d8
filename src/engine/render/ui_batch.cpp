#include "engine/render/ui_batch.h"

#include "engine/render/instance_inputs.h"
#include "engine/render/shader.h"

#include <epoxy/gl.h>
#include <glm/gtc/matrix_transform.hpp>

#include <cmath>
#include <cstddef>
#include <utility>

namespace engine {
namespace {

constexpr int atlasUnit = 0, textureUnit = 1;

constexpr const char* vertexSource = R"(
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
    result = premultiplied(mix(colorB, colorA, clamp(at.y / halfSize.y * 0.5 + 0.5, 0, 1))) *
             clamp(0.5 - distance / pixel, 0, 1);
}
)";
/// In pixels.
constexpr float largeArea = 40000;

/// How the inside of a quad gets its colour; the shader knows the numbers.
enum class Paint : std::uint32_t { Plain, Vertical, Radial, Texture, Atlas };

struct Quad {
    glm::vec3 origin, axisX, axisY;
    Rect rect;
    Rect part;
    glm::vec4 radii;
    /// Turn a place on the quad into one in the clip area, whose edges are at -1 and 1.
    glm::vec3 clipX, clipY;
    Rgba8 color, secondColor, thirdColor;
    float borderWidth, blur, stripeWidth, grayscale;
    Paint paint;
    float sweep;
};

const InstanceInputs inputs(sizeof(Quad), {{"vec3 origin", offsetof(Quad, origin)},
                                           {"vec3 axisX", offsetof(Quad, axisX)},
                                           {"vec3 axisY", offsetof(Quad, axisY)},
                                           {"vec4 rect", offsetof(Quad, rect)},
                                           {"vec4 part", offsetof(Quad, part)},
                                           {"vec4 radii", offsetof(Quad, radii)},
                                           {"vec3 clipX", offsetof(Quad, clipX)},
                                           {"vec3 clipY", offsetof(Quad, clipY)},
                                           {"vec4 color", offsetof(Quad, color), true},
                                           {"vec4 secondColor", offsetof(Quad, secondColor), true},
                                           {"vec4 thirdColor", offsetof(Quad, thirdColor), true},
                                           {"vec4 measures", offsetof(Quad, borderWidth)},
                                           {"uint kind", offsetof(Quad, paint)},
                                           {"float sweep", offsetof(Quad, sweep)}});
const std::string vertexStart = "#version 330 core\n" + inputs.declarations();

glm::vec4 fittingRadii(const glm::vec4& radii, const Rect& rect) {
    return glm::clamp(radii, 0.f, std::max(0.f, std::min(rect.width, rect.height) / 2));
}

}  // namespace

struct UiBatch::Contents {
    Shader fullShader{"ui", vertexStart + vertexSource, std::string(fragmentStart) + fullSource},
        largeBoxShader{"large box", vertexStart + vertexSource, std::string(fragmentStart) + largeBoxSource};
    GlObject vertexArray{GlObject::Kind::VertexArray};
    GlObject buffer{GlObject::Kind::Buffer};
    /// Quads that follow each other and share their texture.
    struct Run {
        std::size_t first, count;
        std::shared_ptr<Texture> texture;
        bool isLargeBox;
    };
    std::vector<Quad> quads;
    std::vector<Run> runs;
    std::shared_ptr<Texture> texture;
    int drawCalls = 0;
    /// The buffer holds everything since `begin`, with the glyphs where the atlas had them.
    bool isWhole = false;
    unsigned atlasClears = 0;

    glm::mat4 canvasToClip{1};
    glm::vec2 viewport{1};
    glm::mat4 transform{1};
    std::optional<Rect> clip;
    glm::vec3 clipX{0}, clipY{0};
    float opacity = 1;
    float grayscale = 0;
    float sweep = 1;

    void add(Paint paint, const Rect& rect, const Color& color, Quad quad = {}) {
        quad.origin = transform[3];
        quad.axisX = transform[0];
        quad.axisY = transform[1];
        quad.rect = rect;
        quad.clipX = clipX;
        quad.clipY = clipY;
        quad.color = faded(color);
        quad.grayscale = grayscale;
        quad.paint = paint;
        quad.sweep = sweep;
        quads.push_back(quad);
    }

    Rgba8 faded(const Color& color) const { return toRgba8(color.withAlpha(color.a * opacity)); }

    void addGlyph(const Rect& rect, GlyphId id, const Color& color, const Color& bottomColor,
                  const Rect& part = {0, 0, 1, 1}) {
        GlyphAtlas& atlas = GlyphAtlas::get();
        std::optional<Rect> place = atlas.place(id);
        if (!place) {
            upload();
            draw();
            runs.clear();
            isWhole = false;
            atlas.clear();
            place = atlas.place(id);
        }
        if (!place || place->width <= 0) return;
        const float width = static_cast<float>(atlas.texture().width());
        const float height = static_cast<float>(atlas.texture().height());
        const Rect texels = partOf(*place, part);
        Quad quad{};
        quad.part = {texels.x / width, texels.y / height, texels.width / width, texels.height / height};
        quad.secondColor = faded(bottomColor);
        add(Paint::Atlas, partOf(rect, part), color, quad);
    }

    void updateClip() {
        clipX = clipY = glm::vec3(0);
        if (!clip) return;
        const glm::vec2 middle = clip->center(), half = glm::max(clip->size() / 2.f, glm::vec2(1e-6f));
        clipX = glm::vec3(transform[0].x, transform[1].x, transform[3].x - middle.x) / half.x;
        clipY = glm::vec3(transform[0].y, transform[1].y, transform[3].y - middle.y) / half.y;
    }

    struct ScreenPoint {
        glm::vec2 pixel;
        float depth;
    };

    ScreenPoint toScreen(glm::vec2 local) const {
        const glm::vec4 clipPoint = canvasToClip * transform * glm::vec4(local, 0, 1);
        return {(glm::vec2(clipPoint) / clipPoint.w + 1.f) * viewport / 2.f, clipPoint.w};
    }

    /// Height in screen pixels of something upright at this place; none behind the camera.
    float pixelHeight(const Rect& rect) const {
        const ScreenPoint low = toScreen({rect.center().x, rect.y}), high = toScreen({rect.center().x, rect.top()});
        return low.depth > 0 && high.depth > 0 ? glm::distance(low.pixel, high.pixel) : 0;
    }

    /// Moves a text by less than a pixel so that its glyphs fall on the screen's pixels, where they can.
    glm::vec2 onWholePixels(glm::vec2 origin, float pixelsPerUnit) const {
        const glm::vec2 corner = toScreen(origin).pixel;
        const glm::vec2 across = toScreen(origin + glm::vec2(1, 0)).pixel - corner;
        const glm::vec2 up = toScreen(origin + glm::vec2(0, 1)).pixel - corner;
        const glm::vec4 differences{across.x - pixelsPerUnit, across.y, up.x, up.y - pixelsPerUnit};
        if (glm::any(glm::greaterThan(glm::abs(differences), glm::vec4(0.01f)))) return origin;
        return origin + (glm::round(corner) - corner) / pixelsPerUnit;
    }

    void endRun(bool isLargeBox = false) {
        const std::size_t first = runs.empty() ? 0 : runs.back().first + runs.back().count;
        if (quads.size() > first)
            runs.push_back({first, quads.size() - first, std::exchange(texture, nullptr), isLargeBox});
    }

    /// Whether a box gains by being drawn on its own.
    bool isLarge(const Rect& rect) const {
        const glm::vec2 size = glm::abs(rect.size() * glm::vec2(glm::length(transform[0]), glm::length(transform[1])) *
                                        glm::vec2(canvasToClip[0][0], canvasToClip[1][1]) * viewport / 2.f);
        return size.x * size.y > largeArea;
    }

    /// Sends what has been collected to the graphics card.
    void upload() {
        endRun();
        glBindBuffer(GL_ARRAY_BUFFER, buffer.name());
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(quads.size() * sizeof(Quad)), quads.data(),
                     GL_STREAM_DRAW);
        quads.clear();
    }

    void draw() {
        if (runs.empty()) return;
        for (Shader* shader : {&largeBoxShader, &fullShader}) {
            shader->use();
            shader->set("canvasToClip", canvasToClip);
            shader->set("halfViewport", viewport / 2.f);
            shader->set("atlas", atlasUnit);
            shader->set("picture", textureUnit);
        }
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        glDisable(GL_CULL_FACE);
        glBindVertexArray(vertexArray.name());
        glBindBuffer(GL_ARRAY_BUFFER, buffer.name());

        Texture& atlas = GlyphAtlas::get().texture();
        atlas.bind(atlasUnit);
        for (const Run& run : runs) {
            (run.isLargeBox ? largeBoxShader : fullShader).use();
            (run.texture ? *run.texture : atlas).bind(textureUnit);
            inputs.readFrom(run.first);
            glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, static_cast<GLsizei>(run.count));
            ++drawCalls;
        }
    }
};

UiBatch::UiBatch() : contents_(std::make_unique<Contents>()) {}
UiBatch::~UiBatch() = default;

glm::mat4 UiBatch::screen(glm::vec2 size) { return glm::ortho(0.f, size.x, 0.f, size.y); }

void UiBatch::begin(const glm::mat4& canvasToClip) {
    GLint viewport[4];
    glGetIntegerv(GL_VIEWPORT, viewport);
    contents_->viewport = {viewport[2], viewport[3]};
    contents_->canvasToClip = canvasToClip;
    contents_->drawCalls = 0;
    contents_->quads.clear();
    contents_->runs.clear();
    contents_->isWhole = true;
    setTransform(glm::mat4(1));
    setClip(std::nullopt);
    setOpacity(1);
    setGrayscale(0);
    setSweep(1);
}

void UiBatch::end() {
    contents_->upload();
    contents_->draw();
    contents_->atlasClears = GlyphAtlas::get().clears();
}

bool UiBatch::drawAgain() {
    if (!contents_->isWhole || !contents_->buffer.exists() || contents_->atlasClears != GlyphAtlas::get().clears())
        return false;
    contents_->drawCalls = 0;
    contents_->draw();
    return true;
}

void UiBatch::setTransform(const glm::mat4& localToCanvas) {
    contents_->transform = localToCanvas;
    contents_->updateClip();
}

void UiBatch::setClip(const std::optional<Rect>& area) {
    contents_->clip = area;
    contents_->updateClip();
}

void UiBatch::setOpacity(float opacity) { contents_->opacity = opacity; }
void UiBatch::setGrayscale(float amount) { contents_->grayscale = amount; }
void UiBatch::setSweep(float part) { contents_->sweep = part; }

void UiBatch::box(const Rect& rect, const BoxStyle& style) {
    const glm::vec4 radii = fittingRadii(style.radii, rect);
    if (style.shadow.color.a > 0 && style.shadow.blur <= 0) {
        box(rect.moved(style.shadow.offset), {.color = style.shadow.color, .radii = style.radii});
    } else if (style.shadow.color.a > 0) {
        Quad shadow{};
        shadow.radii = radii;
        shadow.blur = style.shadow.blur;
        contents_->add(Paint::Plain, rect.moved(style.shadow.offset), style.shadow.color, shadow);
    }

    Quad quad{};
    quad.radii = radii;
    quad.borderWidth = style.borderWidth;
    quad.thirdColor = contents_->faded(style.borderColor);
    Paint paint = Paint::Plain;
    if (style.bottomColor) {
        paint = Paint::Vertical;
        quad.secondColor = contents_->faded(*style.bottomColor);
    } else if (style.rimColor) {
        paint = Paint::Radial;
        quad.secondColor = contents_->faded(*style.rimColor);
    } else if (style.stripeColor) {
        quad.secondColor = contents_->faded(*style.stripeColor);
        quad.stripeWidth = style.stripeWidth;
    }

    const bool isSimple = (paint == Paint::Plain || paint == Paint::Vertical) && !style.stripeColor &&
                          style.borderWidth <= 0 && contents_->grayscale <= 0 && contents_->sweep >= 1;
    const bool isLargeBox = isSimple && contents_->isLarge(rect);
    if (isLargeBox) {
        contents_->endRun();
        if (paint == Paint::Plain) quad.secondColor = contents_->faded(style.color);
    }
    contents_->add(paint, rect, style.color, quad);
    if (isLargeBox) contents_->endRun(true);
}

void UiBatch::text(glm::vec2 origin, const TextLayout& layout, const Color& tint) {
    origin = contents_->onWholePixels(origin, layout.pixelsPerUnit);
    for (const TextLayout::Glyph& glyph : layout.glyphs) {
        const Color color = glyph.color * tint;
        if (color.a <= 0) continue;
        const glm::vec2 position = origin + glyph.position;
        contents_->addGlyph({position.x, position.y, glyph.size.x, glyph.size.y}, glyph.id, color,
                            glyph.bottomColor.value_or(glyph.color) * tint);
    }
}

void UiBatch::picture(const Rect& rect, std::string_view emoji, const Color& tint, const Rect& part) {
    GlyphAtlas& atlas = GlyphAtlas::get();
    const GlyphId id = atlas.picture(emoji, contents_->pixelHeight(rect));
    const Rect bounds = atlas.bounds(id);
    if (bounds.width <= 0) return;
    const float scale = std::min(rect.width / bounds.width, rect.height / bounds.height);
    const glm::vec2 size = bounds.size() * scale;
    const glm::vec2 corner = rect.center() - size / 2.f;
    contents_->addGlyph({corner.x, corner.y, size.x, size.y}, id, tint, tint, part);
}

void UiBatch::texture(const Rect& rect, const std::shared_ptr<Texture>& texture, const Color& tint, const Rect& part,
                      const glm::vec4& radii) {
    if (contents_->texture && contents_->texture != texture) contents_->endRun();
    contents_->texture = texture;
    Quad quad{};
    quad.part = part;
    quad.radii = fittingRadii(radii, rect);
    contents_->add(Paint::Texture, rect, tint, quad);
}

int UiBatch::drawCalls() const { return contents_->drawCalls; }

}  // namespace engine
