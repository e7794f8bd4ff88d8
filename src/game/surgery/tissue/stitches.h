#pragma once

#include <vector>

namespace game {

/// The thread across a wound: where its stitches lie, measured from the wound's start, and the gaps between them.
class Stitches {
public:
    explicit Stitches(float woundLength = 0) : points_{{0, woundLength}, {woundLength, 0}} {}

    /// Two stitches at the very same place are one.
    void add(float place);
    /// How much of the wound's length is held together; all of it from 1 on.
    float closedShare(float closeDistance) const;
    /// The whole wound is held together.
    bool isClosed(float closeDistance) const;
    /// The places where further stitches would close the wound.
    std::vector<float> missing(float closeDistance) const;

    /// A stitch, or the wound's start, with the gap that follows it.
    struct StitchPoint {
        float start = 0, length = 0;
    };
    /// The gap around a place; one of length 0 on a stitch.
    StitchPoint gapAt(float place) const;

private:
    std::vector<StitchPoint> points_;
};

/// How far a wall bends away at a place within an opening: not at its ends, and most in the middle.
float openingAt(float place, float length, float cutFactor);

}  // namespace game
