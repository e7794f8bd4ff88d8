/*
 * Turns boxes, texts and pictures into `UiQuad` records and draws them as instances of one
 * four-cornered strip. The setters only change the current state, and `add` copies it into every
 * quad, so a later change leaves earlier quads alone. `endRun` cuts the list of quads into runs
 * that share a texture and a shader; `upload` sends the quads, and `draw` goes through the runs in
 * order. Buffer and runs outlive `end`, which is what `drawAgain` lives on. When the glyph atlas
 * has no room, `addGlyph` draws what has been collected before it clears the atlas.
 */
#include "engine/render/ui_batch.h"

#include "engine/render/ui_quad.h"

#include <epoxy/gl.h>
#include <glm/gtc/matrix_transform.hpp>

#include <cmath>
#include <memory>
#include <utility>

namespace engine {
namespace {

constexpr int atlasUnit = 0, pictureUnit = 1;

/// In pixels.
constexpr float largeArea = 40000;

// Keeps two corners from overlapping: on a box of 100 by 40 a radius of 30 becomes 20. The inner
// maximum keeps the upper limit at 0 for a rect of negative size.
glm::vec4 fittingRadii(const glm::vec4& radii, const Rect& rect) {
    return glm::clamp(radii, 0.f, std::max(0.f, std::min(rect.width, rect.height) / 2));
}

struct Shaders {
    Shader full = uiQuadShader(), largeBox = uiLargeBoxShader(), largePicture = uiLargePictureShader();

    /// The same for all batches: to compile them takes longer than to draw a screen.
    static std::shared_ptr<Shaders> shared() {
        // Held weakly, so the shaders go with the last batch that uses them, and the next batch
        // compiles them anew.
        static std::weak_ptr<Shaders> known;
        std::shared_ptr<Shaders> shaders = known.lock();
        if (!shaders) known = shaders = std::make_shared<Shaders>();
        return shaders;
    }
};

}  // namespace

struct UiBatch::Contents {
    std::shared_ptr<Shaders> shaders = Shaders::shared();
    GlObject vertexArray{GlObject::Kind::VertexArray};
    GlObject buffer{GlObject::Kind::Buffer};
    /// Quads that follow each other and share their texture.
    struct Run {
        // Counted in quads from the start of the buffer.
        std::size_t first, count;
        std::shared_ptr<Texture> texture;
        Shader Shaders::* shader;
    };
    std::vector<UiQuad> quads;
    std::vector<Run> runs;
    // The texture of the quads that are not in a run yet; null as long as these are only boxes and
    // glyphs.
    std::shared_ptr<Texture> texture;
    /// The buffer holds everything since `begin`, with the glyphs where the atlas had them.
    bool isWhole = false;
    // The atlas's count of clears at the last `end`. Once it differs, the texture coordinates in
    // the buffer may point at other glyphs.
    unsigned atlasClears = 0;

    glm::mat4 canvasToClip{1};
    glm::vec2 viewport{1};
    glm::mat4 transform{1};
    std::optional<Rect> clip;
    // All zeros put every place at 0, the middle of the clip area, so nothing is cut.
    glm::vec3 clipX{0}, clipY{0};
    float opacity = 1;
    float grayscale = 0;
    float sweep = 1;

    // Overwrites the fields that come from the state and the arguments; the caller fills in the
    // rest, such as `part` and `radii`. Only `color` is faded here, so the second and third
    // colours have to arrive faded.
    void add(UiPaint paint, const Rect& rect, const Color& color, UiQuad quad = {}) {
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
            // The collected quads hold coordinates in the atlas as it is now, so they must be
            // drawn before it is cleared. `upload` empties `quads` but keeps `runs`, which have to
            // go too, or the next run would start counting behind the old ones. From here on the
            // buffer will hold only the rest of the batch, so `drawAgain` must refuse.
            upload();
            draw();
            runs.clear();
            isWhole = false;
            atlas.clear();
            place = atlas.place(id);
        }
        // Either there is no room even in the empty atlas, or the glyph has nothing to show, like
        // a space.
        if (!place || place->width <= 0) return;
        const float width = static_cast<float>(atlas.texture().width());
        const float height = static_cast<float>(atlas.texture().height());
        // The place in the atlas and the rect on the canvas are cut by the same fractions, so what
        // is left is not stretched.
        const Rect texels = partOf(*place, part);
        UiQuad quad{};
        quad.part = {texels.x / width, texels.y / height, texels.width / width, texels.height / height};
        quad.secondColor = faded(bottomColor);
        add(UiPaint::Atlas, partOf(rect, part), color, quad);
    }

