#pragma once

#include "engine/base/enums.h"

namespace game {

/// The parts of a hospital that a look (skin) changes.
NAMED_ENUM(SkinCompositeType, ROOF, WALL, FACADE, ENVIRONMENT, SKY, VENDINGMACHINE, BILLBOARD, UNDERGROUND_LEFT,
           UNDERGROUND_RIGHT)

/// Which rooms a look is for.
NAMED_ENUM(DepartmentSkinCategory, PATIENTS, CASH_GENERATOR, CASH_LIMITER)

/// The tabs of the store of looks; `Max` is none. Those after the first are in the order of `DepartmentSkinCategory`.
NAMED_ENUM(SkinStoreTabsType, Hospital, Patient, CashGenerator, CashLimiter, Max)

}  // namespace game
