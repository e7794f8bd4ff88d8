/*
 * Sells products for money through the platform's store and books what they contain.
 * PurchaseProductByID notes a request and asks the store, which answers through OnPurchaseFailed
 * or ProcessPurchase. A paid purchase passes the receipt check, waits in a queue if the game isn't
 * ready, has its lines booked by credit and book, and ends in finish. The store is told to close
 * it after the profile is saved, so an interrupted purchase is delivered again, and its
 * transaction id keeps it from being given twice.
 */
#include "game/store/purchases/iap_manager.h"

#include "engine/app/application.h"
#include "engine/base/guarded.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/assets/asset_bundle_manager.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/data/catalogue.h"
#include "game/data/data_manager.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/kept_order.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "platform/app_store/receipt.h"

#include <algorithm>
#include <charconv>
#include <iterator>
#include <optional>
#include <ranges>
#include <utility>

namespace game {
namespace {

const Registered<IAPManager> registered;

using platform::PurchaseFailureReason;
using platform::PurchaseProcessingResult;

/// Empty for a failure that the player knows of.
std::string messageOf(PurchaseFailureReason reason) {
    // OnPurchaseFailed compares with the default key to find payments that may have been charged.
    // A reason that is given a key of its own here drops out of that test.
    switch (reason) {
        case PurchaseFailureReason::PurchasingUnavailable: return "Store/IAP_Error_Purchasing_Unavailable";
        case PurchaseFailureReason::ExistingPurchasePending: return "Store/IAP_Error_Existing_Purchase_Pending";
        case PurchaseFailureReason::ProductUnavailable: return "Store/IAP_Error_Product_Unavailable";
        case PurchaseFailureReason::SignatureInvalid: return "Store/IAP_Error_Signature_Invalid";
        case PurchaseFailureReason::PaymentDeclined: return "Store/IAP_Error_Payment_Declined";
        case PurchaseFailureReason::UserCancelled: return "";
        default: return "Store/IAP_Error_Other";
    }
}

/// None for a text that isn't a whole number.
std::optional<int> numberIn(const std::string& text) {
    // from_chars takes no leading blank or plus sign and stops at the first foreign character. So
    // 12 gives 12, while 12a, an empty text and a number too large for int give none.
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

/// A line of another type, or one that gives nothing, is skipped.
bool givesSomething(const PackageItemData& line) {
    // credit filters with this before book, which reads the same fields with std::stoi and uses
    // the item untested. The id must therefore be a number even for CURRENCY. A value such as abc
    // counts as 0 and drops the line.
    const auto id = numberIn(line.id);
    if (!id || numberIn(line.value).value_or(0) <= 0) return false;
    return line.type == "CURRENCY" || ((line.type == "ITEM" || line.type == "GACHA") && GameData::Items()->get(*id));
}

}  // namespace

void IAPConfig::describe(Fields& fields) { describeMembers(fields, MEMBERS(Iapid, ProductType, titleKey)); }

void IAPManager::describe(Fields& fields) { describeMembers(fields, MEMBERS(_iapInitializationConfig, _appPackageId)); }

// ---- The store ----

void IAPManager::Init() {
    _store = std::make_unique<platform::AppStore>(Application::get().dataFolder / "appstore", _appPackageId);
    const auto packages = makeCatalogue().packages;
    std::vector<platform::Product> products;
    // A product missing from the catalogue stays in the list, at $0.00 and unavailable, so that
    // PurchaseProductByID can tell it from one that was never configured. A price of 4.9 reads
    // $4.90.
    for (const IAPConfig& config : _iapInitializationConfig) {
        const auto package = std::ranges::find(packages, config.Iapid, &platform::Catalogue::Package::id);
        const bool isSold = package != packages.end();
        const double price = isSold ? package->dollars : 0;
        products.push_back({.id = config.Iapid,
                            .type = config.ProductType,
                            .title = localised(config.titleKey),
                            .price = price,
                            .localizedPrice = fmt::format("${:.2f}", price),
                            .availableToPurchase = isSold});
    }
    _store->initialise(std::move(products), *this);
}

void IAPManager::OnInitialized() {
    _isInitialized = true;
    GameLog::Log("[IAPManager] Initialization succesful.");
}

void IAPManager::OnInitializeFailed(platform::InitializationFailureReason reason) {
    GameLog::LogWarning("[IAPManager] Initialization failed. InitializationFailureReason:{}", enumName(reason));
}

// The pointer leads into the store's own list, so use it at once and don't keep it. Null for an
// unknown id.
const platform::Product* IAPManager::GetProductInformationByID(const std::string& productId) const {
    const auto found = std::ranges::find(_store->products(), productId, &platform::Product::id);
    return found == _store->products().end() ? nullptr : &*found;
}

void IAPManager::applicationPaused(bool isPaused) {
    if (!isPaused) _store->lookForOpenPurchases();
}

// ITEM lines alone count, not what a GACHA line may bring. An id that isn't a number matches
// nothing, since an empty optional equals no number.
bool IAPManager::isLeftFor(int itemId) const {
    const auto brings = [itemId](const auto& line) { return line->type == "ITEM" && numberIn(line->id) == itemId; };
    return std::ranges::any_of(_store->openProducts(), [&](const std::string& product) {
        return std::ranges::any_of(DataManager::Instance()->StoreOfferCurrencyQORVEntriesDataMap.get(product), brings);
    });
}

void IAPManager::RestorePurchases() const {
    if (!_isInitialized) return GameLog::LogWarning("[IAPManager] RestorePurchases FAIL. Not initialized.");
    GameLog::LogWarning("[IAPManager] RestorePurchases FAIL. Not supported on this platform. Current = {}",
                        AssetBundleManager::GetPlatformName());
}

// ---- Buying ----

void IAPManager::PurchaseProductByID(const std::string& productId, const std::string& reason,
                                     std::function<void()> onSuccess) {
    if (!_isInitialized) return GameLog::LogWarning("[IAPManager] BuyProductID FAIL. Not initialized.");
    const platform::Product* product = GetProductInformationByID(productId);
    if (!product || !product->availableToPurchase) {
        GameLog::Log("[IAPManager] BuyProductID: FAIL. Not purchasing product, since it {}",
                     product ? "is not available for purchase" : "was not found");
        return ShowErrorPopUp(product ? "Store/IAP_Error_Product_Unavailable" : "Store/IAP_Error_Other", false);
    }
    // A player who has been let go without an answer may ask again.
    if (_requests.contains(productId) && Initialization::Instance()->IsServerLoadingOverlayShowing()) return;
    GameLog::Log("[IAPManager] Purchasing product asychronously: '{}'", productId);
    // The request goes in before the store is asked, because either answer looks it up by product.
    // A repeated one replaces the former, with its onSuccess and overlay.
    _requests[productId] = {reason, std::move(onSuccess), Initialization::Instance()->ShowServerLoadingOverlay()};
    _store->initiatePurchase(productId);
}

// Taking removes the entry, so a request is used once, and dropping the result lets go of the
// overlay it holds. A purchase without a request, such as one delivered again after a restart,
// gets the normal reason and no onSuccess.
IAPManager::Request IAPManager::takeRequest(const std::string& productId) {
    const auto request = _requests.extract(productId);
    return request ? std::move(request.mapped()) : Request{.reason = Constants::REASON_NORMAL_IAP};
}

void IAPManager::OnPurchaseFailed(const platform::Product& product, PurchaseFailureReason failureReason) {
    GameLog::Log("[IAPManager] Purchase failed. Product: '{}', PurchaseFailureReason: {}", product.id,
                 enumName(failureReason));
    takeRequest(product.id);
    const std::string message = messageOf(failureReason);
    // With a receipt the player has paid, and gets it at the next start.
    const bool isCharged = message == "Store/IAP_Error_Other" && !product.receipt.empty();
    if (!message.empty()) ShowErrorPopUp(isCharged ? "Store/IAP_Error_Other_Restart" : message, isCharged);
    Tarvo::Instance()->TrackIAPFailedEvent(enumName(failureReason), product.id);
}

// ---- What was paid for ----

PurchaseProcessingResult IAPManager::ProcessPurchase(const platform::Product& purchased) {
    GameLog::Log("[IAPManager] Process purchase Event Args. Product: '{}', TransactionId: {}", purchased.id,
                 purchased.transactionId);
    try {
        const auto receipt = platform::Receipt::check(purchased.receipt, _store->publicKey(), _appPackageId);
        // A receipt can be valid and yet belong to another purchase, so product and transaction
        // must both match before anything is given.
        if (receipt.productId != purchased.id || receipt.transactionId != purchased.transactionId)
            throw platform::InvalidReceipt("it proves another purchase");
        const ValidatedPurchaseData purchase{receipt.productId, receipt.transactionId, receipt.purchaseToken};
        if (canProcessPurchase()) {
            givePurchasedItem(purchase);
        } else {
            GameLog::Log(
                "[IAPManager] Processed purchased item when game is not ready to handle it. Purchase will be queued "
                "until game is initialized.");
            _queuedValidatedPurchases.push_back(purchase);
        }
        // Pending even when the goods are already being booked: the purchase is closed later by
        // confirmPendingPurchase. Complete here would lose the goods if the game ended before they
        // were saved.
        return PurchaseProcessingResult::Pending;
    } catch (const platform::InvalidReceipt& error) {
        GameLog::LogError("[IAPManager] Invalid receipt, not unlocking content: {}", error.what());
        takeRequest(purchased.id);
        ShowErrorPopUp("Store/IAP_Error_Signature_Invalid", false);
        Tarvo::Instance()->TrackIAPFailedEvent("invalid_purchase", "");
        return PurchaseProcessingResult::Complete;
    } catch (const std::exception& error) {
        // The player may have paid: the store delivers it again.
        GameLog::LogError("[IAPManager] Unknown exception when trying to validate, not unlocking content: {}",
                          error.what());
        takeRequest(purchased.id);
        return PurchaseProcessingResult::Pending;
    }
}

bool IAPManager::canProcessPurchase() {
    return Initialization::Instance() && Initialization::Instance()->IsInitializationReady();
}

void IAPManager::onGameInitializationReady() {
    // The queue is emptied before the loop, so a purchase that arrives meanwhile doesn't disturb
    // it. A, B, C are given as C, B, A. One that was queued twice is caught by the first tests in
    // givePurchasedItem.
    const auto queue = std::exchange(_queuedValidatedPurchases, {});
    for (const auto& purchase : queue | std::views::reverse) givePurchasedItem(purchase);
}

void IAPManager::givePurchasedItem(const ValidatedPurchaseData& purchase) {
    // A transaction may be delivered again while its lines still await answers. A second run would
    // book and count them anew.
    if (std::ranges::count(_inCredit, purchase.validatedTransactionId)) return;
    // The profile has already been changed for this transaction, so nothing is given again. The
    // empty change is there for its saving, and if that succeeds the store can close the purchase.
    if (KeptOrders::isFulfilled(purchase.validatedTransactionId)) {
        takeRequest(purchase.validatedProductId);
        // The device may not have kept it yet.
        if (KeptOrders::changeProfile(purchase.validatedTransactionId, {}))
            _store->confirmPendingPurchase(purchase.validatedTransactionId);
        return;
    }
    const auto data = DataManager::Instance();
    const auto& contents = data->StoreOfferCurrencyQORVEntriesDataMap;
    if (!data->StoreOfferCurrencyByIapIdDataMap.contains(purchase.validatedProductId) ||
        !contents.contains(purchase.validatedProductId)) {
        GameLog::LogError("[IAPManager] ProcessPurchase: FAIL. Unrecognized product: '{}'",
                          purchase.validatedProductId);
        takeRequest(purchase.validatedProductId);
        return;
    }
    credit(purchase, contents.get(purchase.validatedProductId));
}

void IAPManager::credit(const ValidatedPurchaseData& purchase, const RowList<PackageItemData>& package) {
    const std::string& transaction = purchase.validatedTransactionId;
    // The request is read but not taken: it stays in the map, and the overlay with it, until the
    // last line is answered.
    const auto request = _requests.find(purchase.validatedProductId);
    const std::string reason = request == _requests.end() ? Constants::REASON_NORMAL_IAP : request->second.reason;
    RowList<PackageItemData> items;
    std::ranges::copy_if(package, std::back_inserter(items), [](const auto& line) { return givesSomething(*line); });
    // With nothing to book no answer would come, so finish is called directly, and the purchase is
    // still counted and confirmed.
    if (items.empty()) return finish(purchase, items);
    _inCredit.push_back(transaction);

    struct Lines {
        std::size_t unanswered;
        bool isAnyRefused = false;
    };
    // The count starts at the full number of lines before the first is booked, so an answer that
    // comes at once can't end the purchase early. Three lines count 3, 2, 1, 0, and the last
    // answer decides; a single refusal keeps finish from running.
    const auto lines = std::make_shared<Lines>(items.size());
    const auto answered = [self = Ref(this), lines, purchase, items](bool isBooked) {
        lines->isAnyRefused |= !isBooked;
        if (--lines->unanswered > 0 || !self) return;
        std::erase(self->_inCredit, purchase.validatedTransactionId);
        if (!lines->isAnyRefused) return self->finish(purchase, items);
        // The store keeps it open, and what is booked already isn't booked again.
        const bool isAwaited = bool(self->takeRequest(purchase.validatedProductId).onSuccess);
        if (isAwaited) ShowErrorPopUp("Store/IAP_Error_Other_Restart", true);
    };
    // Transaction T gives three lines the ids T, T.1 and T.2. They must come out the same on a
    // later delivery, or booked lines would be booked again, so the order of the lines and the
    // filter above matter.
    int number = 0;
    for (const auto& line : items) {
        // The same goods twice in one package are two payments.
        const std::string id = number == 0 ? transaction : fmt::format("{}.{}", transaction, number);
        ++number;
        book(*line, reason, id, answered);
    }
}

void IAPManager::book(const PackageItemData& line, const std::string& reason, const std::string& transaction,
                      const std::function<void(bool isBooked)>& answered) {
    const auto balance = [&](auto& account, auto onSuccess) {
        const auto booked = [self = Ref(this), onSuccess, answered](const auto& update) {
            // onSuccess names a member callback, which is cleared as it is taken, so it serves one
            // line and not the next of its kind. answered must follow whatever it does, or the
            // count in credit doesn't reach 0.
            if (const auto action = self ? std::exchange((*self).*onSuccess, nullptr) : nullptr)
                guarded("success of a purchase", [&] { action(update); });
            answered(true);
        };
        account.Balance(std::stoi(line.value), PlayerDataUpdateReasons::IAP, Constants::QORV_STORE, reason, transaction,
                        booked, [answered] { answered(false); });
    };
    // The id of a CURRENCY line isn't used here: its value goes to the hard currency.
    if (line.type == "CURRENCY")
        return balance(*GameData::Currencies()->get(CurrencyTypes::HardCurrency),
                       &IAPManager::OnCurrencyPurchaseSuccess);
    balance(*GameData::Items()->get(std::stoi(line.id)),
            line.type == "GACHA" ? &IAPManager::OnGachaPurchaseSuccess : &IAPManager::OnItemPurchaseSuccess);
}

void IAPManager::finish(const ValidatedPurchaseData& purchase, const RowList<PackageItemData>& items) {
    const std::string& product = purchase.validatedProductId;
    const Request request = takeRequest(product);
    // The purchase count and the mission rewards go into one profile change under the transaction
    // id. If that can't be saved, the purchase stays unconfirmed; onSuccess runs all the same,
    // since the lines are booked by now.
    const bool isSaved = KeptOrders::changeProfile(purchase.validatedTransactionId, [&] {
        ProfileManager::Instance()->LocalProfileData->increaseIapPurchasedAmount(product);
        MissionManager::Instance()->giveStorePackRewards(items);
    });
    if (isSaved) _store->confirmPendingPurchase(purchase.validatedTransactionId);
    GameLog::Log("[IAPManager] ProcessPurchase: PASS. Product: '{}'", product);
    if (request.onSuccess) request.onSuccess();
    AnalyticsManager::IAPPurchasedEvent({.skuId = product,
                                         .transactionId = purchase.validatedTransactionId,
                                         .token = purchase.validatedToken,
                                         .reason = request.reason,
                                         .location = Constants::QORV_STORE});
}

void IAPManager::ShowErrorPopUp(const std::string& errorDescriptionKey, bool restartApplicationOnClose) {
    const auto message = makeWarning("Store/IAP_Error_PopUp_Title", errorDescriptionKey);
    // Both ways of closing the message quit the game, so the player can't play on without the
    // restart that brings the open purchase back.
    if (restartApplicationOnClose)
        message->onAcceptAction = message->onForceCloseAction = [] { Application::get().quit(); };
    PopUpManager::Instance()->ShowPopUp(message);
}

}  // namespace game
