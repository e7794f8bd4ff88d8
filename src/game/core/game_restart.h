#pragma once

#include "game/core/singleton.h"

namespace game {

/// How the running game begins anew, as everything below it knows it. There is none before the first managers load.
class GameRestart : public Singleton<GameRestart> {
public:
    /// Starts the game anew without ending the program, with or without the save on this device.
    /// Ignored while a restart runs.
    virtual RoutineHandle RestartGame(bool deleteLocalSave) = 0;
    /// Leaves the hospital, and with it all that plays in it: nothing changes the player's progress until the restart.
    virtual Routine leaveGame() = 0;
    /// Takes away every manager of the manager scene.
    virtual void DestroySingletonManager() = 0;
};

}  // namespace game
