#pragma once

#include "game/backend/account_switch.h"

namespace game {

/// The player's social account. Nobody can log in yet, so no other device's save ever asks to be merged.
class SocialUserManager : public Singleton<SocialUserManager, AccountSwitch> {
public:
    void StartRefreshingFriendListPerInterval() {}
};

}  // namespace game
