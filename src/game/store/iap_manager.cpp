/*
 * Registers the manager as a component and answers a purchase request with a "coming soon"
 * message; no payment starts, and `onSuccess` isn't called.
 */
#include "game/store/iap_manager.h"

#include "engine/scene/component_types.h"
#include "game/core/pop_ups/pop_up_manager.h"

namespace game {
namespace {

const Registered<IAPManager> registered;

}  // namespace

void IAPManager::PurchaseProductByID(const std::string& /*productId*/, const std::string& /*reason*/,
                                     std::function<void()> /*onSuccess*/) {
    PopUpManager::Instance()->ShowMessage("ComingSoon/Headline", "ComingSoon/Purchases_Description");
}

}  // namespace game
