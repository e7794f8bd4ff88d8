#pragma once

#include "engine/render/mesh_renderer.h"
#include "game/core/game.h"

#include <glm/vec3.hpp>

#include <vector>

namespace game {

/// Something sticky that won't let go of a thing: it gets longer and thinner as that is pulled away, until it snaps
/// back.
///
///     "Sticky": {"thing": "../Button", "hands": "../Button/Hands", "holds": 0.6}
///
/// The mesh's channel "limbs" tells at each vertex the middle of the limb there, and which part of the thing's way it
/// follows. The hands are there as long as they hold it. What `isReeledIn` goes back into its own place and is gone.
class Sticky : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;
    void lateStep() override;

private:
    void letGo(const glm::vec3& way);
    void reachFor(const glm::vec3& way);

    Ref<SceneObject> thing_, hands_;
    /// How far it stretches, in metres.
    float holds_ = 0.6f;
    bool isReeledIn_ = false;

    std::vector<glm::vec3> rest_;
    /// Where the thing was at first; where it was let go from there; and where the limbs reach now.
    glm::vec3 start_{0}, lost_{0}, reached_{0};
    /// Since it let go; below 0 before.
    float time_ = -1;
};

}  // namespace game
