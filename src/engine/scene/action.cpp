/*
 * Calls a component's method by the name a scene file gives. Reading fills the fields, a step
 * deferred through afterLinks picks the component, and each run looks the method up again and
 * passes it the stored JSON.
 */
#include "engine/scene/action.h"

#include "engine/base/guarded.h"

namespace engine {
namespace {

/// Finds one method by name among all that a component describes.
struct MethodFinder : Fields {
    std::string_view wanted;
    std::function<void(const Json&)> found;

    explicit MethodFinder(std::string_view name) : wanted(name) {}
    void visit(std::string_view, void*, const FieldType&) override {}
    void visitMethod(std::string_view name, const std::function<void(const Json&)>& call) override {
        // A later method of the same name replaces an earlier one.
        if (name == wanted) found = call;
    }
};

}  // namespace

void Action::describe(Fields& fields) {
    fields("target", target_);
    fields("call", call_);
    fields("with", with_);
}

void Action::bind() {
    for (const auto& component : target_->components()) {
        MethodFinder finder(call_);
        component->describe(finder);
        if (!finder.found) continue;
        // The first component with the method wins, in the order of the object's list.
        component_ = component.get();
        return;
    }
    throw ContentError(target_->path() + " has no method \"" + call_ + "\"");
}

void Action::run() const {
    MethodFinder finder(call_);
    component_->describe(finder);
    finder.found(with_);
}

void runAll(const std::vector<Action>& actions) {
    // Walks a copy, since an action may change or destroy the list that it came from.
    for (const Action& action : std::vector(actions)) guarded("action", [&] { action.run(); });
}

void FieldCodec<Action>::read(const Json& json, Action& action, FieldContext& context) {
    FieldReader reader(json, context);
    action.describe(reader);
    reader.finish();
    context.afterLinks([&action] { action.bind(); });
}

void FieldCodec<Action>::copy(const Action& from, Action& to, const Copies& copies) {
    FieldCodec<Ref<SceneObject>>::copy(from.target_, to.target_, copies);
    // The reference to the component is carried over like the target's, so a copy needs no bind of
    // its own.
    FieldCodec<Ref<Component>>::copy(from.component_, to.component_, copies);
    to.call_ = from.call_;
    to.with_ = from.with_;
}

}  // namespace engine
