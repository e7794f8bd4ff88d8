#include "game/surgery/look/surgery_hand.h"

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/render/raycast.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "engine/ui/control.h"
#include "engine/ui/graphic.h"
#include "engine/ui/ui.h"
#include "game/surgery/look/fur.h"
#include "game/surgery/tools/tool_work_stage.h"
#include "game/surgery/tools/wound_helpers_logic.h"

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
    fields("followsFinger", followsFinger_);
    fields("liftHeight", liftHeight_);
    fields("waitingPlace", waitingPlace_);
    fields("speed", speed_);
    fields("motion", motion_);
    fields("razorReach", razorReach_);
}

void SurgeryHand::created() {
    place_ = shown_ = object().position();
    hold(tool_);
}

void SurgeryHand::hold(OperationToolEntries tool) {
    tool_ = tool;
    for (const auto& child : object().children()) child->setActive(child->name == enumName(tool));
}

void SurgeryHand::moveTo(const glm::vec3& place, const glm::vec3& normal) {
    if (!wasPlaced_) shown_ = place;
    wasPlaced_ = true;
    place_ = place, normal_ = normal;
}

void SurgeryHand::touch(const glm::vec3& place, const glm::vec3& normal) {
    // A quick razor leaves no hair between two frames.
    const glm::vec3 from = isTouching_ ? place_ : place;
    moveTo(place, normal);
    isTouching_ = true;
    if (tool_ != RAZOR) return;
    World::get().forEachComponent([&](Component& component) {
        if (auto* fur = dynamic_cast<Fur*>(&component); fur && fur->isRunning()) fur->shave(from, place, razorReach_);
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

void SurgeryHand::followFinger() {
    const auto* stage = World::get().find<ToolWorkStage>();
    const Ref<Camera> camera = stage ? stage->MainCamera() : nullptr;
    const OperationToolEntries chosen = camera ? stage->getCurrentSelectedTool() : MAX;
    const bool isNewTool = chosen != tool_;
    if (isNewTool) hold(chosen);
    if (chosen == MAX) {
        wasPlaced_ = false;
        return;
    }
    const auto& touches = Input::get().touches();
    const bool isDown = !touches.empty() && touches.front().phase != TouchPhase::Ended &&
                        touches.front().phase != TouchPhase::Cancelled &&
                        !Ui::get().hitTest(touches.front().position).control;
    if (!isDown) {
        lift();
        if (wasPlaced_ && !isNewTool && !stage->getWoundHelper()->isShown()) return;
    }
    // A new tool waits aside, and so does any while the guides show the way.
    const glm::vec2 screen = isDown ? touches.front().position : camera->pixelSize() * waitingPlace_;
    const Ray ray = camera->rayThrough(screen);
    const auto hit = castRay(ray);
    if (hit) depth_ = hit->distance;
    if (depth_ <= 0) return;
    const glm::vec3 place = hit ? hit->point : ray.at(depth_), normal = hit ? hit->normal : -ray.direction;
    isDown ? touch(place, normal) : moveTo(place, normal);
}

void SurgeryHand::frameStep() {
    if (followsFinger_) followFinger();
    if (!wasPlaced_) return;
    const float delta = Clock::get().delta();
    time_ += delta;
    pressed_ = std::clamp(pressed_ + (isTouching_ ? 10.f : -6.f) * delta, 0.f, 1.f);
    const glm::vec3 wanted = place_ + normal_ * liftHeight_ * (1 - pressed_);
    shown_ += (wanted - shown_) * std::min(1.f, speed_ * delta);
    object().setPosition(shown_ + useMotion() * motion_ * pressed_);
}

}  // namespace game
