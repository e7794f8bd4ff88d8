#pragma once

#include "engine/base/enums.h"

namespace game {

/// What players can donate in an event.
NAMED_ENUM(DonationTypes, SoftCurrency, HardCurrency, Stethoscope, Bloodbag, Vaccine, Max)

}  // namespace game
