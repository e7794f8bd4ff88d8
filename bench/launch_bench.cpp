#include "launch_bench.h"

#include "engine/app/engine.h"
#include "engine/base/log.h"
#include "engine/storage/key_value_store.h"
#include "game/backend/sdk/privacy_policy_helper.h"
#include "game/core/input/input_manager.h"
#include "game/core/scenes/loading_screen_logic.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/startup/initialization_manager.h"
#include "game/startup/intro_video_scene_controller.h"
#include "game/startup/launch.h"
#include "platform/outside.h"

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <chrono>
#include <cstdio>
#include <ctime>

using namespace game;

namespace {

/// The hospital, or what greets the player in it, is there, and nothing keeps a finger from it.
bool takesTouch() {
    const auto flow = SceneTransitionManager::Instance();
    return flow && flow->GetLastSceneControllerOnScreenOfType(SceneIndexEnum::HospitalMainView) &&
           flow->IsAvailableForTransition() && !Initialization::Instance()->LoadingScreenLogic()->isActive();
}

class LaunchWatch : public Component {
public:
    void started() override { start(watch()); }

private:
    static Routine watch() {
        for (; !takesTouch(); co_await nextFrame()) {
            constexpr double mostSeconds = 120;
            if (Clock::get().realTime() > mostSeconds) Application::get().fail("the hospital doesn't open");
            if (const auto film = World::get().find<IntroVideoSceneController>()) film->SkipVideo();  // the first visit
        }
        // This frame may have begun unseen; the next one is drawn.
        co_await nextFrame();
        co_await endOfFrame();
        glFinish();
        fmt::print("{}\n", static_cast<double>(std::clock()) / CLOCKS_PER_SEC);
        std::fflush(stdout);
        Application::get().quit();
    }
};

struct Launch {
    double seconds = 0, processorSeconds = 0;
};

/// In a process of its own, so that loading the libraries and the first use of everything count too.
Launch launch(const std::filesystem::path& folder) {
    const std::string command = fmt::format("'{}' {} '{}'", std::filesystem::read_symlink("/proc/self/exe").string(),
                                            launchArgument, folder.string());
    const auto start = std::chrono::steady_clock::now();
    const std::unique_ptr<FILE, decltype(&pclose)> game(popen(command.c_str(), "r"), pclose);
    Launch result;
    if (!game || std::fscanf(game.get(), "%lf", &result.processorSeconds) != 1)
        throw std::runtime_error("the game didn't reach the hospital");
    result.seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    return result;
}

/// From the start of the program to a hospital that takes a touch, for a player who has been there before.
void launchToHospital(benchmark::State& state) {
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "whiskerfield-bench-launch";
    std::filesystem::remove_all(folder);
    launch(folder);  // the first visit
    double processorSeconds = 0;
    for (auto _ : state) {
        const Launch measured = launch(folder);
        state.SetIterationTime(measured.seconds);
        processorSeconds += measured.processorSeconds;
    }
    state.counters["processorSeconds"] = {processorSeconds, benchmark::Counter::kAvgIterations};
    std::filesystem::remove_all(folder);
}
BENCHMARK(launchToHospital)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace

void playUntilHospital(const std::filesystem::path& folder) {
    log::echo(false);
    platform::Outside::folder = folder / "shared";
    EngineSettings settings = launchSettings(folder);
    settings.isOffscreen = true;
    Engine engine(settings);
    // What a new player does with a finger.
    if (!KeyValueStore::get().has(PrivacyPolicyHelper::acceptedKey))
        KeyValueStore::get().setInteger(PrivacyPolicyHelper::acceptedKey, 1);
    SceneObject& watch = World::get().activeScene().addObject("LaunchWatch");
    watch.add<LaunchWatch>();
    World::get().keep(watch);
    engine.run(firstScene);
}
