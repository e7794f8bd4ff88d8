#pragma once

#include "game/core/pop_ups/pop_up_controller.h"
#include "game/store/offers/store_offer_pop_up_item.h"
#include "game/ui/models/store_offer_pop_up_model.h"

#include <string>
#include <vector>

namespace game {

class HospitalMainViewController;
struct StoreSceneModel;

/// Sells a few goods of the store wherever the player is. A player who can't pay is taken to the store, and back here.
class StoreOfferPopUpController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;

    /// The player can't pay for one of the offers.
    void onNotEnoughCurrencyForOffer(GameBundle::Price price);
    /// How many of the goods the player has.
    void setOfferCurrentAmountOwned(int currentOwnedAmount);
    Ref<HospitalMainViewController> getSceneController() const { return _storeOfferPopUpModel->HospitalController; }

protected:
    virtual void setOfferConfiguration(const std::vector<std::string>& offers) { deal(offers, offerItems); }
    /// Opens the store for a player who can't pay.
    virtual void loadStoreScene(const std::shared_ptr<StoreSceneModel>& store);
    void deal(const std::vector<std::string>& offers, const std::vector<Ref<StoreOfferPopUpItem>>& places);

private:
    /// Places for offers; those without one stay empty.
    std::vector<Ref<StoreOfferPopUpItem>> offerItems;
    Ref<Text> offerCurrentAmountOwned;
    std::shared_ptr<StoreOfferPopUpModel> _storeOfferPopUpModel;
};

}  // namespace game
