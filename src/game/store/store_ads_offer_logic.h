#pragma once

#include "engine/base/hold.h"
#include "game/backend/sdk/tarvo_records.h"
#include "game/store/store_offer_logic.h"

namespace game {

/// A film for which the player gets gems. After some of them the next ones wait for a while.
class StoreAdsOfferLogic : public StoreOfferLogic {
public:
    void Init(Ref<StoreScrollViewLogic> viewLogic);
    void enabled() override;
    void frameStep() override;

protected:
    const char* question() const override { return "Store/hardCurrency_ads_offer_title"; }
    std::string reportPrefix() const override { return "STCR"; }
    void accept() override;
    void OnOfferClick() override;
    void OnInfoButtonPressed() override;

private:
    void requestVideo();
    void show(StoreOfferState state);

    void onAdAvailable(enumAdType type);
    void onAdNotAvailable(enumAdType type);
    void onAdStarted();
    void onAdFinished(const TarvoAdFinishedResponse& response);

    int _amount = 0;
    RoutineHandle _playing;
    /// Covers the screen while the film runs.
    Hold _video;
};

}  // namespace game
