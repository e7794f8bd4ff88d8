/*
 * Gives the native part's methods C++ signatures, so that a call with the wrong number or kind of
 * arguments fails to compile. Calling a member of `NativeOperations` packs its arguments into a
 * JSON array, hands that with the method's name to `CallNativeMethod`, and turns the text that
 * comes back into the declared result. A deriving class supplies `CallNativeMethod`; the protected
 * inheritance keeps it out of reach of outside callers, who have only the public operations. The
 * protected operations at the end are for deriving classes to build on.
 */
#pragma once

#include "engine/base/foreign_json.h"
#include "engine/base/json.h"
#include "game/core/game.h"

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

namespace game {

/// Whatever carries calls to the native part of the publisher's services.
class NativeCaller {
public:
    /// How much the log may show of what is passed along.
    enum class Log { Everything, AllButLast, Nothing };

    virtual ~NativeCaller() = default;
    /// Runs the method once. Empty when it answers nothing.
    virtual std::string CallNativeMethod(std::string_view method, const Json& arguments, Log log) = 0;
};

/// One operation of the native part, called like a function: `SetItemLimit(7, 99)`. An empty text stands for none.
template <class Signature>
class NativeOperation;

// Splits a function type such as `int(int id, int amount)` into its result and its arguments. The
// general template is only declared, so anything but a plain function type fails to compile.
template <class Result, class... Arguments>
class NativeOperation<Result(Arguments...)> {
public:
    // Only stores the caller and calls nothing, so a member can be given `this` while its object
    // is still being built. An operation may be used only once the class that implements
    // `CallNativeMethod` is under construction itself; before that the call would reach a pure
    // virtual method.
    NativeOperation(NativeCaller* caller, std::string_view method,
                    NativeCaller::Log log = NativeCaller::Log::Everything)
        : caller_(*caller), method_(method), log_(log) {}
    // A copy would keep its reference to the first caller, so a copied `NativeOperations` would
    // send its calls through the original object. Deleting this makes the whole class uncopyable.
    NativeOperation(const NativeOperation&) = delete;

    // Being const, it works through a const object, as `PlayerDataHelper::RefreshData` needs. The
    // caller is held by reference, so it can still be used for the non-const `CallNativeMethod`.
    Result operator()(Arguments... arguments) const {
        // The array keeps the order of the signature: `SetItemLimit(7, 99)` sends "setItemLimit"
        // with [7, 99], and an operation without arguments sends an empty array. Reordering a
        // signature's parameters therefore changes what the native part receives.
        const std::string answer = caller_.CallNativeMethod(method_, Json::array({Json(arguments)...}), log_);
        // A string is handed on unparsed, so JSON in it is left for the caller to read. Other
        // results are parsed: "3" becomes 3 for an int, while an empty answer becomes 0 or false.
        // Nothing is caught here, so an exception from parsing or converting reaches whoever
        // called the operation. For void the answer is dropped.
        if constexpr (std::same_as<Result, std::string>)
            return answer;
        else if constexpr (!std::is_void_v<Result>)
            return answer.empty() ? Result{} : parseForeignJson(answer).template get<Result>();
    }

private:
    NativeCaller& caller_;
    // A view, not a copy: the name must outlive the operation, as the literals below do.
    std::string_view method_;
    // Goes along with each call; it is up to `CallNativeMethod` to obey it.
    NativeCaller::Log log_;
};

/// What a device lets a game do only when the player has allowed it.
struct Permissions {
    // These are Android's own names for the permissions, so they must stay letter for letter as
    // they are. `RequestDangerousPermission` takes one as its first argument.
    static constexpr const char* READ_CALENDAR = "android.permission.READ_CALENDAR";
    static constexpr const char* WRITE_CALENDAR = "android.permission.WRITE_CALENDAR";
    static constexpr const char* CAMERA = "android.permission.CAMERA";
    static constexpr const char* READ_CONTACTS = "android.permission.READ_CONTACTS";
    static constexpr const char* WRITE_CONTACTS = "android.permission.WRITE_CONTACTS";
    static constexpr const char* GET_ACCOUNTS = "android.permission.GET_ACCOUNTS";
    static constexpr const char* ACCESS_FINE_LOCATION = "android.permission.ACCESS_FINE_LOCATION";
    static constexpr const char* ACCESS_COARSE_LOCATION = "android.permission.ACCESS_COARSE_LOCATION";
    static constexpr const char* RECORD_AUDIO = "android.permission.RECORD_AUDIO";
    static constexpr const char* READ_PHONE_STATE = "android.permission.READ_PHONE_STATE";
    static constexpr const char* CALL_PHONE = "android.permission.CALL_PHONE";
    static constexpr const char* SEND_SMS = "android.permission.SEND_SMS";
    static constexpr const char* RECEIVE_SMS = "android.permission.RECEIVE_SMS";
    static constexpr const char* READ_SMS = "android.permission.READ_SMS";
    static constexpr const char* WRITE_EXTERNAL_STORAGE = "android.permission.WRITE_EXTERNAL_STORAGE";
    static constexpr const char* READ_EXTERNAL_STORAGE = "android.permission.READ_EXTERNAL_STORAGE";
};

/// All that the game can ask of the publisher's services. What takes time is answered later, by an event.
class NativeOperations : protected NativeCaller {
    // Parameter names inside a signature are for the reader only; the compiler ignores them and
    // they aren't sent. The method names are plain texts that it can't check either, so each must
    // match the native part exactly.
    template <class Signature>
    using Call = NativeOperation<Signature>;
    using ChangeSignature = int(int id, int amount, std::string reason, std::string location, std::string reasonDetails,
                                std::string transactionId);

public:
    // Start and privacy
    Call<void()> CheckPrivacyPolicy{this, "checkPrivacyPolicy"};
    // `PrivacyPolicyHelper` sends 0 to 3 here: 1 for personalised content plus 2 for personalised
    // ads.
    Call<void(int choice)> SavePrivValue{this, "savePrivValue"};
    // `PrivacyPolicyHelper` takes -1 as never chosen. An empty answer turns into 0, which it reads
    // as a choice against both.
    Call<int()> GetPrivValue{this, "getPrivValue"};
    Call<void(std::string name, std::string version)> SetPluginInformation{this, "setPluginInformation"};

