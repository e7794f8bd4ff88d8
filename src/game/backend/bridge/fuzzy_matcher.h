#pragma once

#include <optional>
#include <string_view>

namespace game {

/// Finds texts of which one remembers only some letters.
class FuzzyMatcher {
public:
    struct Match {
        /// All letters of the pattern are there, in their order.
        bool isComplete = false;
        /// Letters that begin a word or follow each other count more; those beside the pattern cost.
        int score = 0;
    };
    static Match FuzzyMatch(std::string_view stringToSearch, std::string_view pattern);
};

}  // namespace game
