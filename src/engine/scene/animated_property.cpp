/*
 * Maps property names to writers, and scene file values to the four-channel form that animators
 * work with. Registrations fill one table; bind picks the entry that fits an object, and its kind
 * then tells read how to take a value.
 */
#include "engine/scene/animated_property.h"

#include "engine/scene/fields.h"

#include <algorithm>
#include <map>
#include <vector>

namespace engine {
namespace {

// Lives inside a function because static registrations in other source files run in no fixed
// order. Entries of a multimap stay in place, so the Kind pointers that bind hands out outlast
// later additions.
std::multimap<std::string, AnimatedProperty::Kind, std::less<>>& properties() {
    static std::multimap<std::string, AnimatedProperty::Kind, std::less<>> all;
    return all;
}

std::vector<std::string>& texts() {
    static std::vector<std::string> all;
    return all;
}

const AnimatedProperty animatedActive("active", &SceneObject::setActive);
const AnimatedProperty position("position", &SceneObject::setLocalPosition);
const AnimatedProperty rotation("rotation", &SceneObject::setLocalAngles);
const AnimatedProperty animatedScale("scale", &SceneObject::setLocalScale);

}  // namespace

void AnimatedProperty::add(std::string_view name, Kind kind) { properties().emplace(name, std::move(kind)); }

AnimatedProperty::Bound AnimatedProperty::bind(std::string_view name, SceneObject& object) {
    const auto [first, last] = properties().equal_range(name);
    // Entries of one name are tried in the order they were registered; an empty writer passes on
    // to the next.
    for (auto it = first; it != last; ++it)
        if (Writer write = it->second.writerFor(object)) return {&it->second, std::move(write)};
    throw ContentError(object.path() + " has no \"" + std::string(name) + "\" to animate");
}

const std::string& AnimatedProperty::textAt(int number) { return texts().at(static_cast<std::size_t>(number)); }

AnimatedProperty::Value AnimatedProperty::read(const Json& json, const Kind& kind) {
    if (kind.isOfTexts) {
        const auto known = std::ranges::find(texts(), json.get<std::string>());
        // Taken before push_back, which may invalidate the iterator. With two texts known, a new
        // one gets 2, its index once added.
        const auto number = static_cast<float>(known - texts().begin());
        if (known == texts().end()) texts().push_back(json.get<std::string>());
        return Value(number);
    }
    if (json.is_boolean()) return Value(json.get<bool>() ? 1 : 0);
    // Fills all four channels, so 2 as a scale means 2 on each axis.
    if (json.is_number()) return Value(json.get<float>());
    if (json.is_string() && kind.size == 4) {
        const auto color = valueFromJson<Color>(json);
        return {color.r, color.g, color.b, color.a};
    }
    if (!json.is_array() || json.size() != static_cast<std::size_t>(kind.size))
        throw ContentError("a value of " + std::to_string(kind.size) + " numbers is expected in place of " +
                           json.dump());
    Value value(0);
    for (int i = 0; i < kind.size; ++i) value[i] = json[static_cast<std::size_t>(i)].get<float>();
    return value;
}

}  // namespace engine
