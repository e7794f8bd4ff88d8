/*
 * Holds the plain structs for rows of offers, which `Table::rows` creates as shared objects. A new
 * row starts with the defaults written here; then `describe` shows its members to the reader,
 * which overwrites those whose column is present and readable. So a default is also what a
 * missing, null or unreadable cell leaves behind. Ids, keys, colours and asset names stay plain
 * strings, and nothing here resolves them.
 */
#pragma once

#include "game/core/game.h"
#include "game/hospital/simulation/department_type.h"
#include "game/store/consumable_type.h"
#include "game/store/store_offer_sticker_type.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A department in the store.
struct StoreOfferDepartmentsEntriesData {
    std::string Offerid;
    // Starts as the zero value, `NONE`, so a row without a readable type stands for no real room.
    DepartmentType DEPARTMENTTYPE{};
    std::string Titlekey;
    std::string Desckey;
    std::string Iconname;
    std::string Iconbundle;
    bool Issale = false;
    std::string Offercardcolorborder;
    std::string Offercardcolorbackground;
    std::string Offercardcolorquantitybg;
    std::vector<int> Ftuemissionstohighlight;
    std::vector<std::string> Ftuemissionsidtohighlight;
    std::vector<std::string> Stickerstodisplay;

    void describe(Fields& fields);
};

/// A consumable in the store, with what it does.
struct StoreOfferConsumableEntriesData {
    std::string Offerid;
    // The zero value is `Hypothermy`, a real consumable, so a row whose type is missing looks just
    // like one that names it.
    ConsumableType CONSUMABLETYPE{};
    std::string Titlekey;
    std::string Desckey;
    std::string Iconname;
    std::string Iconbundle;
    int Amount = 0;
    bool Issale = false;
    std::string Offercardcolorborder;
    std::string Offercardcolorbackground;
    std::string Offercardcolorquantitybg;
    int Duration = 0;
    float Effectamount = 0;
    std::string Rewardid;
    std::string Offerdesc;
    // The column is matched by this spelling, apart from letter case, so renaming the member cuts
    // it off from its column.
    int Reputationminumum = 0;
    int Missionidminimum = 0;
    std::vector<int> Ftuemissionstohighlight;
    std::vector<std::string> Ftuemissionsidtohighlight;
    std::string QORVid;
    std::vector<std::string> Stickerstodisplay;

    void describe(Fields& fields);
};

/// A pack of one currency, sold for another.
struct StoreOfferCurrencyEntriesData {
    std::string Offerid;
    std::string Titlekey;
    std::string Desckey;
    // Both currencies are strings, so reading a row takes any text here without checking that it
    // names a currency.
    std::string Currencytypecost;
    std::string Currencytypereturn;
    int Amountreturn = 0;
    bool Issale = false;
    std::string Offercardcolorborder;
    std::string Offercardcolorbackground;
    std::string Offercardcolorquantitybg;
    std::string Offerimagename;
    std::string Offerimagebundle;
    int Reputationminumum = 0;
    int Missionidminimum = 0;
    std::vector<int> Ftuemissionstohighlight;
    std::vector<std::string> Ftuemissionsidtohighlight;
    std::string QORVid;
    std::vector<std::string> Stickerstodisplay;

    void describe(Fields& fields);
};

/// A pack that is sold for money.
struct StoreOfferCurrencyIAPEntriesData {
    std::string Offerid;
    std::string Iapid;
    std::string Titlekey;
    std::string Desckey;
    std::string Producttype;
    std::string Currencytypereturn;
    int Amountreturn = 0;
    bool Issale = false;
    std::string Offercardcolorborder;
    std::string Offercardcolorbackground;
    std::string Offercardcolorquantitybg;
    std::string Offerimagename;
    std::string Offerimagebundle;
    int Reputationminumum = 0;
    int Missionidminimum = 0;
    std::vector<int> Ftuemissionstohighlight;
    std::vector<std::string> Ftuemissionsidtohighlight;
    float Priceinusd = 0;
    int Amountofallowedpurchases = 0;
    std::vector<std::string> Iaprewardtype;
    // The amounts are strings, unlike `Amountreturn`, so code that counts with them must convert
    // them first. Each of the two reward lists is filled from its own cell, and reading a row
    // doesn't compare their lengths.
    std::vector<std::string> Iaprewardamount;
    std::vector<std::string> Stickerstodisplay;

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
