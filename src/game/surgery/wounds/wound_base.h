#pragma once

#include "game/data/types/efficiency_types.h"
#include "game/surgery/flow/camera_definitions.h"
#include "game/surgery/tissue/dent.h"
#include "game/surgery/tissue/paint_textures.h"
#include "game/surgery/wounds/interactive_mesh_base.h"
#include "game/ui/effects/vfx_id.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Animator;
class MeshCollider;
}  // namespace engine

namespace game {

NAMED_ENUM(WoundSize, Small, Big)

/// A piece that can be dragged out of the body.
struct ScatterPiece {
    explicit ScatterPiece(SceneObject& piece);

    Ref<SceneObject> partTransform;
    /// Where it belongs, for things that come back.
    Ref<SceneObject> placeMark;
    Ref<MeshRenderer> partMeshFilter;
    Ref<MeshCollider> partCollider;
    glm::vec3 originalPos;
    glm::quat originalRotation;
    glm::vec3 currentPos;
    bool fixedPart = false, pieceOnTray = false, breakFromBody = false;
    glm::vec3 removeDirection{0, 1, 0};
    float removalDistance = 0, fullRemovalDistance = 0;
    glm::vec3 bottonPos{0}, topPos{0};
    /// How far from the camera it is carried, once it is out of the body.
    float carryingDepth = 0;
    /// Let go over the tray again, it is as small as what lies there.
    bool isSmall = false;
    RoutineHandle sinking;
};

/// The effects of a wound's states.
struct VfxEventConfig {
    VFXId vfxToShow = VFXId::Unassigned;
    bool shownOnStateHealed = false, shownOnStateMistake = false;

    DESCRIBE(vfxToShow, shownOnStateHealed, shownOnStateMistake)
};

/// A wound with steps of its own. It fills an op-block alone, or is one action of a sequence.
///
/// The patient's skin gives way under the finger. A player who touches nothing right for a while is reminded.
class WoundBase : public InteractiveMeshBase {
public:
    void describe(Fields& fields) override;
    void lateStep() override;

    /// Only for a wound that fills its op-block alone: the stage calls it once its references stand.
    void startAlone();
    void internalStart() override;
    void onRelease() override;
    void checkHit(glm::vec2 fingerPos, MeshRenderer& filter, const RayHit& hit) override;
    void internalEnable() override;
    void internalDisable() override;

    /// The finger is on the wound's own mesh, at a point in its space.
    virtual void pressInMesh(const glm::vec3& relativePoint, const RayHit& hit);
    /// The player sees the wound and may begin.
    virtual void OnCameraFinishedMovement() {}
    /// A complication is over, and steps remain.
    virtual void onEndQte() {}

    /// Once all is done, it is still worth a look before the next op-block.
    virtual float secondsOfPride() const { return 0.4f; }

    /// The player took the right tool.
    void showToolTutorial() { _woundHelperLogic->showTutorial(); }

    std::vector<CameraDefinitions> cameras;

protected:
    /// Where the tool in hand can do nothing, it is neither seen nor heard at work.
    virtual bool hasUse(const RayHit&) { return true; }

    /// Takes the effects from the configs that are for this state.
    template <class Config, class State>
    void takeVfx(const std::vector<Config>& configs, State Config::* stateOf, State state) {
        _healedVfxToShowOnCurrentState = _mistakeVfxToShowOnCurrentState = VFXId::Unassigned;
        for (const Config& config : configs) {
            if (config.*stateOf != state) continue;
            if (config.shownOnStateHealed)
                _healedVfxToShowOnCurrentState = config.vfxToShow;
            else if (config.shownOnStateMistake)
                _mistakeVfxToShowOnCurrentState = config.vfxToShow;
        }
    }

    void isWorkingInWound();
    void cancelWorkingInWound() { _workingInWound = false; }
    /// All steps are done.
    void woundReady();

    /// Adds the triangles of a submesh to `triangleSubmesh`.
    void getSubmeshTriangleInfo(int submesh);
    /// True once: when enough of the texture has been touched.
    bool checkCompletition(PaintTextureConfig& currentPt, glm::vec2 texCoord);

    /// Paints the next look through a brush, or shows it whole once enough is painted: then the answer is true.
    bool paintOrFinish(PaintTextureConfig& painting, glm::vec2 uv, PaintTextureState look, const Texture& brush,
                       const std::vector<Color>& brushPixels);

    /// How much larger the operation is than its template, to fit the screen.
    float worldSize() const;

