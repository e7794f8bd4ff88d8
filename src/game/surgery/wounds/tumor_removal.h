#pragma once

#include "game/surgery/tissue/cut_outline.h"
#include "game/surgery/tissue/soft_pull.h"
#include "game/surgery/wounds/wound_base.h"

#include <memory>
#include <optional>
#include <vector>

namespace game {

NAMED_ENUM(TumorState, RepelCut, Remove, PaintTexture, None)

struct TumorRemovalVfxEventConfig : VfxEventConfig {
    TumorState eventToShowVFX = TumorState::None;
    PaintTextureState tumorStateToShowVFX = PaintTextureState::Start;

    void describe(Fields& fields);
};

/// What is said while one tool works.
struct ToolMessages {
    SpecialMessages correctTool{}, wrongTool{}, mistake{}, inactivity{};

    void describe(Fields& fields);
};

/// A tumor is a lump on the body: the scalpel cuts around it, the forceps tear it off and put it on the tray, the laser
/// and the applicator close the place.
///
/// The lump's submesh 0 is open where it is cut free.
/// The body's submesh 1 is the place under the lump, and green vertices mark the skin around it.
class TumorRemoval : public WoundBase {
public:
    void describe(Fields& fields) override;

    void internalStart() override;
    void internalEnable() override;
    void internalDisable() override;
    void onPress(glm::vec2 fingerPos) override;
    void onRelease() override;
    void checkHit(glm::vec2 fingerPos, MeshRenderer& filter, const RayHit& hit) override;
    void pressInMesh(const glm::vec3& relativePoint, const RayHit& hit) override;
    void OnCameraFinishedMovement() override;
    void onEndQte() override;

    /// While the lump is still coming loose, there is nothing more to cut.
    bool hasWorkFor(OperationToolEntries) const override {
        return _currentState != TumorState::RepelCut || _tumorOutline.shareCut() < 1;
    }
    SpecialMessages getMistakeMessage() const override { return _messages.mistake; }
    SpecialMessages getWrongToolMessage() const override { return _messages.wrongTool; }
    SpecialMessages getCorrectToolMessage(OperationToolEntries) const override { return _messages.correctTool; }

private:
    bool leavesTrace() const override { return _currentState != TumorState::Remove; }
    void updateRepelMesh(float dt);
    void updateRepelTumor(float dt);
    void cut(const glm::vec3& point);

    /// Nothing holds the lump any more: it rocks, and stays askew.
    Routine rock();

    void changeToState(TumorState state);
    void endState(TumorState state);
    void startState(TumorState state);
    void SetVfxForCurrentState();

    void dragPress(const glm::vec3& spacePoint);
    void updateDraging(float dt);
    void carry(float dt);
    /// What was let go over the tray gets there by itself.
    bool isLanding() const { return _isDroppedOnTray && !_isPressing; }
    void stretch(float dt);
    /// So that it stays whole in the picture.
    void shrinkTowardsTray();
    void tearFree();
    /// The lump's depth in front of the camera, once it is free.
    float carryingDepth() const;
    void arriveOnTray();
    /// The lump gives way to where the forceps hold it.
    void pull();
    void moveTumor(const glm::vec3& place);
    void showTumor();

    void paintArea(const RayHit& hit, OperationToolEntries tool, PaintTextureState look, const Texture& brush,
                   const std::vector<Color>& brushPixels);
    void finishBurn();
    void finishHeal();
    void updateDragHelperPositions();

    Ref<MeshRenderer> tumorMeshFilter, _meshRenderer;
    /// The last one is shaped like the lump, too: while cutting, its face keeps the scalpel from the skin behind it.
    Ref<MeshCollider> baseCollider, tumorCollider, scalpelStop;
    int matrixShortDivision = 2, matrixLargeDivision = 4;
    float healFractionNeeded = 0.8f;
    /// It stands on a neck, and the way around it leads below its head.
    bool hasNeck = false;
    float distanceToCut = 0.15f, tumorRepelDistance = 0.015f, bodyRepelDistance = 0.1f, skinElasticity = 10;
    std::shared_ptr<Texture> burnBrushTexture, healBrushTexture;
    PaintTextures underTumorTexture;
    float dragElasticity = 10, dragRadious = 0.1f, dragBreakDistance = 0.1f;
    SpecialMessages pickTumorMessage{}, dropInTrayMessage{}, useLaserMessage{}, useAntisepticMessage{};
    ToolMessages cutMessages, pickMessages, burnMessages, healMessages;
    std::vector<TumorRemovalVfxEventConfig> VfxsForStates;

    std::vector<glm::vec3> _tumorMeshVertices, _cloneTumorMeshVertices;
    std::optional<PaintTextureConfig> underTumorConfig;
    CutOutline _tumorOutline, _underTumorOutline, _bodyOutline;
    bool _startedRepelCut = false;
    TumorState _currentState = TumorState::None;
    ToolMessages _messages;

    // The drag, in the world
    glm::vec3 _lastDragPoint{0}, _currentDragMeshPoint{0}, _dragDesiredPos{0}, _dragCurrentPos{0};
    /// Where on the screen it tore free, from 0 to 1, and the size in which it was lifted there.
    float _tornAt = 0, _sizeWhenTorn = 1;
    /// Lumps lie flat on the skin.
    SoftPull _pull{{1, 1, 0}};
    bool _dragBreakFromBody = false, _isPressing = false, _isDraging = false;
    /// Since the finger came down, the forceps had hold of the lump. They let it go over the tray.
    bool _wasHeld = false, _isDroppedOnTray = false;

    std::vector<Color> _burnBrushPixels, _healBrushPixels;
};

}  // namespace game
