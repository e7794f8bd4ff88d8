#pragma once

#include "engine/base/enums.h"

namespace game {

/// How precious a surprise box is.
NAMED_ENUM(GachaRank, GOLD, SILVER, NORMAL, DIAMOND, SPECIAL)

/// What a surprise box does once all of it was drawn.
NAMED_ENUM(RepeateableGachaBox, None, LastEntry, LoopWholeBox, Max)

/// What lies in a surprise box.
NAMED_ENUM(ItemTypeEnum, StaffCard, TrainingItem, ConsumableItem, CurrencyType, ResearchResourceType,
           DirectTrainingCardItem, DepartmentSkin, Max)

}  // namespace game
