/*
 * Lowers a jet of water as stitches are sewn on its parent, and lets it sway. The count is taken
 * anew in each frame.
 */
#include "game/surgery/look/spout.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/surgery/look/yarn.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

const Registered<Spout> registered;

/// Of its height, in a second.
constexpr float sinking = 1.2f;

}  // namespace

void Spout::describe(Fields& fields) { fields("stitches", stitches_); }

void Spout::frameStep() {
    const std::size_t sewn = stitchesOn(*object().parent()).size();
    // With 3 stitches, one sewn leaves two thirds; more than needed still gives 0.
    const float wanted = std::max(0.f, 1 - static_cast<float>(sewn) / static_cast<float>(stitches_));
    // Sinks gradually, but never below what is wanted.
    height_ = std::max(wanted, height_ - sinking * Clock::get().delta());
    const auto sway = [](double pace) { return static_cast<float>(std::sin(pace * Clock::get().gameTime())); };
    // The sway is a factor of the height, so it vanishes with it.
    object().setLocalScale({height_ * (1 + 0.03f * sway(7)), height_ * (1 + 0.05f * sway(11)), height_});
}

}  // namespace game
