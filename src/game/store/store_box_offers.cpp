/*
 * Fills the store's tab of boxes and places the orders for them. `makeOffers` picks the boxes that
 * suit the player's level and place in the story and that `isLeft` still allows, sorts them, and
 * hands each to a `StoreBoxOffer`, which dresses itself from the box's row. The price comes from
 * the bundle that the row names, and `accept` orders the box at that price. How far a box has been
 * opened is kept in the local profile, which choosing the boxes can change.
 */
#include "game/store/store_box_offers.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/assets/pictures.h"
#include "game/core/initialization.h"
#include "game/data/data_manager.h"
#include "game/data/gacha_tables.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/staff/staff_colors.h"
#include "game/store/error_handling.h"
#include "game/store/gacha_rates.h"
#include "game/store/store_orders.h"
#include "game/ui/button_highlight_controller.h"

#include <algorithm>

namespace game {
namespace {

const Registered<StoreBoxOffer> registeredOffer;
const Registered<StoreBoxesLogic> registeredTab;

// Boxes borrow the walls of the staff ranks, and only `SPECIAL` brings a pair of colours of its
// own. A rank without a case here gets the wall of `StaffRank::NONE`.
StaffColors::Wall wallOf(GachaRank rank) {
    switch (rank) {
        case GachaRank::GOLD: return StaffColors::wallOfRank(StaffRank::GOLD);
        case GachaRank::SILVER: return StaffColors::wallOfRank(StaffRank::SILVER);
        case GachaRank::DIAMOND: return StaffColors::wallOfRank(StaffRank::DIAMOND);
        case GachaRank::SPECIAL: return {StaffColors::rgb(0xfff3d6), StaffColors::rgb(0xffd98f)};
        default: return StaffColors::wallOfRank(StaffRank::NONE);
    }
}

/// A box that comes only so many times is no longer offered; others begin anew.
bool isLeft(const GachaBoxesData& box) {
    auto& profile = *ProfileManager::Instance()->LocalProfileData;
    const int opened = profile.GetGachaBoxCurrentProgression(box.Gachaboxid);
    // With 5 entries, a progress of 0 to 4 ends here and leaves the profile alone; from 5 on, the
    // kind of repetition decides. A box without entries goes on to that decision at once.
    if (opened < static_cast<int>(box.Gachaentrydataarray.size())) return true;
    // Asking writes to the profile: a used-up box that repeats has its progress set back here,
    // while the tab is being filled, not when the player opens it.
    if (box.REPEATEABLEGACHABOX == RepeateableGachaBox::LoopWholeBox) profile.ResetGachaBoxProgression(box.Gachaboxid);
    if (box.REPEATEABLEGACHABOX == RepeateableGachaBox::LastEntry)
        profile.SetGachaBoxLastProgressionAsCurrent(box.Gachaboxid);
    if (box.REPEATEABLEGACHABOX != RepeateableGachaBox::None) return true;
    GameLog::Log("Gachabox id {} stepping cap already reached! Max progress: {}", box.Gachaboxid, opened);
    return false;
}

}  // namespace

void StoreBoxOffer::Init(const RowPtr<GachaBoxesData>& box, Ref<StoreScrollViewLogic> viewLogic) {
    _box = box;
    _storeViewLogic = viewLogic;
    for (const auto& guide : _guides) guide->Initialize(box->Gachaboxid);
    _offerNameText->setText(localised(box->Offertitle));
    _offerDescriptionText->setText(localised(box->Offerdescription));
    showPicture(*_offerImage, {box->Offericonname, box->Offericonab});
    const StaffColors::Wall wall = wallOf(box->GACHARANK);
    _offerBackgroundImg->setColor(wall.top);
    _offerBackgroundImg->setBottomColor(wall.bottom);
    showStickers(box->REPEATEABLEGACHABOX == RepeateableGachaBox::None ? std::vector<std::string>{"Once"}
                                                                       : std::vector<std::string>{});
    showHighlight(box->Ftuemissionstohighlight, box->Ftuemissionsidtohighlight);
    if (const auto bundle = GameData::Bundles()->get(box->QORVid))
        showPrice(StorePrice::of(*box, *bundle));
    else
        _offerState = StoreOfferState::NotAvailable;
    // Comes last, because the lines above may have changed the state: a box whose bundle isn't
    // found has no price and is `NotAvailable`.
    showState();
}

void StoreBoxOffer::accept() {
    // The callback holds what `ShowServerLoadingOverlay` returned, though it never reads it, so
    // that this lives as long as the order keeps the callback.
    BoxOrder::place(_box, Price(), [overlay = Initialization::Instance()->ShowServerLoadingOverlay()](bool isGranted) {
        if (!isGranted) ErrorHandling::TellOfRefusal();
    });
    AnalyticsManager::UIElementClicked("STRC_002");
}

void StoreBoxOffer::OnInfoButtonPressed() { GachaRates::show(_box->Gachatooltipid); }

void StoreBoxesLogic::describe(Fields& fields) {
    StoreScrollViewLogic::describe(fields);
    describeMembers(fields, MEMBERS(_noBoxesNotice));
}

void StoreBoxesLogic::makeOffers() {
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    RowList<GachaBoxesData> boxes;
    // `isLeft` has to stay the last condition. It can set back a box's progress, and `&&` keeps it
    // from being asked about boxes that the player can't have yet.
    for (const auto& [id, box] : DataManager::Instance()->GachaBoxesData)
        if (profile.PlayerRankAndLevel->Level >= box->Reputationminumum &&
            profile.MainNarrativeThread >= box->Missionidminimum && isLeft(*box))
            boxes.push_back(box);
    _noBoxesNotice->setActive(boxes.empty());
    // Lowest number first. Boxes of equal priority keep the order of the table: A with 2, B with 1
    // and C with 2 become B, A, C.
    std::ranges::stable_sort(boxes, {}, [](const auto& box) { return box->Priority; });
    // `addOffer` has to yield a `StoreBoxOffer` on this tab; for anything else the cast of the
    // reference throws.
    for (const auto& box : boxes) dynamic_cast<StoreBoxOffer&>(addOffer(box->Gachaboxid)).Init(box, this);
}

}  // namespace game
