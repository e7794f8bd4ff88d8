#include "game/hospital/simulation/grid/building_orders.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/storage/key_value_store.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/core/connection/time_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/profile/profile_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<BuildingOrders> registered;

constexpr const char* ordersKey = "buildingOrders";
constexpr const char* rushesKey = "buildingRushes";
constexpr const char* refundsKey = "buildingRefunds";

/// What the device keeps makes no sense after a damage; then there is nothing to take up.
template <class T>
std::vector<T> read(const char* key) {
    std::vector<T> kept;
    const std::string text = KeyValueStore::get().text(key);
    if (!text.empty()) guarded(key, [&] { kept = valueFromForeignJson<std::vector<T>>(Json::parse(text)); });
    return kept;
}

std::string newId(int roomNumber) {
    return fmt::format("{}-{}", roomNumber, TimeManager::Instance()->CurrentTime().toFileTime());
}

template <class T>
bool isFor(int roomNumber, const std::vector<T>& kept) {
    return std::ranges::any_of(kept, [roomNumber](const T& each) { return each.roomNumber == roomNumber; });
}

template <class T>
void forget(std::vector<T>& kept, const std::string& id) {
    std::erase_if(kept, [&](const T& each) { return each.id == id; });
}

}  // namespace

void BuildingOrder::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(id, roomNumber, type, level, isPerkUpgrade, bundle, discount, reason, location, details));
}

void BuildingRush::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, roomNumber, startTime, price, currency, location, details));
}

void BuildingRefund::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, roomNumber, startTime, amount, item, location, details));
}

void BuildingOrders::Init(Ref<DepartmentGridLogic> grid) {
    _grid = grid;
    _orders = read<BuildingOrder>(ordersKey);
    _rushes = read<BuildingRush>(rushesKey);
    _refunds = read<BuildingRefund>(refundsKey);
    for (const BuildingRefund& refund : std::vector(_refunds)) {
        _grid->stopWork(refund.roomNumber, refund.startTime);
        pay(refund);
    }
    for (const BuildingOrder& order : std::vector(_orders)) ask(order);
    for (const BuildingRush& rush : std::vector(_rushes)) ask(rush);
}

void BuildingOrders::save() const {
    KeyValueStore::get().setText(ordersKey, valueToText(_orders));
    KeyValueStore::get().setText(rushesKey, valueToText(_rushes));
    KeyValueStore::get().setText(refundsKey, valueToText(_refunds));
}

// What the player pays for

bool BuildingOrders::place(BuildingOrder order, int cost) {
    const auto bundle = GameData::Bundles()->get(order.bundle);
    if (!bundle || isFor(order.roomNumber, _orders)) return false;
    const auto [price, currency] = bundle->BundlePrice();
    if (GameData::Currencies()->get(currency)->CurrentAmount() < cost) return false;
    order.discount = price - cost;
    order.id = newId(order.roomNumber);
    _orders.push_back(order);
    save();
    ask(order);
    return true;
}

void BuildingOrders::ask(const BuildingOrder& order) {
    const auto bundle = GameData::Bundles()->get(order.bundle);
    if (!bundle) return refuse(order);
    // The publisher only knows full prices: the player gets the difference, and then pays all.
    GameData::Currencies()
        ->get(bundle->BundlePrice().currency)
        ->Balance(order.discount, PlayerDataUpdateReasons::BonusFeatures, order.location, order.details + "_Perk",
                  order.id + "-perk");
    bundle->Buy(
        order.reason, order.location, order.details, order.id,
        [self = Ref(this), order](const auto&) {
            if (self) self->fulfil(order);
        },
        [self = Ref(this), order] {
            if (self) self->refuse(order);
        });
}

void BuildingOrders::fulfil(const BuildingOrder& order) {
    _grid->startWork(order);
    ProfileManager::Instance()->SaveProfile();
    forget(_orders, order.id);
    save();
}

void BuildingOrders::refuse(const BuildingOrder& order) {
    if (const auto bundle = GameData::Bundles()->get(order.bundle))
        GameData::Currencies()
            ->get(bundle->BundlePrice().currency)
            ->Balance(-order.discount, PlayerDataUpdateReasons::BonusFeatures, order.location, order.details + "_Perk",
                      order.id + "-back");
    forget(_orders, order.id);
    save();
}

// What the player can't wait for

bool BuildingOrders::hurry(BuildingRush rush) {
    if (isFor(rush.roomNumber, _rushes)) return false;
    if (GameData::Currencies()->get(rush.currency)->FetchNewestBalance() < rush.price) return false;
    rush.id = newId(rush.roomNumber) + "-rush";
    _rushes.push_back(rush);
    save();
    // There is nothing to ask when it is free.
    rush.price > 0 ? ask(rush) : finish(rush);
    return true;
}

void BuildingOrders::ask(const BuildingRush& rush) {
    GameData::Currencies()
        ->get(rush.currency)
        ->Balance(
            -rush.price, PlayerDataUpdateReasons::Rush, rush.location, rush.details, rush.id,
            [self = Ref(this), rush](const auto&) {
                if (self) self->finish(rush);
            },
            [self = Ref(this), rush] {
                if (!self) return;
                forget(self->_rushes, rush.id);
                self->save();
            });
}

void BuildingOrders::finish(const BuildingRush& rush) {
    // The answer may come when it has ended by itself.
    if (!_grid->finishWork(rush.roomNumber, rush.startTime))
        GameData::Currencies()
            ->get(rush.currency)
            ->Balance(rush.price, Constants::REASON_CANCEL, rush.location, rush.details, rush.id + "-back");
    ProfileManager::Instance()->SaveProfile();
    forget(_rushes, rush.id);
    save();
}

// What the player calls off

void BuildingOrders::callOff(BuildingRefund refund, const std::function<void()>& stop) {
    refund.id = newId(refund.roomNumber);
    _refunds.push_back(refund);
    save();
    stop();
    ProfileManager::Instance()->SaveProfile();
    pay(refund);
}

void BuildingOrders::pay(const BuildingRefund& refund) {
    GameData::Currencies()
        ->get(CurrencyTypes::SoftCurrency)
        ->Balance(refund.amount, Constants::REASON_CANCEL, refund.location, refund.details, refund.id);
    if (GameData::Items()->Exists(refund.item))
        GameData::Items()
            ->get(refund.item)
            ->Balance(-1, Constants::REASON_CANCEL, refund.location, refund.details, refund.id);
    // The publisher's books have it now, whether or not the answer is heard.
    forget(_refunds, refund.id);
    save();
}

}  // namespace game
