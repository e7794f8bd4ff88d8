#pragma once

#include "game/data/index.h"
#include "game/store/offers/store_offer_pop_up.h"

#include <vector>

namespace game {

struct GachaBoxesData;
struct ResourcesOffersDataEntriesData;

/// Sells research supplies (`Resources`) to a player who is short of them.
class ResourcesOfferPopUpController : public StoreOfferPopUpController {
public:
    void describe(Fields& fields) override;

protected:
    /// Supplies and boxes each have their own places.
    void setOfferConfiguration(const std::vector<std::string>& offers) override;
    /// The store that opens keeps its tab of consumables, too.
    void loadStoreScene(const std::shared_ptr<StoreSceneModel>& store) override;

private:
    std::vector<Ref<StoreOfferPopUpItem>> _resourceOfferItems, _resourceGachaOfferItems;
};

/// An offer of one kind of research supplies.
class ResourceOfferPopUpItem : public StoreOfferPopUpItem {
protected:
    bool configureOfferData() override;
    void processOfferPurchase() override;
};

/// An offer of a box (`Gacha`) that may hold any kind of research supplies.
class ResourceGachaOfferPopUpItem : public StoreOfferPopUpItem {
protected:
    bool configureOfferData() override;
    void processOfferPurchase() override;

private:
    RowPtr<GachaBoxesData> _box;
};

}  // namespace game
