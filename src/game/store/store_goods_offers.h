#pragma once

#include "game/data/index.h"
#include "game/store/store_offer_logic.h"
#include "game/store/store_scroll_view_logic.h"

namespace game {

class ConsumableDescription;
struct StoreOfferConsumableEntriesData;
struct StoreOfferCurrencyEntriesData;
struct StoreOfferCurrencyIAPEntriesData;

/// The store's offer of a consumable, such as tea, a campaign or an extra builder.
class StoreSupplyOffer : public StoreOfferLogic {
public:
    void describe(Fields& fields) override;
    void buy() override;

protected:
    StoreOfferState showOffer() override;

private:
    Ref<ConsumableDescription> _effect;
    RowPtr<StoreOfferConsumableEntriesData> _row;
};

/// The store's offer of cash, paid with gems.
class StoreCashOffer : public StoreOfferLogic {
public:
    void buy() override;

protected:
    StoreOfferState showOffer() override;

private:
    void showWhatCame();

    RowPtr<StoreOfferCurrencyEntriesData> _row;
};

/// Gems, or a pack of several things, for real money (`IAP`). The app store asks whether the player wants to pay.
class StoreMoneyOffer : public StoreOfferLogic {
public:
    void describe(Fields& fields) override;

protected:
    StoreOfferState showOffer() override;
    void OnOfferClick() override;

private:
    /// Whether the pack holds more than gems; then it is shown piece by piece.
    static bool IAPOfferContainsRewards(const StoreOfferCurrencyIAPEntriesData& row);
    void OnIapOfferSuccess();

    /// Where the card shows what is in the pack, and the template of one thing.
    Ref<SceneObject> _contentsParent;
    std::string _contentElement;
    RowPtr<StoreOfferCurrencyIAPEntriesData> _row;
};

/// The tab with cash and all consumables.
class StoreSuppliesLogic : public StoreScrollViewLogic {
public:
    void describe(Fields& fields) override;

protected:
    void makeOffers() override;

private:
    std::string _cashElement;
};

/// The tab with gems: a video to watch for them, then what costs real money.
class StoreGemsLogic : public StoreScrollViewLogic {
public:
    void describe(Fields& fields) override;

protected:
    void makeOffers() override;

private:
    /// The template of the card that offers a video for gems.
    std::string _storeHCAdsOffer;
};

}  // namespace game
