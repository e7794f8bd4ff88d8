#pragma once

#include "engine/base/random.h"

#include <utility>

/// How long the driver's frames are: as uneven as real ones, and the same for the same seed.
class FrameLengths {
public:
    /// Seconds that a frame takes on it, and how many of its frames stall.
    struct Machine {
        float shortest, longest;
        float shareOfStalls = 0;
    };
    static constexpr Machine usual{0.0167f, 0.0175f, 0}, slow{0.048f, 0.052f, 0}, stalling{0.005f, 0.08f, 1.f / 60};

    void seed(unsigned value) {
        chance_.seed(value);
        take();
    }
    void playOn(const Machine& machine) {
        machine_ = machine;
        take();
    }

    /// Seconds of the next frame.
    double coming() const { return coming_; }
    /// The same, as it is played.
    double take() {
        constexpr float stall = 0.25f;
        const bool isStall = chance_.between(0.f, 1.f) < machine_.shareOfStalls;
        return std::exchange(coming_, isStall ? stall : chance_.between(machine_.shortest, machine_.longest));
    }

private:
    Machine machine_ = usual;
    /// Its own, so that the game's draws don't depend on the machine.
    engine::Random chance_;
    double coming_ = 0;
};
