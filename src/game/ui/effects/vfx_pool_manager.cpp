/*
 * Lends out effects and takes them back. `spawn` moves one from `inactivePool` to `activePool`,
 * and `store` switches it off, moves it back and hangs it below `_root`. `VFXDefinitions` keeps
 * one effect of each id as the pattern for copies, whether or not it is in use.
 */
#include "game/ui/effects/vfx_pool_manager.h"

#include "engine/scene/component_types.h"
#include "game/ui/effects/vfx.h"

#include <utility>

namespace game {
namespace {

const Registered<VFXPoolManager> registered;

constexpr const char* c_VFXPoolTag = "VFXPool";
constexpr const char* c_VFXPoolNewInstancesTag = "newInstancesVFXPool";

}  // namespace

void VFXPoolManager::poolReset() {
    // Must run while `_root` is still the old one, since `store` hangs the effects below it.
    StoreAll();
    inactivePool.clear();
    VFXDefinitions.clear();
}

void VFXPoolManager::clearPools() {
    poolReset();
    for (const char* tag : {c_VFXPoolTag, c_VFXPoolNewInstancesTag})
        if (SceneObject* pool = World::get().findByTag(tag)) pool->destroy();
    _root = &World::get().activeScene().addObject(c_VFXPoolTag);
    _root->tag = c_VFXPoolTag;
}

void VFXPoolManager::InitForScene(Ref<SceneObject> root) {
    poolReset();
    _root = root;
    if (!root) return;
    for (const auto& child : root->children()) {
        VFX& effect = child->require<VFX>();
        inactivePool[effect.vfxId].push_back(&effect);
        // Keeps the first effect of an id; later ones only add to the supply.
        VFXDefinitions.try_emplace(effect.vfxId, &effect);
    }
}

Ref<VFX> VFXPoolManager::spawn(VFXId id) {
    auto& ready = inactivePool[id];
    // Without this an emptied reference could pass for a ready effect and be handed out.
    std::erase(ready, nullptr);
    Ref<VFX> effect;
    if (ready.empty()) {
        // The copy goes straight into use and joins the ready ones when stored: after a third
        // `spawn` from a supply of two, three can wait.
        effect = createInstance(id);
        if (!effect) return nullptr;
    } else {
        effect = ready.back();
        ready.pop_back();
    }
    activePool.push_back(effect);
    effect->object().setActive(true);
    return effect;
}

Ref<VFX> VFXPoolManager::createInstance(VFXId id) {
    if (!_root) return nullptr;
    const auto original = VFXDefinitions.find(id);
    if (original == VFXDefinitions.end() || !original->second) {
        GameLog::LogError("couldnt create instance of {}", enumName(id));
        return nullptr;
    }
    GameLog::LogWarning("VFXPoolManager: Not enough instances of {}, cloning a new instance.", enumName(id));
    return World::get().copy(original->second->object(), _root.get()).component<VFX>();
}

void VFXPoolManager::store(VFX& effect) {
    effect.object().setActive(false);
    std::erase(activePool, &effect);
    inactivePool[effect.vfxId].push_back(&effect);
    effect.object().setParent(_root.get());
}

void VFXPoolManager::StoreAll() {
    // The list is taken out first, because `store` erases from `activePool`.
    for (const Ref<VFX>& effect : std::exchange(activePool, {}))
        if (effect) store(*effect);
}

}  // namespace game
