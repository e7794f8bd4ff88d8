#include "engine/ui/control.h"

#include "engine/base/clock.h"
#include "engine/ui/canvas.h"

namespace engine {
namespace {

constexpr double pressSeconds = 0.07;

}  // namespace

void Control::describe(Fields& fields) {
    fields("interactable", interactable_);
    fields("greyOut", greysOut_);
    fields("pressScale", pressScale_);
}

void Control::disabled() {
    isDown_ = false;
    UiPart::disabled();
}

void Control::setInteractable(bool interactable) {
    if (interactable_ == interactable) return;
    interactable_ = interactable;
    contentChanged();
}

bool Control::canBePressed() const {
    if (!interactable_ || !isRunning()) return false;
    for (const SceneObject* at = &object(); at; at = at->parent())
        if (const auto* group = at->component<CanvasGroup>(); group && group->isEnabled() && !group->isInteractable())
            return false;
    return true;
}

glm::vec2 Control::pointAt(glm::vec2 pixel) {
    const auto* canvas = object().componentAbove<Canvas>();
    const std::optional<Ray> sight = canvas ? canvas->sightThrough(pixel) : std::nullopt;
    return sight ? place().pointOn(*sight).value_or(glm::vec2(0)) : glm::vec2(0);
}

void Control::showPress(bool isDown) {
    if (isDown_ == isDown) return;
    isDown_ = isDown;
    changedAt_ = Clock::get().realTime();
}

bool Control::isSettling() const { return changedAt_ >= 0 && Clock::get().realTime() < changedAt_ + pressSeconds; }

float Control::currentScale() const {
    if (!isDown_ && !isSettling()) return 1;
    const double done = std::clamp((Clock::get().realTime() - changedAt_) / pressSeconds, 0.0, 1.0);
    return glm::mix(1.f, pressScale_, static_cast<float>(isDown_ ? done : 1 - done));
}

}  // namespace engine
