/*
 * Lets an Index be read from a JSON object and written back as one. Reading turns each name into a
 * key and fills the slot that findOrAdd makes for it; writing walks the index in its order and
 * turns keys back into names.
 */
#pragma once

#include "engine/scene/fields.h"
#include "game/data/index.h"

#include <concepts>
#include <optional>
#include <string>

namespace engine {

/// Maps are JSON objects in their own order; numbers and the names of enumerations serve as keys.
template <class Key, class Value>
struct FieldCodec<game::Index<Key, Value>> {
    static void read(const Json& json, game::Index<Key, Value>& values, FieldContext& context) {
        if (!json.is_object()) throw ContentError("takes an object, not " + json.dump());
        // Comes after the check of the shape, so JSON that is no object leaves the old values
        // untouched.
        values.clear();
        for (const auto& [name, value] : json.items()) {
            std::optional<Key> at;
            try {
                at = key(name);
            } catch (const std::exception&) {
                const std::string problem = name + " is no key";
                // The context decides whether a bad key is skipped or ends the reading.
                if (!context.leavesOut(problem)) throw ContentError(problem);
                continue;
            }
            // The slot must exist before readEntry can fill it, so a refused entry is taken out
            // again. With whole numbers as keys, "7" and "07" share one slot.
            if (!readEntry(name, value, values.findOrAdd(*at), context)) values.remove(*at);
        }
    }
    static void write(const game::Index<Key, Value>& values, JsonText& text)
        requires Writable<Value>
    {
        text.beginObject();
        for (const auto& [key, value] : values) {
            text.name(nameOf(key));
            FieldCodec<Value>::write(value, text);
        }
        text.endObject();
    }
    // Where the values are shared pointers, both indexes then point to the same rows.
    static void copy(const game::Index<Key, Value>& from, game::Index<Key, Value>& to, const Copies&) { to = from; }

private:
    static Key key(const std::string& name) {
        if constexpr (std::same_as<Key, std::string>) {
            return name;
        } else if constexpr (NamedEnum<Key>) {
            const auto value = enumValue<Key>(name);
            // A name that isn't known is tried as a number; stoi throws when the text doesn't
            // start with one, and read catches that.
            return value ? *value : static_cast<Key>(std::stoi(name));
        } else {
            return std::stoi(name);
        }
    }
    static std::string nameOf(const Key& key) {
        if constexpr (std::same_as<Key, std::string>)
            return key;
        else if constexpr (NamedEnum<Key>)
            return enumName(key);
        else
            return std::to_string(key);
    }
};

}  // namespace engine
