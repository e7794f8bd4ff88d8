#pragma once

#include "game/hospital/simulation/rooms/room_behaviour_base.h"

namespace game {

class DepartmentPrerequisiteValidationLogic;

/// An expansion floor is a floor that the player may build. Unlike other rooms, it has no cycle of work.
class ExpansionFloorRoom : public RoomBehaviourBase {
public:
    void describe(Fields& fields) override;

    /// Opens the panel with what the player still needs, and with the button that builds.
    void ShowFloorPrerequisitesScene();
    /// The player accepts the floor, once the hospital has begun to choose a place for one. Unpaid, nothing is built.
    void OnAcceptBuildingExpansionFloor();
    /// How long the floor would take with the builders of now.
    TimeSpan buildingTime() const;

private:
    Ref<DepartmentPrerequisiteValidationLogic> _prerequisitesValidator;
};

}  // namespace game
