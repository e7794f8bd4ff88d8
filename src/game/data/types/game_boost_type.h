#pragma once

#include "engine/base/enums.h"

namespace game {

/// What a boost from research speeds up.
NAMED_ENUM(GameBoostType, PatientsGenerator, Beds, BreakRoomEnergyRegen)

}  // namespace game
