#pragma once

#include "engine/base/enums.h"

namespace game {

/// How precious a box of prizes (`Gacha`) is.
NAMED_ENUM(GachaRank, GOLD, SILVER, NORMAL, DIAMOND, SPECIAL)

/// What a box of prizes does once all of it was drawn.
NAMED_ENUM(RepeateableGachaBox, None, LastEntry, LoopWholeBox, Max)

/// What lies in a box of prizes.
NAMED_ENUM(ItemTypeEnum, StaffCard, TrainingItem, ConsumableItem, CurrencyType, ResearchResourceType,
           DirectTrainingCardItem, DepartmentSkin, Max)

}  // namespace game
