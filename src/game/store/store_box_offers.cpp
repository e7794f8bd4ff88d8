#include "game/store/store_box_offers.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/core/initialization.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/gacha_tables.h"
#include "game/profile/kept_order.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/staff/recruitment_reward_flow_handler.h"
#include "game/staff/staff_colors.h"
#include "game/store/store_recruitment_scene_model.h"
#include "game/ui/audio_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<StoreBoxOffer> registeredOffer;
const Registered<StoreBoxesLogic> registeredTab;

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
    if (profile.GetGachaBoxCurrentProgression(box.Gachaboxid) < static_cast<int>(box.Gachaentrydataarray.size()))
        return true;
    if (box.REPEATEABLEGACHABOX == RepeateableGachaBox::LoopWholeBox) profile.ResetGachaBoxProgression(box.Gachaboxid);
    if (box.REPEATEABLEGACHABOX == RepeateableGachaBox::LastEntry)
        profile.SetGachaBoxLastProgressionAsCurrent(box.Gachaboxid);
    return box.REPEATEABLEGACHABOX != RepeateableGachaBox::None;
}

/// A box that the player buys. It counts as taken as soon as it is paid.
struct BoxPurchase {
    std::string id, box;
    DESCRIBE(id, box)
    GameGacha::PrizeAction onPrize;

    void ask(const OrderAnswer& answer) const {
        const auto row = DataManager::Instance()->GachaBoxesData.get(box);
        const auto bundle = row ? GameData::Bundles()->get(row->QORVid) : nullptr;
        if (!bundle) return answer.refused();
        bundle->BuyAndOpenGacha(PlayerDataUpdateReasons::ItemBought, Constants::QORV_STORE, "", id, answer.granted,
                                onPrize, answer.refused);
    }
    void fulfil() const { ProfileManager::Instance()->LocalProfileData->SaveGachaBoxProgression(box); }
};
KeptOrder<BoxPurchase> purchases("boxPurchase", KeptOrders::Needs::Game);

}  // namespace

void StoreBoxOffer::Init(const RowPtr<GachaBoxesData>& box, Ref<StoreScrollViewLogic> viewLogic) {
    _box = box;
    _storeViewLogic = viewLogic;
    _offerNameText->setText(localised(box->Offertitle));
    _offerDescriptionText->setText(localised(box->Offerdescription));
    _offerImage->setPicture(box->Offericonname);
    const StaffColors::Wall wall = wallOf(box->GACHARANK);
    _offerBackgroundImg->setColor(wall.top);
    _offerBackgroundImg->setBottomColor(wall.bottom);
    showStickers(box->REPEATEABLEGACHABOX == RepeateableGachaBox::None ? std::vector<std::string>{"Once"}
                                                                       : std::vector<std::string>{});
    if (const auto bundle = GameData::Bundles()->get(box->QORVid)) {
        const auto [price, currency] = bundle->BundlePrice();
        showPrice(price, currency);
    }
    showState();
}

void StoreBoxOffer::accept() {
    const auto show = [box = _box, store = _storeViewLogic->StoreModel()](const auto& prizes) {
        prizes->storeSceneModel = store;
        prizes->gachaBoxRank = box->GACHARANK;
        prizes->box = box;
        prizes->FromScoreScreen = false;
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonOnPurchase);
        const auto flow = SceneTransitionManager::Instance();
        const bool isInStore = flow->GetLastSceneIndexOnScreen() == SceneIndexEnum::StoreScene;
        flow->AddSceneAsync(prizes, isInStore ? Closes::Last : Closes::Nothing, WhileLoading::Wait);
    };
    const RecruitmentRewardFlowHandler::Cause cause{PlayerDataUpdateReasons::ItemBought, Constants::QORV_STORE, ""};
    // The overlay stays until the prize is there, or refused.
    const auto reveal = [show, cause, overlay = Initialization::Instance()->ShowServerLoadingOverlay()](
                            const PlayerDataUpdatedData& opened, const auto&) {
        RecruitmentRewardFlowHandler::RevealBox(opened, cause, show);
    };
    purchases.place({"", _box->Gachaboxid, reveal});
    AnalyticsManager::UIElementClicked("STRC_002");
}

void StoreBoxesLogic::describe(Fields& fields) {
    StoreScrollViewLogic::describe(fields);
    describeMembers(fields, MEMBERS(_noBoxesNotice));
}

void StoreBoxesLogic::makeOffers() {
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    RowList<GachaBoxesData> boxes;
    for (const auto& [id, box] : DataManager::Instance()->GachaBoxesData)
        if (profile.PlayerRankAndLevel->Level >= box->Reputationminumum &&
            profile.MainNarrativeThread >= box->Missionidminimum && isLeft(*box))
            boxes.push_back(box);
    _noBoxesNotice->setActive(boxes.empty());
    std::ranges::stable_sort(boxes, {}, [](const auto& box) { return box->Priority; });
    for (const auto& box : boxes) dynamic_cast<StoreBoxOffer&>(addOffer(box->Gachaboxid)).Init(box, this);
}

}  // namespace game
