#pragma once

#include <nlohmann/json.hpp>

#include <string_view>

namespace engine {

/// JSON whose members keep the order in which they were written.
using Json = nlohmann::ordered_json;

/// Like `Json::parse`, but also quick with objects of thousands of members, whose names must differ.
Json parseLargeJson(std::string_view text);

}  // namespace engine
