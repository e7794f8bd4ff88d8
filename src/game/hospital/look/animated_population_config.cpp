#include "game/hospital/look/animated_population_config.h"

#include "engine/scene/fields.h"

#include <algorithm>
#include <cmath>

namespace game {

void AnimatedPopulationConfig::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(isAnimated, isPingPongAnimation, waitTimeRange, framesPerSecond));
}

int AnimatedPopulationConfig::frameAt(double seconds, int frames, float seed) const {
    if (!isAnimated || frames < 2 || framesPerSecond <= 0) return 0;
    // Each round has a turn of the same length, and begins anywhere in its leeway. So no figure has to remember
    // anything, and two rounds still lie between the shortest and the longest rest apart.
    const double length = frames / framesPerSecond;
    const double leeway = std::max(0.f, waitTimeRange.y - waitTimeRange.x) / 2;
    const double turnLength = length + waitTimeRange.x + leeway, turn = std::floor(seconds / turnLength);
    const double chance = std::sin(turn * 12.9898 + seed * 78.233) * 43758.5453;
    const double moved = seconds - turn * turnLength - leeway * (chance - std::floor(chance));
    const int frame = std::clamp(static_cast<int>(moved * framesPerSecond), 0, frames - 1);
    if (!isPingPongAnimation) return moved < length ? frame : 0;
    return std::fmod(turn, 2) == 0 ? frame : frames - 1 - frame;
}

}  // namespace game
