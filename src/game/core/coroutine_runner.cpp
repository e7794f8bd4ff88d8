/*
 * Starts routines on one shared object that the world is told to keep, so they don't depend on the
 * object of their caller.
 */
#include "game/core/coroutine_runner.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<CoroutineRunner> registered;

}  // namespace

void CoroutineRunner::created() { World::get().keep(object()); }

Routine CoroutineRunner::Chain(std::vector<Routine> routines) {
    // Each routine is started only after the one before has been awaited; an empty list ends at
    // once.
    for (Routine& routine : routines) co_await CoroutineUtils::Start(std::move(routine));
}

Routine CoroutineRunner::DelaySeconds(std::function<void()> action, double delay) {
    co_await seconds(delay);
    action();
}

Routine CoroutineRunner::Do(std::function<void()> action) {
    // The action runs before the wait, so as a link of a chain it holds up the next routine until
    // the following frame.
    action();
    co_await nextFrame();
}

RoutineHandle CoroutineUtils::Start(Routine routine) { return CoroutineRunner::Instance()->start(std::move(routine)); }

void CoroutineUtils::Stop(RoutineHandle& routine) { routine.stop(); }

}  // namespace game
