#pragma once

#include "game/hospital/simulation/rooms/room_behaviour_base.h"

namespace game {

/// A floor that the player may build. It never works.
class ExpansionFloorRoom : public RoomBehaviourBase {
public:
    void ShowFloorPrerequisitesScene();
    void OnAcceptBuildingExpansionFloor();
};

}  // namespace game
