#include "game/backend/sdk/tarvo_implementation_base.h"

#include "game/backend/sdk/daily_bonus_helper.h"
#include "game/backend/sdk/json_helper.h"
#include "game/backend/sdk/privacy_policy_helper.h"
#include "game/backend/sdk/tarvo.h"

#include <fmt/format.h>

namespace game {
namespace {

/// None for no text.
template <class T>
std::optional<T> read(const std::string& text) {
    if (text.empty()) return std::nullopt;
    return JsonHelper::getObjectFromJson<T>(text);
}

template <class Helper, class Record>
std::optional<Helper> helperFor(const std::string& text) {
    auto records = read<std::vector<Record>>(text);
    return records ? std::optional<Helper>(std::move(*records)) : std::nullopt;
}

}  // namespace

void TarvoImplementationBase::SendCustomEventInternal(const std::string& eventName,
                                                      std::optional<TrackingParameters> parameters) {
    if (parameters && eventName == "updatePlayerData") {
        parameters->turnIntoText("inventory");
        parameters->turnIntoText("wallet");
    }
    TarvoLogging::Log(
        fmt::format("SendCustomEvent: {} params: {}", eventName, parameters ? parameters->textForLog() : ""));
    trackEvent(eventName, parameters ? parameters->text() : "");
}

void TarvoImplementationBase::TarvoInit(bool withPrivacyPolicy) {
    Tarvo::GameData().RefreshData();
    Tarvo::PlayerData().UpdatePlayerData();
    init(withPrivacyPolicy);
    RegisterDevice(Tarvo::MonoInstance().ProjectId.value_or(""), enumName(Tarvo::MonoInstance().AndroidStore));
    RequestPackages();
}

void TarvoImplementationBase::ShowPrivacyPolicySettings() {
    if (!Tarvo::CheckPrivacyPolicy())
        TarvoLogging::Log("Privacy Policy not enabled. Will not show privacy policy settings screen");
    else if (Tarvo::UseInGamePrivacyScreens())
        PrivacyPolicyHelper::OpenSettings(PrivacyPolicyHelper::GeneralSettings);
    else
        showPrivacyPolicySettings();
}

std::optional<PackagesHelper> TarvoImplementationBase::GetPackages() const {
    return helperFor<PackagesHelper, PackageData>(GetAllPackages());
}

std::optional<PromotionsHelper> TarvoImplementationBase::GetPromotions() const {
    return helperFor<PromotionsHelper, TarvoPromotionData>(GetAllPromotions());
}

std::optional<AssetBundlesHelper> TarvoImplementationBase::GetAssetBundles() const {
    return helperFor<AssetBundlesHelper, TarvoAssetBundle>(GetAllAssetBundles());
}

std::optional<std::vector<TieredEvent>> TarvoImplementationBase::GetAllTieredEvents() const {
    return read<std::vector<TieredEvent>>(getAllTieredEvents());
}

std::optional<TieredEventProgress> TarvoImplementationBase::GetTieredEventProgress(int tieredEventId) const {
    return read<TieredEventProgress>(getTieredEventProgress(tieredEventId));
}

TarvoDailyBonus TarvoImplementationBase::GetDailyBonusConfig() const {
    return read<TarvoDailyBonus>(getDailyBonusConfig()).value_or(TarvoDailyBonus{});
}

void TarvoImplementationBase::ShowDailyBonus() {
    if (DailyBonusHelper::HasScreen())
        DailyBonusHelper::ShowDailyBonus();
    else
        ShowDailyBonusNative();
}

}  // namespace game
