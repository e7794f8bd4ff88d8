#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <glm/vec2.hpp>

#include <vector>

namespace game {

class CornerLine;

/// How long one unit of a room's signs is on the screen, in the units in which screens are laid out.
float lengthOfUnitOn(const SceneObject& signs);
/// Small print can be read from this length on: a name of 14 units is 11 pixels high then.
constexpr float shortestLegibleUnit = 0.8f;

/// Lets a sign on the house grow while the view recedes, so that it can still be read and tapped. It stays where its
/// anchor holds it.
///
///     "LegibleSign": {"smallPrint": ["Name/Label"]}
class LegibleSign : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void frameStep() override;

private:
    /// Its units are at least this long on the screen.
    float shortestUnit_ = shortestLegibleUnit;
    /// From near, a sign that would get too large shrinks down to this factor.
    float smallest_ = 1;
    /// The parts that hide from afar, where nobody could read them even on the grown sign.
    std::vector<Ref<SceneObject>> smallPrint_;
    /// Grown, the line of bubbles would hide people; so it moves under the ceiling, where the small print was.
    Ref<CornerLine> line_;
    glm::vec2 home_{0};
};

}  // namespace game
