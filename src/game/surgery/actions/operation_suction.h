#pragma once

#include "game/surgery/actions/operation_action_base.h"
#include "game/surgery/tissue/dent.h"
#include "game/ui/effects/vfx_id.h"

namespace engine {
class MeshCollider;
}

namespace game {

/// The sucker drains a pool of fluid, whose surface gives way where it touches. What is left draws together at the
/// hint.
class OperationSuction : public OperationActionBase {
public:
    void describe(Fields& fields) override;
    void awakeActions(OperationActionController& controller) override;
    void internalStart() override;
    void internalLateUpdate(float dt) override;
    void checkHit(glm::vec2 fingerPos, MeshRenderer& filter, const RayHit& hit) override;
    void onRelease() override;
    void pointToMark() override;
    void EndRoutine() override;
    /// What lies in the fluid looks as if one could take it out.
    SpecialMessages getMisuseMessage() const override { return CommonMessages::drain; }

private:
    void pressInMesh(const glm::vec3& localPoint, const RayHit& hit);
    void shapeSurface(float dt);
    /// Where the surgeon sees the hint on the fluid, in the fluid's own space.
    glm::vec3 belowHint() const;
    void showHint(bool show);
    void switchColliders(bool isRunning);

    static constexpr double secondsToAskAgain = 5;

    Ref<MeshRenderer> myMeshFilter;
    /// Where the fluid's object is in the end, in the op-block's own space: its size changes on very wide screens.
    glm::vec3 endFluidPos{0};
    /// The share of the whole fluid that is drained per second.
    float suctionRelativeSpeed = 0.2f;
    VFXId _toolVfx = VFXId::Unassigned;
    Dent _dent;
    /// Touches meet these colliders only while this action runs.
    std::vector<Ref<MeshCollider>> extraColliders;
    /// What sticks out of the fluid; touches pass through it while this action runs.
    std::vector<Ref<MeshCollider>> coveringColliders;
    /// Shows where to use the tool. There may be none.
    Ref<SceneObject> helper;
    float showAgainTime = 3;

    glm::vec3 _startFluidPos{0}, _fluidDir{0};
    float _currentCompletition = 0;
    std::vector<glm::vec3> _startMeshVertices;
    /// From the hint to the fluid's furthest shore, in its own space.
    float _startReach = 0;
    float _showHelperTimer = 0;
    /// Since the last frame.
    bool _hasDrained = false;
    /// The finger has drained something since it came down.
    bool _hasDrainedInTouch = false;
    /// When the player last heard that the finger has to stay.
    double _askedToHoldAt = -secondsToAskAgain;
};

}  // namespace game
