#pragma once

#include "game/core/scenes/scene_model.h"
#include "game/data/index.h"
#include "game/hospital/simulation/department_prerequisite_validation_logic.h"

namespace game {

class ExpansionFloorRoom;
class HospitalMainViewController;

/// Opens the panel that lists what the player needs before building a department.
struct DepartmentPrerequisitesSceneModel : SceneModel {
    DepartmentPrerequisitesSceneModel() : SceneModel(SceneIndexEnum::PrerequisitesScene) {}

    RowPtr<DepartmentDataEntriesData> CurrentDepartmentConfigData;
    int DepartmentInstanceToCheck = 1;
    Ref<DepartmentPrerequisiteValidationLogic> PrerequisiteValidator;
};

/// Opens the panel that lists what the player needs before building the next floor.
struct HospitalFloorPrerequisitesSceneModel : DepartmentPrerequisitesSceneModel {
    HospitalFloorPrerequisitesSceneModel(Ref<ExpansionFloorRoom> floor, Ref<HospitalMainViewController> controller)
        : RoomBehavior(floor), Controller(controller) {
        sceneIndex = SceneIndexEnum::FloorExpansionPrerequisitesScene;
    }

    Ref<ExpansionFloorRoom> RoomBehavior;
    Ref<HospitalMainViewController> Controller;
};

}  // namespace game
