#pragma once

#include "game/hospital/simulation/rooms/room_behaviour_base.h"

namespace game {

class DepartmentPrerequisiteValidationLogic;

/// A floor that the player may build. It never works.
class ExpansionFloorRoom : public RoomBehaviourBase {
public:
    void describe(Fields& fields) override;

    /// What the player still needs, and the button that builds.
    void ShowFloorPrerequisitesScene();
    /// The player takes it, after the hospital has begun to choose a place for a floor. Nothing is built without money.
    void OnAcceptBuildingExpansionFloor();

private:
    Ref<DepartmentPrerequisiteValidationLogic> _prerequisitesValidator;
};

}  // namespace game
