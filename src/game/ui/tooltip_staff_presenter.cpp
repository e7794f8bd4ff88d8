/*
 * Switches on the badge that fits the rank, whichever of its two sizes is given, and switches the
 * other two off; a diamond rank leaves all three off.
 */
#include "game/ui/tooltip_staff_presenter.h"

#include "engine/scene/component_types.h"

#include <stdexcept>

namespace game {
namespace {

const Registered<TooltipStaffPresenter> registered;

}  // namespace

void TooltipStaffPresenter::describe(Fields& fields) {
    fields("_imagePresenter", ImagePresenter);
    describeMembers(fields, MEMBERS(_goldenRank, _silverRank, _normalRank));
}

void TooltipStaffPresenter::Initialize(CustomStaffRank rank) {
    using enum CustomStaffRank;
    // The badges are set before the range check, so a call that throws has already switched them
    // all off.
    _goldenRank->setActive(rank == GOLD_SMALL || rank == GOLD_BIG);
    _silverRank->setActive(rank == SILVER_SMALL || rank == SILVER_BIG);
    _normalRank->setActive(rank == NORMAL_SMALL || rank == NORMAL_BIG);
    // A diamond badge shows or not as the scene has it.
    if (rank < GOLD_SMALL || rank >= NONE) throw std::out_of_range("rank");
}

}  // namespace game
