/*
 * Measures how long a packed archive of JSON tables takes to become indexed game data. The setup
 * packs the tables once into a temporary file. Each pass then reads that file, hashes it, opens it
 * as a bundle and hands its tables to the index steps of a new DataManager, which is gone again
 * before the pass ends.
 */
#include "engine/assets/asset_bundle.h"
#include "engine/assets/content.h"
#include "engine/scene/scene_files.h"
#include "engine/scene/world.h"
#include "engine/storage/files.h"
#include "engine/text/hash.h"
#include "game/data/table_steps.h"

#include <benchmark/benchmark.h>

using namespace game;

namespace {

/// Reads and indexes every design table from a bundle on the disk, as each start of the game does.
void readAllTables(benchmark::State& state) {
    Clock clock;
    Routines routines;
    const Content content{{CONTENT_FOLDER}};
    SceneFiles files;
    World world;
    const std::filesystem::path file = std::filesystem::temp_directory_path() / "whiskerfield-bench-tables";
    ArchiveFiles tables;
    for (const std::string& name : content.list("tables"))
        if (name.ends_with(".json")) tables[name] = content.text(name);
    writeFile(file, packArchive(tables));

    for (auto _ : state) {
        const std::string archive = readFile(file);
        // The hash is used nowhere else; `DoNotOptimize` keeps its cost in the measured time.
        benchmark::DoNotOptimize(sha256(archive));
        const AssetBundle bundle("tables", archive);
        auto& data = world.activeScene().addObject("DataManager").add<DataManager>();
        const auto table = [&](const std::string& name) {
            return Table::fromText(name, std::dynamic_pointer_cast<const TextAsset>(bundle.load(name))->text);
        };
        for (const TableStep& step : tableSteps()) step.index(data, table(step.table));
        for (const RemoteTableStep& step : remoteTableSteps()) step.index(data, table(step.table));
        data.object().destroy();
        // No frame runs here, so the destructions that `endFrame` would carry out are run by hand,
        // and no pass leaves its object to the next.
        world.runDestructions();
    }
    std::filesystem::remove(file);
}
BENCHMARK(readAllTables)->Unit(benchmark::kMillisecond);

}  // namespace
