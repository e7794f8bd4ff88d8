/*
 * Starts, redirects and stops particle effects. `begin` takes each new effect from the pool and
 * notes it in `_currentActiveVfx`; the search for a single instance and the stop calls work on
 * that list. The pool keeps its own record of what is in use, so an effect told to stop leaves
 * this list at once, while the pool may still count it as active.
 */
#include "game/ui/effects/vfx_manager.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/ui/effects/vfx.h"
#include "game/ui/effects/vfx_pool_manager.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<VFXManager> registered;

}  // namespace

void UIVfXAttractor::describe(Fields& fields) { describeMembers(fields, MEMBERS(Type, Attractor)); }

// Kinds without an effect of their own give `Unassigned`, which the play methods turn away before
// they look for a counter.
VFXId UIVfXAttractor::AttractorToVFXid(AttractorType type) {
    switch (type) {
        case AttractorType::SoftCurrency: return VFXId::SoftCurrency;
        case AttractorType::HardCurrency: return VFXId::HardCurrency;
        case AttractorType::Reputation: return VFXId::Reputation;
        default: return VFXId::Unassigned;
    }
}

void VFXManager::InitForScene(Ref<SceneObject> vfxPoolForScene) {
    _currentActiveVfx.clear();
    VFXPoolManager::Instance()->InitForScene(vfxPoolForScene);
}

// ---- Play ----

Ref<VFX> VFXManager::activeEffect(VFXId id) const {
    // `begin` adds no empty reference, so an empty one here has lost its effect since and is
    // passed over.
    const auto active =
        std::ranges::find_if(_currentActiveVfx, [id](const Ref<VFX>& effect) { return effect && effect->vfxId == id; });
    return active == _currentActiveVfx.end() ? nullptr : *active;
}

Ref<VFX> VFXManager::begin(VFXId id) {
    const Ref<VFX> effect = VFXPoolManager::Instance()->spawn(id);
    if (effect) _currentActiveVfx.push_back(effect);
    return effect;
}

void VFXManager::PlayUIVfx(VFXId vfxToPlay, SceneObject& originTransform, Ref<SceneObject> attractorUiTransform,
                           bool forceSingleInstance) {
    if (vfxToPlay == VFXId::Unassigned) return;
    Ref<VFX> effect = forceSingleInstance ? activeEffect(vfxToPlay) : nullptr;
    if (!effect) effect = begin(vfxToPlay);
    // An effect that was already active is sent off again from the new origin. Without a counter
    // the effect only plays, and the origin isn't used.
    if (effect && attractorUiTransform) effect->fly(originTransform, *attractorUiTransform);
}

void VFXManager::PlayWorldUIVfx(VFXId vfxToPlay, SceneObject& originTransform, bool forceSingleInstance) {
    if (vfxToPlay == VFXId::Unassigned) return;
    // The counter is looked up first, so that without one nothing is taken from the pool.
    if (const auto counter = GetTargetForParticleType(vfxToPlay))
        PlayUIVfx(vfxToPlay, originTransform, counter, forceSingleInstance);
}

Ref<SceneObject> VFXManager::GetTargetForParticleType(VFXId id) const {
    for (const UIVfXAttractor& target : _targets)
        if (UIVfXAttractor::AttractorToVFXid(target.Type) == id) return target.Attractor;
    GameLog::LogError("{} doesn't have an UI target defined", enumName(id));
    return nullptr;
}

void VFXManager::PlayWorldVFX(VFXId vfxToPlay, const glm::vec3& effectPos, Ref<SceneObject> effectParent,
                              bool useParentRotation, bool forceSingleInstance) {
    if (vfxToPlay == VFXId::Unassigned) return;
    if (const Ref<VFX> active = forceSingleInstance ? activeEffect(vfxToPlay) : nullptr)
        return active->object().setPosition(effectPos);
    const Ref<VFX> effect = begin(vfxToPlay);
    if (!effect) return;
    SceneObject& object = effect->object();
    if (!effectParent) return object.setPosition(effectPos);
    // The parent comes first, because the local position is measured from it.
    object.setParent(effectParent.get());
    object.setLocalPosition(effectPos);
    if (useParentRotation) object.setRotation(effectParent->rotation());
}

// ---- Stop ----

void VFXManager::StopVFX(VFX& vfx) {
    // Only an effect still in the list is stopped, so a second call for the same one does nothing.
    if (std::erase(_currentActiveVfx, &vfx) > 0) vfx.StopParticles();
}

void VFXManager::StopVFX(VFXId id) {
    // Goes through a copy, since the call inside erases from the list.
    for (const Ref<VFX>& effect : std::vector(_currentActiveVfx))
        if (effect && effect->vfxId == id) StopVFX(*effect);
}

void VFXManager::StopAllActiveVFX() {
    for (const Ref<VFX>& effect : std::exchange(_currentActiveVfx, {}))
        if (effect) effect->StopParticles();
}

void VFXManager::StoreAll() {
    _currentActiveVfx.clear();
    VFXPoolManager::Instance()->StoreAll();
}

// Effects that were told to stop have left the list and don't count, even if their last particles
// still fly.
bool VFXManager::IsAnyVFXParticleAlive() const {
    return std::ranges::any_of(_currentActiveVfx, [](const Ref<VFX>& effect) { return effect && effect->isAlive(); });
}

}  // namespace game
