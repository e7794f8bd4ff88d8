/*
 * Each frame, while the button beside the stall is inactive, looks for a finger that has just come
 * down outside the stall and then clicks that button in code, which closes the stall.
 */
#include "game/ui/passing_stall.h"

#include "engine/input/input.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/ui.h"

#include <algorithm>

namespace game {
namespace {

const Registered<PassingStall> registered;

}  // namespace

void PassingStall::describe(Fields& fields) { describeMembers(fields, MEMBERS(_beside)); }

// Once active, the button lies over the hospital and takes such touches itself, so they count only
// before that.
bool PassingStall::isFingerOnHospital() const {
    return !_beside->object().isActive() && std::ranges::any_of(Input::get().touches(), [this](const Touch& touch) {
        const auto touched = Ui::get().hitTest(touch.position).graphic;
        // A touch on no graphic at all counts as one on the hospital.
        return touch.phase == TouchPhase::Began &&
               (!touched || touched->object().componentAbove<PassingStall>() != this);
    });
}

void PassingStall::frameStep() {
    if (isFingerOnHospital()) _beside->onPointerClick(0);
}

}  // namespace game
