#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/ui/effects/vfx_id.h"

namespace engine {
class ParticleEmitter;
}

namespace game {

/// A particle effect (`VFX`) that ends by itself and goes back to where it waits for its next use.
class VFX : public Component {
public:
    void describe(Fields& fields) override;
    void enabled() override;
    void frameStep() override;

    /// Whether the effect emits, or some of its particles are still to be seen.
    bool isAlive() const;
    /// Stops emitting particles.
    void Stop();
    /// Stops emitting; once the last particle has gone, the effect is put away.
    void StopParticles();
    /// Lets the particles fly, for as long as both objects are there.
    void fly(SceneObject& origin, SceneObject& target);

    VFXId vfxId = VFXId::Unassigned;

private:
    void followFlight();

    /// Below 1 the effect is only switched off at its end, and isn't used again.
    int instances = 5;
    /// Seconds until the effect stops, with `storedWithTimer`.
    float particleTime = 2;
    bool storedWithTimer = true;
    Ref<ParticleEmitter> particles;

    float _timer = 0;
    bool _waitForParticleEndToStore = false;
    bool _isFlying = false;
    Ref<SceneObject> _origin, _target;
};

}  // namespace game
