/*
 * Sorts the keys of JSON objects at every depth and logs failed parsing without quoting the input.
 */
#include "game/backend/sdk/json_helper.h"

#include "engine/base/log.h"
#include "engine/text/unicode.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace game {

std::string JsonHelper::SortJSONAlphabetically(const std::string& text) {
    return SortJsonNodesAlphabetically(parseForeignJson(text)).dump();
}

Json JsonHelper::SortJsonNodesAlphabetically(Json value) {
    if (!value.is_structured()) return value;
    // Children are sorted first, arrays included; an array keeps the order of its elements.
    for (Json& each : value) each = SortJsonNodesAlphabetically(std::move(each));
    if (value.is_array()) return value;
    std::vector<std::string> keys;
    for (const auto& each : value.items()) keys.push_back(each.key());
    // Case is ignored, so "a" comes before "B", which a plain comparison would reverse. Keys that
    // differ only in case keep their relative order.
    std::ranges::stable_sort(keys, {}, [](const std::string& key) { return lowerCase(key); });
    Json sorted = Json::object();
    // The keys were copied beforehand, so the values can be moved out one by one.
    for (const std::string& key : keys) sorted[key] = std::move(value[key]);
    return sorted;
}

// The error's own words may quote a token or a receipt.
void JsonHelper::logFailure(std::string_view record, const std::exception& error) {
    const auto* noJson = dynamic_cast<const NoJson*>(&error);
    log::info("Loading or parsing of {} failed: {}", record,
              noJson ? fmt::format("no JSON from byte {} on", noJson->byte) : "a member has the wrong form");
}

}  // namespace game
