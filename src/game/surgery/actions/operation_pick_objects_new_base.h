#pragma once

#include "game/data/types/audio_events_type.h"
#include "game/surgery/actions/tray_picking_base.h"

namespace game {

/// The forceps pull things free and carry them to a target.
class OperationPickObjectsNewBase : public TrayPickingBase {
public:
    void describe(Fields& fields) override;
    void internalStart() override;
    void internalLateUpdate(float dt) override;
    void onPress(glm::vec2 fingerPos) override;
    void onPressing(glm::vec2 fingerPos) override;
    void onRelease() override;
    void EndRoutine() override;

protected:
    /// What tears free leaps on by the finger's stride of that moment, which is therefore a short one.
    bool leavesTrace() const override { return true; }
    float longestStride() const override { return 0.005f; }

    struct PickObject : CarriedObject {
        /// Where it was at first, and where its mark is.
        glm::vec3 dragStartPos{0}, grip{0};
        bool isBeingDrag = false, dragBreakFromBody = false, onTarget = false;
        glm::vec3 springDisplacement{0}, springVelocity{0};
    };

    /// Whether the dragged object may stay here.
    virtual bool IsOverTarget(const glm::vec3& currentPosition, glm::vec2 screenPosition) = 0;
    virtual void OnAllObjectsInTarget() = 0;
    virtual void updateDragHelperPositions();

    std::vector<PickObject> _pickObjects;
    /// The index of the object in the forceps; -1 for none.
    int _draggingPieceIndex = -1;

private:
    /// Where one takes it: at its middle, or where it is seen if another lies over that.
    glm::vec3 gripOf(const PickObject& piece) const;
    void checkPiecePress(glm::vec2 fingerPos, const RayHit& hit);
    void tearFree(PickObject& piece, glm::vec2 fingerPos);
    void updateSpring(PickObject& piece, float dt) const;
    void updateMesh(PickObject& piece) const;
    glm::vec3 limited(const glm::vec3& displacement) const;

    /// How far an object stretches before it tears free, and how far it then jumps towards the player, in world units.
    float dragBreakDistance = 0.1f, dragBreakHeightDelta = 0.1f;
    /// The radius that stretches around the finger, in the object's own units.
    float dragRadious = 0.1f;
    float springConstant = 1, springFriction = 1, springLimit = 0.1f;
    float notBreakBackSpeed = 5;
    bool useDeformation = false;
    AudioEventsType pickObjectSfx = AudioEventsType::None, pickBreakObjectSfx = AudioEventsType::None,
                    readyObjectSfx = AudioEventsType::None;

    int _objectsInTarget = 0;
};

}  // namespace game
