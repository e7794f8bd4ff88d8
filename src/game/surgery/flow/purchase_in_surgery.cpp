/*
 * Passes purchase requests from `Tarvo` on to the store, with a callback that shows the package's
 * reward pop-up.
 */
#include "game/surgery/flow/purchase_in_surgery.h"

#include "engine/scene/component_types.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/tarvo.h"
#include "game/store/purchases/iap_manager.h"
#include "game/store/purchases/purchase_reward_pop_up_controller.h"

namespace game {
namespace {

const Registered<PurchaseInSurgery> registered;

}  // namespace

void PurchaseInSurgery::started() {
    Tarvo::Instance()->OnIAPRequestPurchase.add(this, &PurchaseInSurgery::OnTarvoIAPRequestPurchase);
}

void PurchaseInSurgery::OnTarvoIAPRequestPurchase(const std::string& skuId) {
    GameLog::Log("IAP Request skuId:{}", skuId);
    // The callback holds its own copy of `skuId`, because the parameter is a reference that may be
    // gone when the callback runs.
    IAPManager::Instance()->PurchaseProductByID(skuId, Constants::REASON_SPLASH_IAP,
                                                [skuId] { PurchaseRewardPopUpController::ShowPackage(skuId); });
}

}  // namespace game
