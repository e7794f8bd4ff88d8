/*
 * Switches its object off once the animator on that same object enters the state named in
 * `_state`, so that a reward's animation clears itself away.
 */
#include "game/staff/staff_reward_anim_behavior.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

namespace game {
namespace {

const Registered<StaffRewardAnimBehavior> registered;

}  // namespace

void StaffRewardAnimBehavior::describe(Fields& fields) { fields("_state", _state); }

void StaffRewardAnimBehavior::created() {
    object().require<Animator>().stateEntered.add(this, &StaffRewardAnimBehavior::OnStateEnter);
}

void StaffRewardAnimBehavior::OnStateEnter(const std::string& state) {
    // The whole name must match; other states change nothing.
    if (state == _state) object().setActive(false);
}

}  // namespace game
