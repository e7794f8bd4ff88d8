#pragma once

#include "game/core/scenes/scene_model.h"
#include "game/data/types/skin_types.h"

#include <functional>

namespace game {

/// What the skin store is opened with.
struct SkinSceneModel : SceneModel {
    SkinSceneModel() : SceneModel(SceneIndexEnum::SkinScene) {}

    SkinStoreTabsType storeInitTab = SkinStoreTabsType::Hospital;
    std::function<void()> OnLoadAction;
};

}  // namespace game
