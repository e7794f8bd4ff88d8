/*
 * Two switches, offered by name through describe: one changes a group's alpha, the other flips an
 * object's active state. Both read the present state from their container rather than keep their
 * own, and both need that container to be set.
 */
#include "game/core/widgets/toggle_state.h"

#include "engine/scene/component_types.h"
#include "engine/scene/tweens.h"

namespace game {
namespace {

const Registered<ToggleCanvasState> canvasState;
const Registered<ToggleEnabledState> enabledState;

}  // namespace

void ToggleCanvasState::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_container, _animTime, tweenType));
    fields.method("ToggleState", this, &ToggleCanvasState::ToggleState);
}

void ToggleCanvasState::ToggleState() {
    CanvasGroup& group = *_container;
    // Only an alpha of exactly 1 leads to 0; a group at 0.5 goes to 1.
    const float target = group.alpha() == 1 ? 0.f : 1.f;
    if (_animTime == 0) return group.setAlpha(target);
    Tweens::get().start(group.object(), group.alpha(), target, _animTime,
                        [&group](float alpha) { group.setAlpha(alpha); }, {.easing = tweenType});
}

void ToggleEnabledState::describe(Fields& fields) {
    fields("_container", _container);
    fields.method("ToggleState", this, &ToggleEnabledState::ToggleState);
}

void ToggleEnabledState::ToggleState() { _container->setActive(!IsActive()); }

}  // namespace game
