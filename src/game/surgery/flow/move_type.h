#pragma once

#include "engine/base/enums.h"

namespace game {

/// How the camera moves between two steps of a surgery.
NAMED_ENUM(MoveType, None, ZoomInStart, ZoomInEnter, ZoomOutExit, ZoomOutEnd)

}  // namespace game
