/*
 * Measures frames of a world that holds a camera and particle emitters. The engine's parts are
 * built by hand, the window before the renderer that draws to it. Each frame advances the clock,
 * steps the world, collects what is visible and hands that list to the renderer.
 */
#include "engine/app/window.h"
#include "engine/assets/content.h"
#include "engine/base/clock.h"
#include "engine/particles/particle_emitter.h"
#include "engine/render/camera.h"
#include "engine/render/glyph_atlas.h"
#include "engine/render/renderer.h"
#include "engine/scene/routine.h"
#include "engine/scene/scene_files.h"
#include "engine/scene/world.h"

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <cstdlib>

using namespace engine;

namespace {

/// A frame with so many particles, 500 from each emitter, up to the hand-over to the graphics driver: nothing is
/// rasterised. What the driver takes for an empty frame shows without any.
void particleFrame(benchmark::State& state) {
    // Has to precede the window; the 0 keeps a driver that the environment already names.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Clock clock;
    Routines routines;
    Content content{{CONTENT_FOLDER}};
    Window window{"Benchmark"};
    GlyphAtlas atlas;
    SceneFiles files;
    World world;
    Renderer renderer;
    RenderList shown;
    // One burst, no steady rate and a very long life keep the number of particles constant.
    files.addTemplate("Sparks", R"({"ParticleEmitter": {
        "picture": "⭐", "rate": 0, "bursts": {"count": 500}, "lifetime": 100000, "speed": [0, 0.001], "spread": 180,
        "spin": [-90, 90], "sizeOverLife": [1, 0.5], "colorOverLife": ["#fff", "#f80"], "duration": 1000000}})");
    SceneObject& eye = world.activeScene().addObject("Eye");
    eye.setLocalPosition({0, 0, -10});
    eye.add<Camera>();
    for (int i = 0; i < state.range(0) / 500; ++i) world.instantiate("Sparks");

    const auto frame = [&] {
        clock.advance(1.0 / 60);
        world.runStarts();
        world.runFrameSteps();
        world.runLateSteps();
        shown.clear();
        Visual::showAll(shown);
        renderer.draw(shown, window.size());
    };
    // The starts and the bursts fall into this untimed frame.
    frame();
    glEnable(GL_RASTERIZER_DISCARD);
    for (auto _ : state) frame();
    glDisable(GL_RASTERIZER_DISCARD);
}
BENCHMARK(particleFrame)->Arg(0)->Arg(5000)->Unit(benchmark::kMicrosecond);

}  // namespace
