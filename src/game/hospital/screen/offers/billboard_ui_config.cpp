/*
 * Shows the billboard from a certain level on, keeps its countdown up to date and turns a watched
 * video into a prize. The cooldown and the videos still allowed are kept in the profile, which the
 * timer reads once a second to choose between the two groups of the scene. A click shows a pop-up
 * whose callbacks note the start of the video and, at its end, pay out a `BillboardPresent`
 * through `presents`. Asking for that present buys and opens the prize bundle, and the answer says
 * whether it was granted or refused.
 */
#include "game/hospital/screen/offers/billboard_ui_config.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/core/conventions/durations.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/general_tables.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/kept_order.h"
#include "game/profile/profile_manager.h"
#include "game/staff/recruitment_reward_flow_handler.h"
#include "game/ui/models/reward_video_pop_up_model.h"

namespace game {
namespace {

const Registered<BillboardUiConfig> registered;

constexpr const char* prizeBundle = "BillboardGacha";

// Without the row the level is 0, so a missing entry shows the billboard to new players too
// instead of hiding it.
int levelToDisplayBillboard() {
    const auto row = DataManager::Instance()->GeneralDataMap.get(GeneralDataEntriesId::PlayerLevelToDisplayBillboard);
    if (row) return row->Intvalue;
    GameLog::LogError(
        "LevelToDisplayBillboard entry doesn's exist in GeneralDataMap! _playerLevelToDisplayBillboard: 0");
    return 0;
}

/// The present that the player has earned by watching. Nobody waits for it after a kill: the next start opens it.
struct BillboardPresent {
    std::string id;
    void describe(Fields& fields) { describeMembers(fields, MEMBERS(id)); }

    void ask(const OrderAnswer& answer) const;
};

KeptOrder<BillboardPresent> presents("billboardPresent");

/// The prize is the player's already. It shows in the hospital, wherever the player is when the publisher answers.
void showPrize(const PlayerDataUpdatedData& opened, const GameGachaContent& /*content*/) {
    RecruitmentRewardFlowHandler::RevealBox(
        opened, {PlayerDataUpdateReasons::RewardAds, Constants::QORV_HOSPITAL, ""},
        [](const auto& prizes) { MissionManager::Instance()->SetupRecruitmentScene(prizes); });
}

void BillboardPresent::ask(const OrderAnswer& answer) const {
    const auto bundle = GameData::Bundles()->get(prizeBundle);
    // Without the bundle nothing can be bought, so the order gets its refusal here; otherwise it
    // would stay without an answer.
    if (!bundle) return answer.refused();
    bundle->BuyAndOpenGacha(PlayerDataUpdateReasons::RewardAds, Constants::QORV_HOSPITAL, "", id, answer.granted,
                            showPrize, answer.refused);
}

}  // namespace

void BillboardUiConfig::describe(Fields& fields) {
    VideoOfferPlace::describe(fields);
    describeMembers(fields,
                    MEMBERS(_activeBillboardUiGroup, _inColdownBillboardUiGroup, _adColdownText, _noAdAvailable));
    fields.method("OnBillboardClick", this, &BillboardUiConfig::OnBillboardClick);
}

// What the player sees

void BillboardUiConfig::RefreshBillboard() {
    // Callers needn't know whether there is a billboard at the moment; without one nothing
    // happens.
    if (const auto billboard = Instance())
        billboard->object().setActive(profile().PlayerRankAndLevel->Level >= levelToDisplayBillboard());
}

Routine BillboardUiConfig::UpdateTimer() {
    // Refreshes before the first wait, so the board is right from the start and not a second
    // later.
    for (;; co_await seconds(1)) RefreshPresentation();
}

void BillboardUiConfig::RefreshPresentation() {
    const bool canShowMoreVideoAds = profile().IsBillboardVideoAdAvailable();
    const TimeSpan left = profile().GetBillboardVideoAdsCooldown();
    // Both conditions must hold. With 90 seconds left the cooldown group shows the time; with no
    // time left but no video allowed, the same group shows the text of `_noAdAvailable` instead.
    const bool isActive = left == TimeSpan() && canShowMoreVideoAds;
    _activeBillboardUiGroup->setActive(isActive);
    _inColdownBillboardUiGroup->setActive(!isActive);
    if (left != TimeSpan())
        Constants::formatTimeAndSetText(_adColdownText, left, true);
    else
        _adColdownText->setText(localised(_noAdAvailable));
}

// The video and its present

void BillboardUiConfig::OnBillboardClick() {
    const auto video = std::make_shared<RewardVideoPopUpModel>();
    video->OnAdStartCb = OnAdStart;
    // Reads the profile at each call, so the pop-up gets the current cooldown and not that of the
    // moment of the click.
    video->GetCooldownCb = [] { return profile().GetBillboardVideoAdsCooldown(); };
    video->OnAdFinishCb = OnAdFinish;
    PopUpManager::Instance()->ShowPopUp(video);
}

void BillboardUiConfig::OnAdStart() { profile().SaveBillboardVideoAdsStart(); }

// Static like `OnAdStart`, and so independent of the billboard object: the callbacks use only the
// profile and `presents`.
void BillboardUiConfig::OnAdFinish() {
    presents.payOut({}, [] { profile().SaveBillboardVideoAdsFinish(); });
}

}  // namespace game
