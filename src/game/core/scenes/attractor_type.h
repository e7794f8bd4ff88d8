#pragma once

#include "engine/base/enums.h"

namespace game {

/// The counter to which a reward flies.
NAMED_ENUM(AttractorType, None, SoftCurrency, HardCurrency, Reputation)

}  // namespace game
