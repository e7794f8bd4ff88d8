/*
 * Runs a particle effect until it is put away, by timer or on request. StopParticles() only marks
 * the effect, and frameStep() stores it once its last particle is gone.
 */
#include "game/ui/effects/vfx.h"

#include "engine/base/clock.h"
#include "engine/particles/particle_emitter.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/ui/effects/vfx_manager.h"
#include "game/ui/effects/vfx_pool_manager.h"

namespace game {
namespace {

const Registered<VFX> registered;

}  // namespace

void VFX::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(vfxId, instances, particleTime, storedWithTimer, particles));
}

void VFX::enabled() {
    _timer = particleTime;
    // An effect can be enabled again after use, and a leftover flag would store it too early.
    _waitForParticleEndToStore = _isFlying = false;
}

void VFX::frameStep() {
    if (_isFlying) followFlight();
    if (_waitForParticleEndToStore) {
        // The timer below stands still while the last particles fade.
        if (isAlive()) return;
        _waitForParticleEndToStore = false;
        // An effect without pooled instances is just switched off.
        return instances < 1 ? object().setActive(false) : VFXPoolManager::Instance()->store(*this);
    }
    if (!storedWithTimer) return;
    _timer -= static_cast<float>(Clock::get().delta());
    if (_timer <= 0) VFXManager::Instance()->StopVFX(*this);
}

bool VFX::isAlive() const { return particles->isAlive(); }

void VFX::Stop() { particles->stop(); }

void VFX::StopParticles() {
    Stop();
    _waitForParticleEndToStore = true;
}

void VFX::fly(SceneObject& origin, SceneObject& target) {
    _origin = &origin;
    _target = &target;
    _isFlying = true;
    particles->fly(_origin, _target);
}

void VFX::followFlight() {
    // Once either end of the flight is gone, the particles are removed at once instead of living
    // out their time.
    if (_origin && _target) return;
    _isFlying = false;
    particles->stop();
    particles->clear();
}

}  // namespace game
