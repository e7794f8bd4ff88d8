#pragma once

#include <stdexcept>
#include <string>

namespace platform {

/// The store hasn't written this receipt, or has written it for another app.
struct InvalidReceipt : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The app store's proof that something was paid.
struct Receipt {
    std::string productId, transactionId, purchaseToken, purchaseDate;

    /// Throws `InvalidReceipt` for what proves nothing, and other exceptions when that can't be told.
    static Receipt check(const std::string& text, const std::string& storeKey, const std::string& package);
};

}  // namespace platform
