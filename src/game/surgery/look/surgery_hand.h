#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/operation_tools.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <array>
#include <optional>
#include <vector>

namespace engine {
class Camera;
struct RayHit;
}  // namespace engine

namespace game {

class ToolWorkStage;

/// The gloved hand that works with the tool in it. It reaches into the picture from below right, like the player's own,
/// and lies over everything, so that no tool sinks into the patient.
///
/// It sees for itself which tool the op-block's player holds and where; one in the scene is enough. Between two strokes
/// it waits where it was for a moment, then aside (with the forceps at once), and out of the picture when it has
/// nothing to do.
///
/// In the space of `arm` the tool's tip is the origin, x is the picture's right, y goes away from the player and z into
/// the table; its children are the glove and the tools, each of the tool's name (such as "SCALPEL").
class SurgeryHand : public Component {
public:
    /// The render layer of the hand and of what it carries.
    static constexpr int layer = 30;

    void describe(Fields& fields) override;
    void created() override;
    /// After the things that it holds have moved.
    void lateStep() override;

    /// Makes room for something to look at: the hand leaves the picture until the finger works again.
    void leave();

    /// Forceps lose what stays where it is while the finger goes on.
    static bool slipsOff(const Camera& view, const glm::vec3& thing, glm::vec2 finger);

private:
    enum class Wish { Work, Stay, WaitAside, Leave };
    Wish wish(const ToolWorkStage& stage) const;
    void hold(OperationToolEntries tool);
    /// Down to its place or back above it; a hand that is away comes into the picture from there.
    void moveTip(const Camera& view, bool isAway, float dt);

    /// Nobody is cut, pricked or burnt by a tool that nothing asks for.
    void secure(bool isUseful);
    void work(const Camera& view, glm::vec2 finger);
    /// Where the finger's ray meets the patient.
    glm::vec3 placeUnder(const Camera& view, glm::vec2 finger);
    void shave(const glm::vec3& from, const glm::vec3& to) const;

    /// Something that the forceps hold by a vertex of its mesh, which may be soft.
    struct Grip {
        Ref<SceneObject> thing;
        std::size_t vertex;
        /// From there, in the thing's own space.
        glm::vec3 offset;
        /// The jaws close around it. What is too large holds the hand only once it comes along.
        bool isSmall;
        glm::vec3 from;
        /// Where the forceps have slipped off, and how far they were closed.
        std::optional<glm::vec3> lostAt = {};
        std::array<float, 2> gaps{};
        /// So far beside it the finger was, in pixels, when it came along again.
        glm::vec2 aside{0};
    };
    void grip(const Camera& view, glm::vec2 finger);
    void take(const RayHit& hit, bool isSmall);
    /// How far the thing reaches to both sides of the place, in units of the arm; none if it is too large.
    std::optional<std::array<float, 2>> sizeAt(const RayHit& hit, const Camera& view) const;
    glm::vec3 gripPlace() const;
    /// False when the hand isn't held, or no longer.
    bool followGrip(const Camera& view, glm::vec2 finger);
    void moveJaws(float dt);

    // How the arm lies, and its size, when the tool's tip is there
    static glm::quat turnAt(const Camera& view, const glm::vec3& tip);
    static float unitAt(const Camera& view, const glm::vec3& tip);
    void pose(const Camera& view);

    Ref<Camera> camera_;
    Ref<SceneObject> arm_, beam_;
    /// On what is sharp, during a stroke that nothing asks for.
    std::vector<Ref<SceneObject>> corks_;
    std::vector<Ref<SceneObject>> jaws_;
    /// How high the hand waits, in world units.
    float liftHeight_ = 0.12f;
    /// Where the hand waits, from 0 to 1 over the screen: clear of the wounds and their guides.
    glm::vec2 waitingPlace_{0.8f, 0.2f};
    /// How far the razor reaches, in world units.
    float razorReach_ = 0.16f;

    OperationToolEntries tool_ = OperationToolEntries::MAX;
    /// Where the tip belongs, and where it is on its way there.
    glm::vec3 place_{0}, tip_{0};
    bool isWorking_ = false, isUseful_ = true, wasSentAway_ = false;
    /// How many steps were done when the last stroke began.
    int stepsBefore_ = 0;
    /// From 0 to 1: down on the patient, and out of the picture.
    float pressed_ = 0, away_ = 1;
    float time_ = 0, lastWork_ = 0;
    /// The distance from the camera to the last place on the patient.
    float depth_ = 3.3f;
    std::optional<Grip> grip_;
    /// How far each of the forceps' tips is from their middle, and how far it is to be.
    std::array<float, 2> gaps_{openGap, openGap}, wantedGaps_ = gaps_;
    static constexpr float openGap = 0.2f;
};

}  // namespace game
