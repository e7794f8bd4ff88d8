#include "engine/storage/key_value_store.h"
#include "game/backend/sdk/privacy_policy_helper.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/core/startup/launch.h"
#include "game/hospital/screen/hospital_main_view_controller.h"

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

using namespace engine;

namespace {

/// Floors with four furnished rooms each, above all that the player sees.
void addFloors(int count) {
    for (int i = 0; i < count; ++i) {
        SceneObject& floor = World::get().instantiate("HospitalFloor");
        floor.setPosition({0, 20 + 3.5f * static_cast<float>(i), 54});
        for (int room = 0; room < 4; ++room)
            World::get()
                .instantiate("WardRoom", &floor)
                .setLocalPosition({-6.6f + 4.4f * static_cast<float>(room), 1.75f, 0});
    }
}

/// A frame of the quiet hospital with so many more floors, up to the hand-over to the graphics driver: nothing is
/// rasterised.
void hospitalFrame(benchmark::State& state) {
    log::echo(false);
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "whiskerfield-bench";
    std::filesystem::remove_all(folder);
    EngineSettings settings = game::launchSettings(folder);
    settings.isOffscreen = true;
    {
        Engine engine(settings);
        constexpr double frameLength = 1.0 / 60;
        const auto playUntil = [&](const auto& isReady) {
            while (!isReady()) engine.frame(frameLength);
        };
        const auto isFree = [] {
            const auto flow = game::SceneTransitionManager::Instance();
            return flow && flow->CurrentSceneController() && flow->IsAvailableForTransition();
        };
        KeyValueStore::get().setInteger(game::PrivacyPolicyHelper::acceptedKey, 1);
        World::get().loadScene(game::firstScene);
        playUntil([&] { return World::get().activeScene().name == "IntroVideo" && isFree(); });
        game::SceneTransitionManager::Instance()->LoadSceneAsync(game::SceneIndexEnum::HospitalMainView,
                                                                 std::make_shared<game::HospitalMainViewModel>());
        playUntil([&] { return World::get().activeScene().name == "HospitalMainView" && isFree(); });
        addFloors(static_cast<int>(state.range(0)));
        for (int i = 0; i < 60; ++i) engine.frame(frameLength);

        glEnable(GL_RASTERIZER_DISCARD);
        for (auto _ : state) engine.frame(frameLength);
        glDisable(GL_RASTERIZER_DISCARD);
    }
    std::filesystem::remove_all(folder);
}
BENCHMARK(hospitalFrame)->Arg(0)->Arg(54)->Unit(benchmark::kMillisecond);

}  // namespace
