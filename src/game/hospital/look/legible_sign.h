#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <glm/vec2.hpp>

#include <vector>

namespace game {

class CornerLine;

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
    /// From near, a sign that would get too large shrinks down to this factor.
    float smallest_ = 1;
    /// The parts that hide from afar, where nobody could read them even on the grown sign.
    std::vector<Ref<SceneObject>> smallPrint_;
    /// Grown, the line of bubbles would hide people; so it moves under the ceiling, where the small print was.
    Ref<CornerLine> line_;
    glm::vec2 home_{0};
};

}  // namespace game
