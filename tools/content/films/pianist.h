#pragma once

#include "films/script.h"
#include "media/track.h"

#include <vector>

namespace tools {

/// A bar of the film's music takes this many seconds; scenes last as long as some whole bars.
inline constexpr double secondsPerBar = 2;

/// What a pianist plays to the pictures, with a little help from the hospital's band.
Track accompany(const std::vector<Scene>& scenes);

}  // namespace tools
