/*
 * Collects an event's name and parameters, refuses a key that is already taken, and hands the
 * result to the `Tarvo` instance when `Track` is called.
 */
#include "game/backend/sdk/tarvo_tracking.h"

#include "game/backend/sdk/tarvo.h"

#include <stdexcept>

namespace game {

BaseTracking::BaseTracking(std::string name, std::initializer_list<std::pair<std::string, Json>> required)
    : eventName(std::move(name)) {
    for (const auto& [key, value] : required) parameters.set(key, value);
}

void BaseTracking::refuseSecond(const std::string& key) const {
    if (parameters.has(key)) throw std::invalid_argument("the event " + eventName + " has told its " + key + " before");
}

void BaseTracking::Track() const {
    // Without an instance the event is dropped with a logged error; it isn't queued for later.
    if (const auto sdk = Tarvo::Instance()) return sdk->SendCustomEventInternal(eventName, parameters);
    TarvoLogging::Error(
        "Tarvo Instance not initialized! You first need to initialize the TarvoSDK object before you can do any "
        "tracking!");
}

TarvoTracking::BaseWalletInventoryEvent& TarvoTracking::BaseWalletInventoryEvent::AddWallet(
    const std::vector<TrackingCurrency>& currencies) {
    return add(*this, "wallet", trackedList("currencies", currencies));
}

TarvoTracking::BaseWalletInventoryEvent& TarvoTracking::BaseWalletInventoryEvent::AddInventory(
    const std::vector<TrackingItem>& items) {
    return add(*this, "inventory", trackedList("items", items));
}

TarvoTracking::BaseIAPPurchased& TarvoTracking::BaseIAPPurchased::AddToken(const Text& token) {
    // An empty token returns before the check for a second value, so it neither takes the key nor
    // throws.
    return token.empty() ? *this : add(*this, "token", token);
}

TarvoTracking::BaseIAPPurchased& TarvoTracking::BaseIAPPurchased::AddLocalPrice(Text localPrice) {
    // "$1,299.99" becomes "1,299.99" and "1.299,99 €" becomes "1.299,99". The separators stay as
    // the store wrote them, so the result is a text and not a parsed number.
    std::erase_if(localPrice,
                  [](char each) { return std::string_view("0123456789.,").find(each) == std::string_view::npos; });
    return add(*this, "localPrice", localPrice);
}

}  // namespace game
