#pragma once

#include "engine/base/color.h"
#include "engine/base/json.h"
#include "engine/scene/scene_object.h"

#include <glm/vec4.hpp>

#include <concepts>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine {

/// Something about an object that animators may move, by the name that scene files use. A component adds its own in
/// its .cpp, by setter or by member: `const AnimatedProperty alpha("alpha", &CanvasGroup::setAlpha);`
/// Several components may share a name: the first that the object has is meant.
class AnimatedProperty {
public:
    /// One to four channels, the rest unused. Texts are numbered.
    using Value = glm::vec4;
    using Writer = std::function<void(const Value&)>;

    template <class Target, class Argument>
    AnimatedProperty(std::string_view name, void (Target::*write)(Argument)) {
        add<Target, std::remove_cvref_t<Argument>>(
            name, [write](Target& target, const auto& value) { (target.*write)(value); });
    }
    template <class Target, class Member>
        requires(!std::is_function_v<Member>)
    AnimatedProperty(std::string_view name, Member Target::* member) {
        add<Target, Member>(name, [member](Target& target, const auto& value) { target.*member = value; });
    }

    struct Kind {
        int size;
        /// Keeps each value up to the next one, with nothing between.
        bool isStepped;
        bool isOfTexts;
        /// Empty when the object has no such property.
        std::function<Writer(SceneObject&)> writerFor;
    };
    struct Bound {
        const Kind* kind;
        Writer write;
    };
    /// Throws a ContentError when the object has no property of this name.
    static Bound bind(std::string_view name, SceneObject& object);
    /// Takes a list of numbers, one number for all channels, true or false, a colour or a text.
    static Value read(const Json& json, const Kind& kind);

private:
    static void add(std::string_view name, Kind kind);

    template <class Target, class Plain, class Write>
    static void add(std::string_view name, Write write) {
        constexpr bool isStepped = std::same_as<Plain, bool> || isText<Plain>;
        add(name, Kind{sizeOf<Plain>(), isStepped, isText<Plain>, [write](SceneObject& object) -> Writer {
                           const Ref<Target> target = find<Target>(object);
                           if (!target) return {};
                           return [target, write](const Value& value) {
                               if (target) write(*target, as<Plain>(value));
                           };
                       }});
    }
    template <class Target>
    static Target* find(SceneObject& object) {
        if constexpr (std::same_as<Target, SceneObject>)
            return &object;
        else
            return object.component<Target>();
    }
    template <class T>
    static constexpr bool isText = std::same_as<T, std::string>;
    /// Every text that some animator writes, by its number.
    static const std::string& textAt(int number);
    template <class T>
    static constexpr int sizeOf() {
        if constexpr (std::same_as<T, Color>)
            return 4;
        else if constexpr (std::is_arithmetic_v<T> || isText<T>)
            return 1;
        else
            return T::length();
    }
    template <class T>
    static T as(const Value& value) {
        if constexpr (std::same_as<T, Color>)
            return {value.r, value.g, value.b, value.a};
        else if constexpr (isText<T>)
            return textAt(static_cast<int>(value.x));
        else if constexpr (std::is_arithmetic_v<T>)
            return static_cast<T>(value.x);
        else
            return T(value);
    }
};

}  // namespace engine