    // Has to run after each change of `transform` or `clip`, as it combines both. With no
    // transform and a clip from 100 to 300, the middle is 200 and half the width 100: x = 300
    // gives (300 - 200) / 100 = 1, just the edge.
    void updateClip() {
        clipX = clipY = glm::vec3(0);
        if (!clip) return;
        // The lower limit avoids a division by zero for an empty area.
        const glm::vec2 middle = clip->center(), half = glm::max(clip->size() / 2.f, glm::vec2(1e-6f));
        clipX = glm::vec3(transform[0].x, transform[1].x, transform[3].x - middle.x) / half.x;
        clipY = glm::vec3(transform[0].y, transform[1].y, transform[3].y - middle.y) / half.y;
    }

    struct ScreenPoint {
        glm::vec2 pixel;
        float depth;
    };

    // Divides by w for the perspective, then takes -1 to 1 to 0 to the viewport's size. The depth
    // is w itself, which is not above 0 for places behind the camera.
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
        // All four are 0 if a unit of the text covers exactly `pixelsPerUnit` pixels, unturned.
        // Text that is turned, tilted or scaled otherwise has no pixel grid to fall on and stays
        // where it is.
        const glm::vec4 differences{across.x - pixelsPerUnit, across.y, up.x, up.y - pixelsPerUnit};
        if (glm::any(glm::greaterThan(glm::abs(differences), glm::vec4(0.01f)))) return origin;
        // The shift is found in pixels and taken back to units: at 2 pixels per unit, a corner at
        // 10.3 moves by -0.3 pixels, which is -0.15 units.
        return origin + (glm::round(corner) - corner) / pixelsPerUnit;
    }

    // Puts the quads added since the last run into a new one, which also takes the pending texture
    // along. Without new quads nothing happens, so calling it twice does no harm.
    void endRun(Shader Shaders::* shader = &Shaders::full) {
        const std::size_t first = runs.empty() ? 0 : runs.back().first + runs.back().count;
        if (quads.size() > first)
            runs.push_back({first, quads.size() - first, std::exchange(texture, nullptr), shader});
    }

    /// Whether a box or a picture gains by being drawn on its own.
    bool isLarge(const Rect& rect) const {
        // Both sides shrink with the distance, so the area shrinks with its square; multiplying
        // the limit instead saves a division by a w that may be 0. 300 by 200 pixels are large at
        // w = 1 (60000 against 40000), but not at w = 2 (against 160000).
        const float away = (canvasToClip * transform * glm::vec4(rect.center(), 0, 1)).w;
        // An estimate from the lengths of the axes and the diagonal of the matrix; it leaves out
        // how the rect is turned.
        const glm::vec2 size = glm::abs(rect.size() * glm::vec2(glm::length(transform[0]), glm::length(transform[1])) *
                                        glm::vec2(canvasToClip[0][0], canvasToClip[1][1]) * viewport / 2.f);
        return size.x * size.y > largeArea * away * away;
    }

    /// Sends what has been collected to the graphics card.
    void upload() {
        endRun();
        glBindBuffer(GL_ARRAY_BUFFER, buffer.name());
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(quads.size() * sizeof(UiQuad)), quads.data(),
                     GL_STREAM_DRAW);
        // OpenGL has copied the data by now. The runs stay, since `draw` needs them.
        quads.clear();
    }

    // Leaves the runs as they are, so it can be called again for the same buffer.
    void draw() {
        if (runs.empty()) return;
        // Uniforms belong to a program, so each of the three needs its own.
        for (Shader* shader : {&shaders->largeBox, &shaders->largePicture, &shaders->full}) {
            shader->use();
            shader->set("canvasToClip", canvasToClip);
            shader->set("halfViewport", viewport / 2.f);
            shader->set("atlas", atlasUnit);
            shader->set("picture", pictureUnit);
        }
        glEnable(GL_BLEND);
        // Fits colours that are already multiplied by their opacity, as the fragment shaders
        // return them.
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        // A transform may mirror a quad or show its back.
        glDisable(GL_CULL_FACE);
        glBindVertexArray(vertexArray.name());
        glBindBuffer(GL_ARRAY_BUFFER, buffer.name());

        Texture& atlas = GlyphAtlas::get().texture();
        atlas.bind(atlasUnit);
        // A run without a texture of its own gets the atlas on the picture unit as well, in place
        // of what the run before left there.
        for (const Run& run : runs) {
            ((*shaders).*run.shader).use();
            (run.texture ? *run.texture : atlas).bind(pictureUnit);
            // The draw call counts instances from 0, so the inputs themselves have to start at the
            // first quad of the run.
            UiQuad::inputs().readFrom(run.first);
            glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, static_cast<GLsizei>(run.count));
        }
    }
};

UiBatch::UiBatch() : contents_(std::make_unique<Contents>()) {}
// Defined here because `unique_ptr` needs the complete `Contents` to delete it.
UiBatch::~UiBatch() = default;

glm::mat4 UiBatch::screen(glm::vec2 size) { return glm::ortho(0.f, size.x, 0.f, size.y); }

