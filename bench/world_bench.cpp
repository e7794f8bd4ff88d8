/*
 * Measures the bare cost of a frame, from `beginFrame` to `endFrame` without a picture. Only the
 * clock, the routines and the world are made, so the other steps of the frame are skipped.
 */
#include "engine/app/frame.h"
#include "engine/base/clock.h"
#include "engine/scene/routine.h"
#include "engine/scene/world.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

struct Counter : Component {
    long steps = 0;
    void frameStep() override { ++steps; }
};

// The routine holds a reference, not a copy: the bool must live for as long as the routine is
// asked whether it may go on.
Routine waitFor(const bool& isOver) {
    co_await until([&isOver] { return isOver; });
}

/// A frame of a crowded world: 10,000 objects with a frame step each, and 1,000 routines that wait.
void crowdedFrame(benchmark::State& state) {
    Clock clock;
    Routines routines;
    World world;
    SceneObject& root = world.activeScene().addObject("Root");
    for (int i = 0; i < 10'000; ++i) root.addChild("Object").add<Counter>();
    const bool isOver = false;
    for (int i = 0; i < 1'000; ++i) routines.start(waitFor(isOver));

    for (auto _ : state) {
        beginFrame(1.0 / 60);
        endFrame();
    }
}
BENCHMARK(crowdedFrame)->Unit(benchmark::kMillisecond);

}  // namespace
