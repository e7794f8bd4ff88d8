#pragma once

#include "engine/base/enums.h"

namespace game {

/// The sides of a question's card (`ResearchNode`) on which other cards follow; several can be set at once.
NAMED_ENUM(NodeBranchConfiguration, None, Right = 2, TopRight = 4, BottomRight = 8, Left = 16, TopLeft = 32,
           BottomLeft = 64, Top = 128, Bottom = 256)
void isFlagSet(NodeBranchConfiguration);

}  // namespace game
