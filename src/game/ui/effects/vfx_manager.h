#pragma once

#include "game/core/scenes/attractor_type.h"
#include "game/core/singleton.h"
#include "game/ui/effects/vfx_id.h"

#include <glm/vec3.hpp>

#include <utility>
#include <vector>

namespace game {

class VFX;

/// The counter to which a kind of reward flies.
struct UIVfXAttractor {
    AttractorType Type = AttractorType::None;
    Ref<SceneObject> Attractor;

    /// The effect that flies there.
    static VFXId AttractorToVFXid(AttractorType type);
    void describe(Fields& fields);
};

/// Plays particle effects (`VFX`), in the world and over the screen.
class VFXManager : public Singleton<VFXManager> {
public:
    /// Gets the effects of a scene ready, which lie right below `vfxPoolForScene`. There may be none.
    void InitForScene(Ref<SceneObject> vfxPoolForScene);

    /// Lets particles fly from an object, in the world or on a screen, to a counter. `forceSingleInstance` uses the
    /// effect that flies already, if there is one.
    void PlayUIVfx(VFXId vfxToPlay, SceneObject& originTransform, Ref<SceneObject> attractorUiTransform,
                   bool forceSingleInstance);
    /// The same, to the counter that belongs to the effect.
    void PlayWorldUIVfx(VFXId vfxToPlay, SceneObject& originTransform, bool forceSingleInstance);
    /// The counters of the player's bar that is on the screen now.
    void SetTargets(std::vector<UIVfXAttractor> counters) { _targets = std::move(counters); }
    /// None, and a line in the log, for an effect that has no counter.
    Ref<SceneObject> GetTargetForParticleType(VFXId id) const;
    /// With a parent the position is in its coordinates. `forceSingleInstance` moves the effect that plays already.
    void PlayWorldVFX(VFXId vfxToPlay, const glm::vec3& effectPos, Ref<SceneObject> effectParent = nullptr,
                      bool useParentRotation = false, bool forceSingleInstance = true);

    void StopVFX(VFX& vfx);
    void StopVFX(VFXId id);
    void StopAllActiveVFX();
    /// Puts all effects away at once, particles included.
    void StoreAll();
    bool IsAnyVFXParticleAlive() const;

private:
    Ref<VFX> activeEffect(VFXId id) const;
    Ref<VFX> begin(VFXId id);

    /// The effects that play, in the order in which they started.
    std::vector<Ref<VFX>> _currentActiveVfx;
    std::vector<UIVfXAttractor> _targets;
};

}  // namespace game
