/*
 * Names the fields of the store's offer rows that are table columns, so that a table can be read
 * into these structs. The lists follow the inheritance of the structs: a derived row gives its
 * base and then its own fields.
 */
#include "game/data/rows/store_offer_tables.h"

#include "game/data/table.h"

namespace game {

// Offerid and the card colours are listed once, here. StoreOfferCurrencyIAPEntriesData gets them
// in two steps, through CurrencyOfferRow, so a field moved between these structs must move between
// the lists too.
TABLE_COLUMNS(StoreOfferRow, Offerid, Titlekey, Desckey, Issale, Offercardcolorborder, Offercardcolorbackground,
              Offercardcolorquantitybg, Ftuemissionstohighlight, Ftuemissionsidtohighlight, Stickerstodisplay)
TABLE_COLUMNS_WITH(CurrencyOfferRow, StoreOfferRow, Currencytypereturn, Amountreturn, Offerimagename, Offerimagebundle,
                   Reputationminumum, Missionidminimum)
TABLE_COLUMNS_WITH(StoreOfferDepartmentsEntriesData, StoreOfferRow, DEPARTMENTTYPE, Iconname, Iconbundle)
TABLE_COLUMNS_WITH(StoreOfferConsumableEntriesData, StoreOfferRow, CONSUMABLETYPE, Iconname, Iconbundle, Amount,
                   Duration, Effectamount, Rewardid, Offerdesc, Reputationminumum, Missionidminimum, QORVid)
TABLE_COLUMNS_WITH(StoreOfferCurrencyEntriesData, CurrencyOfferRow, Currencytypecost, QORVid)
TABLE_COLUMNS_WITH(StoreOfferCurrencyIAPEntriesData, CurrencyOfferRow, Iapid, Producttype, Priceinusd,
                   Amountofallowedpurchases, Iaprewardtype, Iaprewardamount)
TABLE_COLUMNS(StoreOfferStickerEntriesData, Storeofferstickerid, STOREOFFERSTICKERTYPE, Labelkey, Stickerbgcolor)

}  // namespace game
