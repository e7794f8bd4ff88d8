#pragma once

#include "engine/base/enums.h"

namespace game {

/// How the camera moves between two steps of an operation.
NAMED_ENUM(MoveType, None, ZoomInStart, ZoomInEnter, ZoomOutExit, ZoomOutEnd)

}  // namespace game
