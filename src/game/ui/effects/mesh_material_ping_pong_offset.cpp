/*
 * Shifts a material's texture by a fixed amount and back again, waiting a random time between the
 * jumps. frameStep() adds up the time and draws the next wait after each jump.
 */
#include "game/ui/effects/mesh_material_ping_pong_offset.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

namespace game {
namespace {

const Registered<MeshMaterialPingPongOffset> registered;

}  // namespace

void MeshMaterialPingPongOffset::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_meshRenderer, _offsetDiff, _timeToWaitBetweenOffsets));
}

void MeshMaterialPingPongOffset::frameStep() {
    _elapsedTime += static_cast<float>(Clock::get().delta());
    // `_nextChangeTime` starts at 0, so the first frame already makes a jump.
    if (_elapsedTime < _nextChangeTime) return;
    _offset += _offsetDiff * direction;
    _meshRenderer->sharedMaterial()->shiftTexture(_offset);
    // With a difference of 0.5, `_offset` goes 0.5, 0, 0.5 and so on, and never drifts away.
    direction = -direction;
    _elapsedTime = 0;
    _nextChangeTime = Random::ofThisThread().between(_timeToWaitBetweenOffsets.x, _timeToWaitBetweenOffsets.y);
}

}  // namespace game
