#pragma once

#include "game/surgery/tissue/scatter.h"
#include "game/surgery/wounds/wound_base.h"

#include <memory>
#include <optional>
#include <vector>

namespace game {

/// A broken bone: the forceps take its pieces out to be cleaned, put them back where they belong, and lay a metal plate
/// over them.
class BoneFracture : public WoundBase {
public:
    void describe(Fields& fields) override;

    void internalStart() override;
    void onPress(glm::vec2 fingerPos) override;
    void onPressing(glm::vec2 fingerPos) override;
    void onRelease() override;
    void OnCameraFinishedMovement() override;
    void onEndQte() override;

    SpecialMessages getMistakeMessage() const override { return mistakeMessage; }
    SpecialMessages getWrongToolMessage() const override { return wrongToolMessage; }
    SpecialMessages getCorrectToolMessage(OperationToolEntries) const override { return correctToolMessage; }

private:
    void changeToState(FactureState state);
    void endState(FactureState state);
    void startState(FactureState state);
    void bringPiecesBack();
    void bringPlate();
    void showTextures(const std::shared_ptr<Texture>& bones, const std::shared_ptr<Texture>& marrow);

    void pickBone(std::size_t index, const RayHit& hit);
    void pickPlate(const RayHit& hit);
    void takeFromTray(ScatterPiece& piece);
    void dropOnTray(ScatterPiece& piece);
    /// How far a piece is from the owner's place, as a share of the screen.
    float wayToPlaceOf(const ScatterPiece& owner, const ScatterPiece& piece) const;
    /// Pieces that look alike fit each other's places: this one belongs to the nearest that is free.
    void chooseNearestPlace(ScatterPiece& piece);
    void fix(ScatterPiece& piece);
    /// Waits `time` seconds, which stand still during a pause and a complication.
    void wait(float time, std::function<void()> eachFrame, std::function<void()> then);
    void updateDragHelperPositions();

    std::vector<Ref<SceneObject>> boneParts, screws;
    Ref<SceneObject> metalPlate;
    float distanceToSnap = 0.1f;
    Scatter _scatter;
    float scatterPiecesHeightDifference = 0.1f;
    std::string bonesMaterial, marrowMaterial;
    std::shared_ptr<Texture> bonesBloodTexture, marrowBloodTexture, bonesCleanTexture, marrowCleanTexture;
    SpecialMessages fixBonesMessage{}, AddPlateMessage{}, correctToolMessage{}, wrongToolMessage{}, mistakeMessage{};
    SpecialMessages removeInactivityMessage{}, fixInactivityMessage{}, plateInactivityMessage{};

    std::vector<ScatterPiece> _bonePieces;
    std::optional<ScatterPiece> _metalPlate;
    Ref<SceneObject> _metalPlateParent;
    int _bonePiecesFixed = 0, _bonePiecesOnTray = 0;
    FactureState _currentState = FactureState::None;

    /// The piece in the forceps; null for none.
    ScatterPiece* _draggingPiece = nullptr;
    float _dragCheckDistance = 0;
    glm::vec3 _lastDragPos{0};
    float _waitTimer = 0;
};

}  // namespace game
