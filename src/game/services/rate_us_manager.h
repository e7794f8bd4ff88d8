#pragma once

namespace game {

/// Asks players who have been here for a while how they like the game. It doesn't yet.
class RateUsManager {
public:
    void init() {}
    void checkForRateUsPopUp() {}
};

}  // namespace game
