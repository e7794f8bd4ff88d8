/*
 * Carries the player's building orders, rushes and refunds from request to result. `place` hands
 * each to the `KeptOrder` of its kind, `ask` puts it to the game's data services, and `fulfil`,
 * where there is one, acts on the open hospital. A room can have one order and one rush under way,
 * and there is one order for a new room at a time. Payments that belong together share an id and
 * differ by suffixes such as "-back".
 */
#include "game/hospital/simulation/grid/building_orders.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/profile/discount.h"

#include <algorithm>

namespace game {
namespace {

// The kinds are kept apart, so an order for a room doesn't stop a rush there.
KeptOrder<BuildingOrder> orders("buildingOrders");
KeptOrder<BuildingRush> rushes("buildingRushes");
KeptOrder<BuildingRefund> refunds("buildingRefunds");

template <class Order>
bool hasOneUnderWay(int roomNumber, const KeptOrder<Order>& kind) {
    return std::ranges::any_of(kind.underWay(), [&](const Order& each) { return each.roomNumber == roomNumber; });
}

/// Work can only begin or end in an open hospital. Else the order waits for the next opening.
OrderAnswer::Action inHospital(const OrderAnswer::Action& granted) {
    return {[granted] {
        if (DepartmentGridLogic::openOne()) granted();
    }};
}

}  // namespace

// What the player pays for

void BuildingOrder::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(id, roomNumber, type, level, isPerkUpgrade, bundle, discount, reason, location, details));
}

int BuildingOrder::underWay() { return static_cast<int>(orders.underWay().size()); }

bool BuildingOrder::isUnderWayFor(int roomNumber) { return hasOneUnderWay(roomNumber, orders); }

// The first one found is the only one, as `place` refuses a second.
std::optional<BuildingOrder> BuildingOrder::newOnOrder() {
    for (const BuildingOrder& order : orders.underWay())
        if (order.isNew()) return order;
    return {};
}

bool BuildingOrder::place(int cost) {
    const auto goods = GameData::Bundles()->get(bundle);
    // The number owned grows only when work starts, so a second new room of the same type would
    // ask for the same bundle again.
    if (!goods || isUnderWayFor(roomNumber) || (isNew() && newOnOrder())) return false;
    const auto [price, currency] = goods->BundlePrice();
    if (GameData::Currencies()->get(currency)->CurrentAmount() < cost) return false;
    // The bundle is sold at its full price, so the difference is kept for `ask` to make up: a
    // price of 1000 and a cost of 900 give 100.
    discount = price - cost;
    return orders.place(*this);
}

void BuildingOrder::ask(const OrderAnswer& answer) const {
    const auto goods = GameData::Bundles()->get(bundle);
    if (!goods) return answer.refused();
    // The discount has ids of its own, since the purchase uses the bare one.
    const Discount lessToPay{.amount = discount,
                             .currency = goods->BundlePrice().currency,
                             .location = location,
                             .details = details + "_Perk",
                             .givenId = id + "-perk",
                             .takenBackId = id + "-back"};
    // Holds a copy of the order, as the purchase may run when this object is gone.
    const auto buy = [order = *this, answer](const OrderAnswer::Action& onRefused) {
        GameData::Bundles()
            ->get(order.bundle)
            ->Buy(order.reason, order.location, order.details, order.id, inHospital(answer.granted), onRefused);
    };
    lessToPay.pay(buy, answer.refused);
}

// Needs an open hospital, which `inHospital` checks before it passes the grant on.
void BuildingOrder::fulfil() const { DepartmentGridLogic::openOne()->startWork(*this); }

// What the player can't wait for

void BuildingRush::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, roomNumber, startTime, price, currency, location, details));
}

// A balance equal to the price is enough. It is fetched only if the room has no rush under way.
bool BuildingRush::place() const {
    return !hasOneUnderWay(roomNumber, rushes) &&
           GameData::Currencies()->get(currency)->FetchNewestBalance() >= price && rushes.place(*this);
}

void BuildingRush::ask(const OrderAnswer& answer) const {
    // There is nothing to ask when it is free.
    if (price <= 0) return answer.granted();
    GameData::Currencies()->get(currency)->Balance(-price, PlayerDataUpdateReasons::Rush, location, details, id,
                                                   inHospital(answer.granted), answer.refused);
}

// When `finishWork` returns false, the price is given back under an id of its own, apart from the
// payment's.
void BuildingRush::fulfil() const {
    // The answer may come when it has ended by itself.
    if (!DepartmentGridLogic::openOne()->finishWork(roomNumber, startTime))
        GameData::Currencies()->get(currency)->Balance(price, Constants::REASON_CANCEL, location, details,
                                                       id + "-back");
}

// What the player calls off

void BuildingRefund::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, roomNumber, startTime, amount, item, location, details));
}

// `stop` isn't called here but handed over with the refund, so `payOut` decides when it runs.
void BuildingRefund::place(const std::function<void()>& stop) const { refunds.payOut(*this, stop); }

void BuildingRefund::ask(const OrderAnswer& answer) const {
    // Takes one of the item back without waiting for an answer; only the money below decides
    // whether the refund is granted.
    if (GameData::Items()->Exists(item))
        GameData::Items()->get(item)->Balance(-1, Constants::REASON_CANCEL, location, details, id);
    // With no money to return there is no answer to wait for.
    if (amount == 0) return answer.granted();
    GameData::Currencies()
        ->get(CurrencyTypes::SoftCurrency)
        ->Balance(amount, Constants::REASON_CANCEL, location, details, id, answer.granted, answer.refused);
}

}  // namespace game
