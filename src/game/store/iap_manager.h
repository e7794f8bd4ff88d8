#pragma once

#include "game/core/singleton.h"

#include <functional>
#include <string>

namespace game {

struct PackageItemData;

/// Hands out what the player has paid for. Nothing can be bought yet.
class IAPManager : public Singleton<IAPManager> {
public:
    void onGameInitializationReady() {}
    /// `onSuccess` runs once the player has paid. The reason tells the publisher what led to it.
    void PurchaseProductByID(const std::string& /*productId*/, const std::string& /*reason*/,
                             std::function<void()> /*onSuccess*/) {}
};

}  // namespace game
