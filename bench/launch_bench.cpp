#include "engine/app/engine.h"
#include "engine/base/log.h"
#include "engine/storage/key_value_store.h"
#include "game/backend/sdk/privacy_policy_helper.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/profile/profile_manager.h"
#include "game/startup/initialization_manager.h"
#include "game/startup/launch.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

using namespace game;

namespace {

using RealClock = std::chrono::steady_clock;

double secondsSince(RealClock::time_point start) {
    return std::chrono::duration<double>(RealClock::now() - start).count();
}

/// Plays as on a screen of 60 pictures a second, and answers how long it took in real time.
double playUntil(Engine& engine, const std::function<bool()>& isReached) {
    const auto start = RealClock::now();
    for (double last = 0; !isReached();) {
        const double now = secondsSince(start);
        engine.frame(now - last);
        last = now;
        std::this_thread::sleep_until(start + std::chrono::duration<double>(now + 1.0 / 60));
    }
    return secondsSince(start);
}

/// From launch to a hospital that is ready to play, for a player who has been there before. The title, during which
/// the game gets ready, isn't waited for.
void launchToHospital(benchmark::State& state) {
    log::echo(false);
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "whiskerfield-bench-launch";
    const auto launch = [&] {
        const auto start = RealClock::now();
        EngineSettings settings = launchSettings(folder);
        settings.isOffscreen = true;
        Engine engine(settings);
        KeyValueStore::get().setInteger(PrivacyPolicyHelper::acceptedKey, 1);
        World::get().loadScene(firstScene);
        double seconds = secondsSince(start);
        seconds += playUntil(engine, [] {
            const auto initialization = InitializationManager::Instance();
            return initialization && initialization->IsInitializationReady();
        });
        ProfileManager::Instance()->SetProfileForFTUE();
        ProfileManager::Instance()->SaveProfile();
        const auto flow = SceneTransitionManager::Instance();
        playUntil(engine, [&] { return !flow->IsAvailableForTransition(); });
        return seconds + playUntil(engine, [&] { return flow->IsAvailableForTransition(); });
    };
    launch();
    for (auto _ : state) state.SetIterationTime(launch());
    std::filesystem::remove_all(folder);
}
BENCHMARK(launchToHospital)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
