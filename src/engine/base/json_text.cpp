/*
 * Appends JSON to a single string, whose last character tells whether the next piece needs a
 * comma.
 */
#include "engine/base/json_text.h"

#include "engine/base/json.h"

#include <algorithm>

namespace engine {
namespace {

// Bytes beyond ASCII fail this test whether char is signed or not.
bool isPlain(char letter) { return letter >= ' ' && letter <= '~' && letter != '"' && letter != '\\'; }

}  // namespace

void JsonText::separate() {
    // A finished string ends with its quote, so a colon or bracket inside it can't be mistaken for
    // an opening one.
    if (!text_.empty() && std::string_view("{[:").find(text_.back()) == std::string_view::npos) text_ += ',';
}

void JsonText::written(std::string_view json) {
    separate();
    text_ += json;
}

void JsonText::value(std::string_view text) {
    separate();
    if (std::ranges::all_of(text, isPlain))
        (text_ += '"').append(text) += '"';
    else  // a broken letter must not keep the rest from being written
        text_ += Json(text).dump(-1, ' ', false, Json::error_handler_t::replace);
}

void JsonText::name(std::string_view name) {
    value(name);
    text_ += ':';
}

}  // namespace engine