// Reads the viewport of this moment, so it has to be set before; pixel snapping and edge widths
// are reckoned from it.
void UiBatch::begin(const glm::mat4& canvasToClip) {
    GLint viewport[4];
    glGetIntegerv(GL_VIEWPORT, viewport);
    contents_->viewport = {viewport[2], viewport[3]};
    contents_->canvasToClip = canvasToClip;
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
    // Refuses before the first `begin`, after an atlas that was cleared halfway through the batch,
    // and when anything has cleared the atlas since `end`.
    if (!contents_->isWhole || !contents_->buffer.exists() || contents_->atlasClears != GlyphAtlas::get().clears())
        return false;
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

void UiBatch::box(const Rect& rect, const BoxStyle& style, const Rect& area) {
    const glm::vec4 radii = fittingRadii(style.radii, rect);
    // A shadow without blur is just another box beneath this one. The style passed on has the
    // default clear shadow, so this goes only one level deep.
    if (style.shadow.color.a > 0 && style.shadow.blur <= 0) {
        box(rect.moved(style.shadow.offset), {.color = style.shadow.color, .radii = style.radii},
            area.moved(style.shadow.offset));
    } else if (style.shadow.color.a > 0) {
        UiQuad shadow{};
        // Measured from the middle of the unmoved rect, so that the cut moves along with the
        // shadow.
        shadow.part = area.moved(-rect.center());
        shadow.radii = radii;
        shadow.blur = style.shadow.blur;
        contents_->add(UiPaint::Plain, rect.moved(style.shadow.offset), style.shadow.color, shadow);
    }

    UiQuad quad{};
    quad.part = area.moved(-rect.center());
    quad.radii = radii;
    quad.borderWidth = style.borderWidth;
    quad.thirdColor = contents_->faded(style.borderColor);
    UiPaint paint = UiPaint::Plain;
    // There is room for one second colour, so these exclude each other: `bottomColor` wins over
    // `rimColor`, and that over `stripeColor`.
    if (style.bottomColor) {
        paint = UiPaint::Vertical;
        quad.secondColor = contents_->faded(*style.bottomColor);
    } else if (style.rimColor) {
        paint = UiPaint::Radial;
        quad.secondColor = contents_->faded(*style.rimColor);
    } else if (style.stripeColor) {
        quad.secondColor = contents_->faded(*style.stripeColor);
        quad.stripeWidth = style.stripeWidth;
    }

    // The shader for large boxes knows no stripes, border, grayscale or sweep. A stripe colour
    // does no harm beside a bottom or rim colour, because the choice above has already dropped it.
    const bool isSimple = (style.bottomColor || style.rimColor || !style.stripeColor) && style.borderWidth <= 0 &&
                          contents_->grayscale <= 0 && contents_->sweep >= 1;
    const bool isLargeBox = isSimple && contents_->isLarge(rect);
    if (isLargeBox) {
        // Closes the run of the quads before, so that the one ended below holds this box alone and
        // the order of drawing is kept.
        contents_->endRun();
        // The large shader blends two colours in any case; one colour is given to it twice.
        if (paint == UiPaint::Plain) quad.secondColor = contents_->faded(style.color);
    }
    contents_->add(paint, rect, style.color, quad);
    if (isLargeBox) contents_->endRun(&Shaders::largeBox);
}

void UiBatch::text(glm::vec2 origin, const TextLayout& layout, const Color& tint) {
    // One shift for the whole text, so the spacing of its glyphs stays as laid out.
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
    // Asks for the size at which it will appear on the screen, not its size on the canvas.
    const GlyphId id = atlas.picture(emoji, contents_->pixelHeight(rect));
    const Rect bounds = atlas.bounds(id);
    if (bounds.width <= 0) return;
    // The smaller ratio lets all of it fit: bounds of 20 by 20 in a box of 100 by 40 give min(5,
    // 2) = 2, so 40 by 40 in the middle.
    const float scale = std::min(rect.width / bounds.width, rect.height / bounds.height);
    const glm::vec2 size = bounds.size() * scale;
    const glm::vec2 corner = rect.center() - size / 2.f;
    contents_->addGlyph({corner.x, corner.y, size.x, size.y}, id, tint, tint, part);
}

void UiBatch::texture(const Rect& rect, const std::shared_ptr<Texture>& texture, const Color& tint, const Rect& part,
                      const glm::vec4& radii) {
    const bool isLarge = contents_->grayscale <= 0 && contents_->sweep >= 1 && contents_->isLarge(rect);
    // Boxes and glyphs waiting without a texture can share a run with this one, as the full shader
    // reads the atlas and the picture from separate units.
    if (isLarge || (contents_->texture && contents_->texture != texture)) contents_->endRun();
    // Only after `endRun`, which hands the pending texture to the run it closes.
    contents_->texture = texture;
    UiQuad quad{};
    quad.part = part;
    quad.radii = fittingRadii(radii, rect);
    contents_->add(UiPaint::Texture, rect, tint, quad);
    if (isLarge) contents_->endRun(&Shaders::largePicture);
}

}  // namespace engine
