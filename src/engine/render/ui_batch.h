#pragma once

#include "engine/base/color.h"
#include "engine/base/rect.h"
#include "engine/render/text_layout.h"
#include "engine/render/texture.h"

#include <glm/mat4x4.hpp>
#include <glm/vec4.hpp>

#include <memory>
#include <optional>
#include <string_view>

namespace engine {

struct BoxShadow {
    glm::vec2 offset{0, 0};
    float blur = 0;
    Color color = Color::clear();
};

/// Looks of a box: what its corners, edge and inside are like.
struct BoxStyle {
    Color color = Color::white();
    /// The inside runs from `color` at the top to this at the bottom.
    std::optional<Color> bottomColor{};
    /// The inside runs from `color` in the middle to this at the edge.
    std::optional<Color> rimColor{};
    /// Slanted stripes of this colour lie over the inside.
    std::optional<Color> stripeColor{};
    float stripeWidth = 12;

    /// The radii of the top left, top right, bottom right and bottom left corner; never more than fits.
    glm::vec4 radii{0};
    /// The border lies inside the box.
    float borderWidth = 0;
    Color borderColor = Color::white();
    BoxShadow shadow{};
};

/// Draws the flat things of a screen: boxes, pictures, texts, photos. They appear in the order of the calls, and go to
/// the graphics card together as far as they share their texture.
///
///     batch.begin(UiBatch::screen(window.size()));
///     batch.box({20, 20, 200, 44}, {.radii = glm::vec4(22)});
///     batch.text({40, 20}, layoutText("12,450", style, {160, 44}));
///     batch.end();
///
/// The matrix of `begin` takes canvas positions to the screen or, with a camera's matrix, into the world.
class UiBatch {
public:
    UiBatch();
    ~UiBatch();

    /// One unit to a pixel, origin at the bottom left.
    static glm::mat4 screen(glm::vec2 size);

    void begin(const glm::mat4& canvasToClip);
    void end();
    /// Repeats what the last `begin` to `end` drew, at hardly any cost. Does nothing, and answers false, when it has to
    /// be given anew.
    bool drawAgain();

    /// Takes the positions of the following calls to canvas positions; flat or turned in space.
    void setTransform(const glm::mat4& localToCanvas);
    /// Nothing shows outside of this area of the canvas, whatever the transform.
    void setClip(const std::optional<Rect>& area);
    /// Multiplies the opacity of what follows.
    void setOpacity(float opacity);
    /// 0 shows colours, 1 only their brightness.
    void setGrayscale(float amount);
    /// Shows only this part of the way round, with the clock from the top; 1 shows everything.
    void setSweep(float part);

    /// Nothing of it shows outside of `area`.
    void box(const Rect& rect, const BoxStyle& style, const Rect& area = everywhere);
    /// `layout` positions count from `origin`. `tint` multiplies every glyph's colour.
    void text(glm::vec2 origin, const TextLayout& layout, const Color& tint = Color::white());
    /// An emoji, as large as fits into the middle of the box. `part`, in fractions, is what shows of it.
    void picture(const Rect& rect, std::string_view emoji, const Color& tint = Color::white(),
                 const Rect& part = {0, 0, 1, 1});
    /// A photo, video frame or image file, stretched to the box. `part` is in texture coordinates.
    void texture(const Rect& rect, const std::shared_ptr<Texture>& texture, const Color& tint = Color::white(),
                 const Rect& part = {0, 0, 1, 1}, const glm::vec4& radii = glm::vec4(0));

private:
    static constexpr Rect everywhere{-1e6f, -1e6f, 2e6f, 2e6f};

    struct Contents;
    std::unique_ptr<Contents> contents_;
};

}  // namespace engine
