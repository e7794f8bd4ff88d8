#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <optional>

/// Points and segments, for tools that follow a line.
namespace game::Constants {

/// The point of the segment from `a` to `b` nearest to `point`.
glm::vec3 closestPointOnLine(glm::vec3 a, glm::vec3 b, glm::vec3 point);
glm::vec2 closestPointOnLine(glm::vec2 v, glm::vec2 w, glm::vec2 point);

/// Where two segments cross, as parts of the way along each.
struct LineIntersection {
    float onFirst, onSecond;
};
std::optional<LineIntersection> hasLineIntersection(glm::vec2 start1, glm::vec2 end1, glm::vec2 start2, glm::vec2 end2);

}  // namespace game::Constants
