/*
 * Each component reads its object's present state as the start value when it starts and hands
 * Tweens a target, a duration, a loop mode and a setter that applies every value in between.
 * Nothing is kept here afterwards.
 */
#include "game/ui/appearance_tweens.h"

#include "engine/scene/component_types.h"

#include <glm/trigonometric.hpp>

namespace game {
namespace {

const Registered<TweenRotation> rotation;
const Registered<TweenScale> scale;
const Registered<TweenAlphaUI> alpha;

}  // namespace

void TweenRotation::describe(Fields& fields) { describeMembers(fields, MEMBERS(rotateTo, rotationTime, loopType)); }

void TweenRotation::started() {
    // Angles are tweened as three numbers in degrees, not as a quaternion, so a target of 360 from
    // 0 is a full turn and not standing still.
    const glm::vec3 from = glm::degrees(glm::eulerAngles(object().localRotation()));
    Tweens::get().start(object(), from, rotateTo, rotationTime,
                        [this](const glm::vec3& degrees) { object().setLocalAngles(degrees); }, {.loop = loopType});
}

void TweenScale::describe(Fields& fields) { describeMembers(fields, MEMBERS(scaleTo, scaleTime, loopType)); }

void TweenScale::started() {
    Tweens::get().start(object(), object().localScale(), scaleTo, scaleTime,
                        [this](const glm::vec3& size) { object().setLocalScale(size); }, {.loop = loopType});
}

void TweenAlphaUI::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(RectTransForAlpha, targetAlpha, alphaTime, loopType));
}

void TweenAlphaUI::started() {
    // The tween belongs to the group's object, which may be another than this component's own.
    CanvasGroup& group = *RectTransForAlpha;
    Tweens::get().start(group.object(), group.alpha(), targetAlpha, alphaTime,
                        [&group](float value) { group.setAlpha(value); }, {.loop = loopType});
}

}  // namespace game
