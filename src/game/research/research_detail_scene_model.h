#pragma once

#include "game/core/scenes/scene_model.h"

#include <string>

namespace game {

/// A step of research, with those who work on it and what it brings.
struct ResearchDetailSceneModel : SceneModel {
    ResearchDetailSceneModel() : SceneModel(SceneIndexEnum::MedicalResearchTreeDetailScene) {}

    std::string nodeId;
};

}  // namespace game
