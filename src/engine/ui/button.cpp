/*
 * Runs the actions from the scene file when a button is tapped, then raises onClick for listeners
 * in code.
 */
#include "engine/ui/button.h"

#include "engine/scene/component_types.h"

namespace engine {
namespace {

const Registered<Button> registeredButton;

}  // namespace

void Button::describe(Fields& fields) {
    Control::describe(fields);
    fields("onClick", actions_);
}

void Button::onPointerClick(int) {
    // An action may destroy the button, so its event is touched only if this reference still
    // holds.
    const Ref<Button> self = this;
    runAll(actions_);
    if (self) onClick.raise();
}

}  // namespace engine
