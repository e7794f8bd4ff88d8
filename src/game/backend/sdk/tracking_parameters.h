/*
 * Gathers named values in one JSON object and gives it out as text, either whole or with some
 * values masked. `set` chooses at compile time, by the value's exact type, how it is stored:
 * nested parameters stay objects, while a list becomes a string that itself contains JSON. The
 * masking works on a copy, so the stored values stay as they were set.
 */
#pragma once

#include "engine/base/json.h"
#include "engine/base/type_name.h"
#include "game/core/game_log.h"

#include <cmath>
#include <concepts>
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// What a tracking event tells, by name and in the order in which it was set, as it will travel.
class TrackingParameters {
public:
    template <class T>
    void set(const std::string& name, const T& value) {
        // A type that fits no branch, such as double, is only logged, and an earlier value under
        // that name stays.
        if constexpr (std::same_as<T, std::nullptr_t>)
            _json[name] = "";
        else if constexpr (std::same_as<T, TrackingParameters>)
            _json[name] = value._json;
        else if constexpr (isPlain<T> || std::same_as<T, Json>)
            _json[name] = toJson(value);
        else if constexpr (isPlainList<T>)
            _json[name] = listText(value);
        else
            log::error(
                "The parameter {} is a {}: only texts, booleans, floats, integers, JSON and parameters can be sent",
                name, typeName<T>());
    }
    bool has(const std::string& name) const { return _json.contains(name); }
    /// Sends a value as its JSON text from here on, if there is one.
    void turnIntoText(const std::string& name) {
        // Once an object has become a string, a second call finds no object and changes nothing.
        if (has(name) && _json[name].is_object()) _json[name] = _json[name].dump();
    }

    std::string text() const { return _json.dump(); }
    /// The text without the proof of a purchase.
    std::string textForLog() const {
        Json json = _json;
        for (const char* secret : {"token", "transactionId"})
            if (json.contains(secret)) json[secret] = "...";
        return json.dump();
    }

private:
    template <class T>
    static constexpr bool isPlain = std::same_as<T, bool> || std::same_as<T, int> || std::same_as<T, float> ||
                                    std::convertible_to<const T&, std::string_view>;

    // The inner `requires` tests the value of `isPlain`, not just whether it compiles. A type
    // without `value_type` gives false instead of an error.
    template <class T>
    static constexpr bool isPlainList = requires { requires isPlain<typename T::value_type>; };

    template <class T>
    static Json toJson(const T& value) {
        // Infinity and NaN, which JSON can't express, become 0.
        if constexpr (std::convertible_to<const T&, std::string_view>)
            return std::string_view(value);
        else if constexpr (std::same_as<T, float>)
            return Json::parse(fmt::format("{}", std::isfinite(value) ? value : 0));  // 0.1, not 0.10000000149
        else
            return value;
    }
    template <class List>
    static std::string listText(const List& list) {
        // The list {1, 2} gives the string "[1,2]", an empty one "[]".
        Json array = Json::array();
        for (const auto& value : list) array.push_back(toJson<typename List::value_type>(value));
        return array.dump();
    }

    Json _json = Json::object();
};

}  // namespace game
