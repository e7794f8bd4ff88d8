/*
 * Steers a component's life from creation to its end. refresh compares isRunning_ with the
 * switches and runs the matching hook; end passes through it, so that disabled comes before
 * destroyed.
 */
#include "engine/scene/component.h"

#include "engine/base/guarded.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace engine {

void Component::setEnabled(bool enabled) {
    if (isEnabled_ == enabled) return;
    isEnabled_ = enabled;
    refresh();
}

RoutineHandle Component::start(Routine routine) {
    std::erase_if(routines_, [](const RoutineHandle& handle) { return !handle.isRunning(); });
    // The routine runs at once and may destroy this component, so self is tested before its
    // members are touched.
    const Ref<Component> self = this;
    const RoutineHandle handle = Routines::get().start(std::move(routine), typeName_);
    if (self) routines_.push_back(handle);
    return handle;
}

void Component::stopRoutines() {
    for (RoutineHandle& routine : std::exchange(routines_, {})) routine.stop();
}

void Component::create() {
    if (isCreated_) return;
    // Set first, so a call from within the hook returns at once.
    isCreated_ = true;
    World::get().enlist(*this);
    guarded(typeName_, [&] { created(); });
}

void Component::refresh() {
    const bool runs = isCreated_ && isEnabled_ && object_ && object_->isActive();
    if (runs == isRunning_) return;
    // Set before the hook, so that a switch flipped inside it meets the new state.
    isRunning_ = runs;
    if (runs) {
        World::get().beginSteps(*this);
        guarded(typeName_, [&] { enabled(); });
    } else {
        World::get().endSteps(*this);
        guarded(typeName_, [&] { disabled(); });
    }
}

void Component::end() {
    if (!isCreated_) return;
    isEnabled_ = false;
    refresh();
    stopRoutines();
    guarded(typeName_, [&] { destroyed(); });
    World::get().delist(*this);
}

}  // namespace engine
