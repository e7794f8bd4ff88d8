#pragma once

#include "game/core/game.h"
#include "game/data/types/popup_offer_type.h"

#include <string>

namespace engine {
class Fields;
}

namespace game {

/// One turn of the offers that pop up: a staff member, a consumable, or both.
struct PopupOfferEntriesData {
    std::string Offerid;
    std::string Staffofferid;
    std::string Consumableofferid;

    void describe(Fields& fields);
};

/// Goods that an offer pops up with.
struct PopupOfferConsumableEntriesData {
    std::string Offerid;
    PopupOfferType POPUPOFFERTYPE{};
    std::string Itemtype;
    std::string Titlekey;
    std::string Desckey;
    std::string Iconname;
    std::string Iconbundle;
    int Amount = 0;
    int Duration = 0;
    float Effectamount = 0;
    std::string Rewardid;
    std::string Ribbontext;
    int Salevalue = 0;
    std::string QORVid;

    void describe(Fields& fields);
};

/// A staff member whom an offer pops up with.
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
