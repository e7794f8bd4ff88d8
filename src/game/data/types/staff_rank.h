#pragma once

#include "engine/base/enums.h"

namespace game {

/// How rare a staff member is; `NONE` is the common rank.
NAMED_ENUM(StaffRank, GOLD, SILVER, NONE, DIAMOND)

}  // namespace game
