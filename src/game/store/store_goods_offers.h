#pragma once

#include "game/data/index.h"
#include "game/store/store_offer_logic.h"
#include "game/store/store_scroll_view_logic.h"

namespace game {

struct CurrencyOfferRow;
struct StoreOfferConsumableEntriesData;
struct StoreOfferCurrencyEntriesData;
struct StoreOfferCurrencyIAPEntriesData;

/// Something to use up, such as tea, a campaign or an extra builder.
class StoreSupplyOffer : public StoreOfferLogic {
public:
    void Init(const RowPtr<StoreOfferConsumableEntriesData>& row, Ref<StoreScrollViewLogic> viewLogic);

protected:
    const char* question() const override { return "Store/Consumable_Purchase_Confirmation"; }
    std::string reportPrefix() const override { return "STCN"; }
    void accept() override;
    void OnInfoButtonPressed() override { openQuestion(); }

private:
    RowPtr<StoreOfferConsumableEntriesData> _row;
};

/// Cash for gems.
class StoreCashOffer : public StoreOfferLogic {
public:
    void Init(const RowPtr<StoreOfferCurrencyEntriesData>& row, Ref<StoreScrollViewLogic> viewLogic);

protected:
    const char* question() const override { return "Store/Currencies_Purchase_Confirmation"; }
    std::string reportPrefix() const override { return "STCN"; }
    void accept() override;
    void OnInfoButtonPressed() override { openQuestion(); }

private:
    RowPtr<StoreOfferCurrencyEntriesData> _row;
};

/// Gems, or a pack of several things, for money. The app store asks whether the player wants to pay.
class StoreMoneyOffer : public StoreOfferLogic {
public:
    void describe(Fields& fields) override;
    void Init(const RowPtr<StoreOfferCurrencyIAPEntriesData>& row, Ref<StoreScrollViewLogic> viewLogic);

protected:
    const char* question() const override { return "Store/Currencies_Purchase_Confirmation"; }
    std::string reportPrefix() const override { return "STCR"; }
    void accept() override;
    void OnOfferClick() override { accept(); }
    void OnInfoButtonPressed() override;

private:
    /// More than gems: it is shown piece by piece.
    bool IAPOfferContainsRewards() const;
    void OnIapOfferSuccess();

    RowPtr<StoreOfferCurrencyIAPEntriesData> _row;
    /// Where a large card shows what is in the pack, and the template of one thing. Small cards have no room for it.
    Ref<SceneObject> _contentsParent;
    Ref<Text> _descriptionOnCardText;
    std::string _contentElement;
};

/// The tab with cash and everything to use up.
class StoreSuppliesLogic : public StoreScrollViewLogic {
public:
    void describe(Fields& fields) override;

protected:
    void makeOffers() override;

private:
    std::string _cashElement;
};

/// The tab with gems: a film to watch for them, and what costs money. The first offer in a golden frame leads.
class StoreGemsLogic : public StoreScrollViewLogic {
public:
    void describe(Fields& fields) override;

protected:
    void makeOffers() override;

private:
    Ref<SceneObject> _leadingOfferParent;
    std::string _leadingElement;
    /// The card of the film.
    std::string _storeHCAdsOffer;
};

}  // namespace game
