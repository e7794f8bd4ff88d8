#pragma once

#include "game/core/singleton.h"

#include <functional>
#include <string>

namespace game {

/// Hands out what the player has paid for. Nothing can be bought yet.
class IAPManager : public Singleton<IAPManager> {
public:
    void onGameInitializationReady() {}
    /// `onSuccess` runs once the player has paid. The reason tells the publisher what led to it. Until there are
    /// purchases, the player hears so.
    void PurchaseProductByID(const std::string& /*productId*/, const std::string& /*reason*/,
                             std::function<void()> /*onSuccess*/);
};

}  // namespace game
