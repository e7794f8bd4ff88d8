#pragma once

#include "game/core/scenes/scene_model.h"

namespace game {

/// Whose screen is opened.
struct StaffMoreInfoSceneModel : SceneModel {
    explicit StaffMoreInfoSceneModel(int id) : SceneModel(SceneIndexEnum::StaffInfoScene), staffId(id) {}

    int staffId;
};

}  // namespace game