    // Pieces that are carried at a depth in front of the camera
    glm::vec3 underFinger(glm::vec2 fingerPos, float depth) const;
    float depthOf(const glm::vec3& world) const;
    static void movePiece(ScatterPiece& piece, const glm::vec3& way);
    /// Moves a piece to another depth, keeping its place on the screen.
    void moveToDepth(ScatterPiece& piece, float depth) const;
    /// Takes a piece up to the depth at which it is carried.
    void lift(ScatterPiece& piece, float depth) const;
    /// What was let go in the air comes to lie on the patient.
    void putDown(ScatterPiece& piece);
    /// Brings a piece that was let go beyond the edge of the screen, or behind the tools, back within reach.
    void bringOntoScreen(ScatterPiece& piece, float depth) const;

    /// The part of the canvas in which places of the world lie.
    struct CanvasArea {
        glm::vec2 low, high;
        glm::vec2 middle() const { return (low + high) / 2.f; }
        glm::vec2 size() const { return high - low; }
    };
    CanvasArea canvasArea(const std::vector<glm::vec3>& places) const;

    static constexpr glm::vec3 middleOfTray{0, -0.16f, -0.15f};
    /// The tray fills the top of the screen from here on.
    static constexpr float trayBottom = 0.77f;
    void moveTray(const char* trigger);
    /// Throws a ContentError unless the tray has a layout for this many pieces.
    void checkTrayFor(int pieces) const;
    void placeTray();
    /// The tray's distance from the camera, which comes nearer where a very wide screen shrinks the operation.
    float trayDepth() const;
    bool checkIfOnTray(const glm::vec3& pos) const;
    /// Where it was last. A large thing counts as dropped by it, too.
    bool isFingerOverTray() const;
    /// A long piece is held by its end, so for one that has come free the finger may be there too.
    bool isDroppedOnTray(const ScatterPiece& piece) const;
    /// A thing that reaches so far up would go behind the tray.
    bool reachesTray(const glm::vec3& end) const;
    /// From now on it lies between the tips of the forceps, and over the tray.
    static void takeUp(SceneObject& piece);
    /// It lies on the patient again.
    void layDown(SceneObject& piece) const;
    /// Pieces lie side by side: this is one of so many.
    void layOnTray(SceneObject& piece, int index, int all);

    // How well a step was done, by its seconds or its number of stitches
    void calculateCutEfficiency(WoundSize size, float finalTime);
    void calculateRepelCutEfficiency(float finalTime);
    void calculateLaserEfficiency(WoundSize size, float finalTime);
    void calculateAntisepticWoundEfficiency(WoundSize size, float finalTime);
    void calculateAntisepticCutEfficiency(WoundSize size, float finalTime);
    void calculateStitchEfficiency(WoundSize size, int amount);
    void calculatePincerToTrayEfficiency(float finalTime);
    void calculatePincerFromTrayEfficiency(float finalTime);

    bool useDepression = true;
    std::string trayTemplate;
    float trayScale = 1, trayCameraDistance = 1;
    /// The size in which pieces lie on the tray, so that they fit.
    float sizeOnTray = 1;
    WoundSize woundSize = WoundSize::Big;

    /// Less than 1 for work under which the skin gives way less.
    float _depressionDepthMultiplier = 1;
    Ref<Camera> _mainCamera;
    Ref<SceneObject> _trayContainerObj;
    /// Pieces on the tray are its children.
    Ref<SceneObject> _trayObjTransform;
    Ref<Animator> _trayAnimator;
    Ref<SceneObject> _trayHighlight;
    float _efficiencyStartTime = 0, _efficiencyTimer = 0;
    /// The submesh of each triangle of the whole mesh.
    std::map<int, int> triangleSubmesh;
    SpecialMessages _inactivityMessage = SpecialMessages::None;
    VFXId _healedVfxToShowOnCurrentState = VFXId::Unassigned, _mistakeVfxToShowOnCurrentState = VFXId::Unassigned;

private:
    void stopToolEffects();
    /// How much deeper a piece that was taken up would lie on what is below it.
    float roomBelow(const ScatterPiece& piece) const;
    Routine sink(ScatterPiece& piece);
    /// `place` runs from 0 to 1 over the screen.
    bool isOverTray(glm::vec2 place) const;
    void updateInactivityTime(float dt);
    void reportEfficiency(EfficiencyTypes type, float used);
    void reportEfficiency(WoundSize size, EfficiencyTypes big, EfficiencyTypes small, float used);

    Dent _dent;
    /// The tray's margin on both sides, as a share of the screen's width.
    float _sideTrayDistance = 0;
    float _inactivityTime = 0;
    bool _workingInWound = false;
    bool _startedAlone = false;
};

}  // namespace game
