#pragma once

namespace game {

/// Counts what the notice board has for the player. It is empty as long as there are no missions.
struct MissionMainCanvasLogic {
    static int getTotalMissionsReadyToClaim() { return 0; }
    static int getCurrentAmountMissionOnSeasonList() { return 0; }
    static int getCurrentAmountMissionsOnTaskList() { return 0; }
};

}  // namespace game
