#pragma once

#include "engine/render/mesh_renderer.h"
#include "engine/render/raycast.h"
#include "game/surgery/tools/tool_work.h"
#include "game/surgery/tools/tool_work_stage.h"
#include "game/surgery/tools/wound_helpers_logic.h"

#include <glm/vec2.hpp>

#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <vector>

namespace engine {
class Texture;
}

namespace game {

class OperationActionController;

/// An action is one piece of tool work on the patient, such as cutting, stitching or painting.
class OperationActionBase : public ToolWork {
public:
    /// Once, when the op-block starts. A wound that works alone has no controller and gets no such call.
    virtual void awakeActions(OperationActionController& controller);
    /// Once, after all actions of the op-block had their `awakeActions`.
    virtual void lateAwakeActions(OperationActionController&) {}
    /// The work begins.
    virtual void internalStart() {}
    virtual void internalLateUpdate(float /*dt*/) {}

    void onPress(glm::vec2 fingerPos) override { _lastFingerPos = fingerPos; }
    /// The dragging finger is here; for work that leaves a trace, at each point of its way.
    virtual void onPressing(glm::vec2 fingerPos) { _lastFingerPos = fingerPos; }
    void onRelease() override {}
    void pointToMark() override { _woundHelperLogic->pointOut(); }
    /// The dragging finger is over a mesh, the action's own or another.
    virtual void checkHit(glm::vec2 /*fingerPos*/, MeshRenderer& /*filter*/, const RayHit& /*hit*/) {}
    /// The work begins under a finger that has just done the step before, and is still down.
    virtual void goOnWith(glm::vec2 /*fingerPos*/) {}
    /// The work is complete.
    virtual void EndRoutine() {}

    SpecialMessages getMistakeMessage() const override { return SpecialMessages::None; }
    SpecialMessages getWrongToolMessage() const override { return SpecialMessages::None; }
    SpecialMessages getCorrectToolMessage(OperationToolEntries /*buttonType*/) const override {
        return SpecialMessages::None;
    }

    void registerStage(ToolWorkStage& stage);
    /// Calls `onPressing`, and `checkHit` for the mesh under the finger.
    void followFinger(glm::vec2 fingerPos) final;

protected:
    /// A quick finger gets further between two frames than a tool reaches. Work that cuts, sews or paints is therefore
    /// touched all along the finger's way.
    virtual bool leavesTrace() const { return false; }
    /// Then, from one touch to the next, as a share of the screen's height.
    virtual float longestStride() const { return 0.02f; }
    /// The render layers that the tool reaches.
    virtual LayerMask reachedLayers() const { return allLayers; }
    /// The part of the frame's seconds that the touch at hand stands for.
    float secondsOfTouch() const { return _secondsOfTouch; }

    /// Whether the player holds this tool. Another one counts as a mistake, none as nothing.
    bool worksWith(OperationToolEntries tool);
    /// Where the finger takes hold of one of the objects that the player may take. Fingers are broad: close beside it
    /// will do.
    std::optional<RayHit> grabbed(glm::vec2 fingerPos, const std::function<bool(const SceneObject&)>& mayTake) const;
    /// How far around its middle a finger touches, in pixels of the screen.
    float fingerReach() const;
    /// Whether a stroke, in pixels of the screen, is so short that the player meant none.
    bool isTap(glm::vec2 way) const;
    /// Where a point of the world lies on the screen that shows the guides.
    glm::vec2 canvasPosition(const glm::vec3& world) const;
    /// Where a mark has to be for its dot to lie right on a point of the world.
    glm::vec2 markOn(const glm::vec3& world) const;
    /// Something was done wrong, which costs a heart.
    void tellOfMistake(const std::string& reason);
    /// The same where a tool has met the patient, but on the cloth over them it costs nothing.
    void tellOfMistakeAt(const RayHit& hit, const std::string& reason);
    /// Something was done too faintly to count, and costs nothing.
    void hint(const std::string& message);
    /// The needle turned back to sew the next stitch in the same stroke. That is to be read even if this one succeeds.
    void askForSingleStitches();
    /// What the forceps held was let go before it came off.
    void tellOfSlip();
    /// The forceps closed on nothing.
    void tellOfMiss();
    /// Something was let go beside the tray.
    void askForTray();
    /// Something was let go beside its place, which `mark` shows.
    void pointToPlace(SceneObject& mark);
    /// A metal plate lies on its bone, and screws hold it there.
    void screwPlateOn(const std::vector<Ref<SceneObject>>& screws);
    /// Shows beside the finger how much is done; more than 1 counts as 1.
    void changeWoundReadyRatio(float value);

    // Painting on the patient's textures at `uv`, their coordinates from 0 to 1
    /// Reveals another look through a brush, at most once for each place. Slow devices paint every other time.
    void paintTextureWithBrushColors(Texture& baseTexture, glm::vec2 uv, std::span<const Color> texPixels,
                                     std::span<const Color> brushPixels, std::span<const Color> drawTexturePixels,
                                     int brushWidth, int texWidth, std::span<float> paintAlphas);
    void paintTextureWithBrush(Texture& baseTexture, glm::vec2 uv, const Texture& overTexture, const Texture& brush);
    static void paintTexture(Texture& baseTexture, glm::vec2 uv, const Texture& overTexture);
    static void paintTextureColors(Texture& baseTexture, glm::vec2 uv, std::span<Color> texPixels,
                                   std::span<const Color> overTexturePixels, int texWidth, int overTexWidth,
                                   bool rotateX, bool rotateY);

    /// The controller is null for a wound that works alone.
    Ref<OperationActionController> _opActionController;
    Ref<ToolWorkStage> _operationstage;
    Ref<WoundHelpersLogic> _woundHelperLogic;
    glm::vec2 _lastFingerPos{0};
    /// Where paint was last put on, in pixels of the texture.
    glm::vec2 _lastTexturePos{0};

private:
    /// Whether the cloth lies over what a tool has met.
    bool isUnderCloth(const RayHit& hit) const;

    /// Where the finger was followed to last, and in which frame.
    std::optional<glm::vec2> _strokeEnd;
    std::uint64_t _frameOfStrokeEnd = 0;
    float _secondsOfTouch = 0;
    int _framesFromLastPaint = 0, _framesToNotPaint = 0;
};

}  // namespace game
