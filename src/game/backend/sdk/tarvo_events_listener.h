#pragma once

#include "game/core/singleton.h"

namespace game {

/// Remembers what has arrived from the publisher's services.
class TarvoEventsListener : public Singleton<TarvoEventsListener> {
public:
    /// The player's data, the game's configuration and the goods of the game are all here.
    static bool GameStateReadyCondition() { return Instance() && Instance()->_userDataAvailable; }

protected:
    void OnAwake() override;

private:
    bool _userDataAvailable = false;
};

}  // namespace game
