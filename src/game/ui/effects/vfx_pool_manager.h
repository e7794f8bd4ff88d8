#pragma once

#include "game/core/singleton.h"
#include "game/ui/effects/vfx_id.h"

#include <map>
#include <vector>

namespace game {

class VFX;

/// Keeps the effects that a scene has ready, so that none is made while the player plays.
class VFXPoolManager : public Singleton<VFXPoolManager> {
public:
    /// Forgets the effects of the last scene and takes those that lie right below `root`. There may be no root.
    void InitForScene(Ref<SceneObject> root);
    /// Takes an effect out and switches it on. With all in use it is copied; none for an effect that the scene lacks.
    Ref<VFX> spawn(VFXId id);
    void store(VFX& effect);
    void StoreAll();

    // For those who build scenes
    struct GOPool {
        int size = 0;
        Ref<SceneObject> prefab;
    };
    /// Notes an effect of which `defaultSize` are wanted.
    void addPool(Ref<SceneObject> prefab) { Pools.push_back({defaultSize, prefab}); }
    /// Destroys the pools that are tagged as such, and begins an empty one.
    void clearPools();

    int defaultSize = 10;
    std::vector<GOPool> Pools;

private:
    void poolReset();
    Ref<VFX> createInstance(VFXId id);

    Ref<SceneObject> _root;
    std::vector<Ref<VFX>> activePool;
    std::map<VFXId, std::vector<Ref<VFX>>> inactivePool;
    std::map<VFXId, Ref<VFX>> VFXDefinitions;
};

}  // namespace game
