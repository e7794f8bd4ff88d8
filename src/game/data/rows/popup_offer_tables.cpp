/*
 * Lists the columns of the offers. A PopupOfferEntriesData row holds nothing but ids; the goods
 * and staff rows carry the details under an Offerid of their own.
 */
#include "game/data/rows/popup_offer_tables.h"

#include "game/data/table.h"

namespace game {

TABLE_COLUMNS(PopupOfferEntriesData, Offerid, Staffofferid, Consumableofferid)
TABLE_COLUMNS(PopupOfferConsumableEntriesData, Offerid, POPUPOFFERTYPE, Itemtype, Titlekey, Desckey, Iconname,
              Iconbundle, Amount, Duration, Effectamount, Rewardid, Ribbontext, Salevalue, QORVid)
TABLE_COLUMNS(PopupOfferStaffEntriesData, Offerid, Ribbontext, Salevalue, QORVid)
TABLE_COLUMNS(ResourcesOffersDataEntriesData, Offerid, Titlekey, Desckey, QORVid, Offericonname)

}  // namespace game
