#pragma once

#include "game/backend/sdk/asset_bundles_helper.h"
#include "game/backend/sdk/json_helper.h"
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

class DailyBonusHelper;
class PlayerDataHelper;
class TarvoGameDataHelper;

/// The publisher's (`Tarvo`) services as the game knows them: what it can ask, and what they tell.
class TarvoImplementationBase : public Object, public NativeOperations, public TarvoEvents, public LegacyTracking {
public:
    static constexpr const char* PluginName = "Whiskerfield";
    static constexpr const char* PluginVersion = "3.1.0";

    /// Raises the events for all that the services have to say by now. Once a frame.
    virtual void deliverMessages() = 0;

    /// Sends a tracking event.
    void SendCustomEventInternal(const std::string& eventName,
                                 std::optional<TrackingParameters> parameters = std::nullopt) override;

    /// Starts the services; true asks them to see to the player's consent as well.
    void TarvoInit(bool withPrivacyPolicy);
    void ShowPrivacyPolicySettings();

    TarvoGameDataHelper& GameData() const;
    PlayerDataHelper& PlayerData() const;
    /// The whole remote configuration as a record.
    template <class T>
    T GetConfig() const {
        return JsonHelper::getObjectFromJson<T>(GetConfigAll());
    }
    /// Services that take the transaction open only one box under it, and tell of the same prize when asked again.
    int OpenGacha(int gachaId, const std::string& reason, const std::string& location, const std::string& reasonDetails,
                  const std::string& transactionId = "") const;
    /// Answered by `OnImageLoaded`, unless the host goes first. What can't be read leaves an empty picture of `width`
    /// by `height` pixels.
    void LoadImage(Component& host, const std::string& localPath, int width, int height);

    std::string GetAllPackages() const;
    std::string GetPackage(const std::string& key) const;

    // Lists; none as long as the services have none
    std::optional<PackagesHelper> GetPackages() const;
    std::optional<PromotionsHelper> GetPromotions() const;
    std::optional<AssetBundlesHelper> GetAssetBundles() const;
    std::optional<std::vector<TieredEvent>> GetAllTieredEvents() const;
    std::optional<TieredEventProgress> GetTieredEventProgress(int tieredEventId) const;

    /// Shows the daily bonus in the game, or lets the services show it where the game has no screen for it.
    void ShowDailyBonus();
    TarvoDailyBonus GetDailyBonusConfig() const;
    DailyBonusHelper& GetDailyBonusHelper() const;

private:
    Routine getImageFromURL(std::string localPath, int width, int height);

    bool _opensBoxesOnce = false;
};

}  // namespace game
