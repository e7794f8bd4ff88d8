/*
 * Scales a part of the patient by the progress of the `ToolWorkStage` above it, with a breath on
 * top. The size follows at a limited speed, except in the first frame, which takes it at once.
 */
#include "game/surgery/look/recovering.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/surgery/tools/tool_work_stage.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

const Registered<Recovering> registered;

/// Of its size, in a second.
constexpr float growth = 0.15f;

}  // namespace

void Recovering::describe(Fields& fields) {
    fields("from", from_);
    fields("steps", steps_);
}

void Recovering::frameStep() {
    const auto* stage = object().componentAbove<ToolWorkStage>();
    // From 0.8 with 8 steps, 4 done give 0.9. Without a stage it stays at its first size.
    const float part = stage ? std::min(static_cast<float>(stage->stepsDone()) / static_cast<float>(steps_), 1.f) : 0,
                wanted = glm::mix(from_, 1.f, part);
    // What is shown only later has taken its breaths by then.
    size_ = size_ == 0 ? wanted : std::min(size_ + growth * Clock::get().delta(), wanted);
    // Breaths get slower and three times as deep, from 0.012 to 0.036.
    const double pace = glm::mix(6.f, 2.5f, part);
    const float breath = 0.012f * (1 + 2 * part) * static_cast<float>(std::sin(pace * Clock::get().gameTime()));
    object().setLocalScale(glm::vec3(size_ + breath));
}

}  // namespace game
