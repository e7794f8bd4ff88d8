#pragma once

#include "engine/base/foreign_json.h"
#include "engine/base/type_name.h"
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

    /// The same JSON as a tree instead of a text.
    template <class T>
    static Json getNodeFromObject(const T& value) {
        return Json::parse(getJSONFromObject(value));
    }

    /// Throws when the text makes no such record; there are no half-read ones. The error may quote the text.
    template <class T>
    static T getObjectFromJson(const std::string& text) {
        try {
            return valueFromForeignJson<T>(parseForeignJson(text));
        } catch (const std::exception& error) {
            logFailure(typeName<T>(), error);
            throw;
        }
    }

    /// The same JSON with the keys of every object in alphabetical order.
    static std::string SortJSONAlphabetically(const std::string& text);
    static Json SortJsonNodesAlphabetically(Json value);

private:
    static void logFailure(std::string_view record, const std::exception& error);
};

}  // namespace game
