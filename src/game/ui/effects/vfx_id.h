#pragma once

#include "engine/base/enums.h"

namespace game {

/// Every particle effect of the game. `Unassigned` is none.
NAMED_ENUM(VFXId, Unassigned, ToolLaserInUse, ToolApplicatorHealing, Blood, BloodScalpelLoop, SoftCurrency,
           HardCurrency, Reputation, ToolApplicatorHealing2, BloodScalpelLoop2, ToolSuction,
           ToolLaserInUseNewOperations, StepHealed, Max)

}  // namespace game
