#pragma once

#include "engine/base/enums.h"

namespace game {

/// The parts of a hospital that a skin changes.
NAMED_ENUM(SkinCompositeType, ROOF, WALL, FACADE, ENVIRONMENT, SKY, VENDINGMACHINE, BILLBOARD, UNDERGROUND_LEFT,
           UNDERGROUND_RIGHT)

/// Which departments a skin is for.
NAMED_ENUM(DepartmentSkinCategory, PATIENTS, CASH_GENERATOR, CASH_LIMITER)

}  // namespace game
