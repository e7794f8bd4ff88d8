#pragma once

#include "engine/base/enums.h"

namespace game {

/// What each tool is rated on.
NAMED_ENUM(EfficiencyTypes, ScarpelBigCut, ScarpelSmallCut, ScarpelRepelCut, LaserBigWound, LaserSmallWound,
           AntisepticBigWound, AntisepticSmallWound, AntisepticBigCut, AntisepticSmallCut, StitchBigCut, StitchSmallCut,
           PincerMoveToTray, PincerMoveFromTray)

}  // namespace game
