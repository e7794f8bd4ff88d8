#pragma once

#include "engine/base/enums.h"

namespace game {

/// Where a sticker sits on an offer.
NAMED_ENUM(StoreOfferStickerType, PROMOTION, EXTRA_VALUE, BORDER)

}  // namespace game
