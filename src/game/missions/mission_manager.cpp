/*
 * Passes the tools collected during a surgery on to the local profile and forgets them.
 */
#include "game/missions/mission_manager.h"

#include "engine/scene/component_types.h"
#include "game/profile/profile_manager.h"

#include <utility>

namespace game {
namespace {

const Registered<MissionManager> registered;

}  // namespace

void MissionManager::SetCurrentMissionsToolsUsage() {
    // The exchange empties the set before the loop, so a second call reports nothing twice.
    for (const int tool : std::exchange(_toolsUsed, {}))
        ProfileManager::Instance()->LocalProfileData->SetToolUsage(tool);
}

void MissionManager::SetCurrentMissionsDragToolsUsage() {
    for (const int tool : std::exchange(_dragToolsUsed, {}))
        ProfileManager::Instance()->LocalProfileData->SetDragToolUsage(tool);
}

}  // namespace game
