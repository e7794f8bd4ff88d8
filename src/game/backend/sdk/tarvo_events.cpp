/*
 * Turns the publisher's messages, each a name with a text, into typed events for the game. fire()
 * looks the name up in one fixed table, logs the line that stands there and runs the entry's
 * function, which reads the text and raises the event. Small factories build these functions for
 * the plain cases. Named functions serve the messages that carry several fields, need a fresh copy
 * of the books first or call back into the services. A text that can't be read ends in the error
 * log, without its event.
 */
#include "game/backend/sdk/tarvo_events.h"

#include "engine/base/date_time.h"
#include "engine/base/foreign_json.h"
#include "engine/base/log.h"
#include "engine/text/unicode.h"
#include "game/backend/sdk/daily_bonus_helper.h"
#include "game/backend/sdk/json_helper.h"
#include "game/backend/sdk/tarvo.h"

#include <fmt/format.h>

#include <functional>
#include <map>
#include <stdexcept>

namespace game {
namespace {

// Brings words from outside into one form for comparing: blanks cut off at both ends, letters in
// lower case. In " RewardVideo\n" the first letter is at 1 and the last at 11, so 11 + 1 - 1 = 11
// characters remain.
std::string plain(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    const std::size_t start = text.find_first_not_of(blanks);
    // A text of blanks alone has no start, and substr() would throw on npos.
    if (start == std::string_view::npos) return "";
    return lowerCase(text.substr(start, text.find_last_not_of(blanks) + 1 - start));
}

// An empty or blank text counts as false, and " True" as true. Anything else, such as "yes",
// throws, and fire() then logs the message instead of raising a guessed value.
bool toBool(const std::string& text) {
    const std::string value = plain(text);
    if (value != "true" && value != "false" && !value.empty())
        throw std::runtime_error(text + " is neither true nor false");
    return value == "true";
}

// For fields that may be missing or null: both give an empty text, so listeners can't tell the two
// apart from a field that was sent empty.
std::string textOr(const Json& json, const char* key) {
    return json.contains(key) && !json[key].is_null() ? json[key].get<std::string>() : "";
}

using Raise = std::function<void(TarvoEvents&, const std::string& text)>;

/// How a message becomes an event.
struct Message {
    /// "{}" stands for the message's text. Texts with tokens, receipts or login data stay out of the log.
    std::string_view log;
    // Gets the events object at the time of the call, so one table serves every TarvoEvents
    // object. It may throw; fire() catches that.
    Raise raise;
};

// For messages whose name says it all. The text is dropped unread, so it can't make the message
// fail.
Raise notice(Event<> TarvoEvents::* event) {
    return [event](TarvoEvents& events, const std::string&) { (events.*event).raise(); };
}

// Passes the text on just as it came, without reading or checking it.
Raise text(Event<const std::string&> TarvoEvents::* event) {
    return [event](TarvoEvents& events, const std::string& text) { (events.*event).raise(text); };
}

// T follows from the event's own declaration: the record type that its listeners expect is also
// the type that the text is read into. Changing the event's parameter therefore changes the
// parsing as well, with no edit in the table.
template <class T>
Raise record(Event<const T&> TarvoEvents::* event) {
    return [event](TarvoEvents& events, const std::string& text) {
        (events.*event).raise(JsonHelper::getObjectFromJson<T>(text));
    };
}

Raise truth(Event<bool> TarvoEvents::* event) {
    return [event](TarvoEvents& events, const std::string& text) { (events.*event).raise(toBool(text)); };
}

// An ad type that toAdType() doesn't know is logged but still raised, as Unknown, so listeners
// must be ready for that value. The comparison with OnAdAvailable only picks the word for the log:
// "banner" on the other event gives "AdNotAvailable event fired but type is unknown. Type:
// banner".
Raise adType(Event<enumAdType> TarvoEvents::* event) {
    return [event](TarvoEvents& events, const std::string& text) {
        const enumAdType type = toAdType(text);
        if (type == enumAdType::Unknown)
            TarvoLogging::Log(fmt::format("{}Available event fired but type is unknown. Type: {}",
                                          event == &TarvoEvents::OnAdAvailable ? "Ad" : "AdNot", text));
        (events.*event).raise(type);
    };
}

/// Lets the game's copy of the publisher's books catch up before anybody hears of the change.
Raise after(void (*catchUp)(), Raise raise) {
    // Captures by value, because the returned function lives on in the table long after these
    // parameters are gone. The order inside matters: listeners may look into the game's copy at
    // once and must find the new state there. If the catching up throws, the event isn't raised.
    return [=](TarvoEvents& events, const std::string& text) {
        catchUp();
        raise(events, text);
    };
}

void rereadCatalogue() { Tarvo::GameData().UpdateTarvoGameData(); }
void rereadPlayerData() { Tarvo::PlayerData().UpdatePlayerData(); }

// The text is read before the copy is refreshed, so an unreadable message changes nothing. The
// refresh comes before the event, as with after(), which doesn't fit here because the event takes
// two arguments: the reason by itself and the whole record.
void playerDataUpdated(TarvoEvents& events, const std::string& text) {
    const auto data = JsonHelper::getObjectFromJson<PlayerDataUpdatedData>(text);
    rereadPlayerData();
    events.OnPlayerDataUpdated.raise(data.reason, data);
}

// An empty text stands for 0. Otherwise stoi() needs a number at the front and throws without one;
// by then the player data has already been reread, and only the event is lost.
void playerDataEmptyGacha(TarvoEvents& events, const std::string& text) {
    rereadPlayerData();
    events.OnPlayerDataEmptyGacha.raise(text.empty() ? 0 : std::stoi(text));
}

/// A response says itself what it is; only gifts concern the game.
void responseReceived(TarvoEvents& events, const std::string& text) {
    const auto response = JsonHelper::getObjectFromJson<TarvoResponse>(text);
    // The text is read twice: first as a general response, just to learn its type, then as a gift
    // once the type fits. Thanks to plain(), "NotificationReward" fits too. Other types end here
    // without an event.
    if (plain(response.type) != "notificationreward") return;
    events.OnReward.raise(JsonHelper::getObjectFromJson<PushNotificationRewardResponse>(text));
}

// All three fields are required. at() throws on a missing one, so listeners never get a purchase
// with made-up amounts.
void promotionAmountBought(TarvoEvents& events, const std::string& text) {
    const Json json = parseForeignJson(text);
    events.OnPromotionAmountBought.raise(numberFromJson<int>(json.at("promotionId")),
                                         numberFromJson<int>(json.at("amountPurchased")), json.at("maxAmountReached"));
}

void deepLinkReceived(TarvoEvents& events, const std::string& text) {
    const Json json = parseForeignJson(text);
    // A link must have its url, but the payload is optional: without one, listeners get an empty
    // Json value.
    events.OnDeepLinkReceived.raise(json.at("url").get<std::string>(), json.value("payload", Json()));
}

void imageLoadSuccess(TarvoEvents& events, const std::string& text) {
    const Json json = parseForeignJson(text);
    events.OnImageLoadSuccess.raise(json.at("localPath").get<std::string>(),
                                    valueFromForeignJson<ImageContext>(json.at("imageContext")));
}

// Needs the image context as well as the error code; if either is missing, no event is raised.
// Note that the context comes first here but last in the success event.
void imageLoadFailed(TarvoEvents& events, const std::string& text) {
    const Json json = parseForeignJson(text);
    events.OnImageLoadFailed.raise(valueFromForeignJson<ImageContext>(json.at("imageContext")),
                                   valueFromForeignJson<TarvoErrorMessage>(json.at("errorCode")));
}

// The three reward token messages share one record, and each event gets only the fields that
// matter to it. The token itself is handed out just here, and the table's line for this message
// leaves the text out of the log.
void rewardTokenReceived(TarvoEvents& events, const std::string& text) {
    const auto response = JsonHelper::getObjectFromJson<RewardResponse>(text);
    events.OnRewardTokenReceived.raise(response.token, response.reward, response.rewardType);
}

void rewardTokenClaimed(TarvoEvents& events, const std::string& text) {
    const auto response = JsonHelper::getObjectFromJson<RewardResponse>(text);
    events.OnRewardTokenClaimed.raise(response.reward, response.rewardType);
}

// The error takes the place of the reward, and it comes after the reward type.
void rewardTokenClaimFailed(TarvoEvents& events, const std::string& text) {
    const auto response = JsonHelper::getObjectFromJson<RewardResponse>(text);
    events.OnRewardTokenClaimFailed.raise(response.rewardType, response.error);
}

void serverTimeRequestSuccess(TarvoEvents& events, const std::string& text) {
    const Json time = parseForeignJson(text);
    // The value is in milliseconds of Unix time and must lie between 0 and the latest moment that
    // DateTime can hold, so listeners can convert it without leaving that range. The kind is
    // checked first, so that the range is only compared for numbers: "-5" and a quoted "12" are
    // both refused.
    if (!time.is_number() || time < 0 || time > DateTime::max().toUnixMilliseconds())
        throw std::runtime_error(text + " is no time");
    events.OnServerTimeRequestSuccess.raise(time.get<std::int64_t>());
}

// Whether to reset the data and whether this is a guest must be stated. The social provider and
// its id may be missing or null, and then arrive as empty texts.
void loginSuccessful(TarvoEvents& events, const std::string& text) {
    const Json json = parseForeignJson(text);
    events.OnLoginSuccessful.raise(json.at("resetData"), textOr(json, "socialProvider"), textOr(json, "socialId"),
                                   json.at("isGuest"));
}

// Hands over both sides of the conflict, local first and remote second. Nothing is reread here, as
// no side has been chosen yet; that happens with UserDataMergeSuccessful.
void userDataMergeConflict(TarvoEvents& events, const std::string& text) {
    const auto conflict = JsonHelper::getObjectFromJson<MergeConflict>(text);
    events.OnUserDataMergeConflict.raise(conflict.localData, conflict.remoteData);
}

// Both fields may be absent, so the failure is reported even when the message gives no details.
void userDataMergeFailed(TarvoEvents& events, const std::string& text) {
    const Json json = parseForeignJson(text);
    events.OnUserDataMergeFailed.raise(textOr(json, "mergeData"), textOr(json, "mergeType"));
}

/// With the player's consent the services start. Those that have shown the question themselves are told so.
void privacyPolicyStatus(TarvoEvents& events, const std::string& text) {
    // Agreement starts the services before the listeners hear of it, so they can already rely on
    // that call having been made. The argument is true when the services showed the question and
    // false when the game's own screens did. After a refusal nothing is started here, but the
    // event is still raised, with false.
    const bool isAccepted = toBool(text);
    if (isAccepted) Tarvo::Instance()->TarvoInit(!Tarvo::UseInGamePrivacyScreens());
    events.OnPrivacyPolicyStatus.raise(isAccepted);
}

// The configuration is stored first, then the screen is fetched if the bonus is to be shown inside
// the game, and the listeners come last, so they find DailyBonus filled. The type is compared
// letter by letter, without plain(), so its case matters.
void dailyBonusAvailable(TarvoEvents& events, const std::string& type) {
    DailyBonusHelper::DailyBonus = Tarvo::Instance()->GetDailyBonusConfig();
    if (type == DailyBonusHelper::inGameType) Tarvo::Instance()->GetDailyBonusHelper().fetchScreen();
    events.OnDailyBonusAvailable.raise();
}

// The names are matched exactly, case included, so a key must be spelled just as the publisher
// sends it. For a new entry, the log line is also a decision about privacy: with "{}" the text and
// any reading error are logged, without it neither is. Entries for messages that change the books
// or the player data need a rereading step before their event.
const std::map<std::string_view, Message>& messages() {
    using T = TarvoEvents;
    // Built on the first call and kept for the whole run. The string_view keys and lines are fine
    // because they point at literals, which last as long as the program; a temporary string would
    // not do here.
    static const std::map<std::string_view, Message> all{
        {"AdStart", {"Ad started", notice(&T::OnAdStarted)}},
        {"AdFinished", {"Ad finished! Response = {}", record(&T::OnAdFinished)}},
        {"AdAvailable", {"Ad {} ready!", adType(&T::OnAdAvailable)}},
        {"AdNotAvailable", {"Ad {} is not available", adType(&T::OnAdNotAvailable)}},
        {"OpenParentalGate", {"OpenParentalGate", notice(&T::OnOpenParentalGate)}},
        {"ConfigUpdated", {"Config updated!", notice(&T::OnConfigUpdated)}},
        {"ConfigError", {"Config Error with message: {}", record(&T::OnConfigError)}},
        {"OnResponseReceived", {"OnResponseReceived: {}", responseReceived}},
        {"TarvoGameDataAvailable",
         {"Tarvo Game Data is available", after(rereadCatalogue, notice(&T::OnTarvoGameDataAvailable))}},
        {"TarvoGameDataError", {"Tarvo Game Data error with reason = {}", record(&T::OnTarvoGameDataError)}},
        {"PlayerDataUpdated", {"Player Data has been updated with data: {}", playerDataUpdated}},
        {"PlayerDataEmptyGacha", {"Received nothing from gacha box!", playerDataEmptyGacha}},
        {"GameStateUpdated", {"Game State Data updated, access = {}", text(&T::OnGameStateUpdated)}},
        {"OtherUsersGameStateLoaded",
         {"Other users game state data loaded, message = {}", record(&T::OnOtherUsersGameStateDataLoaded)}},
        {"SplashScreenOpen", {"Web open", notice(&T::OnSplashScreenOpen)}},
        {"SplashScreenNotAvailable", {"splash screen not available", notice(&T::OnSplashScreenNotAvailable)}},
        {"SplashScreenClosed", {"Web closed", notice(&T::OnSplashScreenClosed)}},
        {"SplashScreenOpenShop", {"Open Game Shop", notice(&T::OnSplashScreenOpenShop)}},
        {"SplashScreenData", {"Splash Screen Data: {}", text(&T::OnSplashScreenData)}},
        {"SplashScreenError", {"Web Error with reason = {}", record(&T::OnSplashScreenError)}},
        {"DailyBonusOpen", {"Web open", notice(&T::OnDailyBonusOpen)}},
        {"DailyBonusAvailable", {"Daily bonus available: {}", dailyBonusAvailable}},
        {"DailyBonusNotAvailable", {"Daily bonus not available", notice(&T::OnDailyBonusNotAvailable)}},
        {"DailyBonusClosed", {"Web closed", notice(&T::OnDailyBonusClosed)}},
        {"DailyBonusReward", {"Received reward = {}", text(&T::OnDailyBonusReward)}},
        {"DailyBonusError", {"Web Error with reason = {}", record(&T::OnDailyBonusError)}},
        {"DeepLinkReceived", {"Received deeplink", deepLinkReceived}},
        {"RewardTokenReceived", {"Received reward", rewardTokenReceived}},
        {"RewardTokenClaimed", {"Claimed reward", rewardTokenClaimed}},
        {"RewardTokenClaimFailed", {"Claim failed", rewardTokenClaimFailed}},
        {"ImageLoadSuccess", {"fireImageLoadSuccess {}", imageLoadSuccess}},
        {"ImageLoadFailed", {"fireImageLoadFailed error: {}", imageLoadFailed}},
        {"ImagePreloadingCompleted", {"fireImagePreloadingCompleted", notice(&T::OnImagePreloadingCompleted)}},
        {"IAPValid", {"fireIAPValid", text(&T::OnIAPValid)}},
        {"IAPInvalid", {"fireIAPInvalid", text(&T::OnIAPInvalid)}},
        {"IAPRequestPurchase", {"fireIAPRequestPurchase with sku: {}", text(&T::OnIAPRequestPurchase)}},
        {"IAPServerError", {"fireIAPServerError with data: {}", record(&T::OnIAPServerError)}},
        {"ServerTimeRequestSuccess", {"fireServerTimeRequestSuccess with data: {}", serverTimeRequestSuccess}},
        {"ServerTimeRequestFailed",
         {"fireServerTimeRequestFailed with data: {}", record(&T::OnServerTimeRequestFailed)}},
        {"LiveEventAvailable", {"fireLiveEventAvailable", notice(&T::OnLiveEventAvailable)}},
        {"LiveEventStageOpen", {"fireLiveEventStageOpen", notice(&T::OnLiveEventStageOpen)}},
        {"LiveEventStageClosed", {"fireLiveEventStageClosed", notice(&T::OnLiveEventStageClosed)}},
        {"LiveEventNotAvailable", {"fireLiveEventNotAvailable", notice(&T::OnLiveEventNotAvailable)}},
        {"LiveEventError", {"fireLiveEventError with data: {}", record(&T::OnLiveEventError)}},
        {"LiveEventReward", {"Received reward = {}", text(&T::OnLiveEventReward)}},
        {"LiveEventUsedExternalItems", {"Used items = {}", text(&T::OnLiveEventUsedExternalItems)}},
        {"LiveEventMetRequirements",
         {"LiveEventMetRequirements with data = {}", truth(&T::OnLiveEventMetRequirements)}},
        {"LiveEventCompleted", {"fireLiveEventCompleted", notice(&T::OnLiveEventCompleted)}},
        {"LoginSuccessful", {"fireLoginSuccessful", loginSuccessful}},
        {"LoginFailed", {"fireLoginFailed with data: {}", record(&T::OnLoginFailed)}},
        {"RequestLogin", {"fireRequestLogin", notice(&T::OnRequestLogin)}},
        {"LogoutSuccessful", {"fireLogoutSuccessful", notice(&T::OnLogoutSuccessful)}},
        {"LogoutFailed", {"fireLogoutFailed with data: {}", record(&T::OnLogoutFailed)}},
        {"AuthenticationError", {"fireAuthenticationError with data: {}", record(&T::OnAuthenticationError)}},
        {"UserDataMergeConflict", {"fireUserDataMergeConflict", userDataMergeConflict}},
        {"UserDataMergeSuccessful",
         {"fireUserDataMergeSuccessful", after(rereadPlayerData, notice(&T::OnUserDataMergeSuccessful))}},
        {"UserDataMergeFailed", {"fireUserDataMergeFailed", userDataMergeFailed}},
        {"UserDataHandleMerge", {"fireUserDataHandleMerge", text(&T::OnUserDataHandleMerge)}},
        {"UserDataSyncError", {"fireUserDataSyncError", notice(&T::OnUserDataSyncError)}},
        {"UserDatalockError", {"fireUserDataLockError", notice(&T::OnUserDataLockError)}},
        {"UserDataError", {"fireUserDataError with data: {}", record(&T::OnUserDataError)}},
        {"UserDataAvailable", {"fireUserDataAvailable", after(rereadPlayerData, notice(&T::OnUserDataAvailable))}},
        {"PrivacyPolicyStatus", {"firePrivacyPolicyStatus", privacyPolicyStatus}},
        {"PackagesAvailable", {"firePackagesAvailable", notice(&T::OnPackagesAvailable)}},
        {"PackagesNotAvailable", {"firePackagesNotAvailable", notice(&T::OnPackagesNotAvailable)}},
        {"PromotionsAvailable", {"firePromotionsAvailable", after(rereadCatalogue, notice(&T::OnPromotionsAvailable))}},
        {"PromotionsNotAvailable", {"firePromotionsNotAvailable", notice(&T::OnPromotionsNotAvailable)}},
        {"PromotionAmountBought", {"firePromotionAmountBought with data: {}", promotionAmountBought}},
        {"TieredEventsAvailable", {"fireTieredEventsAvailable", notice(&T::OnTieredEventsAvailable)}},
        {"TieredEventsNotAvailable", {"fireTieredEventsNotAvailable", notice(&T::OnTieredEventsNotAvailable)}},
        {"TieredEventUpdated", {"fireTieredEventUpdated with data = {}", record(&T::OnTieredEventUpdated)}},
        {"TieredEventProgressOpen", {"fireTieredEventStageOpen", notice(&T::OnTieredEventProgressOpen)}},
        {"TieredEventProgressClosed", {"fireTieredEventStageClosed", notice(&T::OnTieredEventProgressClosed)}},
        {"TieredEventsError", {"Tiered Events Error with reason = {}", record(&T::OnTieredEventsError)}},
        {"AssetBundlesAvailable", {"fireAssetBundlesAvailable", notice(&T::OnAssetBundlesAvailable)}},
        {"AssetBundlesNotAvailabl", {"fireAssetBundlesNotAvailable", notice(&T::OnAssetBundlesNotAvailable)}},
        {"PermissionResponse", {"Permission response with message: {}", record(&T::OnPermissionResponse)}},
    };
    return all;
}

}  // namespace

// Ignores case and blanks around the word, so "RewardVideo " is found. An empty or new word gives
// Unknown rather than an exception, and adType() still raises its event with that.
enumAdType toAdType(std::string_view text) {
    const std::string type = plain(text);
    return type == "rewardvideo"    ? enumAdType::RewardVideo
           : type == "interstitial" ? enumAdType::Interstitial
           : type == "moreapps"     ? enumAdType::MoreApps
                                    : enumAdType::Unknown;
}

// Called directly instead of through the table, because a message can carry only text and this
// event hands over a loaded texture.
void TarvoEvents::fireImageLoaded(const std::shared_ptr<Texture>& image, const std::string& localPath) {
    TarvoLogging::Log("fireImageLoaded");
    OnImageLoaded.raise(image, localPath);
}

// The single way in for the publisher's messages, called once for each as the frame delivers them.
// Listeners therefore run inside this call, one message after the other.
void TarvoEvents::fire(std::string_view message, const std::string& text) {
    const auto found = messages().find(message);
    // A name without an entry is logged and dropped, so a message that the game doesn't know can't
    // stop it.
    if (found == messages().end()) return TarvoLogging::Error(fmt::format("unknown message {}", message));
    const auto& [line, raise] = found->second;
    // The line is chosen at run time, so the compiler can't check it. fmt ignores the text when
    // the line has no "{}", but a second "{}" or a stray brace would throw here, before the try.
    TarvoLogging::Log(fmt::format(fmt::runtime(line), text));
    try {
        // Reading the text and raising the event both happen within the try, so one bad message
        // doesn't keep the rest of the frame's messages from being delivered.
        raise(*this, text);
    } catch (const std::exception& error) {
        // Reading errors can quote the text, as toBool() does, so the reason is held back for
        // messages whose line doesn't show the text. A server time of -5 is logged with "-5 is no
        // time", while a bad LoginSuccessful is logged by its name alone.
        const bool isSecret = line.find("{}") == std::string_view::npos;
        log::error("The message {} can't be read{}{}", message, isSecret ? "" : ": ", isSecret ? "" : error.what());
    }
}

}  // namespace game
