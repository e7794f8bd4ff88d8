#pragma once

#include "game/core/singleton.h"

namespace game {

/// Runs the boosts that help the hospital for a while. There are none yet.
class GameBoostsManager : public Singleton<GameBoostsManager> {
public:
    void startBoostsData() {}
};

}  // namespace game
