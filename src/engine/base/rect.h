#pragma once

#include <glm/common.hpp>
#include <glm/vec2.hpp>

namespace engine {

/// An upright rectangle; its origin is the bottom left corner, and y grows upwards.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    float right() const { return x + width; }
    float top() const { return y + height; }
    glm::vec2 position() const { return {x, y}; }
    glm::vec2 size() const { return {width, height}; }
    glm::vec2 center() const { return {x + width / 2, y + height / 2}; }

    bool contains(glm::vec2 point) const {
        return point.x >= x && point.y >= y && point.x < right() && point.y < top();
    }

    Rect moved(glm::vec2 by) const { return {x + by.x, y + by.y, width, height}; }

    friend bool operator==(const Rect&, const Rect&) = default;
};

/// The part that both cover; without width or height when there is none.
inline Rect intersection(const Rect& a, const Rect& b) {
    const glm::vec2 low = glm::max(a.position(), b.position());
    const glm::vec2 high = glm::max(low, glm::min(glm::vec2(a.right(), a.top()), glm::vec2(b.right(), b.top())));
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

/// The part of a rectangle that is given in fractions of its size.
inline Rect partOf(const Rect& whole, const Rect& part) {
    return {whole.x + whole.width * part.x, whole.y + whole.height * part.y, whole.width * part.width,
            whole.height * part.height};
}

}  // namespace engine
