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

/// A product of the app store, as the scene lists it.
struct IAPConfig {
    std::string Iapid;
    platform::ProductType ProductType{};
    std::string titleKey;

    void describe(Fields& fields);
};

/// Sells packs for real money.
///
/// The app store delivers what was paid for again at each start until it is confirmed, which happens only when the
/// publisher's books and the profile have all of it. Each transaction is booked once, however often it is delivered.
class IAPManager : public Singleton<IAPManager>, public platform::AppStoreListener {
public:
    void describe(Fields& fields) override;
    void frameStep() override { _store->update(); }

    /// The store's products are known. Without the store, which is final for this run, nothing can be bought.
    bool IsInitialized() const { return _isInitialized; }
    /// None for a product that the store doesn't sell.
    const platform::Product* GetProductInformationByID(const std::string& productId) const;

    /// Asks the player to pay. `onSuccess` runs once everything has come; the reason tells the publisher what led to
    /// it.
    void PurchaseProductByID(const std::string& productId, const std::string& reason, std::function<void()> onSuccess);

    /// What came too early is handed out.
    void onGameInitializationReady();

    // What the app store tells
    void OnInitialized() override;
    void OnInitializeFailed(platform::InitializationFailureReason reason) override;
    platform::PurchaseProcessingResult ProcessPurchase(const platform::Product& purchased) override;
    void OnPurchaseFailed(const platform::Product& product, platform::PurchaseFailureReason failureReason) override;

protected:
    void OnAwake() override;

private:
    /// What the player is buying right now, by product.
    struct Request {
        std::string reason;
        std::function<void()> onSuccess = {};
        Hold overlay = {};
    };
    struct ValidatedPurchaseData {
        std::string validatedProductId, validatedTransactionId, validatedToken;
        /// By which the store knows what to confirm.
        std::string storeTransactionId;
    };

    static bool canProcessPurchase();
    void givePurchasedItem(const ValidatedPurchaseData& purchase);
    void credit(const ValidatedPurchaseData& purchase, const RowList<PackageItemData>& items);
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
    /// Transactions that the books are working on.
    std::vector<std::string> _inCredit;
};

}  // namespace game
