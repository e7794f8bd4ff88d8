/*
 * Puts up each configured figure at its anchor when the component starts, and has nothing to do
 * with them afterwards.
 */
#include "game/events/grounds/event_staff_population_animator.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"

namespace game {
namespace {

const Registered<EventStaffPopulationAnimator> registeredPopulation;

}  // namespace

void EventStaffPopulationAnimator::Actor::describe(Fields& fields) { describeMembers(fields, MEMBERS(figure, anchor)); }

void EventStaffPopulationAnimator::describe(Fields& fields) { describeMembers(fields, MEMBERS(_animatedStaff)); }

void EventStaffPopulationAnimator::started() {
    // The figures are not kept, so nothing here can move or remove them later.
    for (const Actor& actor : _animatedStaff) World::get().instantiate(actor.figure, actor.anchor.get());
}

}  // namespace game
