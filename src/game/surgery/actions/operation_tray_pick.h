#pragma once

#include "game/surgery/actions/tray_picking_base.h"

namespace game {

/// A metal plate comes on the tray and goes onto its place on the bone, where screws hold it. That ends the op-block.
class OperationTrayPick : public TrayPickingBase {
public:
    void describe(Fields& fields) override;
    void awakeActions(OperationActionController& controller) override;
    void internalStart() override;
    void onPress(glm::vec2 fingerPos) override;
    void onPressing(glm::vec2 fingerPos) override;
    void onRelease() override;

private:
    Routine ShowTrayAndFollow();
    void checkPiecePress(glm::vec2 fingerPos, const RayHit& hit);
    void fixPlate();
    Routine endAfterScrews();
    void updateHelpers();

    /// The plate, which the scene puts where it has to go, and the mark of that place.
    Ref<SceneObject> _metalPlateObj, _placeMark;
    std::vector<Ref<SceneObject>> screws;
    /// How near its place the plate has to be dropped, as a share of the screen.
    float distanceToSnap = 0.1f;
    /// The depth in front of the camera at which a plate lies that was dropped outside of the picture.
    float _dragCheckDistance = 0;

    CarriedObject _metalPlate;
    int _plateLayer = 0;
    bool _isDragging = false;
    glm::vec3 _targetPosition{0};
    /// Whether the plate can be moved: not while the tray comes in, nor once it is in place.
    bool _isGameplayActive = false;
};

}  // namespace game
