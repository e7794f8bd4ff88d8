#pragma once

#include "engine/base/log.h"
#include "engine/scene/fields.h"
#include "game/core/game.h"

#include <stdexcept>
#include <string>

namespace game {

/// The way in and out for all JSON of the publisher's services.
class JsonHelper {
public:
    template <class T>
    static std::string getJSONFromObject(const T& value) {
        return valueToJson(value).dump();
    }

    /// Throws when the text makes no such record; there are no half-read ones.
    template <class T>
    static T getObjectFromJson(const std::string& text) {
        try {
            return valueFromForeignJson<T>(Json::parse(text));
        } catch (const std::exception& error) {
            log::error("Loading or parsing JSON failed: {}", error.what());
            throw std::runtime_error("unreadable answer");
        }
    }
};

}  // namespace game
