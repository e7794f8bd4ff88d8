#pragma once

#include "game/core/feature.h"

namespace game {

/// All features in the order in which they take part.
std::vector<Feature> allFeatures();

}  // namespace game
