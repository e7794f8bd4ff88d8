#pragma once

#include "game/core/singleton.h"

namespace game {

/// What the backend has to wait for while the player logs in or chooses between two saves.
class AccountSwitch : public Singleton<AccountSwitch> {
public:
    /// The player has to choose between two saves.
    bool MergeActive = false;
    /// The game is starting again.
    bool OnReload = false;
    bool InLoginProcess = false;

    /// Whether the player is choosing between two saves; false while there is no manager.
    static bool isMerging() { return Instance() && Instance()->MergeActive; }
};

}  // namespace game
