#pragma once

#include "engine/base/enums.h"

namespace game {

/// The counter to which a reward flies: cash (`SoftCurrency`), gems (`HardCurrency`) or reputation.
NAMED_ENUM(AttractorType, None, SoftCurrency, HardCurrency, Reputation)

}  // namespace game
