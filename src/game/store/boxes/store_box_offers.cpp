/*
 * Fills the store's tab of boxes and runs each box's offer. `makeOffers` picks the boxes that the
 * player may have, sorts them and adds an offer by id; the offer then finds its row again in
 * `showOffer` and keeps it in `_box`. Buying and the information screen both use that row, so
 * `showOffer` has to come first. How often a box has been opened is kept in the player's profile,
 * and listing the boxes can change it.
 */
#include "game/store/boxes/store_box_offers.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/initialization.h"
#include "game/data/data_manager.h"
#include "game/data/rows/gacha_tables.h"
#include "game/profile/profile_manager.h"
#include "game/store/boxes/gacha_rates.h"
#include "game/store/purchases/error_handling.h"
#include "game/store/purchases/store_orders.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/staff_colors.h"

#include <algorithm>

namespace game {
namespace {

const Registered<StoreBoxOffer> registeredOffer;
const Registered<StoreBoxesLogic> registeredTab;

// Ranks of staff lend the lower colour of their gradient; a special box has a colour of its own,
// and other ranks look like `NONE`.
Color wallOf(GachaRank rank) {
    switch (rank) {
        case GachaRank::GOLD: return StaffColors::GetEffiencyColorForStaffRank(StaffRank::GOLD).bottom;
        case GachaRank::SILVER: return StaffColors::GetEffiencyColorForStaffRank(StaffRank::SILVER).bottom;
        case GachaRank::DIAMOND: return StaffColors::GetEffiencyColorForStaffRank(StaffRank::DIAMOND).bottom;
        case GachaRank::SPECIAL: return StaffColors::rgb(0xffd98f);
        default: return StaffColors::GetEffiencyColorForStaffRank(StaffRank::NONE).bottom;
    }
}

/// A box that comes only so many times is no longer offered; others begin anew.
bool isLeft(const GachaBoxesData& box) {
    auto& profile = *ProfileManager::Instance()->LocalProfileData;
    const int opened = profile.GetGachaBoxCurrentProgression(box.Gachaboxid);
    // With three entries, a box opened 0, 1 or 2 times still has something to give. From 3 on, its
    // way of repeating decides.
    if (opened < static_cast<int>(box.Gachaentrydataarray.size())) return true;
    // This writes to the profile, so asking whether a box is left isn't a mere question.
    if (box.REPEATEABLEGACHABOX == RepeateableGachaBox::LoopWholeBox) profile.ResetGachaBoxProgression(box.Gachaboxid);
    if (box.REPEATEABLEGACHABOX == RepeateableGachaBox::LastEntry)
        profile.SetGachaBoxLastProgressionAsCurrent(box.Gachaboxid);
    if (box.REPEATEABLEGACHABOX != RepeateableGachaBox::None) return true;
    GameLog::Log("Gachabox id {} stepping cap already reached! Max progress: {}", box.Gachaboxid, opened);
    return false;
}

}  // namespace

StoreOfferState StoreBoxOffer::showOffer() {
    // Not tested for null: `makeOffers` takes the ids from this same table.
    _box = DataManager::Instance()->GachaBoxesData.get(OfferId());
    for (const auto& guide : _guides) guide->Initialize(OfferId());
    showTexts(localised(_box->Offertitle), localised(_box->Offerdescription));
    showGoods({_box->Offericonname, _box->Offericonab});
    _offerBackgroundImg->setColor(wallOf(_box->GACHARANK));
    showHighlight(_box->Ftuemissionstohighlight, _box->Ftuemissionsidtohighlight);
    const auto bundle = GameData::Bundles()->get(_box->QORVid);
    // By now the texts, picture and colours are set, so a box without a bundle still looks
    // complete and merely lacks a price.
    if (!bundle) return StoreOfferState::NotAvailable;
    showPrice(StorePrice::of(*_box, *bundle));
    return StoreOfferState::Buyable;
}

void StoreBoxOffer::buy() {
    // The callback owns the overlay, which thus stays until the order is answered and the callback
    // is let go.
    BoxOrder::place(_box, Price(), [overlay = Initialization::Instance()->ShowServerLoadingOverlay()](bool isGranted) {
        if (!isGranted) ErrorHandling::TellOfRefusal();
    });
}

void StoreBoxOffer::showInformation() { GachaRates::show(_box->Gachatooltipid); }

void StoreBoxesLogic::describe(Fields& fields) {
    StoreScrollViewLogic::describe(fields);
    describeMembers(fields, MEMBERS(_noBoxesNotice));
}

void StoreBoxesLogic::makeOffers() {
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    RowList<GachaBoxesData> boxes;
    // `isLeft` stands last on purpose: it may reset progress, which must not happen to a box that
    // the player's level or mission still rules out.
    for (const auto& [id, box] : DataManager::Instance()->GachaBoxesData)
        if (profile.PlayerRankAndLevel->Level >= box->Reputationminumum &&
            profile.MainNarrativeThread >= box->Missionidminimum && isLeft(*box))
            boxes.push_back(box);
    _noBoxesNotice->setActive(boxes.empty());
    // Low numbers come first, and boxes of equal priority keep the order of the table.
    std::ranges::stable_sort(boxes, {}, [](const auto& box) { return box->Priority; });
    for (const auto& box : boxes) addOffer(box->Gachaboxid);
}

}  // namespace game
