#pragma once

#include "toys/body.h"

#include <span>
#include <vector>

namespace tools {

using Bodies = std::span<const Body* const>;

/// What lies next to eight places.
struct Surface {
    Lanes distance = 1e3f;
    Lanes3 color;
    Lanes gloss = 0;
};

/// A toy in one picture of a loop.
class Pose {
public:
    Pose(const Toy& toy, const ToyLoop& loop, int frame);

    const std::vector<Body>& bodies() const { return bodies_; }
    /// How far it is to the nearest of these bodies; negative inside.
    Lanes distance(Bodies near, const Lanes3& place) const;
    Surface surface(Bodies near, const Lanes3& place) const;

private:
    template <bool isColored>
    Surface look(Bodies near, const Lanes3& place) const;

    std::vector<Body> bodies_;
    float scale_;
    Mood mood_;
    /// Colours run into each other where parts melt, the less so the nearer one looks.
    bool hasSharpColors_;
};

}  // namespace tools
