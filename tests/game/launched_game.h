#pragma once

#include "bundles/bundle_builder.h"
#include "engine/app/application.h"
#include "engine/audio/audio_output.h"
#include "engine/net/http.h"
#include "engine/storage/key_value_store.h"
#include "engine/text/localisation.h"
#include "game/backend/sdk/privacy_policy_helper.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "tests/engine/audio/sound_file.h"
#include "tests/engine/ui/ui_fixture.h"
#include "tests/game/veteran.h"
#include "tests/temporary_folder.h"

/// The game's own scenes from launch on, up to a small hospital. It ends as a kill ends it: nothing is saved any more.
class LaunchedGame : public UiTest {
protected:
    /// The folder keeps the player's data. What lies in "device" is the device's own.
    explicit LaunchedGame(const std::filesystem::path& data) : store(data / "device"), application("1.0", data) {
        write("scenes/HospitalMainView.json", R"({"objects": [{"name": "Hospital", "IdleSceneController": {}}]})");
        // The film is made while the game is built; here it ends before it begins.
        write("video/Intro_960x540_v6.mp4", "no film");
        write("bundles/storeoffers.json", R"({"files": []})");  // its pictures are made while the game is built
        buildBundles(content, folder() / "Dulmora-assets/Veldry", "Linux");
        store.setInteger(game::PrivacyPolicyHelper::acceptedKey, 1);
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
    /// On a new folder, the player becomes a `Veteran` on the way.
    void wayToHospitalAsVeteran() {
        for (int i = 0; i < 1000 && !Veteran::canBeMade(); ++i) uiFrame();
        Veteran::make();
        wayToHospital();
    }
    static bool isInHospital() {
        const auto flow = game::SceneTransitionManager::Instance();
        return flow && flow->IsAvailableForTransition() &&
               flow->GetLastSceneIndexOnScreen() == game::SceneIndexEnum::HospitalMainView;
    }

    engine::KeyValueStore store;
    engine::Application application;
    engine::Http http;
    engine::Localisation texts{contentFolder() / "texts"};
    engine::AudioOutput audio{engine::AudioOutput::Device::Offscreen};
};
