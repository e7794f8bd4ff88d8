#pragma once

#include "game/surgery/wounds/wound_base.h"

#include <memory>
#include <vector>

namespace game {

struct PolypRemovalVfxEventConfig : VfxEventConfig {
    PaintTextureState polypStateToShowVFX = PaintTextureState::Start;

    void describe(Fields& fields);
};

/// Polyps on an organ, which the laser burns away and the applicator heals, in any order.
///
/// Submesh 0 is the tissue around them; each further one is a polyp or a clean place, as its picture says.
class PolypRemoval : public WoundBase {
public:
    void describe(Fields& fields) override;

    void internalStart() override;
    void internalEnable() override;
    void pressInMesh(const glm::vec3& relativePoint, const RayHit& hit) override;
    void OnCameraFinishedMovement() override;
    void onEndQte() override;
    void onToolChanged() override;
    bool hasWorkFor(OperationToolEntries tool) const override;
    float secondsOfPride() const override;

    SpecialMessages getMistakeMessage() const override { return mistakeMessage; }
    SpecialMessages getWrongToolMessage() const override { return wrongToolMessage; }
    SpecialMessages getMisuseMessage() const override;
    SpecialMessages getCorrectToolMessage(OperationToolEntries buttonType) const override;

private:
    struct Polyp {
        PaintTextureConfig painting;
        /// Its own look, so that no other polyp's paint counts for it.
        std::shared_ptr<PaintTextures> textures;
        std::vector<std::uint32_t> vertices;
        /// How it looks once a neighbour is burnt, and what it has with it; both may be missing.
        std::shared_ptr<Texture> afraid{};
        Ref<SceneObject> belonging{};
        /// Seconds of work since it last changed, and since it was healed.
        float efficiencyTimer = 0, timeSinceHealed = 0;
    };

    bool leavesTrace() const override { return true; }
    bool hasUse(const RayHit& hit) override;
    /// Null beside them.
    Polyp* polypAt(const RayHit& hit);
    /// The set of pictures that a submesh shows one of; none for an unknown picture.
    const PaintTextures* lookOf(int submesh) const;
    bool isPolyp(int submesh) const;
    void checkPolyps() const;
    void findPolyps();
    void burn(Polyp& polyp, const RayHit& hit);
    void heal(Polyp& polyp, const RayHit& hit);
    /// Paints on, or finishes the look. True when it is finished.
    bool paint(Polyp& polyp, const RayHit& hit, PaintTextureState look, const Texture& brush,
               const std::vector<Color>& brushPixels);
    /// Those that nobody has touched yet have seen what happens to their neighbour.
    void frightenOthers();
    /// What is healed goes flat.
    void flatten(float dt);
    void updatePolypHelperPositions();
    /// Whether to tell that the antiseptic is for burnt polyps only.
    bool needsLaserFirst() const;
    /// `MAX` when nothing is left to do.
    static OperationToolEntries toolFor(const Polyp& polyp);

    Ref<MeshRenderer> _meshRenderer;
    /// The same organ without any bump; without it, they stay.
    std::shared_ptr<Mesh> healedShape;
    /// What each polyp has with it, until it is burnt.
    std::vector<Ref<SceneObject>> belongings;
    int matrixShortDivision = 2, matrixLargeDivision = 4;
    float healFractionNeeded = 0.8f;
    std::shared_ptr<Texture> burnBrushTexture, healBrushTexture;
    bool afertPusStageTutorialDone = false;
    std::vector<PaintTextures> polypTextures;
    /// How each polyp looks when a neighbour is burnt.
    std::vector<std::shared_ptr<Texture>> afraidTextures;
    SpecialMessages burnPolypMessage{}, laserCorrectToolMessage{}, antisepticCorrectToolMessage{};
    /// For who has the antiseptic while some still need the laser.
    SpecialMessages onlyBurntMessage{};
    SpecialMessages wrongToolMessage{}, mistakeMessage{}, burnInactivityMessage{}, healInactivityMessage{};
    std::vector<PolypRemovalVfxEventConfig> VfxsForStates;

    /// The polyps and the clean places, by submesh.
    std::map<int, Polyp> polypsConfig;
    int _totalPolyps = 0, _activePolyps = 0, _polypsBurn = 0;
    std::vector<Color> _burnBrushPixels, _healBrushPixels;
};

}  // namespace game
