#pragma once

#include <optional>
#include <string_view>

namespace game {

/// Finds texts of which one remembers only some letters.
class FuzzyMatcher {
public:
    /// Whether the text has all letters of the pattern, in order and in any letter case. False when either is empty.
    static bool FuzzyMatch(std::string_view stringToSearch, std::string_view pattern);
    /// In `outScore`, letters that begin a word or follow each other count more; those beside the pattern cost.
    static bool FuzzyMatch(std::string_view stringToSearch, std::string_view pattern, int& outScore);
};

}  // namespace game