    // Remote configuration
    Call<void()> RequestGameConfig{this, "requestGameConfig"};
    // JSON as text; `PrivacyPolicyHelper` looks in it for the privacy texts.
    Call<std::string()> GetConfigAll{this, "getConfigAll"};
    Call<std::string(std::string key)> GetConfigValue{this, "getConfigValue"};

    // Videos and other ads
    Call<void(std::string location, std::string rewardType)> RequestRewardVideo{this, "requestRewardVideo"};
    Call<void()> RequestMoreApps{this, "requestMoreApps"};
    Call<void(std::string location, std::string rewardType)> PlayVideo{this, "playVideo"};
    Call<void()> PlayMoreApps{this, "playMoreApps"};
    Call<void(std::string provider, std::string adType, bool parentalGate)> TestRequestAd{this, "requestAd"};
    Call<void(std::string adUnitId)> TestStartAdTestA{this, "startAdTestA"};
    // The token has to stay the last parameter, because `AllButLast` goes by position: one added
    // after it would put the token in the log.
    Call<void(std::string appId, std::string token)> TestStartAdTestB{this, "startAdTestB", Log::AllButLast};
    Call<void(std::string appId, std::string appSignature)> TestStartChartBoost{this, "startAdTestC", Log::AllButLast};
    /// Does nothing: on this system the services needn't know how the parental gate was closed.
    void ClosedParentalGate(bool /*pass*/) const {}

    // Packages for money
    Call<void()> RequestPackages{this, "requestPackages"};

    // Who the player is
    Call<std::string()> GetTarvoUserId{this, "getTarvoUserId"};
    Call<void(std::string providerId, std::string userId)> SetUserId{this, "setUserId", Log::Nothing};
    Call<std::string()> GetUserId{this, "getUserId"};
    Call<std::string()> GetDeviceId{this, "getDeviceId"};
    Call<std::string()> GetUserProvider{this, "getUserProvider"};
    /// Does nothing: on this system the services find the game's id themselves.
    void SetCustomBundleId(const std::string& /*bundleId*/) const {}

    // Daily bonus and splash screens
    Call<void()> RequestDailyBonus{this, "requestDailyBonus"};
    Call<void()> ShowDailyBonusNative{this, "showDailyBonus"};
    Call<void()> CollectDailyBonus{this, "collectDailyBonus"};
    Call<void(std::string type)> RequestSplashScreen{this, "requestSplashScreen"};

