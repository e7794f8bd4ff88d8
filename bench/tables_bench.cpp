#include "engine/assets/content.h"
#include "engine/scene/scene_files.h"
#include "engine/scene/world.h"
#include "game/data/table_steps.h"

#include <benchmark/benchmark.h>

using namespace game;

namespace {

/// Reads and indexes every design table, as each start of the game does.
void readAllTables(benchmark::State& state) {
    Clock clock;
    Routines routines;
    Content content{{CONTENT_FOLDER}};
    SceneFiles files;
    World world;
    for (auto _ : state) {
        auto& data = world.activeScene().addObject("DataManager").add<DataManager>();
        data.Init();
        while (!data.IsDataReady()) routines.runEndOfFrame();
        data.object().destroy();
        world.runDestructions();
    }
}
BENCHMARK(readAllTables)->Unit(benchmark::kMillisecond);

}  // namespace
