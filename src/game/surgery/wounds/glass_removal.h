#pragma once

#include "game/surgery/wounds/enter_wound.h"

#include <optional>
#include <vector>

namespace game {

/// An entry wound with something in it that doesn't belong there: glass, metal or wood.
///
/// The forceps pull it out along its own axis and put it on the tray. Glass that is pulled against its axis breaks, and
/// then each piece has to come out. Their meshes mark the inner end by a red vertex and the outer one by a green one.
class GlassRemoval : public EnterWound {
public:
    void describe(Fields& fields) override;

    void internalStart() override;
    void onPress(glm::vec2 fingerPos) override;
    void onPressing(glm::vec2 fingerPos) override;
    void onRelease() override;
    void OnCameraFinishedMovement() override;

protected:
    void endState(const StatePartDef& stateDef) override;
    void startState(const StatePartDef& stateDef) override;

private:
    static void calculateGlassDir(ScatterPiece& piece);
    ScatterPiece makePiece(SceneObject& object) const;
    /// What can be taken now: the whole thing, or its pieces.
    std::vector<ScatterPiece*> pieces();
    ScatterPiece* pieceOf(const SceneObject& object);
    void follow(ScatterPiece& piece, glm::vec2 fingerPos);
    void pullOut(ScatterPiece& piece, glm::vec2 fingerPos);
    /// A pull to the side moves nothing, and loses the piece.
    void slipOff();
    void leaveBody(ScatterPiece& piece);
    void pullAgainstAxis();
    /// What is long does so while its end is still in the body.
    bool comesUpToTray(const ScatterPiece& piece) const;
    bool isAtTray(const ScatterPiece& piece) const;
    void dropOnTray(ScatterPiece& piece);
    void letGo();
    void showWay();
    void updateGlassHelperPositions();

    Ref<SceneObject> bigGlass;
    std::vector<Ref<SceneObject>> glassParts;
    bool isGlass = true, isMetal = false, isWood = false;
    float withItemCutFactor = 60, removeSkinElasticity = 20, glassPiecesHeightDifference = 0.1f;
    SpecialMessages glassBreakMessage{};

    std::optional<ScatterPiece> _glassPiece;
    std::vector<ScatterPiece> _glassPieces;
    bool _glassBroken = false;
    int _glassPiecesOnTray = 0, _glassPiecesOutsideTheBody = 0;

    /// The piece in the forceps; null for none.
    ScatterPiece* _pickedPiece = nullptr;
    float _dragCheckDistance = 0;
    /// From the piece to where the forceps have it.
    glm::vec3 _heldAt{0};
    bool _hasSlipped = false;
    /// How far from what it pulls the finger was, in pixels, when that came along again.
    glm::vec2 _fingerAside{0};
    glm::vec3 _lastDragPos{0};
    glm::vec2 _lastFingerPosInGlass{0};
};

}  // namespace game
