/*
 * Runs text or CBOR through the parser's events into a `JsonBuilder`; the entry points differ in
 * format and in how they treat members of one name.
 */
#include "engine/base/json.h"

#include "engine/base/foreign_json.h"
#include "engine/base/json_builder.h"

namespace engine {
namespace {

Json read(std::string_view text, SameNames sameNames, Json::input_format_t format = Json::input_format_t::json) {
    JsonBuilder builder(sameNames);
    // The result needs no check, since the builder throws on a parse error.
    Json::sax_parse(text, &builder, format);
    return std::move(builder.root);
}

}  // namespace

Json parseLargeJson(std::string_view text) { return read(text, SameNames::Unexpected); }
Json parseForeignJson(std::string_view text) { return read(text, SameNames::LastCounts); }
Json parseForeignCbor(std::string_view bytes) { return read(bytes, SameNames::LastCounts, Json::input_format_t::cbor); }

Json foreignJsonOrNull(std::string_view text) {
    try {
        return parseForeignJson(text);
    } catch (const std::runtime_error&) {
        // `NoJson` is a runtime_error too, so broken text and too deep nesting both end here.
        return nullptr;
    }
}

}  // namespace engine
