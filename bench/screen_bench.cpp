/*
 * Measures the user interface: building a screen, looking for changes and drawing. Every benchmark
 * makes its own Screen, which owns the engine's parts and builds the same canvas of pills. The
 * canvas is refreshed once in build(), so later refreshes meet a finished layout.
 */
#include "engine/app/window.h"
#include "engine/assets/content.h"
#include "engine/input/input.h"
#include "engine/render/glyph_atlas.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene_files.h"
#include "engine/scene/world.h"
#include "engine/ui/text.h"
#include "engine/ui/ui.h"

#include <benchmark/benchmark.h>

#include <cstdlib>

using namespace engine;

namespace {

/// A screen of a hundred pills with bars: 500 widgets.
struct Screen {
    // A member so that it runs before the window below is built; the order matters.
    const int offscreen = setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Clock clock;
    Routines routines;
    Content content{{CONTENT_FOLDER}};
    Window window{"Benchmark"};
    GlyphAtlas atlas;
    SceneFiles files;
    World world;
    Ui ui;

    SceneObject& build() {
        SceneObject& canvas = world.activeScene().addObject("Canvas");
        canvas.add<Canvas>();
        for (int i = 0; i < 100; ++i) {
            SceneObject& pill = world.instantiate("Pill", &canvas);
            world.instantiate("Bar", &pill);
            pill.find("Label")->require<Text>().setText(std::to_string(i));
        }
        canvas.require<Canvas>().refresh();
        return canvas;
    }
    // destroy() is followed by runDestructions(), so that no old canvas is left when the next one
    // is built.
    void remove(SceneObject& canvas) {
        canvas.destroy();
        world.runDestructions();
    }
};

void buildScreen(benchmark::State& state) {
    Screen screen;
    // One untimed round takes the cost of first use. In the loop, removing counts as well as
    // building.
    screen.remove(screen.build());
    for (auto _ : state) screen.remove(screen.build());
}
BENCHMARK(buildScreen)->Unit(benchmark::kMicrosecond);

void findNothingChanged(benchmark::State& state) {
    Screen screen;
    auto& canvas = screen.build().require<Canvas>();
    // Using the result keeps the compiler from dropping it.
    for (auto _ : state) benchmark::DoNotOptimize(canvas.refresh().size());
}
BENCHMARK(findNothingChanged)->Unit(benchmark::kMicrosecond);

void changeOneLabel(benchmark::State& state) {
    Screen screen;
    auto& canvas = screen.build().require<Canvas>();
    auto& label = canvas.object().findDescendant("Label")->require<Text>();
    int count = 0;
    for (auto _ : state) {
        // The rising number gives a new text in each round, so there is one label to bring up to
        // date among a hundred.
        label.setText(std::to_string(++count));
        benchmark::DoNotOptimize(canvas.refresh().size());
    }
}
BENCHMARK(changeOneLabel)->Unit(benchmark::kMicrosecond);

/// With the software renderer's own work, where there is no graphics card.
void drawUnchanged(benchmark::State& state) {
    Screen screen;
    screen.build();
    Renderer renderer;
    RenderList shown;
    const auto draw = [&] {
        shown.clear();
        screen.ui.show(shown);
        renderer.draw(shown, screen.window.size());
    };
    // The first drawing is left out of the time.
    draw();
    for (auto _ : state) draw();
}
BENCHMARK(drawUnchanged)->Unit(benchmark::kMicrosecond);

}  // namespace
