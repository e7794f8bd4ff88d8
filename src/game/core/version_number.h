#pragma once

#include <compare>
#include <optional>
#include <string_view>
#include <vector>

namespace game {

/// A version of the game, such as 1.4 or 1.4.0. A part that isn't given is lower than any that is.
class VersionNumber {
public:
    /// None for a text that isn't two to four whole numbers between dots.
    static std::optional<VersionNumber> parse(std::string_view text);

    auto operator<=>(const VersionNumber&) const = default;

private:
    std::vector<int> parts_;
};

}  // namespace game
