#pragma once

#include "game/hospital/simulation/department_type.h"

#include <string>

namespace game {

/// What the game keeps about the player. For now only what the way into the hospital asks.
struct LocalProfileData {
    std::string PlayerName;
    std::string HospitalName;
    /// The step of the main story; 0 for a new player.
    int MainNarrativeThread = 0;
    /// The first hospital is still to be given.
    bool InitializeFTUE = true;
    bool IsMusicEnabled = true;
    bool IsSfxEnabled = true;

    /// There are no departments yet.
    int GetOwnedRoomAmount(DepartmentType /*type*/, int /*wing*/) const { return 0; }
};

}  // namespace game
