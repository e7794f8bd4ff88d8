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
///     "LegibleSign": {"largest": 1.6, "smallPrint": ["Name/Label"]}
class LegibleSign : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void frameStep() override;

private:
    /// The largest factor by which the sign grows.
    float largest_ = 1.6f;
    /// It grows as long as its units are shorter than this.
    float shortestUnit_ = shortestLegibleUnit;
    /// The parts that hide from afar, where nobody could read them even on the grown sign.
    std::vector<Ref<SceneObject>> smallPrint_;
    /// Grown, the line of bubbles would hide people; so it moves under the ceiling, where the small print was.
    Ref<CornerLine> line_;
    glm::vec2 home_{0};
};

}  // namespace game
