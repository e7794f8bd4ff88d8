#include "engine/app/application.h"
#include "engine/audio/audio_output.h"
#include "engine/storage/key_value_store.h"
#include "engine/text/localisation.h"
#include "game/core/game_initializer.h"
#include "game/core/scene_transition_manager.h"
#include "game/core/singleton_manager_scene_logic.h"
#include "game/profile/profile_manager.h"
#include "game/services/social_user_manager.h"
#include "tests/engine/ui/ui_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;

namespace {

/// The game's own scenes from launch on, up to a small hospital.
class LaunchTest : public UiTest {
protected:
    LaunchTest() {
        write("scenes/HospitalMainView.json", R"({"objects": [{"name": "Hospital", "IdleSceneController": {}}]})");
        // The film is made while the game is built; here it ends before it begins.
        write("video/Intro_960x540_v6.mp4", "no film");
        world.loadScene("TarvoSDKInitializer");
    }

    /// The full scenes that the player passes until the hospital is ready, starting with the next one.
    std::vector<std::string> wayToHospital() {
        std::vector<std::string> scenes{world.activeScene().name};
        for (int i = 0; i < 1000 && (scenes.size() == 1 || !isInHospital()); ++i) {
            uiFrame();
            const std::string& scene = world.activeScene().name;
            if (scenes.back() != scene) scenes.push_back(scene);
        }
        scenes.erase(scenes.begin());
        return scenes;
    }
    static bool isInHospital() {
        const auto flow = SceneTransitionManager::Instance();
        return flow && flow->IsAvailableForTransition() &&
               flow->GetLastSceneIndexOnScreen() == SceneIndexEnum::HospitalMainView;
    }

    KeyValueStore store{":memory:"};
    Application application{"1.0", ""};
    Localisation texts{contentFolder() / "texts"};
    AudioOutput audio{AudioOutput::Device::Offscreen};
};

TEST_F(LaunchTest, ANewPlayerSeesTheFilmOnceAndARestartBeginsAnew) {
    EXPECT_THAT(wayToHospital(),
                ElementsAre("TarvoSDKInitializer", "SceneLoader", "Intro", "IntroVideo", "HospitalMainView"));
    ProfileManager::Instance()->SetProfileForFTUE();
    ProfileManager::Instance()->SaveProfile();
    std::vector<Ref<SceneObject>> managers;
    for (const auto& each : SingletonManagerSceneLogic::Instance()->object().children()) managers.push_back(each.get());
    EXPECT_GT(managers.size(), 8);

    // Two requests wait for the same choice between saves; only one may restart the game.
    SocialUserManager::Instance()->MergeActive = true;
    GameInitializer::Instance()->RestartGame(false);
    GameInitializer::Instance()->RestartGame(false);
    for (int i = 0; i < 10; ++i) uiFrame();
    EXPECT_TRUE(isInHospital());
    SocialUserManager::Instance()->MergeActive = false;
    EXPECT_THAT(wayToHospital(), ElementsAre("InitializationIdle", "Intro", "HospitalMainView"));
    for (const auto& manager : managers) EXPECT_FALSE(manager);
    for (int i = 0; i < 100; ++i) uiFrame();
    EXPECT_TRUE(isInHospital());

    GameInitializer::Instance()->RestartGame(true);
    EXPECT_THAT(wayToHospital(), ElementsAre("InitializationIdle", "Intro", "IntroVideo", "HospitalMainView"));
}

}  // namespace
