#pragma once

#include "engine/base/enums.h"

namespace game {

/// What a pop-up offer sells.
NAMED_ENUM(PopupOfferType, Consumable, Cash, Gacha, MAX)

}  // namespace game
