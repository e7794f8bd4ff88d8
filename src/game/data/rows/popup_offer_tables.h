#pragma once

#include "game/core/game.h"
#include "game/data/types/popup_offer_type.h"

#include <string>

namespace engine {
class Fields;
}

namespace game {

/// One turn of "Two offers for you" (`PopupOffer`): a staff member, a consumable, or both.
struct PopupOfferEntriesData {
    std::string Offerid;
    std::string Staffofferid;
    std::string Consumableofferid;

    void describe(Fields& fields);
};

/// The goods in "Two offers for you".
struct PopupOfferConsumableEntriesData {
    std::string Offerid;
    PopupOfferType POPUPOFFERTYPE{};
    std::string Itemtype;
    std::string Titlekey;
    std::string Desckey;
    std::string Iconname;
    std::string Iconbundle;
    int Amount = 0;
    /// Minutes, for goods that work for a time.
    int Duration = 0;
    float Effectamount = 0;
    std::string Rewardid;
    std::string Ribbontext;
    int Salevalue = 0;
    std::string QORVid;

    void describe(Fields& fields);
};

/// The staff member in "Two offers for you".
struct PopupOfferStaffEntriesData {
    std::string Offerid;
    std::string Ribbontext;
    int Salevalue = 0;
    std::string QORVid;

    void describe(Fields& fields);
};

/// Research resources on offer.
struct ResourcesOffersDataEntriesData {
    std::string Offerid;
    std::string Titlekey;
    std::string Desckey;
    std::string QORVid;
    std::string Offericonname;

    void describe(Fields& fields);
};

}  // namespace game
