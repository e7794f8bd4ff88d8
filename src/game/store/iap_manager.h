#pragma once

#include "game/core/singleton.h"

namespace game {

/// Hands out what the player has paid for. Nothing can be bought yet.
class IAPManager : public Singleton<IAPManager> {
public:
    void onGameInitializationReady() {}
};

}  // namespace game
