#pragma once

#include "engine/render/mesh_field.h"
#include "engine/scene/component.h"
#include "engine/scene/routine.h"
#include "game/core/game.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <memory>
#include <vector>

namespace engine {
class Camera;
class MeshRenderer;
}  // namespace engine

namespace game {

class Fur;
class Plaster;

/// Closes a patient whose operation ends inside: the lips of the opening meet, stitches follow, and a large plaster
/// lands on them.
///
/// Its object lies in the middle of the opening: x runs along the seam, y towards the player, and z looks outside.
class Closing : public Component {
public:
    void describe(Fields& fields) override;

    /// The work may go on shaping skin and organs until the lips move.
    void close(const Camera& eye, Ref<Component> work = {});
    /// How long it takes, with some time to be proud of it.
    static float secondsInAll();

private:
    Routine closeAndSew(Ref<const Camera> eye, Ref<Component> work);
    Routine bringLipsTogether();
    float endOfSeam() const;
    /// The lips slide into a strip that is free of fur, so that one sees the seam and its stitches.
    void partFur(Fur& fur) const;
    /// All that the closed skin hides.
    std::vector<SceneObject*> inside() const;

    /// How the skin lies while the patient is open and closed.
    struct Bend {
        std::vector<glm::vec3> open, closed;
        /// Out of the body, in the skin's space.
        glm::vec3 up;
    };
    Bend bendOfSkin() const;
    /// So far the highest place inside gets below the seam.
    float depthOfInside() const;
    /// Half of the opening with its thick edge.
    glm::vec2 rim() const;
    /// Half of the opening's width.
    float widthAt(float x) const;
    /// The corners of the opening come a little towards its middle, so that the plaster covers them.
    glm::vec2 gathered(glm::vec2 at) const;
    /// Where a place of the open skin lies when it is closed.
    glm::vec3 closed(const glm::vec3& open) const;
    /// The same of all that lies within the opening: its edge goes with the lips.
    glm::vec3 folded(const glm::vec3& open) const;
    /// Of the closed seam.
    float heightAt(float x) const;
    void sew(float x, const Camera& eye);

    Ref<MeshRenderer> skin_;
    /// How the skin lies when it is closed; a belly does without, whose lips are brought together.
    std::shared_ptr<Mesh> closedShape_;
    /// What the skin covers, beside the skin's own children.
    std::vector<Ref<SceneObject>> inside_;
    /// Half of the opening.
    glm::vec2 half_{1.19f, 0.575f};
    /// Half of the seam that the plaster covers.
    float covered_ = 1.25f;
    /// How far all that lies inside sinks, to make room.
    float depth_ = 0;
    /// Seconds for what still happens inside.
    float after_ = 0;
    Ref<Plaster> plaster_;
};

}  // namespace game
