#pragma once

#include "engine/scene/fields.h"

#include <vector>

namespace engine {

/// What a button or toggle does, as its scene file says it:
/// `{"target": "/Menu", "call": "Open", "with": "Store"}`.
class Action {
public:
    void run() const;

private:
    friend struct FieldCodec<Action>;
    void describe(Fields& fields);
    /// Finds the component that has the method; throws when the target has none.
    void bind();

    Ref<SceneObject> target_;
    Ref<Component> component_;
    std::string call_;
    Json with_;
};

void runAll(const std::vector<Action>& actions);

template <>
struct FieldCodec<Action> {
    static void read(const Json& json, Action& action, FieldContext& context);
    static void copy(const Action& from, Action& to, const Copies& copies);
};

}  // namespace engine
