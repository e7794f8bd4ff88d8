#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A colour with its opacity; channels run from 0 to 1.
struct Color {
    float r = 0, g = 0, b = 0, a = 1;

    static constexpr Color white() { return {1, 1, 1, 1}; }
    static constexpr Color black() { return {0, 0, 0, 1}; }
    static constexpr Color clear() { return {0, 0, 0, 0}; }

    /// The same colour with another opacity.
    constexpr Color withAlpha(float alpha) const { return {r, g, b, alpha}; }

    friend constexpr bool operator==(const Color&, const Color&) = default;
};

/// Channel by channel, as when an image is tinted.
constexpr Color operator*(const Color& x, const Color& y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }

/// From `from` at 0 to `to` at 1.
constexpr Color mix(const Color& from, const Color& to, float amount) {
    return {from.r + (to.r - from.r) * amount, from.g + (to.g - from.g) * amount, from.b + (to.b - from.b) * amount,
            from.a + (to.a - from.a) * amount};
}

/// Reads HTML notation: `#RGB`, `#RGBA`, `#RRGGBB`, `#RRGGBBAA` or a common name such as "yellow".
/// Gives nothing for any other text.
std::optional<Color> parseColor(std::string_view text);

/// `#RRGGBBAA`, with channels outside 0 to 1 clamped.
std::string colorToHtml(const Color& color);

}  // namespace engine
