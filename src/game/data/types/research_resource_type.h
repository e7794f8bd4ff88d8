#pragma once

#include "engine/base/enums.h"

namespace game {

/// What research uses up.
NAMED_ENUM(ResearchResourceType, Stethoscope, Bloodbag, Vaccine, MAX)

}  // namespace game
