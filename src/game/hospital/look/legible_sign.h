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
///     "LegibleSign": {"largest": 1.6, "smallPrint": ["Name/Label"]}
class LegibleSign : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void frameStep() override;

private:
    /// On the screen, in the units in which screens are laid out.
    float lengthOfUnit() const;

    float largest_ = 1.6f;
    /// What nobody could read from afar all the same.
    std::vector<Ref<SceneObject>> smallPrint_;
    /// Grown, it would hide people; so it takes the room that the small print leaves under the ceiling.
    Ref<CornerLine> line_;
    glm::vec2 home_{0};
};

}  // namespace game
