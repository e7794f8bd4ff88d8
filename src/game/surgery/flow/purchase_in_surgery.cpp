#include "game/surgery/flow/purchase_in_surgery.h"

#include "engine/scene/component_types.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/tarvo.h"
#include "game/data/data_manager.h"
#include "game/data/store_offer_tables.h"
#include "game/profile/profile_manager.h"
#include "game/store/iap_manager.h"
#include "game/store/purchase_reward_pop_up_controller.h"

namespace game {
namespace {

const Registered<PurchaseInSurgery> registered;

}  // namespace

void PurchaseInSurgery::started() {
    Tarvo::Instance()->OnIAPRequestPurchase.add(this, &PurchaseInSurgery::OnTarvoIAPRequestPurchase);
}

void PurchaseInSurgery::OnTarvoIAPRequestPurchase(const std::string& skuId) {
    GameLog::Log("IAP Request skuId:{}", skuId);
    IAPManager::Instance()->PurchaseProductByID(skuId, Constants::REASON_SPLASH_IAP, [self = Ref(this), skuId] {
        if (self) self->OnIAPPurcharseSuccess(skuId);
    });
}

void PurchaseInSurgery::OnIAPPurcharseSuccess(const std::string& skuId) {
    const auto data = DataManager::Instance();
    const auto offer = data->StoreOfferCurrencyIAPEntriesDataMap.get(data->StoreOfferCurrencyByIapIdDataMap.get(skuId));
    if (!offer || !ProfileManager::Instance()->LocalProfileData->canOfferIapProduct(*offer)) return;
    PurchaseRewardPopUpController::handOver(skuId);
}

}  // namespace game
