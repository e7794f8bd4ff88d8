/*
 * Walks through the text once and takes each letter of the pattern at its first chance, adding up
 * a score on the way. The score of the latest hit is held back, because a repeat of the same
 * letter may still replace it, and joins the sum when the next hit comes or the text ends.
 */
#include "game/backend/bridge/fuzzy_matcher.h"

#include <algorithm>
#include <cctype>

namespace game {
namespace {

constexpr int bonusForNeighbour = 5;
constexpr int bonusAfterSeparator = 10;
constexpr int bonusForHump = 10;
constexpr int penaltyForLeadingLetter = -3;
constexpr int largestLeadingPenalty = -9;
constexpr int penaltyForOtherLetter = -1;

char lower(char letter) { return static_cast<char>(std::tolower(static_cast<unsigned char>(letter))); }
bool isLower(char letter) { return std::islower(static_cast<unsigned char>(letter)) != 0; }
bool isUpper(char letter) { return std::isupper(static_cast<unsigned char>(letter)) != 0; }
bool isSeparator(char letter) { return letter == ' ' || letter == '_'; }

}  // namespace

bool FuzzyMatcher::FuzzyMatch(std::string_view stringToSearch, std::string_view pattern) {
    int score = 0;
    return !pattern.empty() && FuzzyMatch(stringToSearch, pattern, score);
}

// An empty pattern counts as found here and costs 1 for each letter of the text, so the overload
// above has to reject it itself.
bool FuzzyMatcher::FuzzyMatch(std::string_view stringToSearch, std::string_view pattern, int& outScore) {
    struct Candidate {
        char letter;
        int score;
    };
    // Of equal letters in a row of hits, the one with the highest score counts.
    std::optional<Candidate> best;
    int score = 0;
    std::size_t found = 0;
    bool wasMatch = false;
    // Lets the text's first letter count as the beginning of a word.
    char previous = ' ';

    for (std::size_t i = 0; i < stringToSearch.size(); ++i) {
        const char letter = stringToSearch[i];
        const std::optional<char> wanted = found < pattern.size() ? std::optional(lower(pattern[found])) : std::nullopt;
        const bool isNext = wanted == lower(letter);
        const bool isAgain = best && best->letter == lower(letter);
        if (best && (isNext || wanted == best->letter)) {
            score += best->score;
            best.reset();
        }
        if (isNext || isAgain) {
            // A first hit at index 2 costs 6, from index 3 on 9, besides the 1 for each letter
            // passed over.
            if (found == 0) score += std::max(penaltyForLeadingLetter * static_cast<int>(i), largestLeadingPenalty);
            const int letterScore = (wasMatch ? bonusForNeighbour : 0) +
                                    (isSeparator(previous) ? bonusAfterSeparator : 0) +
                                    (isLower(previous) && isUpper(letter) ? bonusForHump : 0);
            if (isNext) ++found;
            // A repeat with an equal or higher score takes over, and the hit it replaces costs 1.
            // For "b" in "abB", the B gets 5 + 10 and replaces the b: -1 - 3 - 1 + 15 = 10.
            if (letterScore >= (best ? best->score : 0)) {
                if (best) score += penaltyForOtherLetter;
                best = {lower(letter), letterScore};
            }
        } else {
            score += penaltyForOtherLetter;
        }
        wasMatch = isNext || isAgain;
        previous = letter;
    }
    outScore = score + (best ? best->score : 0);
    return found == pattern.size();
}

}  // namespace game
