#pragma once

#include "engine/base/json.h"

#include <cstddef>
#include <stdexcept>
#include <string_view>

namespace engine {

/// A text that is no JSON.
struct NoJson : std::runtime_error {
    NoJson(const char* what, std::size_t where) : std::runtime_error(what), byte(where) {}
    /// What makes no sense ends with this one, counted from 1.
    std::size_t byte;
};

/// Reads JSON that comes from outside: downloads, messages, other devices. Throws `std::runtime_error` for what is no
/// JSON, and for what is nested so deeply that looking through it would use up the stack.
Json parseForeignJson(std::string_view text);
/// The same for CBOR.
Json parseForeignCbor(std::string_view bytes);
/// Null in place of what `parseForeignJson` throws for.
Json foreignJsonOrNull(std::string_view text);

}  // namespace engine
