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

    /// It stands where it has to go.
    Ref<SceneObject> _metalPlateObj, _placeMark;
    std::vector<Ref<SceneObject>> screws;
    /// As a share of the screen.
    float distanceToSnap = 0.1f;
    /// In front of the camera: how deep a plate lies that was dropped outside of the picture.
    float _dragCheckDistance = 0;

    CarriedObject _metalPlate;
    int _plateLayer = 0;
    bool _isDragging = false;
    glm::vec3 _targetPosition{0};
    /// Not while the tray comes in, nor once the plate is in place.
    bool _isGameplayActive = false;
};

}  // namespace game
