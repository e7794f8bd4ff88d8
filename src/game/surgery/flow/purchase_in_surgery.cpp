#include "game/surgery/flow/purchase_in_surgery.h"

#include "engine/scene/component_types.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/conventions/constants.h"
#include "game/data/data_manager.h"
#include "game/data/store_offer_tables.h"
#include "game/missions/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/store/iap_manager.h"
#include "game/store/purchase_reward_pop_up_model.h"
#include "game/ui/pop_up_manager.h"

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
    const auto items = data->StoreOfferCurrencyQORVEntriesDataMap.get(offer->Iapid);
    if (items.empty()) return;
    MissionManager::Instance()->giveStorePackRewards(items);
    const auto reward = std::make_shared<PurchaseRewardPopUpModel>();
    reward->titleLocKey = "Store/StarterPack_PopUp_Title";
    reward->packageItems = items;
    PopUpManager::Instance()->ShowPopUp(reward);
}

}  // namespace game
