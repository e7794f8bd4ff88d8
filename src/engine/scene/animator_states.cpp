/*
 * Lists the scene file fields of an animator's parts and reads its two short forms, parameters and
 * conditions. Both work on doubles, with true as 1, false as 0 and a trigger at 0 until set, so
 * one kind of comparison serves them all.
 */
#include "engine/scene/animator_states.h"

#include <sstream>

namespace engine {
namespace animation {

void Transition::describe(Fields& fields) {
    fields("to", to);
    fields("when", when);
    fields("exitTime", exitTime);
    fields("blend", blend);
}

void Track::Key::describe(Fields& fields) {
    fields("at", at);
    fields("value", value);
    fields("easing", easing);
}

void Track::describe(Fields& fields) {
    fields("target", target);
    fields("property", property);
    fields("keys", keys);
}

void Moment::describe(Fields& fields) {
    fields("at", at);
    fields("do", actions);
}

void State::describe(Fields& fields) {
    fields("length", length);
    fields("loop", loop);
    fields("speed", speed);
    fields("tracks", tracks);
    fields("transitions", transitions);
    fields("onEnter", onEnter);
    fields("onExit", onExit);
    fields("moments", moments);
}

}  // namespace animation

void FieldCodec<animation::Parameter>::read(const Json& json, animation::Parameter& parameter, FieldContext&) {
    if (json == "trigger")
        parameter = {true, 0};
    else if (json.is_boolean())
        parameter = {false, json.get<bool>() ? 1.0 : 0.0};
    else if (json.is_number())
        parameter = {false, json.get<double>()};
    else
        throw ContentError("a parameter is \"trigger\", true, false or a number, not " + json.dump());
}

void FieldCodec<animation::Condition>::read(const Json& json, animation::Condition& condition, FieldContext&) {
    // Lambdas without captures turn into plain function pointers, which a Condition can hold and
    // copy by assignment.
    static const std::map<std::string, bool (*)(double, double)> comparisons{
        {"==", [](double x, double y) { return x == y; }},
        {"!=", [](double x, double y) { return x != y; }},
        {"<", [](double x, double y) { return x < y; }},
        {">", [](double x, double y) { return x > y; }},
    };
    const auto text = json.get<std::string>();
    // "!Contract" becomes Contract == 0.
    if (text.starts_with('!')) {
        condition = {text.substr(1), comparisons.at("=="), 0};
    } else if (text.find(' ') == std::string::npos) {
        // "Show" becomes Show != 0, which a set trigger or a true switch meets.
        condition = {text, comparisons.at("!="), 0};
    } else {
        std::istringstream words(text);
        std::string comparison;
        words >> condition.parameter >> comparison >> condition.value;
        // "BriefInSelected == 2" splits into three words. The number must end the text, so "Level
        // == 2 x" fails the eof test, and a comparison outside the table, such as ">=", is refused
        // too.
        if (!words || !words.eof() || !comparisons.contains(comparison))
            throw ContentError(json.dump() + " is no condition");
        condition.compare = comparisons.at(comparison);
    }
}

}  // namespace engine
