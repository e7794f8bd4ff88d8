#pragma once

#include "engine/base/service.h"

#include <cstdint>
#include <utility>

namespace engine {

/// The run's one source of time. The main loop advances it once a frame; tests step it by hand.
class Clock : public Service<Clock> {
public:
    /// Begins a new frame that lasts `seconds` of real time.
    void advance(double seconds) {
        unscaledDelta_ = static_cast<float>(seconds);
        delta_ = static_cast<float>(seconds * timeScale);
        wholeDelta_ = seconds + std::exchange(halt_, 0);
        realTime_ += seconds;
        gameTime_ += seconds * timeScale;
        ++frame_;
    }

    /// The run has stood still for so many seconds, which nothing that moves makes up for.
    void halt(double seconds) { halt_ += seconds; }

    /// Seconds of the current frame, in game time and in real time.
    float delta() const { return delta_; }
    float unscaledDelta() const { return unscaledDelta_; }
    /// The real seconds since the frame before, with those of a halt: for what keeps the time of day.
    double wholeDelta() const { return wholeDelta_; }
    /// Seconds since the start of the run, in game time and in real time.
    double gameTime() const { return gameTime_; }
    double realTime() const { return realTime_; }
    std::uint64_t frame() const { return frame_; }

    float timeScale = 1;

private:
    float delta_ = 0, unscaledDelta_ = 0;
    double gameTime_ = 0, realTime_ = 0, wholeDelta_ = 0, halt_ = 0;
    std::uint64_t frame_ = 0;
};

}  // namespace engine
