#pragma once

#include "engine/scene/fields.h"
#include "game/core/game.h"

#include <string>

namespace game {

/// The way in and out for all JSON of the publisher's services.
class JsonHelper {
public:
    template <class T>
    static std::string getJSONFromObject(const T& value) {
        return valueToText(value);
    }

    /// The same before it is written out.
    template <class T>
    static Json getNodeFromObject(const T& value) {
        return Json::parse(getJSONFromObject(value));
    }

    /// Throws when the text makes no such record; there are no half-read ones. The error may quote the text.
    template <class T>
    static T getObjectFromJson(const std::string& text) {
        return valueFromForeignJson<T>(Json::parse(text));
    }
};

}  // namespace game
