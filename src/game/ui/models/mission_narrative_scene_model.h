#pragma once

#include "game/core/scenes/scene_model.h"
#include "game/data/index.h"
#include "game/data/types/call_to_action_type.h"
#include "game/data/types/guidance_types.h"

#include <functional>
#include <memory>
#include <string>

namespace game {

struct MissionDataEntriesData;
struct MissionStatus;
struct NarrativeDataEntriesData;
struct PassiveMissionEntriesData;

/// A narrative is a scene of the story: what is said before or after a mission.
struct MissionNarrativeSceneModel : SceneModel {
    MissionNarrativeSceneModel() : SceneModel(SceneIndexEnum::MissionNarrativeScene) {}

    /// The beginning of a mission of the story, which leads on to what it asks for.
    static std::shared_ptr<MissionNarrativeSceneModel> before(const MissionStatus& mission, CallToActionType leadsTo);
    static std::shared_ptr<MissionNarrativeSceneModel> after(const MissionStatus& mission);

    RowList<NarrativeDataEntriesData> narrativeDataArray;
    CallToActionType callToActionType = CallToActionType::Manage;
    /// The mission that the narrative belongs to: one of the story, or a care mission.
    RowPtr<MissionDataEntriesData> missionEntryData;
    RowPtr<PassiveMissionEntriesData> passiveMissionEntryData;
    std::string missionId;
    /// The short film (`Snippet`) that follows.
    std::string episodeSnippetId;
    bool isStartNarrative = false;
    /// The player goes on to what the mission asks for.
    bool useCallToAction = false;
    /// Runs after the end; without it, the guide may explain a button (`godBoxOnFinish`).
    std::function<void()> OnFinish;
    GodBoxID godBoxOnFinish = GodBoxID::None;
};

}  // namespace game
