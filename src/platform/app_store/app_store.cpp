/*
 * Plays the app store on the device itself: it takes payments, signs receipts and delivers
 * purchases to a listener. `initiatePurchase` leads to `pay`, which saves the purchase before
 * `deliver` brings it to the listener. It stays in `open_` until it is confirmed, and open
 * purchases are delivered again after `initialise` or `lookForOpenPurchases`. The listener is
 * called from inside `answerLater`, not from within the request itself. `mood` decides how a
 * payment ends.
 */
#include "platform/app_store/app_store.h"

#include "engine/base/date_time.h"
#include "engine/base/foreign_json.h"
#include "engine/base/guarded.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/storage/damaged_files.h"
#include "engine/storage/files.h"
#include "engine/text/localisation.h"
#include "platform/app_store/payment_sheet.h"
#include "platform/publisher/splash_screen_card.h"

#include <fmt/format.h>

#include <algorithm>

namespace platform {
namespace {

using engine::Json;

std::string newTransactionId() {
    // Time 1700000000000 and number 42 give "WF.1700000000000-00042". The random part is there to
    // tell apart purchases of the same millisecond.
    return fmt::format("WF.{}-{:05}", engine::DateTime::utcNow().toUnixMilliseconds(),
                       engine::Random::ofThisThread().between(0, 99'999));
}

}  // namespace

void AppStore::showPage(const std::string& address) {
    engine::log::info("The app store would open {}", address);
    SplashScreenCard::show({.picture = "⭐",
                            .title = engine::localised("Splash/StorePage_Title"),
                            .text = engine::localised("Splash/StorePage_Text"),
                            .onClose = [] {}});
}

AppStore::AppStore(const std::filesystem::path& folder, std::string package)
    : file_(folder / fileName), package_(std::move(package)) {
    const std::filesystem::path copy = engine::copyOf(file_);
    const bool isWhole = load(file_);
    // Two missing files are simply a first start. Only a file or copy that exists, while the main
    // file can't be loaded, counts as damage.
    if (!isWhole && (std::filesystem::exists(file_) || std::filesystem::exists(copy))) {
        const bool hasCopy = load(copy);
        engine::guarded("purchases", [&] {
            // Moved away before `save` writes a new file in its place. The copy is moved only if
            // it couldn't be read either.
            engine::putAside(file_);
            if (!hasCopy) engine::putAside(copy);
        });
        engine::replacedFiles().push_back({.file = file_, .hasCopy = hasCopy});
        // If the damaged file is still there, it must not be overwritten. `save` then answers
        // false each time, and `pay` refuses every purchase.
        mayWrite_ = !std::filesystem::exists(file_);
    }
    // A loaded key has to stay, because the receipts of the open purchases were signed with it. A
    // new one is made only when there is none.
    if (key_.privateKey().empty()) key_ = engine::SigningKey::make();
    publicKey_ = key_.publicKey();
    // Also restores a missing copy beside a file that is whole.
    if (!isWhole || !std::filesystem::exists(copy)) save();
}

bool AppStore::load(const std::filesystem::path& file) {
    if (!std::filesystem::exists(file)) return false;
    try {
        const Json saved = engine::parseForeignJson(engine::readFile(file));
        const engine::SigningKey key(saved.at("key").get<std::string>());
        // With any other key, no open purchase could be proved.
        const std::string publicKey = key.publicKey();
        // A file without "publicKey" passes, since the default is the derived key itself. A
        // mismatch ends in the handler below like other damage.
        if (saved.value("publicKey", publicKey) != publicKey) throw std::runtime_error("its key has changed");
        std::vector<Purchase> open;
        for (const Json& each : saved.at("open"))
            open.push_back({each.at("product"), each.at("transaction"), each.at("receipt")});
        const std::string lastReceipt = saved.at("lastReceipt");
        // All values that may be missing or of the wrong type are read before the first member
        // changes, so a file that fails leaves the store as it was.
        history_ = saved.at("history").get<std::vector<std::string>>();
        key_ = key;
        lastReceipt_ = lastReceipt;
        open_ = std::move(open);
        return true;
    } catch (const std::exception& damage) {
        engine::log::error("{} is damaged and put aside: {}", file.string(), damage.what());
        return false;
    }
}

bool AppStore::save() const {
    if (!mayWrite_) return false;
    Json open = Json::array();
    for (const Purchase& each : open_)
        open.push_back({{"product", each.productId}, {"transaction", each.transactionId}, {"receipt", each.receipt}});
    const std::string text = Json{
        {"key", key_.privateKey()},
        {"publicKey", publicKey_},
        {"lastReceipt", lastReceipt_},
        {"history", history_},
        {"open", open}}.dump();
    bool isKept = false;
    engine::guarded("purchases", [&] {
        engine::writeFile(file_, text);
        // Set between the two writes: once the main file is written the purchase counts as kept,
        // even if the copy then fails.
        isKept = true;
        engine::writeFile(engine::copyOf(file_), text);
    });
    return isKept;
}

// Points into `products_`, so the result holds only until `initialise` replaces the list. It is
// null for an unknown id.
Product* AppStore::find(std::string_view productId) {
    const auto found = std::ranges::find(products_, productId, &Product::id);
    return found == products_.end() ? nullptr : &*found;
}

void AppStore::initialise(std::vector<Product> products, AppStoreListener& listener) {
    answerLater([this, products = std::move(products), &listener] {
        if (isSwitchedOff) return listener.OnInitializeFailed(InitializationFailureReason::PurchasingUnavailable);
        if (products.empty()) return listener.OnInitializeFailed(InitializationFailureReason::NoProductsAvailable);
        // Products and listener are in place before `OnInitialized`, so the listener can already
        // use the store from there. Open purchases follow only after that call. The listener is
        // kept as a pointer and has to outlive its use here.
        products_ = products;
        listener_ = &listener;
        listener.OnInitialized();
        deliverAllOpen();
    });
}

void AppStore::lookForOpenPurchases() {
    if (listener_ && !open_.empty()) answerLater([this] { deliverAllOpen(); });
}

void AppStore::deliverAllOpen() {
    // Goes through a copy, because `deliver` may confirm a purchase and thereby erase it from
    // `open_`.
    for (const Purchase& each : std::vector(open_)) deliver(each);
}

std::vector<std::string> AppStore::openProducts() const {
    std::vector<std::string> products;
    for (const Purchase& each : open_) products.push_back(each.productId);
    return products;
}

// ---- Paying ----

void AppStore::initiatePurchase(const std::string& productId) {
    const auto isSame = [&](const Purchase& each) { return each.productId == productId; };
    if (std::ranges::any_of(open_, isSame)) return refuse(productId, PurchaseFailureReason::ExistingPurchasePending);
    if (isSwitchedOff) return refuse(productId, PurchaseFailureReason::PurchasingUnavailable);
    switch (mood) {
        case PaymentMood::Asks: return answerLater([this, productId] { PaymentSheet::show(*find(productId)); });
        case PaymentMood::Cancels: return refuse(productId, PurchaseFailureReason::UserCancelled);
        case PaymentMood::Declines: return refuse(productId, PurchaseFailureReason::PaymentDeclined);
        case PaymentMood::Fails: return refuse(productId, PurchaseFailureReason::Unknown);
        // The remaining moods all lead to a purchase, and `pay` tells them apart.
        default: return pay(productId);
    }
}

void AppStore::answerPayment(const std::string& productId, bool isPaid) {
    isPaid ? pay(productId) : refuse(productId, PurchaseFailureReason::UserCancelled);
}

void AppStore::pay(const std::string& productId) {
    Purchase purchase{productId, newTransactionId(), ""};
    const bool isForged = mood == PaymentMood::Forges;
    // A forged receipt is signed with a fresh key, so it doesn't match `publicKey_`.
    purchase.receipt = receiptFor(purchase, isForged ? engine::SigningKey::make() : key_);
    // The last confirmed receipt names an earlier transaction than this purchase. Before there is
    // one, this mood pays normally.
    const bool isReused = mood == PaymentMood::Reuses && !lastReceipt_.empty();
    if (isReused) purchase.receipt = lastReceipt_;
    const bool isPaid = !isForged && !isReused;
    if (isPaid) history_.push_back(productId);
    open_.push_back(purchase);
    if (!save()) {
        // The store takes no money for what it might forget.
        if (isPaid) history_.pop_back();
        open_.pop_back();
        return refuse(productId, PurchaseFailureReason::Unknown);
    }
    // The purchase is saved but not announced. It reaches the listener with the next delivery of
    // open purchases.
    if (mood == PaymentMood::PaysSilently) return;
    answerLater([this, purchase] { deliver(purchase); });
    // Both deliveries carry the same transaction id, by which the listener can recognise the
    // second.
    if (mood == PaymentMood::PaysTwice) answerLater([this, purchase] { deliver(purchase); });
}

void AppStore::deliver(const Purchase& purchase) {
    Product product{.id = purchase.productId};
    // What is no longer sold is still delivered.
    if (const Product* known = find(purchase.productId)) product = *known;
    product.transactionId = purchase.transactionId;
    product.receipt = purchase.receipt;
    // With any other answer the purchase stays open and saved, and comes again later.
    if (listener_->ProcessPurchase(product) == PurchaseProcessingResult::Complete)
        confirmPendingPurchase(purchase.transactionId);
}

void AppStore::refuse(const std::string& productId, PurchaseFailureReason reason) {
    // Id and reason are captured by value, since the caller's string may be gone by the time this
    // runs.
    answerLater([this, productId, reason] {
        Product product = *find(productId);
        // For a product whose purchase is still pending, the refusal carries the transaction and
        // receipt of that earlier payment.
        if (const auto paid = std::ranges::find(open_, productId, &Purchase::productId); paid != open_.end()) {
            product.transactionId = paid->transactionId;
            product.receipt = paid->receipt;
        }
        if (listener_) listener_->OnPurchaseFailed(product, reason);
    });
}

void AppStore::confirmPendingPurchase(const std::string& transactionId) {
    const auto done = std::ranges::find(open_, transactionId, &Purchase::transactionId);
    // A transaction that was confirmed before changes nothing, as after a second delivery.
    if (done == open_.end()) return;
    // Has to be read before `erase`, which makes `done` invalid.
    lastReceipt_ = done->receipt;
    open_.erase(done);
    save();
}

std::string AppStore::receiptFor(const Purchase& purchase, const engine::SigningKey& key) const {
    const std::string content = Json{{"package", package_},
                                     {"product", purchase.productId},
                                     {"transaction", purchase.transactionId},
                                     {"token", purchase.transactionId + ".token"},
                                     {"date", engine::DateTime::utcNow().toString()}}
                                    .dump();
    // The signature covers the exact text of `content`, which is therefore embedded as a string.
    // Checking it needs these same bytes, not a newly written form of the JSON.
    return Json{{"content", content}, {"signature", key.sign(content)}}.dump();
}

}  // namespace platform
