/*
 * Solves two questions about segments with vector products: the nearest point for 2D and 3D
 * through one template, and the crossing of two segments in 2D.
 */
#include "game/core/conventions/lines.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace game {
namespace {

template <class Point>
Point nearestOnSegment(Point from, Point to, Point point) {
    const Point way = to - from;
    const float squaredLength = glm::dot(way, way);
    // A segment without length is a single point; dividing by its length would fail.
    if (squaredLength == 0) return from;
    // The clamp keeps the result between the ends. From (0,0) to (10,0), the point (13,4) gives
    // 130 / 100 = 1.3, held to 1, so the answer is (10,0).
    return from + way * std::clamp(glm::dot(point - from, way) / squaredLength, 0.f, 1.f);
}

}  // namespace

glm::vec3 Constants::closestPointOnLine(glm::vec3 a, glm::vec3 b, glm::vec3 point) {
    return nearestOnSegment(a, b, point);
}
glm::vec2 Constants::closestPointOnLine(glm::vec2 v, glm::vec2 w, glm::vec2 point) {
    return nearestOnSegment(v, w, point);
}

std::optional<Constants::LineIntersection> Constants::hasLineIntersection(glm::vec2 start1, glm::vec2 end1,
                                                                          glm::vec2 start2, glm::vec2 end2) {
    const auto cross = [](glm::vec2 a, glm::vec2 b) { return a.x * b.y - a.y * b.x; };
    const glm::vec2 way1 = end1 - start1, way2 = end2 - start2, between = start2 - start1;
    const float denominator = cross(way1, way2);
    // Parallel segments give none, even when they overlap.
    if (denominator == 0) return std::nullopt;
    // For (0,0)-(4,0) and (1,-1)-(1,3) the denominator is 16 and both numerators are 4, so they
    // cross a quarter of the way along each, at (1,0). Touching at an end counts.
    const LineIntersection at{cross(between, way2) / denominator, cross(between, way1) / denominator};
    const auto isOnSegment = [](float part) { return part >= 0 && part <= 1; };
    return isOnSegment(at.onFirst) && isOnSegment(at.onSecond) ? std::optional(at) : std::nullopt;
}

}  // namespace game
