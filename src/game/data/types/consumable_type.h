#pragma once

#include "engine/base/enums.h"

namespace game {

/// The goods that the player can use up; `Hypothermy` is the cooling blanket. The names are also the backend's items.
NAMED_ENUM(ConsumableType, Hypothermy, Insurance, Campaign, TrainingCardBox, EnergyNormal, EnergySilver, EnergyGold,
           Research_Bloodbag, Research_Stethoscope, Research_Vaccine, BuilderConsumable, Max)

/// Whether a consumable works for some minutes, which is also how it is counted; others are used up one by one.
constexpr bool worksForTime(ConsumableType type) {
    return type == ConsumableType::Insurance || type == ConsumableType::Campaign ||
           type == ConsumableType::BuilderConsumable;
}

}  // namespace game
