#pragma once

#include "engine/base/clock.h"

namespace engine {

/// Says once in a while that it is time again: `if (_nextLook.isDue()) look();`
class Interval {
public:
    explicit Interval(float gameSeconds) : length_(gameSeconds) {}

    /// To be asked once a frame.
    bool isDue() {
        passed_ += Clock::get().delta();
        if (passed_ < length_) return false;
        passed_ = 0;
        return true;
    }
    void restart() { passed_ = 0; }

private:
    float length_, passed_ = 0;
};

}  // namespace engine
