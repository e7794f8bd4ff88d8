#pragma once

#include "engine/base/log.h"

#include <exception>
#include <string_view>

namespace engine {

/// Runs one callback. What it throws is logged with `who`, and the game goes on with the next one.
template <class Callback>
void guarded(std::string_view who, Callback&& callback) {
    try {
        callback();
    } catch (const std::exception& error) {
        log::error("{}: {}", who, error.what());
    }
}

}  // namespace engine
