/*
 * Lists how the remote tables of store and popup offers are indexed. Most are keyed by Offerid.
 * Offers for real money have a rule of their own, as they are also looked up by the id of the
 * purchase.
 */
#include "game/data/rows/popup_offer_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/data/steps/table_rules.h"

namespace game {
namespace {

void addInAppOffers(DataManager& data, const Table& table) {
    // The contents are fetched once, before the loop, so whatever they are drawn from must be
    // ready before this step runs.
    const auto contents = data.packageContents();
    for (const auto& row : table.rows<StoreOfferCurrencyIAPEntriesData>()) {
        // A purchase without known contents is passed over quietly here, but its offer is still
        // indexed below.
        if (const auto known = contents.find(row->Iapid); known != contents.end())
            addFirst(data.StoreOfferCurrencyQORVEntriesDataMap, row->Iapid, known->second, aRowOf(table));
        addFirst(data.StoreOfferCurrencyIAPEntriesDataMap, row->Offerid, row, aRowOf(table));
        // Leads from a purchase back to its offer: Iapid gives the Offerid, and that gives the row
        // in the index above. If two offers share an Iapid, both rows are indexed by Offerid, but
        // the second is reported as a duplicate here.
        addFirst(data.StoreOfferCurrencyByIapIdDataMap, row->Iapid, row->Offerid, aRowOf(table));
    }
}

}  // namespace

std::vector<RemoteTableStep> storeSteps() {
    // consumableEntriesData occurs twice, under storeOffersData and under popupOffersData, so a
    // table is told apart by both names together.
    return {
        {{"StoreOfferDepartmentsEntries",
          byKey(&DataManager::StoreOfferDepartmentsEntriesDataMap, &StoreOfferDepartmentsEntriesData::Offerid)},
         "storeOffersData",
         "departmentEntriesData"},
        {{"StoreOfferConsumableEntries",
          byKey(&DataManager::StoreOfferConsumableEntriesDataMap, &StoreOfferConsumableEntriesData::Offerid)},
         "storeOffersData",
         "consumableEntriesData"},
        {{"StoreOfferCurrencyEntries",
          byKey(&DataManager::StoreOfferCurrencyEntriesDataMap, &StoreOfferCurrencyEntriesData::Offerid)},
         "storeOffersData",
         "currencyEntriesData"},
        {{"StoreOfferCurrencyIAPEntries", addInAppOffers}, "storeOffersData", "iapEntriesData"},
        {{"StoreOfferStickerEntries",
          byKey(&DataManager::StoreOfferStickerEntriesDataMap, &StoreOfferStickerEntriesData::Storeofferstickerid)},
         "storeOffersData",
         "stickerEntriesData"},
        {{"PopupOfferEntries", everyRow(&DataManager::PopupOfferEntriesDataList)},
         "popupOffersData",
         "popUpOfferEntriesData"},
        {{"PopupOfferConsumableEntries",
          byKey(&DataManager::PopupOfferConsumableEntriesDataMap, &PopupOfferConsumableEntriesData::Offerid)},
         "popupOffersData",
         "consumableEntriesData"},
        {{"PopupOfferStaffEntries",
          byKey(&DataManager::PopupOfferStaffEntriesDataMap, &PopupOfferStaffEntriesData::Offerid)},
         "popupOffersData",
         "staffEntriesData"},
    };
}

}  // namespace game
