#include "platform/app_store/app_store.h"

#include "engine/base/date_time.h"
#include "engine/base/guarded.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/storage/files.h"
#include "platform/app_store/payment_sheet.h"

#include <fmt/format.h>

#include <algorithm>

namespace platform {
namespace {

using engine::Json;

std::string newTransactionId() {
    return fmt::format("WF.{}-{:05}", engine::DateTime::utcNow().toUnixMilliseconds(),
                       engine::Random::ofThisThread().between(0, 99'999));
}

}  // namespace

AppStore::AppStore(const std::filesystem::path& folder, std::string package)
    : file_(folder / "purchases.json"), package_(std::move(package)) {
    try {
        if (std::filesystem::exists(file_)) {
            const Json saved = Json::parse(engine::readFile(file_));
            key_ = engine::SigningKey(saved.at("key").get<std::string>());
            lastReceipt_ = saved.at("lastReceipt");
            history_ = saved.at("history");
            for (const Json& each : saved.at("open"))
                open_.push_back({each.at("product"), each.at("transaction"), each.at("receipt")});
        }
    } catch (const std::exception& error) {
        engine::log::warning("The app store has forgotten its purchases: {}", error.what());
    }
    if (key_.privateKey().empty()) {
        key_ = engine::SigningKey::make();
        save();
    }
    publicKey_ = key_.publicKey();
}

void AppStore::save() const {
    Json open = Json::array();
    for (const Purchase& each : open_)
        open.push_back({{"product", each.productId}, {"transaction", each.transactionId}, {"receipt", each.receipt}});
    engine::guarded("purchases", [&] {
        std::filesystem::create_directories(file_.parent_path());
        engine::writeFile(
            file_,
            Json{{"key", key_.privateKey()}, {"lastReceipt", lastReceipt_}, {"history", history_}, {"open", open}}
                .dump());
    });
}

Product* AppStore::find(std::string_view productId) {
    const auto found = std::ranges::find(products_, productId, &Product::id);
    return found == products_.end() ? nullptr : &*found;
}

void AppStore::initialise(std::vector<Product> products, AppStoreListener& listener) {
    answerLater([this, products = std::move(products), &listener] {
        if (isSwitchedOff) return listener.OnInitializeFailed(InitializationFailureReason::PurchasingUnavailable);
        if (products.empty()) return listener.OnInitializeFailed(InitializationFailureReason::NoProductsAvailable);
        products_ = products;
        listener_ = &listener;
        listener.OnInitialized();
        for (const Purchase& each : std::vector(open_)) deliver(each);
    });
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
        default: return pay(productId);
    }
}

void AppStore::answerPayment(const std::string& productId, bool isPaid) {
    isPaid ? pay(productId) : refuse(productId, PurchaseFailureReason::UserCancelled);
}

void AppStore::pay(const std::string& productId) {
    Purchase purchase{productId, newTransactionId(), ""};
    const bool isForged = mood == PaymentMood::Forges;
    purchase.receipt = receiptFor(purchase, isForged ? engine::SigningKey::make() : key_);
    const bool isReused = mood == PaymentMood::Reuses && !lastReceipt_.empty();
    if (isReused) purchase.receipt = lastReceipt_;
    if (!isForged && !isReused) history_.push_back(productId);
    open_.push_back(purchase);
    save();
    if (mood == PaymentMood::PaysSilently) return;
    answerLater([this, purchase] { deliver(purchase); });
    if (mood == PaymentMood::PaysTwice) answerLater([this, purchase] { deliver(purchase); });
}

void AppStore::deliver(const Purchase& purchase) {
    Product product{.id = purchase.productId};
    // What is no longer sold is still delivered.
    if (Product* known = find(purchase.productId)) {
        known->transactionId = purchase.transactionId;
        known->receipt = purchase.receipt;
        product = *known;
    }
    product.transactionId = purchase.transactionId;
    product.receipt = purchase.receipt;
    if (listener_->ProcessPurchase(product) == PurchaseProcessingResult::Complete)
        confirmPendingPurchase(purchase.transactionId);
}

void AppStore::refuse(const std::string& productId, PurchaseFailureReason reason) {
    answerLater([this, productId, reason] {
        if (listener_) listener_->OnPurchaseFailed(*find(productId), reason);
    });
}

void AppStore::confirmPendingPurchase(const std::string& transactionId) {
    const auto done = std::ranges::find(open_, transactionId, &Purchase::transactionId);
    if (done == open_.end()) return;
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
    return Json{{"content", content}, {"signature", key.sign(content)}}.dump();
}

}  // namespace platform
