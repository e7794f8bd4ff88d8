#pragma once

#include "game/core/scenes/scene_model.h"
#include "game/data/index.h"
#include "game/missions/call_to_action_type.h"

#include <string>

namespace game {

struct MissionDataEntriesData;
struct NarrativeDataEntriesData;

/// A scene of the story: what is said before or after a mission.
struct MissionNarrativeSceneModel : SceneModel {
    MissionNarrativeSceneModel() : SceneModel(SceneIndexEnum::MissionNarrativeScene) {}

    RowList<NarrativeDataEntriesData> narrativeDataArray;
    CallToActionType callToActionType = CallToActionType::Manage;
    RowPtr<MissionDataEntriesData> missionEntryData;
    std::string missionId;
    /// The film that follows.
    std::string episodeSnippetId;
    bool isStartNarrative = false;
    /// The player goes on to what the mission asks for.
    bool useCallToAction = false;
};

}  // namespace game
