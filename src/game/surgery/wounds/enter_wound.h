#pragma once

#include "engine/scene/routine.h"
#include "game/surgery/tissue/stitch_stroke.h"
#include "game/surgery/tissue/stitches.h"
#include "game/surgery/wounds/wound_base.h"

#include <glm/gtc/quaternion.hpp>

#include <memory>
#include <vector>

namespace game {

class Foam;
class Plaster;

NAMED_ENUM(EnterWoundState, Antiseptic, Cut, Stitch, RemoveGlass, None)

/// A step of the work on an entry wound, and what is said in it.
struct StatePartDef {
    EnterWoundState state = EnterWoundState::None;
    SpecialMessages message{}, correctToolMessage{}, wrongToolMessage{}, mistakeMessage{}, inactivityMessage{};

    void describe(Fields& fields);
};

struct EnterWoundVfxEventConfig : VfxEventConfig {
    EnterWoundState eventToShowVFX = EnterWoundState::None;

    void describe(Fields& fields);
};

/// An opening in the skin along a straight line: it is cleaned, cut open, and stitched, in the order of its steps.
///
/// The mesh marks the wound by the colours of its vertices: yellow the start, red the end, green the right wall and
/// blue the left one.
class EnterWound : public WoundBase {
public:
    void describe(Fields& fields) override;

    void internalStart() override;
    void internalEnable() override;
    void internalDisable() override;
    void pressInMesh(const glm::vec3& relativePoint, const RayHit& hit) override;
    void OnCameraFinishedMovement() override;
    void onEndQte() override;
    float secondsOfPride() const override;

    SpecialMessages getMistakeMessage() const override { return step().mistakeMessage; }
    SpecialMessages getWrongToolMessage() const override { return step().wrongToolMessage; }
    SpecialMessages getCorrectToolMessage(OperationToolEntries) const override { return step().correctToolMessage; }

protected:
    bool leavesTrace() const override { return step().state != EnterWoundState::RemoveGlass; }
    virtual void endState(const StatePartDef& stateDef);
    virtual void startState(const StatePartDef& stateDef);
    void changeToNextState();

    const StatePartDef& step() const;
    /// Null for an index before the first step or after the last.
    const StatePartDef* stepAt(int index) const;

    Ref<MeshRenderer> _meshRenderer;
    std::vector<StatePartDef> woundStatesDef;
    int _currentStateIndex = 0;

    // The line, in the mesh's space
    glm::vec3 _woundStartPos{0}, _woundEndPos{0}, _woundDirection{1, 0, 0};
    float _woundTotalLength = 0;

    // How the walls open, which a derived wound may shape
    float cutFactor = 4, skinElasticity = 10;
    float _internalCutFactor = 4, _internalSkinElasticity = 10;
    float _woundCurrentLength = 0;
    /// The walls are open at once.
    bool _woundStartOpen = false;

private:
    struct WoundVertex {
        std::size_t vertexNumber;
        float distanceStart;
        float currentDelta = 0;
        glm::vec3 initialPosition;
    };

    void findWound();
    void prepareTextures();
    void startStitching();
    void startAntiseptic();

    void antisepticPress(const glm::vec3& relativePoint, const RayHit& hit);
    /// The work is done: what the finger has left out foams by itself.
    void spreadFoam(const RayHit& hit);
    bool markAntiseptic(const glm::vec3& onLine, const glm::vec3& offset);
    void cutPress(const glm::vec3& relativePoint, const RayHit& hit);
    /// The cut's look shows beside its lips alone, wherever the finger strays.
    void trimCutLook();
    void paintCut(glm::vec2 uv);
    /// The brush is round, and mustn't paint beyond the blade.
    void paintCutBehindBlade(const glm::vec3& tip, glm::vec2 finger);
    void paintCutToEnd(const glm::vec3& from);
    glm::vec2 seamOnTexture(const glm::vec3& onLine) const;
    void stitchPress(const glm::vec3& relativePoint, const RayHit& hit);
    void updateStitch();
    void tryStitch();
    /// Fur would hide the yarn between two places.
    Routine pressFur(glm::vec3 from, glm::vec3 to);
    /// The edge of the wound on the screen, at this distance from its start.
    glm::vec2 lipAt(const std::vector<WoundVertex>& wall, float place) const;
    /// Shows where the thread is still missing, as wide as the wound gapes there now.
    void markStitches();

