#pragma once

#include "game/core/singleton.h"

namespace game {

/// Runs the live events. There are none yet, so the player never leaves the main hospital.
class MissionEventManager : public Singleton<MissionEventManager> {
public:
    void Initialize() {}
    bool IsInEventWorld() const { return false; }
    /// Takes the player to the other hospital.
    void ChangeGameWorld(bool /*changeCurrentScene*/) {}
    bool IsAnyEventActive() const { return false; }
};

}  // namespace game
