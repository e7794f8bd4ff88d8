#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/operation_tools.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace game {

/// The gloved hand that works with the tool in it. It comes from the right, so that what the tool does shows beside it.
///
/// With `followsFinger` it sees for itself which tool the op-block's player holds and where: one in the scene is
/// enough.
///
/// Below its object stand the tools, each an object of the tool's name (such as "SCALPEL") whose tip is its origin and
/// which holds its own copy of the glove; `SurgeryHand.json` has them all.
class SurgeryHand : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void frameStep() override;

    /// Puts the tool in the hand; with `MAX` the hand goes away.
    void hold(OperationToolEntries tool);
    OperationToolEntries tool() const { return tool_; }

    /// Works at a place in the world, whose surface looks along `normal`. Call it in every frame while the finger is
    /// there.
    void touch(const glm::vec3& place, const glm::vec3& normal);
    /// Waits above the place.
    void lift();

    /// Where the tool's tip is now.
    glm::vec3 tip() const;

private:
    glm::vec3 useMotion() const;
    void followFinger();
    void moveTo(const glm::vec3& place, const glm::vec3& normal);

    bool followsFinger_ = false;
    /// How high the hand waits (world units), how quickly it follows (per second), and how large its motions in use
    /// are.
    float liftHeight_ = 0.12f, speed_ = 22, motion_ = 0.012f;
    /// Where the hand waits, from 0 to 1 over the screen: clear of the wounds and their guides.
    glm::vec2 waitingPlace_{0.71f, 0.23f};
    /// How far the razor reaches, in world units.
    float razorReach_ = 0.16f;

    OperationToolEntries tool_ = OperationToolEntries::MAX;
    glm::vec3 place_{0}, normal_{0, 1, 0}, shown_{0};
    bool isTouching_ = false, wasPlaced_ = false;
    float pressed_ = 0, time_ = 0;
    /// The distance from the camera to the last place, for when the finger leaves the patient.
    float depth_ = 0;
};

}  // namespace game
