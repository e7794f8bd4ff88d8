#pragma once

#include "game/core/singleton.h"

namespace game {

/// Runs what the player's goods do once they are used. There are none yet.
class ConsumableManager : public Singleton<ConsumableManager> {
public:
    void Init() {}

    /// More builders are at work: the player can build more at a time, and faster.
    bool IsBuilderEffectActive() const { return false; }
    /// How many constructions and upgrades they add now, and how many they would.
    int GetActiveBuilderEffectAmount() const { return 0; }
    int GetRawBuilderEffectAmount() const { return 0; }
    /// The share of the time that they save.
    float GetBuilderTimeSaving() const { return 0; }
};

}  // namespace game
