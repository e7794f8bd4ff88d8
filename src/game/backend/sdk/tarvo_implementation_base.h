#pragma once

#include "game/backend/sdk/asset_bundles_helper.h"
#include "game/backend/sdk/legacy_tracking.h"
#include "game/backend/sdk/native_operations.h"
#include "game/backend/sdk/packages_helper.h"
#include "game/backend/sdk/promotions_helper.h"
#include "game/backend/sdk/tarvo_events.h"
#include "game/backend/sdk/tracking_parameters.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

/// The publisher's services as the game knows them: what it can ask, and what they tell.
class TarvoImplementationBase : public Object, public NativeOperations, public TarvoEvents, public LegacyTracking {
public:
    /// Sends a tracking event.
    void SendCustomEventInternal(const std::string& eventName,
                                 std::optional<TrackingParameters> parameters = std::nullopt) override;

    /// Starts the services; true asks them to see to the player's consent as well.
    void TarvoInit(bool withPrivacyPolicy);
    void ShowPrivacyPolicySettings();

    // Lists; none as long as the services have none
    std::optional<PackagesHelper> GetPackages() const;
    std::optional<PromotionsHelper> GetPromotions() const;
    std::optional<AssetBundlesHelper> GetAssetBundles() const;
    std::optional<std::vector<TieredEvent>> GetAllTieredEvents() const;
    std::optional<TieredEventProgress> GetTieredEventProgress(int tieredEventId) const;

    /// Shows the daily bonus in the game, or lets the services show it where the game has no screen for it.
    void ShowDailyBonus();
    TarvoDailyBonus GetDailyBonusConfig() const;
};

}  // namespace game
