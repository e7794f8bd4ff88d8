#include "game/surgery/look/surgery_hand.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "game/surgery/look/fur.h"

#include <glm/glm.hpp>

#include <algorithm>
#include <cmath>

namespace game {
namespace {

using enum OperationToolEntries;

const Registered<SurgeryHand> registered;

}  // namespace

void SurgeryHand::describe(Fields& fields) {
    fields("tool", tool_);
    fields("restPlace", restPlace_);
    fields("liftHeight", liftHeight_);
    fields("speed", speed_);
    fields("motion", motion_);
    fields("razorReach", razorReach_);
}

void SurgeryHand::created() {
    if (tool_ != MAX) restPlace_ = object().localPosition();
    hold(tool_);
}

void SurgeryHand::hold(OperationToolEntries tool) {
    tool_ = tool;
    if (tool == MAX) wasPlaced_ = false;
    if (!wasPlaced_) object().setLocalPosition(restPlace_);
    for (const auto& child : object().children()) child->setActive(child->name == enumName(tool));
}

void SurgeryHand::touch(const glm::vec3& place, const glm::vec3& normal) {
    if (!wasPlaced_) shown_ = place;
    wasPlaced_ = isTouching_ = true;
    place_ = place, normal_ = normal;
    if (tool_ != RAZOR) return;
    World::get().forEachComponent([&](Component& component) {
        if (auto* fur = dynamic_cast<Fur*>(&component); fur && fur->isRunning()) fur->shave(place, razorReach_);
    });
}

void SurgeryHand::lift() { isTouching_ = false; }

glm::vec3 SurgeryHand::tip() const { return object().position(); }

/// Each tool moves in its own way while it works.
glm::vec3 SurgeryHand::useMotion() const {
    const float wave = std::sin(time_ * 21), slow = std::sin(time_ * 9);
    switch (tool_) {
        case SCALPEL: return {wave * 0.5f, 0, wave};
        case APPLICATOR: return {slow * 1.6f, 0, std::cos(time_ * 9) * 1.6f};
        case RAZOR: return {0, 0, wave * 1.4f};
        case NEEDLE_THREAD: return {0, std::abs(slow) * 1.5f, 0};
        case SUCTION: return {wave * 0.4f, slow * 0.6f, 0};
        case LASER:
        case FORCEPS:
        case MAX: break;
    }
    return glm::vec3(0);
}

void SurgeryHand::frameStep() {
    if (!wasPlaced_) return;
    const float delta = Clock::get().delta();
    time_ += delta;
    pressed_ = std::clamp(pressed_ + (isTouching_ ? 10.f : -6.f) * delta, 0.f, 1.f);
    const glm::vec3 wanted = place_ + normal_ * liftHeight_ * (1 - pressed_);
    shown_ += (wanted - shown_) * std::min(1.f, speed_ * delta);
    object().setPosition(shown_ + useMotion() * motion_ * pressed_);
}

}  // namespace game
