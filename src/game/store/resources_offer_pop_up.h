#pragma once

#include "game/data/index.h"
#include "game/store/store_offer_pop_up.h"

#include <vector>

namespace game {

struct GachaBoxesData;
struct ResourcesOffersDataEntriesData;

/// Sells supplies to whoever is short of them for research.
class ResourcesOfferPopUpController : public StoreOfferPopUpController {
public:
    void describe(Fields& fields) override;

protected:
    /// Supplies and boxes each have their own places.
    void setOfferConfiguration(const std::vector<std::string>& offers) override;
    /// The store keeps its supplies, too.
    void loadStoreScene(const std::shared_ptr<StoreSceneModel>& store) override;

private:
    std::vector<Ref<StoreOfferPopUpItem>> _resourceOfferItems, _resourceGachaOfferItems;
};

/// Some of one kind.
class ResourceOfferPopUpItem : public StoreOfferPopUpItem {
protected:
    bool configureOfferData() override;
    void processOfferPurchase() override;
};

/// A box that may hold any kind.
class ResourceGachaOfferPopUpItem : public StoreOfferPopUpItem {
protected:
    bool configureOfferData() override;
    void processOfferPurchase() override;

private:
    RowPtr<GachaBoxesData> _box;
};

}  // namespace game
