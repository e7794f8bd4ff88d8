#pragma once

#include "game/core/singleton.h"

namespace game {

/// Runs what the player's goods do once they are used. There are none yet.
class ConsumableManager : public Singleton<ConsumableManager> {
public:
    void Init() {}
};

}  // namespace game
