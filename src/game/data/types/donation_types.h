#pragma once

#include "engine/base/enums.h"

namespace game {

/// What a mission can ask the player to donate; `SoftCurrency` is cash, `HardCurrency` gems.
NAMED_ENUM(DonationTypes, SoftCurrency, HardCurrency, Stethoscope, Bloodbag, Vaccine, Max)

}  // namespace game
