/*
 * Gives the row structs of the store's offers the `describe` that their header declares, by
 * listing their members in `TABLE_COLUMNS`. When a table makes its rows, `describe` hands these
 * members to a `Fields` visitor, which fills each from the column of the same name. This list is
 * the only link between struct and table: a member left out of it keeps its default value.
 */
#include "game/data/store_offer_tables.h"

#include "game/data/table.h"

namespace game {

// For tables made by `Table::fromText`, a column without a name in this list is logged as unknown,
// so a new column needs both a member and an entry here.
TABLE_COLUMNS(StoreOfferDepartmentsEntriesData, Offerid, DEPARTMENTTYPE, Titlekey, Desckey, Iconname, Iconbundle,
              Issale, Offercardcolorborder, Offercardcolorbackground, Offercardcolorquantitybg, Ftuemissionstohighlight,
              Ftuemissionsidtohighlight, Stickerstodisplay)
TABLE_COLUMNS(StoreOfferConsumableEntriesData, Offerid, CONSUMABLETYPE, Titlekey, Desckey, Iconname, Iconbundle, Amount,
              Issale, Offercardcolorborder, Offercardcolorbackground, Offercardcolorquantitybg, Duration, Effectamount,
              Rewardid, Offerdesc, Reputationminumum, Missionidminimum, Ftuemissionstohighlight,
              Ftuemissionsidtohighlight, QORVid, Stickerstodisplay)
TABLE_COLUMNS(StoreOfferCurrencyEntriesData, Offerid, Titlekey, Desckey, Currencytypecost, Currencytypereturn,
              Amountreturn, Issale, Offercardcolorborder, Offercardcolorbackground, Offercardcolorquantitybg,
              Offerimagename, Offerimagebundle, Reputationminumum, Missionidminimum, Ftuemissionstohighlight,
              Ftuemissionsidtohighlight, QORVid, Stickerstodisplay)
TABLE_COLUMNS(StoreOfferCurrencyIAPEntriesData, Offerid, Iapid, Titlekey, Desckey, Producttype, Currencytypereturn,
              Amountreturn, Issale, Offercardcolorborder, Offercardcolorbackground, Offercardcolorquantitybg,
              Offerimagename, Offerimagebundle, Reputationminumum, Missionidminimum, Ftuemissionstohighlight,
              Ftuemissionsidtohighlight, Priceinusd, Amountofallowedpurchases, Iaprewardtype, Iaprewardamount,
              Stickerstodisplay)
TABLE_COLUMNS(StoreOfferStickerEntriesData, Storeofferstickerid, STOREOFFERSTICKERTYPE, Labelkey, Stickerbgcolor)

}  // namespace game
