#include "engine/base/json.h"

#include "engine/base/json_builder.h"

namespace engine {

Json parseLargeJson(std::string_view text) {
    constexpr bool checksNames = false;
    JsonBuilder builder(checksNames);
    Json::sax_parse(text, &builder);
    return std::move(builder.root);
}

}  // namespace engine
