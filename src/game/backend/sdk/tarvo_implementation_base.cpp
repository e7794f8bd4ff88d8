/*
 * Puts the game's interface on top of the native operations that a derived class supplies. Queries
 * fetch JSON text from a native call, log it in most cases, and turn it into records or helper
 * objects, with no value when the text is empty. TvarvoInit has to run before boxes are opened
 * under a transaction, because it learns there whether the services support that. Pictures are
 * loaded by a coroutine on a host component and reported through the image event.
 */
#include "game/backend/sdk/tarvo_implementation_base.h"

#include "engine/net/http.h"
#include "engine/render/picture_check.h"
#include "engine/render/texture.h"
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
    // Empty text stops here and is not parsed, so callers can tell "the services have nothing"
    // from a list that came back without entries.
    if (text.empty()) return std::nullopt;
    return JsonHelper::getObjectFromJson<T>(text);
}

// Passes the answer through unchanged, so it can wrap a native call inside a return statement.
// Empty answers are not logged.
std::string logged(const std::string& what, std::string answer) {
    if (!answer.empty()) TarvoLogging::Log(what + answer);
    return answer;
}

// Parses the text as a list of Record and moves that list into the Helper. Empty text gives no
// helper at all, not an empty one.
template <class Helper, class Record>
std::optional<Helper> helperFor(const std::string& text) {
    auto records = read<std::vector<Record>>(text);
    return records ? std::optional<Helper>(std::move(*records)) : std::nullopt;
}

}  // namespace

void TarvoImplementationBase::SendCustomEventInternal(const std::string& eventName,
                                                      std::optional<TrackingParameters> parameters) {
    // Only this event has its inventory and wallet turned into text. The parameters were taken by
    // value, so the caller's copy stays as it was.
    if (parameters && eventName == "updatePlayerData") {
        parameters->turnIntoText("inventory");
        parameters->turnIntoText("wallet");
    }
    TarvoLogging::Log(
        fmt::format("SendCustomEvent: {} params: {}", eventName, parameters ? parameters->textForLog() : ""));
    // The event carries the full text, while the log line above uses the separate form meant for
    // logs. Missing parameters are sent as an empty string.
    trackEvent(eventName, parameters ? parameters->text() : "");
}

void TarvoImplementationBase::TarvoInit(bool withPrivacyPolicy) {
    // Both helpers receive this object before init, since events raised during init are not
    // repeated for anyone who subscribes later.
    GameData().RefreshData(*this);
    PlayerData().RefreshData(*this);
    // The result decides which native call OpenGacha uses; until this line has run, the flag is
    // false and transaction ids are dropped.
    _opensBoxesOnce = init(withPrivacyPolicy);
    RegisterDevice(Tarvo::MonoInstance().ProjectId.value_or(""), enumName(Tarvo::MonoInstance().AndroidStore));
    RequestPackages();
}

void TarvoImplementationBase::ShowPrivacyPolicySettings() {
    // The policy check comes first, so neither screen opens where no policy is in use. After that
    // the game's own screen takes precedence over the native one.
    if (!Tarvo::CheckPrivacyPolicy())
        TarvoLogging::Log("Privacy Policy not enabled. Will not show privacy policy settings screen");
    else if (Tarvo::UseInGamePrivacyScreens())
        PrivacyPolicyHelper::open().ShowSettingsScreen(PrivacyPolicyHelper::GeneralSettings);
    else
        showPrivacyPolicySettings();
}

TarvoGameDataHelper& TarvoImplementationBase::GameData() const { return Tarvo::GameData(); }
PlayerDataHelper& TarvoImplementationBase::PlayerData() const { return Tarvo::PlayerData(); }

int TarvoImplementationBase::OpenGacha(int gachaId, const std::string& reason, const std::string& location,
                                       const std::string& reasonDetails, const std::string& transactionId) const {
    // Without support for transactions the id is left out, so asking again with the same id is
    // then an ordinary new request.
    return _opensBoxesOnce ? openGachaOnce(gachaId, reason, location, reasonDetails, transactionId)
                           : openGacha(gachaId, reason, location, reasonDetails);
}

void TarvoImplementationBase::LoadImage(Component& host, const std::string& localPath, int width, int height) {
    host.start(getImageFromURL(localPath, width, height));
}

// Takes the path by value because the coroutine goes on after LoadImage has returned, when a
// reference to the caller's string could be dangling.
Routine TarvoImplementationBase::getImageFromURL(std::string localPath, int width, int height) {
    // The blank picture is made first and replaced only when decoding succeeds, so a failed
    // request still has something to deliver.
    auto texture = std::make_shared<Texture>(width, height, localPath);
    TarvoLogging::Log("Loading image texture from path: " + localPath);
    const auto request = Http::get().fetch(localPath, largestPictureFile);
    co_await until([request] { return request->isDone(); });
    if (request->error().empty())
        guarded(localPath, [&] { texture = Texture::decode(std::as_bytes(std::span(request->body())), localPath); });
    // Raised after success and failure alike, so a listener can't tell from the event alone
    // whether the picture was read.
    fireImageLoaded(texture, localPath);
}

std::string TarvoImplementationBase::GetAllPackages() const { return logged("Get All Packages: ", getAllPackages()); }
std::string TarvoImplementationBase::GetPackage(const std::string& key) const {
    return logged("GetPackage: ", getPackage(key));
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
    return read<std::vector<TieredEvent>>(logged("GetAllTieredEvents: ", getAllTieredEvents()));
}

std::optional<TieredEventProgress> TarvoImplementationBase::GetTieredEventProgress(int tieredEventId) const {
    return read<TieredEventProgress>(logged("GetTieredEventProgress: ", getTieredEventProgress(tieredEventId)));
}

TarvoDailyBonus TarvoImplementationBase::GetDailyBonusConfig() const {
    // Without a configuration the caller gets a default record, with an empty type and no days,
    // and needs no check for a missing value.
    return read<TarvoDailyBonus>(getDailyBonusConfig()).value_or(TarvoDailyBonus{});
}

// Adds the helper to the object that carries Tarvo on the first call and finds the same one later.
// The scene object owns it; callers only borrow the reference.
DailyBonusHelper& TarvoImplementationBase::GetDailyBonusHelper() const {
    SceneObject& services = Tarvo::MonoInstance().object();
    DailyBonusHelper* helper = services.component<DailyBonusHelper>();
    return helper ? *helper : services.add<DailyBonusHelper>();
}

void TarvoImplementationBase::ShowDailyBonus() {
    // Uses the type already held by DailyBonusHelper and does not fetch the configuration again.
    // Every type other than the in-game one goes to the native screen.
    if (DailyBonusHelper::DailyBonus.type == DailyBonusHelper::inGameType)
        GetDailyBonusHelper().ShowDailyBonus();
    else
        ShowDailyBonusNative();
}

}  // namespace game
