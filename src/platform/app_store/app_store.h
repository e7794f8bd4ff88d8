#pragma once

#include "engine/base/enums.h"
#include "engine/base/service.h"
#include "engine/text/signature.h"
#include "platform/late_answers.h"

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

NAMED_ENUM(ProductType, Consumable, NonConsumable, Subscription)
NAMED_ENUM(InitializationFailureReason, PurchasingUnavailable, NoProductsAvailable, AppNotKnown)
NAMED_ENUM(PurchaseFailureReason, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid,
           UserCancelled, PaymentDeclined, DuplicateTransaction, Unknown)
/// Whether a purchase is over, or stays open until it is confirmed.
enum class PurchaseProcessingResult { Complete, Pending };

struct Product {
    std::string id;
    ProductType type{};
    std::string title = {};
    double price = 0;
    /// The price with its currency, as the player reads it.
    std::string localizedPrice = {};
    bool availableToPurchase = true;
    /// The id and the receipt of the purchase that the store tells of; empty while nothing is paid.
    std::string transactionId = {}, receipt = {};
};

/// Hears what the app store does.
class AppStoreListener {
public:
    virtual void OnInitializeFailed(InitializationFailureReason reason) = 0;
    virtual PurchaseProcessingResult ProcessPurchase(const Product& purchased) = 0;
    virtual void OnPurchaseFailed(const Product& product, PurchaseFailureReason reason) = 0;
    virtual void OnInitialized() = 0;

protected:
    ~AppStoreListener() = default;
};

/// What the driver lets the store do with a payment. Without a word from it, the player is asked.
NAMED_ENUM(PaymentMood, Asks, Pays, Cancels, Declines, PaysSilently, PaysTwice, Forges, Reuses, Fails)

/// A stand-in for the device's app store, which takes the payments for `IAP` packages; no real money moves. It keeps
/// what was bought in a file of its own, and delivers it again at each start until the game confirms it. All answers
/// come on a later frame, with `update`.
class AppStore : public engine::Service<AppStore> {
public:
    static constexpr const char* fileName = "purchases.json";

    /// A damaged file is put aside, and its copy takes its place; `replacedFiles` tells of it.
    AppStore(const std::filesystem::path& folder, std::string package);

    // What the game may ask
    void initialise(std::vector<Product> products, AppStoreListener& listener);
    const std::vector<Product>& products() const { return products_; }
    void initiatePurchase(const std::string& productId);
    void confirmPendingPurchase(const std::string& transactionId);
    /// Delivers once more what is paid and not confirmed.
    void lookForOpenPurchases();
    /// The ids of the products that are paid and not confirmed.
    std::vector<std::string> openProducts() const;
    /// What receipts are checked with.
    const std::string& publicKey() const { return publicKey_; }
    void update() { answers_.give("app store"); }
    /// Opens an app's page, such as "market://details?id=APP", where it can be rated and updated. It can be asked for
    /// before the store is there.
    static void showPage(const std::string& address);

    // What the payment sheet and the driver may do
    /// The products that the player has ever paid for, one entry for each payment.
    const std::vector<std::string>& history() const { return history_; }
    /// The player's answer on the payment sheet.
    void answerPayment(const std::string& productId, bool isPaid);

    static inline PaymentMood mood = PaymentMood::Asks;
    /// How many real seconds an answer takes.
    static inline double seconds = 0;
    static inline bool isSwitchedOff = false;

private:
    struct Purchase {
        std::string productId, transactionId, receipt;
    };

    Product* find(std::string_view productId);
    void pay(const std::string& productId);
    void deliver(const Purchase& purchase);
    void deliverAllOpen();
    void refuse(const std::string& productId, PurchaseFailureReason reason);
    void answerLater(std::function<void()> answer) { answers_.add(std::move(answer), seconds); }
    std::string receiptFor(const Purchase& purchase, const engine::SigningKey& key) const;
    /// False, and nothing has changed, when the file is missing or makes no sense.
    bool load(const std::filesystem::path& file);
    /// False when the file couldn't be written.
    bool save() const;

    std::filesystem::path file_;
    /// False while a damaged file is in the way.
    bool mayWrite_ = true;
    std::string package_;
    engine::SigningKey key_{""};
    std::string publicKey_;
    std::vector<Product> products_;
    AppStoreListener* listener_ = nullptr;
    /// The purchases that are paid and not yet confirmed.
    std::vector<Purchase> open_;
    std::vector<std::string> history_;
    /// The latest receipt that was confirmed.
    std::string lastReceipt_;
    LateAnswers answers_;
};

}  // namespace platform
