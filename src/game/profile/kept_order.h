#pragma once

#include "engine/base/foreign_json.h"
#include "engine/base/guarded.h"
#include "engine/scene/fields.h"
#include "game/core/game.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// All kinds of kept orders, so that what an ended game has left is taken up by itself.
class KeptOrders {
public:
    /// What must be there before an order can be asked for again.
    enum class Needs { Game, Hospital };
    static void takeUpAll(Needs whatIsReady);
    /// Drops all kept orders, because they belong to a hospital that the player has given up.
    static void forgetAll();

    /// Changes the profile, unless it has that change already, and saves it. False when the device can't keep it.
    static bool changeProfile(const std::string& id, const std::function<void()>& change);
    /// Whether the profile has what was ordered under this id.
    static bool isFulfilled(const std::string& id);

    KeptOrders(const KeptOrders&) = delete;

protected:
    KeptOrders(const char* key, Needs needs);
    ~KeptOrders();
    virtual void takeUp() = 0;

    std::string newId() const;
    /// Changes what the device keeps. False when it can't; then the player hears of it.
    static bool canKeep(const std::function<void()>& change);
    void keep(const std::string& orders) const;
    /// Otherwise the payment could be all that is left of an order.
    static void outlastLossOfPower();
    std::string kept() const;

private:
    const char* key_;
    Needs needs_;
};

/// What an order does with the publisher's answer. Both go as they are into `Buy` and `Balance`.
struct OrderAnswer {
    struct Action {
        std::function<void()> run;
        void operator()(const auto&...) const { run(); }
    };
    Action granted, refused;
};

/// Whatever costs the player something, or gives something. The device keeps each order until the publisher's books and
/// the profile have it, so that a kill or a full disk changes nothing: all of it happens, once, or nothing does.
///
/// What the player pays for comes when it is paid:
///
///     struct MealOrder {
///         std::string id;  // names the payment, which is booked once however often it is asked for
///         std::string staffType;
///         void describe(Fields& fields);
///
///         void ask(const OrderAnswer& answer) const {
///             meal()->Balance(-1, reason, location, "", id, answer.granted, answer.refused);
///         }
///         void fulfil() const;  // changes the profile, which is then saved
///     };
///     KeptOrder<MealOrder> meals("mealOrder");
///     meals.place({.staffType = "Nurse_Lindle"}, [](bool isGranted) { ... });
///
/// What the publisher owes the player has no `fulfil`. The profile changes first, and then it is due until it is paid:
///
///     KeptOrder<TillOrder> tills("tillOrder");
///     tills.payOut({.amount = 60}, [&] { room.emptyTill(); });
///
/// Several may be under way; a rule that allows fewer looks into `underWay`. What gets no answer, as when the books
/// fail between two bookings, stays under way, and is asked for again when the game or the hospital opens the next
/// time.
template <class Order>
class KeptOrder : KeptOrders {
public:
    using OnAnswer = std::function<void(bool isGranted)>;
    using enum KeptOrders::Needs;

    explicit KeptOrder(const char* key, Needs needs = Hospital) : KeptOrders(key, needs) {}

    /// Nothing happens, and the answer is false, when the device can't keep the order.
    bool place(Order order, OnAnswer onAnswer = {}) {
        if (!keepNew(order)) return false;
        ask(std::move(order), std::move(onAnswer));
        return true;
    }
    /// The same for what is owed to the player: `giveUp` takes from the profile what it is paid for.
    bool payOut(Order order, const std::function<void()>& giveUp, OnAnswer onAnswer = {}) {
        if (!keepNew(order)) return false;
        // Until the profile is saved, the player would have both after a kill.
        if (changeProfile(order.id, giveUp)) ask(std::move(order), std::move(onAnswer));
        return true;
    }
    /// The orders whose answer is still to come, be it only when they are asked for again.
    std::vector<Order> underWay() const {
        std::vector<Order> orders = left();
        std::erase_if(orders, [](const Order& each) { return !isToBeAsked(each); });
        return orders;
    }
    bool isUnderWay() const { return !underWay().empty(); }
    /// The orders that the device still keeps, of an ended game too.
    std::vector<Order> left() const {
        const std::string text = kept();
        if (text == readText_) return read_;
        readText_ = text;
        read_.clear();
        std::vector<std::string> problems;
        const auto read = [&] {
            read_ = valueFromSavedJson<std::vector<Order>>(engine::parseForeignJson(text), problems);
        };
        if (!text.empty()) engine::guarded("kept orders", read);
        for (const std::string& problem : problems) engine::log::error("A kept order makes no sense: {}", problem);
        return read_;
    }

protected:
    void takeUp() override {
        for (Order& order : left()) {
            const auto isSame = [&](const auto& each) {
                const auto asked = each.lock();
                return asked && asked->id == order.id;
            };
            if (std::ranges::any_of(asked_, isSame)) continue;
            if (isFulfilled(order.id) && !changeProfile(order.id, {})) continue;
            isToBeAsked(order) ? ask(std::move(order), {}) : forget(order.id);
        }
    }

private:
    static constexpr bool isOwed = !requires(const Order& order) { order.fulfil(); };
    /// What is owed changes the profile first, and what is paid for changes it last.
    static bool isToBeAsked(const Order& order) { return isFulfilled(order.id) == isOwed; }

    void ask(Order newOrder, OnAnswer onAnswer) {
        // Somebody waits for as long as the publisher's bridge holds the answer.
        const auto order = std::make_shared<const Order>(std::move(newOrder));
        std::erase_if(asked_, [](const auto& each) { return each.expired(); });
        asked_.push_back(order);
        const auto end = [this, order, onAnswer = std::move(onAnswer)](bool isGranted) {
            if (isGranted ? fulfil(*order) : !isOwed) forget(order->id);
            if (onAnswer) onAnswer(isGranted);
        };
        order->ask({.granted = {[end] { end(true); }}, .refused = {[end] { end(false); }}});
    }
    /// False when the profile's change isn't saved yet.
    static bool fulfil(const Order& order) {
        if constexpr (isOwed)
            return true;
        else
            return changeProfile(order.id, [&] { order.fulfil(); });
    }

    bool keepNew(Order& order) const {
        order.id = newId();
        const bool isKept = canKeep([&] {
            std::vector<Order> orders = left();
            orders.push_back(order);
            keepAll(orders);
        });
        if (isKept) outlastLossOfPower();
        return isKept;
    }
    void forget(const std::string& id) const {
        canKeep([&] {
            std::vector<Order> orders = left();
            std::erase_if(orders, [&](const Order& each) { return each.id == id; });
            keepAll(orders);
        });
    }
    void keepAll(const std::vector<Order>& orders) const { keep(orders.empty() ? "" : valueToText(orders)); }

    /// Those that somebody waits for.
    std::vector<std::weak_ptr<const Order>> asked_;
    /// What `left` has answered last, and the text in which the device keeps it.
    mutable std::vector<Order> read_;
    mutable std::string readText_;
};

}  // namespace game
