#pragma once

#include "game/core/game.h"

#include <cstdint>
#include <string>

namespace engine {
class Fields;
}

namespace game {

/// A member of the player's staff.
struct ProfileStaffData {
    int StaffID = 0;
    std::string StaffTypeID;
    float Efficiency = 100;
    /// Points from trainings.
    float Skill = 0;
    float Empathy = 0;
    float Dedication = 0;
    float EnergyBaseFloat = 0;
    float EnergyMaximumFloat = 0;
    float EnergyCurrentFloat = 0;
    /// A file time; -1 for none.
    std::int64_t EnergyRegenerationStartTime = 0;

    void describe(Fields& fields);
};

}  // namespace game
