#pragma once

#include "game/core/singleton.h"

#include <functional>
#include <string>
#include <vector>

namespace game {

struct PackageItemData;

/// Hands out what the player has paid for. Nothing can be bought yet.
class IAPManager : public Singleton<IAPManager> {
public:
    void onGameInitializationReady() {}
    /// Runs once, with what came with the next purchase.
    std::function<void(const std::vector<PackageItemData>&)> OnProcessPurchaseSuccess;
    void UpdateCurrentIAPReason(const std::string& /*reason*/) {}
    void PurchaseProductByID(const std::string& /*skuId*/) {}
};

}  // namespace game
