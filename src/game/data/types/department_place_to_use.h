#pragma once

#include "engine/base/enums.h"

namespace game {

/// The grid columns where a room looks another way.
NAMED_ENUM(DepartmentPlaceToUse, All, Even, Odd)

}  // namespace game
