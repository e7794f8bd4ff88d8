/*
 * Filters the records by the conditions between semicolons, then sorts those left by how well
 * their whole JSON text matches the search. Records are handled by index throughout, so the answer
 * points into the caller's list.
 */
#include "game/backend/bridge/collection_search.h"

#include "game/backend/bridge/fuzzy_matcher.h"

#include <algorithm>
#include <cctype>
#include <functional>
#include <numeric>
#include <ranges>
#include <string>

namespace game {
namespace {

std::string withoutBlanks(auto&& text) {
    std::string kept;
    std::ranges::copy_if(text, std::back_inserter(kept),
                         [](char letter) { return !std::isspace(static_cast<unsigned char>(letter)); });
    return kept;
}

/// Records without such a member fit as well.
bool fits(const Json& record, const std::string& member, const std::string& wanted) {
    const auto found = record.find(member);
    if (found == record.end()) return true;
    // Members that aren't strings are compared as JSON text, so "type:2" fits a type of 2 and also
    // one of 12.
    const std::string text = found->is_string() ? found->get<std::string>() : found->dump();
    return text.find(wanted) != std::string::npos;
}

}  // namespace

std::vector<std::size_t> searchRecords(const std::vector<Json>& records, std::string_view search) {
    std::vector<std::size_t> places(records.size());
    std::iota(places.begin(), places.end(), 0);
    for (const auto condition : std::views::split(search, ';')) {
        std::vector<std::string> parts;
        for (const auto part : std::views::split(condition, ':')) parts.push_back(withoutBlanks(part));
        // A condition without a colon or a member name excludes nothing, but its letters still
        // count in the ranking.
        if (parts.size() < 2 || parts[0].empty()) continue;
        std::erase_if(places, [&](std::size_t place) { return !fits(records[place], parts[0], parts[1]); });
    }
    std::vector<int> scores;
    // Excluded records are scored too, so that a record's index is also the index of its score.
    for (const Json& record : records) FuzzyMatcher::FuzzyMatch(record.dump(), search, scores.emplace_back());
    std::ranges::stable_sort(places, std::greater(), [&](std::size_t place) { return scores[place]; });
    return places;
}

}  // namespace game
