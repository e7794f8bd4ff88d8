#pragma once

#include "engine/base/hold.h"
#include "game/backend/reasons.h"
#include "game/core/singleton.h"
#include "game/data/index.h"
#include "platform/app_store/app_store.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace game {

struct PackageItemData;
struct PlayerCurrencyData;
struct PlayerItemData;

/// A product of the app store, as the scene lists it.
struct IAPConfig {
    std::string Iapid;
    platform::ProductType ProductType{};
    std::string titleKey;

    void describe(Fields& fields);
};

/// Sells packs for real money: in-app purchases (`IAP`).
///
/// The app store delivers what was paid for again at each start until it is confirmed, which happens only when the
/// publisher's books and the profile have all of it. Each transaction is booked once, however often it is delivered.
class IAPManager : public Singleton<IAPManager>, public platform::AppStoreListener {
public:
    void describe(Fields& fields) override;
    void frameStep() override { _store->update(); }
    /// What was paid without the game hearing of it comes when the player is back.
    void applicationPaused(bool isPaused) override;

    /// The store's products are known. Without the store, which is final for this run, nothing can be bought.
    bool IsInitialized() const { return _isInitialized; }
    /// None for a product that the store doesn't sell.
    const platform::Product* GetProductInformationByID(const std::string& productId) const;

    /// Asks the player to pay. `onSuccess` runs once everything has come; it may be so late that the screen which asked
    /// is closed. The reason tells the publisher what led to the purchase.
    void PurchaseProductByID(const std::string& productId, const std::string& reason, std::function<void()> onSuccess);

    /// Hands out the purchases that were delivered before the game was ready.
    void onGameInitializationReady();

    /// Whether a paid purchase, which the app store will deliver again, holds this item of the publisher's catalogue.
    bool isLeftFor(int itemId) const;
    /// This platform's store has nothing to restore; the log says so.
    void RestorePurchases() const;

    /// Each runs once, when the next currency, item or box of prizes out of a pack is booked.
    std::function<void(const PlayerCurrencyData&)> OnCurrencyPurchaseSuccess;
    std::function<void(const PlayerItemData&)> OnItemPurchaseSuccess, OnGachaPurchaseSuccess;

    // What the app store tells
    void OnInitialized() override;
    void OnInitializeFailed(platform::InitializationFailureReason reason) override;
    platform::PurchaseProcessingResult ProcessPurchase(const platform::Product& purchased) override;
    void OnPurchaseFailed(const platform::Product& product, platform::PurchaseFailureReason failureReason) override;

protected:
    void OnAwake() override { Init(); }

private:
    /// What the player is buying right now, by product.
    struct Request {
        std::string reason;
        std::function<void()> onSuccess = {};
        Hold overlay = {};
    };
    struct ValidatedPurchaseData {
        std::string validatedProductId, validatedTransactionId, validatedToken;
    };

    void Init();
    static bool canProcessPurchase();
    void givePurchasedItem(const ValidatedPurchaseData& purchase);
    void credit(const ValidatedPurchaseData& purchase, const RowList<PackageItemData>& package);
    /// Gives one line of a package. It is booked once under its transaction.
    void book(const PackageItemData& line, const std::string& reason, const std::string& transaction,
              const std::function<void(bool isBooked)>& answered);
    void finish(const ValidatedPurchaseData& purchase, const RowList<PackageItemData>& items);
    Request takeRequest(const std::string& productId);
    static void ShowErrorPopUp(const std::string& errorDescriptionKey, bool restartApplicationOnClose);

    std::vector<IAPConfig> _iapInitializationConfig;
    /// Receipts for other apps are worth nothing here.
    std::string _appPackageId;
    std::unique_ptr<platform::AppStore> _store;
    bool _isInitialized = false;
    std::map<std::string, Request> _requests;
    std::vector<ValidatedPurchaseData> _queuedValidatedPurchases;
    /// Transactions that the publisher is still booking.
    std::vector<std::string> _inCredit;
};

}  // namespace game