    // Pictures
    Call<std::string(std::string url)> GetImagePath{this, "getImagePath"};
    Call<void(std::string url, int id, std::string imageType)> RequestImage{this, "requestImage"};
    Call<void()> ClearDiskCache{this, "clearDiskCache"};
    Call<void()> PreloadItemAndBundleImages{this, "preloadItemAndBundleImages"};

    // Catalogue and promotions
    Call<std::string()> GetTarvoGameDataFromSdk{this, "getTarvoGameData"};
    Call<void()> RequestPromotions{this, "requestPromotions"};
    Call<std::string()> GetAllPromotions{this, "getAllPromotions"};
    Call<std::string(int bundleId)> GetBundlePromotion{this, "getBundlePromotion"};
    Call<std::string(std::string packageId)> GetPackagePromotion{this, "getPackagePromotion"};
    Call<void(int promotionId)> ShowPromotionScreen{this, "showPromotionScreen"};

    // The player's data on several devices
    Call<void()> RequestUserData{this, "requestUserData"};
    Call<void(std::string mergeData, std::string mergeType)> MergeUserData{this, "mergeUserData"};
    Call<void(std::string title, std::string message, std::string localButtonText, std::string remoteButtonText,
              std::string mergeButtonText)>
        ShowMergeConflictDialog{this, "showMergeConflictDialog"};
    Call<void(std::string title, std::string message, std::string startMergeButtonText)> ShowSyncErrorDialog{
        this, "showSyncErrorDialog"};
    // Calls the same native method as `ShowSyncErrorDialog`, but with five texts instead of three.
    // The added ones are the data and type of the merge, the same pair that `MergeUserData` takes.
    Call<void(std::string title, std::string message, std::string retryButtonText, std::string mergeData,
              std::string mergeType)>
        ShowMergeFailedDialog{this, "showSyncErrorDialog"};

    // Wallet and inventory. A change may answer with a number for the request, which its update or error will bear
    // too; 0 is none.
    Call<std::string()> GetWalletFromSdk{this, "getWallet"};
    Call<std::string()> GetInvetoryFromSdk{this, "getInventory"};
    // The four changes share one signature with the transaction last, which is what `AllButLast`
    // keeps from the log. Adding 50 of currency 1 sends [1, 50, reason, location, details,
    // transaction]; the places of empty texts are kept, so there are always six. An empty answer
    // becomes 0, which means no number for the request.
    Call<ChangeSignature> AddCurrencyToWallet{this, "addCurrencyToWallet", Log::AllButLast};
    Call<ChangeSignature> SubtractCurrencyFromWallet{this, "subtractCurrencyFromWallet", Log::AllButLast};
    Call<ChangeSignature> AddItemToInventory{this, "addItemToInventory", Log::AllButLast};
    Call<ChangeSignature> SubtractItemFromInventory{this, "subtractItemFromInventory", Log::AllButLast};
    // Like the changes above but without an amount, so five arguments are sent; the transaction is
    // again the last.
    Call<int(int bundleId, std::string reason, std::string location, std::string reasonDetails,
             std::string transactionId)>
        BuyBundle{this, "buyBundle", Log::AllButLast};
    Call<void(int currencyId, int limit)> SetCurrencyLimit{this, "setCurrencyLimit"};
    Call<void(int itemId, int limit)> SetItemLimit{this, "setItemLimit"};

    // The saved game
    Call<void(std::string privateData)> SetPrivateGameState{this, "setPrivateGameState", Log::Nothing};
    Call<std::string()> GetPrivateGameState{this, "getPrivateGameState"};
    Call<void(std::string publicData)> SetPublicGameState{this, "setPublicGameState", Log::Nothing};
    Call<std::string()> GetPublicGameState{this, "getPublicGameState"};
    // The ids are one text that itself holds a JSON array, so the native part gets two strings and
    // not a list inside the list.
    Call<void(std::string provider, std::string userIdsJsonArray)> GetOtherUsersGameState{
        this, "getOtherUsersGameState", Log::Nothing};
    Call<void()> ResetPlayerData{this, "resetPlayerData"};
    Call<void()> ResetInventory{this, "resetInventory"};
    Call<void()> ResetWallet{this, "resetWallet"};
    Call<void()> UpdatePlayerData{this, "updatePlayerData"};

