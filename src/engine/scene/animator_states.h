#pragma once

#include "engine/scene/action.h"
#include "engine/scene/animated_property.h"
#include "engine/scene/easing.h"
#include "engine/scene/fields.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

/// What scene files say about an `Animator`.
namespace engine::animation {

/// `"trigger"`, or the starting value of a switch (`false`) or a number (`0`).
struct Parameter {
    bool isTrigger = false;
    double value = 0;
};

/// `"Show"`, `"!Contract"` or `"BriefInSelected == 2"`.
struct Condition {
    std::string parameter;
    bool (*compare)(double current, double value) = nullptr;
    double value = 0;
};

struct Transition {
    std::string to;
    /// All must hold; the triggers among them are used up.
    std::vector<Condition> when;
    /// When it may be taken, in lengths of the state: 1 is its end, for which one without conditions waits anyway.
    std::optional<double> exitTime;
    /// Seconds over which the values glide from where they were to what the next state says.
    double blend = 0;

    void describe(Fields& fields);
};

/// The movement of one property of one object.
struct Track {
    struct Key {
        double at = 0;
        Json value;
        /// How the value comes from the key before.
        Easing easing = Easing::linear;

        void describe(Fields& fields);
    };
    /// The animator's own object when left out.
    Ref<SceneObject> target;
    std::string property;
    std::vector<Key> keys;

    void describe(Fields& fields);
};

/// Something that happens in the middle of a state.
struct Moment {
    double at = 0;
    std::vector<Action> actions;

    void describe(Fields& fields);
};

struct State {
    /// Seconds; the last key's time when left out.
    double length = 0;
    bool loop = false;
    double speed = 1;
    std::vector<Track> tracks;
    std::vector<Transition> transitions;
    std::vector<Action> onEnter, onExit;
    std::vector<Moment> moments;

    void describe(Fields& fields);
};

}  // namespace engine::animation

namespace engine {

template <>
struct FieldCodec<animation::Parameter> {
    static void read(const Json& json, animation::Parameter& parameter, FieldContext& context);
    static void copy(const animation::Parameter& from, animation::Parameter& to, const Copies&) { to = from; }
};

template <>
struct FieldCodec<animation::Condition> {
    static void read(const Json& json, animation::Condition& condition, FieldContext& context);
    static void copy(const animation::Condition& from, animation::Condition& to, const Copies&) { to = from; }
};

}  // namespace engine
