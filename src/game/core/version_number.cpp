/*
 * Reads a text number by number into the parts that the defaulted comparison orders from left to
 * right.
 */
#include "game/core/version_number.h"

#include <charconv>

namespace game {

std::optional<VersionNumber> VersionNumber::parse(std::string_view text) {
    VersionNumber version;
    for (const char *at = text.data(), *end = at + text.size();; ++at) {
        const auto [next, error] = std::from_chars(at, end, version.parts_.emplace_back());
        // from_chars accepts a minus sign, hence the second test; an empty part, as in "1..4" or
        // "1.", is already an error.
        if (error != std::errc() || *at == '-') return std::nullopt;
        if ((at = next) == end) break;
        if (*at != '.') return std::nullopt;
    }
    const std::size_t count = version.parts_.size();
    return count >= 2 && count <= 4 ? std::optional(version) : std::nullopt;
}

}  // namespace game
