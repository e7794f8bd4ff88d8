#pragma once

#include "engine/base/enums.h"

namespace game {

/// What must be reached before the game asks for a rating.
NAMED_ENUM(RateUsConfigurationId, MinPlayerLevelRequired, MissionCompletedRequired)

}  // namespace game
