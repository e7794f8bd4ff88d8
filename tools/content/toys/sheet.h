#pragma once

#include "toys/photo.h"

#include <glm/vec2.hpp>

#include <string>

namespace tools {

/// All pictures of a toy in a loop, in one file: frames of one size, row by row from the upper left.
struct Sheet {
    int frames = 1, columns = 1;
    glm::ivec2 frame{0};
    /// Where the toy stands, in pixels from a frame's upper left corner.
    glm::ivec2 foot{0};
    /// A packed picture, ready for the graphics card.
    std::string file;
};

Sheet makeSheet(const Toy& toy, const ToyLoop& loop);

}  // namespace tools
