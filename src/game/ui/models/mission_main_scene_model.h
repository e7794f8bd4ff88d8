#pragma once

#include "game/core/scenes/scene_model.h"
#include "game/profile/records/records.h"

#include <string>
#include <utility>

namespace game {

struct ProfileActiveGrindMissionData;
struct ProfileActiveMissionData;
struct ProfileProcessingPassiveMissionData;

/// The mission with which the notice board opens. Without one, the board chooses by itself.
struct MissionMainSceneModel : SceneModel {
    explicit MissionMainSceneModel(std::string id = "")
        : SceneModel(SceneIndexEnum::MissionMainScene), selectedId(std::move(id)) {}

    RecordPtr<ProfileActiveMissionData> selectedMission;
    RecordPtr<ProfileProcessingPassiveMissionData> selectedPassiveMission;
    RecordPtr<ProfileActiveGrindMissionData> selectedGrindMission;
    /// Any mission, whatever its kind.
    std::string selectedId;
    bool startWithTaskTabSelected = false;
};

}  // namespace game
