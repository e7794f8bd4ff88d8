/*
 * Gives each child the size of the container itself and sets it one step further from the origin
 * than the child before. A change of direction reports changed content.
 */
#include "game/hospital/look/corner_line.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

#include <utility>

namespace game {
namespace {

const Registered<CornerLine> registered;

}  // namespace

void CornerLine::describe(Fields& fields) { fields("spacing", spacing_); }

void CornerLine::arrange(glm::vec2 size) {
    // With a size of 40 by 40 and a spacing of 5, the third child lands at y = -90, or at x = -90
    // along the ceiling.
    const glm::vec2 step = (size + spacing_) * (isAlongCeiling_ ? glm::vec2(-1, 0) : glm::vec2(0, -1));
    glm::vec2 next{0};
    for (Place* child : places()) {
        child->put({next.x, next.y, size.x, size.y}, size);
        next += step;
    }
}

void CornerLine::setAlongCeiling(bool isAlongCeiling) {
    if (std::exchange(isAlongCeiling_, isAlongCeiling) != isAlongCeiling) contentChanged();
}

}  // namespace game
