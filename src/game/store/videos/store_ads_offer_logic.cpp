/*
 * Offers gems for watching a video and keeps the offer's look in step with what the publisher
 * reports. Each request first locks the offer; the publisher's answer then makes it buyable or
 * starts a countdown, which the frame step rewrites until the wait is over. A click plays the
 * video, and its end pays out and asks for the next one.
 */
#include "game/store/videos/store_ads_offer_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/initialization.h"
#include "game/profile/kept_order.h"
#include "game/profile/profile_manager.h"
#include "game/ui/internet_not_detected_pop_up_controller.h"

namespace game {
namespace {

const Registered<StoreAdsOfferLogic> registered;

/// What the player has earned by watching.
struct FilmReward {
    std::string id;
    int amount = 0;
    void describe(Fields& fields) { describeMembers(fields, MEMBERS(id, amount)); }

    void ask(const OrderAnswer& answer) const {
        GameData::Currencies()
            ->get(CurrencyTypes::HardCurrency)
            ->Balance(amount, PlayerDataUpdateReasons::Collection, Constants::QORV_STORE,
                      Constants::REASON_REWARD_VIDEO, id, answer.granted, answer.refused);
    }
};

KeptOrder<FilmReward> rewards("filmReward");

}  // namespace

// The amount has to be read before the request, which refuses anything below 1. The listeners are
// added before it too, so that even an immediate answer finds them.
StoreOfferState StoreAdsOfferLogic::showOffer() {
    _amount = Initialization::Instance()->TarvoConfig().hardCurrencyAmount;
    showTexts("", formatText(localised("Store/hardCurrency_ads_offer_desc"), {formatAmount(_amount)}));
    showAmount(_amount, signOf(CurrencyTypes::HardCurrency));
    showPrice(localised("Store/hardCurrency_ads_offer_cost"), false);
    const auto sdk = Tarvo::Instance();
    sdk->OnAdAvailable.add(this, &StoreAdsOfferLogic::onAdAvailable);
    sdk->OnAdNotAvailable.add(this, &StoreAdsOfferLogic::onAdNotAvailable);
    sdk->OnAdStarted.add(this, &StoreAdsOfferLogic::onAdStarted);
    sdk->OnAdFinished.add(this, &StoreAdsOfferLogic::onAdFinished);
    requestVideo();
    return OfferState();
}

void StoreAdsOfferLogic::enabled() {
    if (_storeViewLogic) requestVideo();
}

// Locks the offer first, so that it can't be bought before the publisher has answered. With an
// amount below 1, which `_amount` also has before `showOffer`, it stays locked and no video is
// requested.
void StoreAdsOfferLogic::requestVideo() {
    show(StoreOfferState::NotAvailable);
    if (_amount < 1)
        return GameLog::LogError(
            "[StoreAdsOfferLogic] There was an error in the initialization of the TarvoConfig. Please check its "
            "initialization by searching for the phrase Tarvo GameConfig:.");
    profile().CurrentVideoCountLog();
    Tarvo::Instance()->RequestRewardVideo(Constants::QORV_STORE, "");
}

// What the player sees

void StoreAdsOfferLogic::show(StoreOfferState state) {
    showState(state);
    const bool isReady = state == StoreOfferState::Buyable;
    _offerNameText->setText(
        localised(isReady ? "Store/hardCurrency_ads_offer_title" : "Store/hardCurrency_ads_offer_disable_title"));
    if (!isReady) _offerLockedMaxInstanceText->setText(localised("Store/hardCurrency_ads_offer_disable_desc"));
}

// Days are folded into the hours: 1 day, 2 hours, 5 minutes and 9 seconds left read 26:05:09. At
// zero the offer opens without a new request, because the countdown began with a video already
// reported as available.
void StoreAdsOfferLogic::frameStep() {
    if (OfferState() != StoreOfferState::StockCapReached) return;
    const TimeSpan left = profile().GetVideoAdsCooldown();
    if (left == TimeSpan()) return show(StoreOfferState::Buyable);
    _offerLockedMaxInstanceText->setText(fmt::format("{} {:02}:{:02}:{:02}",
                                                     localised("Store/hardCurrency_ads_offer_cooldown"),
                                                     left.days() * 24 + left.hours(), left.minutes(), left.seconds()));
}

// What the player does

void StoreAdsOfferLogic::OnOfferClick() {
    // A second tap while the network check still runs must not start another one.
    if (_playing.isRunning()) return;
    HideInfoButton();
    playSelectSound();
    _playing = start(InternetNotDetectedPopUpController::CheckNetworkConnectionRoutine(
        [] { Tarvo::Instance()->PlayVideo(Constants::QORV_STORE, ""); }));
}

// What the publisher says

void StoreAdsOfferLogic::onAdAvailable(enumAdType type) {
    GameLog::Log("Video Ad Available!");
    if (type != enumAdType::RewardVideo) return;
    show(profile().IsVideoAdAvailable() ? StoreOfferState::Buyable : StoreOfferState::StockCapReached);
}

void StoreAdsOfferLogic::onAdNotAvailable(enumAdType /*type*/) {
    GameLog::LogWarning("Video Ad Not Available!");
    show(StoreOfferState::NotAvailable);
}

void StoreAdsOfferLogic::onAdStarted() { _video = Initialization::Instance()->ShowServerLoadingOverlay(); }

void StoreAdsOfferLogic::onAdFinished(const TarvoAdFinishedResponse& response) {
    // Let go before the response is judged, so that a refused one uncovers the screen too.
    _video = {};
    if (response.GetTypeAsEnum() != enumAdType::RewardVideo) {
        GameLog::LogError("Response not the correct type: {}", response.reason);
    } else if (response.reason != "close" || !response.reward) {
        GameLog::LogError("Video reward was null!! reason: {}", response.reason);
    } else {
        // The amount paid is the one from the configuration that the offer showed, not a number
        // from the response. Counting the video is left to a callback of the order.
        rewards.payOut({.id = "", .amount = _amount}, [] { profile().SaveVideoAdsInstance(); });
        flyToCounter(AttractorType::HardCurrency);
    }
    // Asked after failures as well. This locks the offer again until the answer, which then takes
    // the cooldown into account.
    requestVideo();
}

}  // namespace game
