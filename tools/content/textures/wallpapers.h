#pragma once

#include "media/canvas.h"

#include <glm/vec2.hpp>

#include <string_view>
#include <vector>

namespace tools {

/// The wall and the floor of a room's look, such as "seaside".
struct Wallpaper {
    std::string_view look;
    Canvas (*paintWall)(glm::vec2 size);
    Canvas (*paintFloor)(glm::vec2 size);
};

const std::vector<Wallpaper>& wallpapers();

}  // namespace tools
