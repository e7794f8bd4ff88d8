#pragma once

#include "game/core/game.h"

#include <glm/vec2.hpp>

namespace engine {
class Fields;
}

namespace game {

/// How a figure of the hospital (`AnimatedPopulationConfig`) moves: through its frames, with a rest after each round.
struct AnimatedPopulationConfig {
    /// A figure that isn't animated stands still, and doesn't count as somebody who is in the room.
    bool isAnimated = true;
    /// Every second round goes backwards.
    bool isPingPongAnimation = false;
    /// The shortest and the longest rest, in seconds.
    glm::vec2 waitTimeRange{0, 6};
    /// The loops in content/toys/ are drawn for 10.
    float framesPerSecond = 10;

    void describe(Fields& fields);

    /// Which of its frames shows after so many seconds. Figures with another `seed` rest at other times.
    int frameAt(double seconds, int frames, float seed) const;
};

}  // namespace game
