/*
 * Decides whether a control can be pressed, and works out how a press or a refusal looks.
 * showPress() and shakeHead() only note the time; currentScale(), currentShift() and isSettling()
 * derive the look from the clock whenever they are asked, so no step per frame is needed here.
 */
#include "engine/ui/control.h"

#include "engine/base/clock.h"
#include "engine/ui/canvas.h"

#include <cmath>
#include <glm/gtc/constants.hpp>

namespace engine {
namespace {

constexpr double pressSeconds = 0.07;
constexpr double shakeSeconds = 0.35;

}  // namespace

void Control::describe(Fields& fields) {
    fields("interactable", interactable_);
    fields("greyOut", greysOut_);
    fields("refuses", refuses_);
    fields("pressScale", pressScale_);
}

void Control::disabled() {
    // Set without a new time, so that the control doesn't come back held down.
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
    // Goes up to the root: one enabled group that says no is enough, whatever groups further in
    // say.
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
    // Telling the same state twice mustn't start the movement again.
    if (isDown_ == isDown) return;
    isDown_ = isDown;
    changedAt_ = Clock::get().realTime();
}

void Control::shakeHead() { refusedAt_ = Clock::get().realTime(); }

bool Control::isSettling() const {
    const double now = Clock::get().realTime();
    return (changedAt_ >= 0 && now < changedAt_ + pressSeconds) || (refusedAt_ >= 0 && now < refusedAt_ + shakeSeconds);
}

float Control::currentShift() const {
    constexpr float reach = 6, turns = 2.5f;
    if (refusedAt_ < 0) return 0;
    const auto done = static_cast<float>((Clock::get().realTime() - refusedAt_) / shakeSeconds);
    // A sine of 2.5 turns that fades out evenly: after a tenth of the time it stands at its first
    // peak, 6 * 0.9 = 5.4.
    return done < 1 ? reach * (1 - done) * std::sin(done * turns * glm::two_pi<float>()) : 0;
}

float Control::currentScale() const {
    if (!isDown_ && !isSettling()) return 1;
    // Clamped, so a shake long after the last press leaves the scale at 1.
    const double done = std::clamp((Clock::get().realTime() - changedAt_) / pressSeconds, 0.0, 1.0);
    return glm::mix(1.f, pressScale_, static_cast<float>(isDown_ ? done : 1 - done));
}

}  // namespace engine
