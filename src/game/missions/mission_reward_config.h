#pragma once

#include "game/core/game.h"

namespace game {

/// The pictures of all rewards. There are none yet.
class MissionRewardConfig {
public:
    /// Fetches the pictures that lie in bundles.
    void LoadAssetBundles() const {}
};

}  // namespace game
