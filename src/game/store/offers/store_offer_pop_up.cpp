/*
 * Runs a pop-up that sells a few goods, and the way to the store and back for a player who can't
 * pay. Init reads the offer ids from the model and deals them to the places, which do the selling
 * and report here when money is short.
 */
#include "game/store/offers/store_offer_pop_up.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/ui/models/store_scene_model.h"

namespace game {
namespace {

const Registered<StoreOfferPopUpController> registered;

}  // namespace

void StoreOfferPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(offerItems, offerCurrentAmountOwned));
}

void StoreOfferPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    _storeOfferPopUpModel = std::dynamic_pointer_cast<StoreOfferPopUpModel>(model);
    // Checked before the base class is set up, as the rest of the class uses the model without a
    // test for null.
    if (!_storeOfferPopUpModel) throw std::invalid_argument("there is nothing to offer");
    PopUpController::Init(std::move(model));
    setOfferConfiguration(_storeOfferPopUpModel->OfferId);
}

void StoreOfferPopUpController::deal(const std::vector<std::string>& offers,
                                     const std::vector<Ref<StoreOfferPopUpItem>>& places) {
    // Goes by places, not offers: 2 offers for 3 places hide the third, and a fourth offer for 3
    // places is left out. The place is switched on before init, which may switch it off again.
    for (std::size_t i = 0; i < places.size(); ++i) {
        places[i]->object().setActive(i < offers.size());
        if (i < offers.size()) places[i]->init(offers[i], this);
    }
}

void StoreOfferPopUpController::setOfferCurrentAmountOwned(int currentOwnedAmount) {
    offerCurrentAmountOwned->setText(
        formatText(localised("StaffInfo/Energy_Owned"), {formatAmount(currentOwnedAmount)}));
}

// The callback holds the model instead of this controller, which closes first. Showing that model
// again brings back the same offers.
void StoreOfferPopUpController::onNotEnoughCurrencyForOffer(GameBundle::Price price) {
    Close();
    loadStoreScene(StoreSceneModel::sellingMoneyFor(
        price, SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>(),
        [again = _storeOfferPopUpModel] { PopUpManager::Instance()->ShowPopUp(again); }));
}

void StoreOfferPopUpController::loadStoreScene(const std::shared_ptr<StoreSceneModel>& store) {
    SceneTransitionManager::Instance()->AddSceneAsync(store);
}

}  // namespace game
