/*
 * Runs the benchmarks, or the game itself when given launchArgument and a folder, as launch() does
 * with this same program.
 */
#include "launch_bench.h"

#include <benchmark/benchmark.h>

#include <cstring>

int main(int count, char** arguments) {
    if (count == 3 && std::strcmp(arguments[1], launchArgument) == 0) {
        playUntilHospital(arguments[2]);
        return 0;
    }
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 1;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