    void updateCut(float dt);
    void updateCutWallPoints(float deltaTime, std::vector<WoundVertex>& wall, float deltaMultiplier);
    /// Takes the rest of the mesh along with the walls, towards its open shape.
    void openSkin(float dt);
    /// The part of its full opening that a place along the seam shows now. A growing cut ends at the blade, and what is
    /// left to sew at the last stitch; either always has blunt ends.
    float openShareAt(float place) const;
    /// The same for each vertex. The further it lies from the seam, the longer the piece whose mean it follows: the
    /// skin beside the blade has no step.
    std::vector<float> openShares() const;
    /// It was open before the surgeon came: what is cleaned first and sewn in the end, without a cut.
    bool isTorn() const;
    /// The part of its full opening that is seen until it is clean, although its walls count as closed: what was torn,
    /// and what holds something or has held it, is no scar yet.
    float gapeWhileCleaned() const;
    /// What was cut open in the last step stays open.
    EnterWoundState stateOfWalls() const;
    float getcenterDelta(float posLength) const;
    void checkCloseWound();
    /// Ends the work with a plaster, below which no thread is left.
    void putPlaster();

    glm::vec3 closestOnLine(const glm::vec3& point) const;
    glm::vec2 onScreen(const glm::vec3& meshPoint) const;
    glm::vec2 onCanvas(const glm::vec3& meshPoint) const;
    void playToolEffect(const glm::vec3& worldPoint);

    int materialNumber = 0;
    float distanceToCut = 0.1f, distanceForAntiseptic = 0.15f, antisepticNeededCompletition = 0.9f;
    float stitchCloseDistance = 0.1f, maxStitchDist = 0.1f, helperLineWidth = 0.005f;
    /// Of the yarn, where something beside the wound is to stay in sight.
    float longestStitch = 2;
    int antisepticMatrixSizeX = 4, antisepticMatrixSizeY = 2;
    int minStitchUVSideLength = 6;
    std::shared_ptr<Texture> cutWoundTexture, cutBrushTexture, bodyAntisepticTexture, antisepticBrushTexture;
    std::shared_ptr<Texture> cutWoundOpenTexture, cutHealedTexture;
    StitchLook _stitchLook;
    std::vector<EnterWoundVfxEventConfig> VfxsForStates;
    /// In the skin's space; a wound can do without them.
    Ref<Foam> foam;
    Ref<Plaster> plaster;

    /// The mesh with its wound wide open, when more than its walls shall move.
    std::shared_ptr<Mesh> openShape;
    /// For each vertex: its way to the open shape, and the wall vertex that it follows.
    std::vector<glm::vec3> _openWay;
    std::vector<std::size_t> _nearestWall;
    /// Where each lies along the seam.
    std::vector<float> _placesAlong;
    /// Half of the piece of the seam that each follows while one cuts.
    std::vector<float> _reachAlong;
    /// How long the cut is to which the skin has already yielded.
    float _yieldedLength = 0;
    /// The part of its full opening that the skin shows where it is widest.
    float _gape = 0;

    // Painting
    std::shared_ptr<Texture> _cloneMeshTexture, _cloneHealTexture;
    std::vector<Color> _cloneMeshPixels, _cloneHealPixels, _antisepticPixels;
    std::vector<Color> _cutBrushPixels, _cutWoundPixels, _antisepticBrushPixels;
    std::vector<float> _paintAlphas;
    /// Where the wound starts and ends on the texture.
    glm::vec2 _woundStartUv{0}, _woundEndUv{0};

    // Walls
    /// The walls' vertices, from the wound's start to its end.
    std::vector<WoundVertex> _pointsRightWall, _pointsLeftWall;
    glm::vec3 _woundHorizontaldirection{0, 1, 0};

    // Antiseptic
    std::vector<bool> _antisepticCheckMatrix;
    float _antisepticReadyfraction = 0;

    // Cut
    /// The cut's direction: 1 from the wound's start, -1 from its end, 0 before it has begun.
    int _cutDirection = 0;
    glm::vec3 _woundCurrentCutPosition{0}, _cutStartPos{0};

    // Stitches
    StitchStroke _stitch;
    bool _stitchIsPressing = false;
    Stitches _stitches;
    int _stitchCount = 0;
    bool _stitchWoundClosed = false;
};

}  // namespace game
