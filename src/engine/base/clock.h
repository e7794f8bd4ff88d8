#pragma once

#include "engine/base/service.h"

#include <cstdint>

namespace engine {

/// The run's one source of time. The main loop advances it once a frame; tests step it by hand.
class Clock : public Service<Clock> {
public:
    /// Begins a new frame that lasts `seconds` of real time.
    void advance(double seconds) {
        unscaledDelta_ = static_cast<float>(seconds);
        delta_ = static_cast<float>(seconds * timeScale);
        realTime_ += seconds;
        gameTime_ += seconds * timeScale;
        ++frame_;
    }

    /// Seconds of the current frame, in game time and in real time.
    float delta() const { return delta_; }
    float unscaledDelta() const { return unscaledDelta_; }
    /// Seconds since the start of the run, in game time and in real time.
    double gameTime() const { return gameTime_; }
    double realTime() const { return realTime_; }
    std::uint64_t frame() const { return frame_; }

    float timeScale = 1;

private:
    float delta_ = 0, unscaledDelta_ = 0;
    double gameTime_ = 0, realTime_ = 0;
    std::uint64_t frame_ = 0;
};

}  // namespace engine
