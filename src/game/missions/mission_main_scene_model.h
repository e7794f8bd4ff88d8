#pragma once

#include "game/core/scenes/scene_model.h"
#include "game/profile/records.h"

namespace game {

struct ProfileActiveGrindMissionData;
struct ProfileActiveMissionData;
struct ProfileProcessingPassiveMissionData;

/// With which mission the screen opens. Without one it chooses by itself.
struct MissionMainSceneModel : SceneModel {
    MissionMainSceneModel() : SceneModel(SceneIndexEnum::MissionMainScene) {}

    RecordPtr<ProfileActiveMissionData> selectedMission;
    RecordPtr<ProfileProcessingPassiveMissionData> selectedPassiveMission;
    RecordPtr<ProfileActiveGrindMissionData> selectedGrindMission;
    bool startWithTaskTabSelected = false;
};

}  // namespace game
