#pragma once

#include "game/core/scenes/scene_model.h"
#include "game/profile/records/research_status.h"

#include <memory>
#include <string>
#include <utility>

namespace game {

/// Opens the list of all topics of research.
struct ResearchTopicsWindowSceneModel : SceneModel {
    ResearchTopicsWindowSceneModel() : SceneModel(SceneIndexEnum::MedicalResearchScene) {}
};

/// Opens the tree of one topic's questions.
struct ResearchTreeWindowSceneModel : SceneModel {
    explicit ResearchTreeWindowSceneModel(std::shared_ptr<ResearchTopicStatus> topic)
        : SceneModel(SceneIndexEnum::MedicalResearchTreeScene), researchTopicStatus(std::move(topic)) {}

    std::shared_ptr<ResearchTopicStatus> researchTopicStatus;
};

/// Opens one question (`ResearchNode`), with those who work on it and what it brings.
struct ResearchDetailSceneModel : SceneModel {
    explicit ResearchDetailSceneModel(std::string id = {})
        : SceneModel(SceneIndexEnum::MedicalResearchTreeDetailScene), nodeId(std::move(id)) {}

    std::string nodeId;
    /// Points at what a new player has to do.
    bool RequestTutorialHighlightSequence = false;
};

}  // namespace game
