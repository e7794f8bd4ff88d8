#pragma once

#include "game/core/startup/initialization_manager.h"

namespace game {

/// Covers the screen for as long as the work around it asks the server.
class ServerLoadingOverlay {
public:
    ServerLoadingOverlay() { InitializationManager::Instance()->ShowServerLoadingOverlay(); }
    ~ServerLoadingOverlay() {
        if (const auto initialization = InitializationManager::Instance()) initialization->HideServerLoadingOverlay();
    }
    ServerLoadingOverlay(const ServerLoadingOverlay&) = delete;
};

}  // namespace game