    // Help, gifts and time
    Call<void(std::string url)> ShowHelpCenterWebview{this, "showHelpCenterWebView"};
    // The token comes first here, so `AllButLast` would still show it.
    Call<void(std::string token, std::string rewardType)> ClaimToken{this, "claimToken", Log::Nothing};
    Call<void()> RequestServerTime{this, "requestServerTime"};

    // The publisher's own events
    Call<void()> RequestLiveEvent{this, "requestLiveEvent"};
    Call<void()> OpenLiveEvent{this, "openLiveEvent"};
    Call<std::string()> GetLiveEventConfig{this, "getLiveEventConfig"};
    // An empty answer gives 0, so a caller has to tell that from a real date.
    Call<std::int64_t()> GetLiveEventStartDate{this, "getLiveEventStartDate"};
    Call<std::int64_t()> GetLiveEventEndDate{this, "getLiveEventEndDate"};
    Call<void()> RequestTieredEvents{this, "requestTieredEvents"};
    Call<void(int tieredEventId)> ShowTieredEventProgress{this, "showTieredEventProgress"};

    // Login
    Call<void(std::string socialId, std::string socialProvider, std::string socialToken)> UserLogin{this, "userLogin",
                                                                                                    Log::Nothing};
    Call<void(bool global)> UserLogout{this, "userLogout"};
    Call<void()> UserPlayAsGuest{this, "userPlayAsGuest"};
    Call<void(std::string title, std::string message, std::string loginText, std::string playAsGuestText)>
        ShowUnauthorizedDialog{this, "showUnauthorizedDialog"};
    // An empty answer counts as not logged in.
    Call<bool()> IsLoggedIn{this, "isLoggedIn"};
    Call<void()> ResetData{this, "resetData"};
    Call<void(std::string title, std::string message, std::string buttonText)> ShowNativeDialog{this,
                                                                                                "showNativeDialog"};

    // Asset bundles
    Call<void()> RequestAssetBundles{this, "requestAssetBundles"};
    Call<std::string()> GetAllAssetBundles{this, "getAssetBundles"};

    // The device. `permission` is one of `Permissions`.
    Call<void(std::string permission, std::string rationale, std::string denyRationale)> RequestDangerousPermission{
        this, "requestDangerousPermission"};
    Call<void()> EnablePushNotifications{this, "enableNotifications"};
    Call<void()> DisablePushNotifications{this, "disableNotification"};

    // For developers
    Call<std::string()> clearLog{this, "clearLog"};
    Call<std::string()> getLog{this, "getLog"};
    Call<void()> SetProductionEnvironment{this, "setProductionEnvironment"};
    Call<void()> SetStagingEnvironment{this, "setStagingEnvironment"};

protected:
    // Steps of operations that do more than one call
    Call<void(std::string eventName, std::string parameters)> trackEvent{this, "trackEvent", Log::Nothing};
    /// Answers true when the services take a transaction with the opening of a box.
    Call<bool(bool withPrivacyPolicy)> init{this, "init"};
    // Sends four arguments. `openGachaOnce` adds the transaction as a fifth to the same native
    // method, and the answer of `init` tells whether the services take it.
    Call<int(int gachaId, std::string reason, std::string location, std::string reasonDetails)> openGacha{this,
                                                                                                          "openGacha"};
    Call<int(int gachaId, std::string reason, std::string location, std::string reasonDetails,
             std::string transactionId)>
        openGachaOnce{this, "openGacha"};
    // This and the other string results below are raw text, which the deriving class has to turn
    // into records.
    Call<std::string()> getAllPackages{this, "getAllPackages"};
    Call<std::string(std::string key)> getPackage{this, "getPackage"};
    Call<void(std::string projectId, std::string store)> RegisterDevice{this, "registerDevice"};
    Call<void()> showPrivacyPolicySettings{this, "showPrivacyPolicySettings"};
    Call<std::string()> getDailyBonusConfig{this, "getDailyBonusConfig"};
    Call<std::string()> getAllTieredEvents{this, "getAllTieredEvents"};
    Call<std::string(int tieredEventId)> getTieredEventProgress{this, "getTieredEventProgress"};
};

}  // namespace game
