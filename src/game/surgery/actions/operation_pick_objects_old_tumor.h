#pragma once

#include "game/surgery/actions/tray_picking_base.h"
#include "game/surgery/tissue/soft_pull.h"

namespace game {

/// Tumors are soft lumps that follow the forceps sluggishly, and land on the tray once they rest above it.
class OperationPickObjectsOldTumor : public TrayPickingBase {
public:
    void describe(Fields& fields) override;
    void internalStart() override;
    void internalLateUpdate(float dt) override;
    void onPress(glm::vec2 fingerPos) override;
    void onRelease() override;
    void checkHit(glm::vec2 fingerPos, MeshRenderer& filter, const RayHit& hit) override;

private:
    struct PickObject : CarriedObject {
        /// The finger is on it in this frame; and it has been since it was grabbed.
        bool isBeingPress = false, isBeingDrag = false;
        bool dragBreakFromBody = false, onTray = false;
        glm::vec3 dragDesiredPos{0};
        SoftPull pull;
    };

    /// What was let go over the tray gets there by itself.
    bool isLanding(const PickObject& piece) const;
    void dragPress(glm::vec2 fingerPos, PickObject& piece, const RayHit& hit);
    void letGo(PickObject& piece);
    void tearFree(PickObject& piece);
    void moveFree(PickObject& piece, float distance, float dt);
    void land(PickObject& piece);
    void updateDeformation(PickObject& piece) const;
    void updateDragHelperPositions();
    Routine HideTrayAndFollow();

    float dragBreakDistance = 0.1f, dragBreakHeightDelta = 0.1f;
    /// The higher this is, the more sluggishly a lump follows the forceps.
    float dragElasticity = 10;
    /// The radius that stretches around the finger, in the piece's own units.
    float dragRadious = 0.1f;
    bool useDeformation = false;

    std::vector<PickObject> _pickObjects;
    int _objectsInTray = 0;
    /// Since the finger came down, the forceps had hold of a lump.
    bool _wasHeld = false;
};

}  // namespace game
