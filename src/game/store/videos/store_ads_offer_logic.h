#pragma once

#include "engine/base/hold.h"
#include "game/backend/sdk/tarvo_records.h"
#include "game/store/store_offer_logic.h"

namespace game {

/// The store's offer of a video (`Ad`) for gems. After some videos the player must wait a while for the next.
class StoreAdsOfferLogic : public StoreOfferLogic {
public:
    void enabled() override;
    void frameStep() override;

protected:
    StoreOfferState showOffer() override;
    void OnOfferClick() override;

private:
    void requestVideo();
    void show(StoreOfferState state);

    void onAdAvailable(enumAdType type);
    void onAdNotAvailable(enumAdType type);
    void onAdStarted();
    void onAdFinished(const TarvoAdFinishedResponse& response);

    int _amount = 0;
    RoutineHandle _playing;
    /// Covers the screen while the video runs.
    Hold _video;
};

}  // namespace game
