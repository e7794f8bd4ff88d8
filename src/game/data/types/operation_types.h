#pragma once

#include "engine/base/enums.h"

namespace game {

/// The kinds of operation.
NAMED_ENUM(OperationTypes, Stitch, Polyp, ObjectRemoval, BoneFix, Tumor, Brain, NONE, MultiTumor, OrganSection, Suction,
           SkullFracture, Max)

}  // namespace game
