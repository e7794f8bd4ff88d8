#pragma once

#include "game/core/singleton.h"

namespace game {

/// Whether the publisher's server can be reached; the backend asks it.
class ServerConnection : public Singleton<ServerConnection> {
public:
    /// Asks the server once. The answer also sets the game's clock.
    virtual Routine connectionTest() = 0;
    virtual bool ServerIsOffline() const = 0;
};

}  // namespace game
