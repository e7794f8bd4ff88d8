/*
 * Turns colour text into channels from 0 to 1 and back. `parseColor` sends hex notation straight
 * to `parseHexDigits` and looks other text up by name, whose hex notation then takes the same
 * path; "Red" comes back from `colorToHtml` as "#FF0000FF".
 */
#include "engine/base/color.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <unordered_map>

namespace engine {
namespace {

// Keys have to be in lower case, as `parseColor` folds its text before the search. Values need
// their `#`, or they would be looked up as names again.
const std::unordered_map<std::string_view, std::string_view> namedColors{
    {"aqua", "#00FFFF"},    {"black", "#000000"},         {"blue", "#0000FF"},      {"brown", "#A52A2A"},
    {"cyan", "#00FFFF"},    {"darkblue", "#0000A0"},      {"fuchsia", "#FF00FF"},   {"gray", "#808080"},
    {"green", "#008000"},   {"grey", "#808080"},          {"lightblue", "#ADD8E6"}, {"lime", "#00FF00"},
    {"magenta", "#FF00FF"}, {"maroon", "#800000"},        {"navy", "#000080"},      {"olive", "#808000"},
    {"orange", "#FFA500"},  {"purple", "#800080"},        {"red", "#FF0000"},       {"silver", "#C0C0C0"},
    {"teal", "#008080"},    {"transparent", "#00000000"}, {"white", "#FFFFFF"},     {"yellow", "#FFFF00"},
};

std::optional<Color> parseHexDigits(std::string_view digits) {
    const bool shortForm = digits.size() == 3 || digits.size() == 4;
    if (!shortForm && digits.size() != 6 && digits.size() != 8) return std::nullopt;
    // `from_chars` would stop quietly at a wrong character, so all digits are checked first.
    if (!std::ranges::all_of(digits, [](unsigned char c) { return std::isxdigit(c); })) return std::nullopt;

    // A single digit is divided by 15, which equals doubling it: 8 / 15 is 0x88 / 255. With three
    // or six digits, alpha keeps its 1.
    const std::size_t width = shortForm ? 1 : 2;
    float channels[4] = {0, 0, 0, 1};
    for (std::size_t i = 0; i * width < digits.size(); ++i) {
        unsigned value = 0;
        std::from_chars(digits.data() + i * width, digits.data() + (i + 1) * width, value, 16);
        channels[i] = static_cast<float>(value) / (shortForm ? 15.f : 255.f);
    }
    return Color{channels[0], channels[1], channels[2], channels[3]};
}

// Rounds to the nearest step: 0.5 becomes 127.5 and then 128, written as 80.
int toByte(float channel) { return static_cast<int>(std::lround(std::clamp(channel, 0.f, 1.f) * 255)); }

}  // namespace

std::optional<Color> parseColor(std::string_view text) {
    if (text.starts_with('#')) return parseHexDigits(text.substr(1));
    std::string name(text);
    std::ranges::transform(name, name.begin(), [](unsigned char c) { return static_cast<char>(std::tolower(c)); });
    const auto named = namedColors.find(name);
    return named == namedColors.end() ? std::nullopt : parseColor(named->second);
}

std::string colorToHtml(const Color& color) {
    return fmt::format("#{:02X}{:02X}{:02X}{:02X}", toByte(color.r), toByte(color.g), toByte(color.b), toByte(color.a));
}

}  // namespace engine
