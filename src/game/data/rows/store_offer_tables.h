#pragma once

#include "game/core/game.h"
#include "game/data/types/consumable_type.h"
#include "game/data/types/department_type.h"
#include "game/data/types/store_offer_sticker_type.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// What every offer of the store has.
struct StoreOfferRow {
    std::string Offerid;
    std::string Titlekey;
    std::string Desckey;
    bool Issale = false;
    std::string Offercardcolorborder;
    std::string Offercardcolorbackground;
    std::string Offercardcolorquantitybg;
    std::vector<int> Ftuemissionstohighlight;
    std::vector<std::string> Ftuemissionsidtohighlight;
    std::vector<std::string> Stickerstodisplay;

    void describe(Fields& fields);
};

/// A room (department) in the store.
struct StoreOfferDepartmentsEntriesData : StoreOfferRow {
    DepartmentType DEPARTMENTTYPE{};
    std::string Iconname;
    std::string Iconbundle;

    void describe(Fields& fields);
};

/// A consumable in the store, with what it does.
struct StoreOfferConsumableEntriesData : StoreOfferRow {
    ConsumableType CONSUMABLETYPE{};
    std::string Iconname;
    std::string Iconbundle;
    int Amount = 0;
    /// Minutes, for what works for a time.
    int Duration = 0;
    float Effectamount = 0;
    std::string Rewardid;
    std::string Offerdesc;
    int Reputationminumum = 0;
    int Missionidminimum = 0;
    std::string QORVid;

    void describe(Fields& fields);
};

/// What the packs of a currency have in common.
struct CurrencyOfferRow : StoreOfferRow {
    std::string Currencytypereturn;
    int Amountreturn = 0;
    std::string Offerimagename;
    std::string Offerimagebundle;
    int Reputationminumum = 0;
    int Missionidminimum = 0;

    void describe(Fields& fields);
};

/// A pack of one currency, sold for another.
struct StoreOfferCurrencyEntriesData : CurrencyOfferRow {
    std::string Currencytypecost;
    std::string QORVid;

    void describe(Fields& fields);
};

/// A pack that is sold for real money (`IAP`).
struct StoreOfferCurrencyIAPEntriesData : CurrencyOfferRow {
    std::string Iapid;
    std::string Producttype;
    float Priceinusd = 0;
    int Amountofallowedpurchases = 0;
    std::vector<std::string> Iaprewardtype;
    std::vector<std::string> Iaprewardamount;

    void describe(Fields& fields);
};

/// A sticker on an offer of the store.
struct StoreOfferStickerEntriesData {
    std::string Storeofferstickerid;
    StoreOfferStickerType STOREOFFERSTICKERTYPE{};
    std::string Labelkey;
    std::string Stickerbgcolor;

    void describe(Fields& fields);
};

}  // namespace game
