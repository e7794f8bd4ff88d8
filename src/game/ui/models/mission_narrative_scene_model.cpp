/*
 * Builds the story scene's model from a mission's status: before takes the opening narratives and
 * turns on the call to action, after takes the end narratives and adds the snippet.
 */
#include "game/ui/models/mission_narrative_scene_model.h"

#include "game/data/rows/mission_tables.h"
#include "game/profile/records/mission_status.h"

namespace game {

std::shared_ptr<MissionNarrativeSceneModel> MissionNarrativeSceneModel::before(const MissionStatus& mission,
                                                                               CallToActionType leadsTo) {
    const auto story = std::make_shared<MissionNarrativeSceneModel>();
    story->narrativeDataArray = mission.missionNarratives;
    story->missionEntryData = mission.missionData;
    story->missionId = mission.id;
    story->callToActionType = leadsTo;
    // The model that after builds leaves both flags false and callToActionType at its default.
    story->isStartNarrative = story->useCallToAction = true;
    return story;
}

std::shared_ptr<MissionNarrativeSceneModel> MissionNarrativeSceneModel::after(const MissionStatus& mission) {
    const auto story = std::make_shared<MissionNarrativeSceneModel>();
    story->narrativeDataArray = mission.missionEndNarratives;
    story->missionEntryData = mission.missionData;
    story->missionId = mission.id;
    // Here missionData is dereferenced, so it must be set; before only passes it on.
    story->episodeSnippetId = mission.missionData->Endnarrativesnippetid;
    return story;
}

}  // namespace game
