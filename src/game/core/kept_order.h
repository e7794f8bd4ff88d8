#pragma once

#include "engine/base/guarded.h"
#include "engine/base/hold.h"
#include "engine/scene/fields.h"
#include "engine/storage/key_value_store.h"
#include "game/core/connection/time_manager.h"

#include <optional>
#include <string>

namespace game {

/// An order that the device keeps until both the profile and the publisher's books have it, so that a kill in between
/// changes nothing. There is one at a time under each key.
template <class Order>
class KeptOrder {
public:
    explicit KeptOrder(const char* key) : key_(key) {}

    /// Names a payment, which the publisher books only once however often it is asked for.
    std::string newId() const {
        return fmt::format("{}-{}", key_, TimeManager::Instance()->CurrentTime().toFileTime());
    }
    void keep(const Order& order) const { KeyValueStore::get().setText(key_, valueToText(order)); }
    void forget() const { KeyValueStore::get().setText(key_, ""); }
    /// What a game that has ended left behind.
    std::optional<Order> left() const {
        std::optional<Order> order;
        const std::string text = KeyValueStore::get().text(key_);
        if (text.empty()) return order;
        guarded(key_, [&] { order = valueFromForeignJson<Order>(Json::parse(text)); });
        if (!order) forget();
        return order;
    }

    /// Held until the publisher has answered.
    Held underWay;

private:
    const char* key_;
};

}  // namespace game
