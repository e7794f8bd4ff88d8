#pragma once

#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/actions/painted_skin.h"
#include "game/ui/effects/vfx_id.h"

namespace game {

/// A place to paint, and how much of the texture has to be covered from there.
struct PaintDefinition {
    Ref<OperationAreaHelper> paintArea;
    int pixelsCompletedToFinish = 0;
    /// What ends with this place, such as its steam.
    Ref<SceneObject> trouble;

    DESCRIBE(paintArea, pixelsCompletedToFinish, trouble)
};

/// A tool paints another look onto places of the patient: cream, a bare patch, clean teeth.
class OperationPaint : public OperationActionBase {
public:
    void describe(Fields& fields) override;
    void internalStart() override;
    void checkHit(glm::vec2 fingerPos, MeshRenderer& filter, const RayHit& hit) override;
    void onRelease() override;
    void pointToMark() override;

private:
    bool leavesTrace() const override { return true; }
    void pressInMesh(const glm::vec3& localPoint, const RayHit& hit);
    void paint(std::size_t area, glm::vec2 uv);
    void end(SceneObject& trouble);
    /// What the brush has missed of a spot follows by itself.
    void finishSpot(glm::vec2 uv);
    /// The pixels of the spot that is the nearest to a place: all that hangs together in the look.
    std::vector<int> spotNear(glm::vec2 uv) const;
    bool isCovered(float alpha) const { return alpha >= pixelPaintThreshold; }
    int paintAlphasCompleted() const;
    /// The marks are as large as the areas, so that nobody has to rub beyond them.
    void updateHelpers();
    float sizeOnCanvas(const OperationAreaHelper& area) const;

    Ref<MeshRenderer> myMeshFilter;
    std::shared_ptr<Texture> paintTexture2d, brush;
    int materialNumber = 0;
    /// A pixel counts as covered once it was painted this strongly.
    float pixelPaintThreshold = 0.8f;
    OperationToolEntries paintTool = OperationToolEntries::APPLICATOR;
    VFXId _toolVfx = VFXId::Unassigned;
    std::vector<PaintDefinition> paintDefinitions;
    /// Shows how far the work reaches, and goes when it is done.
    Ref<SceneObject> border;

    PaintedSkin _skin;
    /// How many pixels are covered in each area, and in the whole texture.
    std::vector<int> _pixelsCompleted;
    int _lastPixelsCompleted = 0;

    float completion(std::size_t area) const;
    /// The mean completion of all areas: the progress that the player sees.
    float wholeCompletion() const;
};

}  // namespace game
