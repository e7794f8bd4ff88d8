#pragma once

#include "game/core/singleton.h"

namespace game {

/// The player's social account. Nobody can log in yet, so no other device's save ever asks to be merged.
class SocialUserManager : public Singleton<SocialUserManager> {
public:
    void StartRefreshingFriendListPerInterval() {}

    /// The player has to choose between two saves.
    bool MergeActive = false;
    /// The game is starting again.
    bool OnReload = false;
    bool InLoginProcess = false;

    /// Whether a choice is open; none while there is no manager.
    static bool isMerging() { return Instance() && Instance()->MergeActive; }
};

}  // namespace game
