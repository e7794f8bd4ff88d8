#pragma once

#include "game/core/scenes/scene_index.h"

#include <memory>

namespace game {

/// What a screen is opened with. Screens that need more derive their own model, which names its scene.
struct SceneModel {
    SceneModel() = default;
    explicit SceneModel(SceneIndexEnum scene) : sceneIndex(scene) {}
    virtual ~SceneModel() = default;

    SceneIndexEnum sceneIndex = SceneIndexEnum::TarvoSDKInitializer;
};

using SceneModelPtr = std::shared_ptr<SceneModel>;

}  // namespace game
