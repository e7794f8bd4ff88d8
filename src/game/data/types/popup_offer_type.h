#pragma once

#include "engine/base/enums.h"

namespace game {

/// What kind of goods "Two offers for you" (`PopupOffer`) sells.
NAMED_ENUM(PopupOfferType, Consumable, Cash, Gacha, MAX)

}  // namespace game
