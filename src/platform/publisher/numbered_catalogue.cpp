/*
 * Numbers the catalogue's goods and prepares the JSON that describes them. Numbers are places in
 * the lists, counted from 1, so reordering the catalogue changes them. Currencies and bundles are
 * each counted on their own, while items and boxes share one count. The constructor gives out the
 * numbers first and then fills game data and packages, which look them up. `changesOfPurchase`
 * goes the other way, from a bundle's JSON to the changes that the ledger books.
 */
#include "platform/publisher/numbered_catalogue.h"

#include <algorithm>
#include <cmath>
#include <string_view>
#include <utility>

#include "engine/base/numbers.h"

namespace platform {

using engine::Json;

namespace {

/// Chances are in percent; the game gets whole numbers.
constexpr double weightPerPercent = 1000;

// Number 1 is the first entry; 0, negative numbers and those past the end give null. The sign is
// checked before the cast, which would turn -1 into a huge index.
template <class T>
const T* numbered(const std::vector<T>& entries, int id) {
    return id >= 1 && static_cast<std::size_t>(id) <= entries.size() ? &entries[static_cast<std::size_t>(id) - 1]
                                                                     : nullptr;
}

}  // namespace

NumberedCatalogue::NumberedCatalogue(Catalogue catalogue) : catalogue_(std::move(catalogue)) {
    // One map serves currencies, items and boxes, so names must differ across all three: `emplace`
    // keeps the first number of a repeated name, though its list still grows.
    const auto number = [this](std::vector<std::string>& list, const std::string& name, const char* type) {
        list.push_back(name);
        numbers_.emplace(name, Number{static_cast<int>(list.size()), type});
    };
    for (const Goods& currency : catalogue_.currencies) number(currencies_, currency.name, "CURRENCY");
    for (const std::string& item : catalogue_.items) number(items_, item, "ITEM");
    // Boxes follow the items in the same list: after three items, the first box is number 4.
    for (const Catalogue::Box& box : catalogue_.boxes) number(items_, box.name, "GACHA");
    // Only now, as both steps need the numbers of all goods.
    fillGameData();
    fillPackages();
}

const std::string* NumberedCatalogue::currency(int id) const { return numbered(currencies_, id); }
const std::string* NumberedCatalogue::item(int id) const { return numbered(items_, id); }

const Catalogue::Box* NumberedCatalogue::box(int id) const {
    // Undoes the shared count: with three items, 4 becomes 1, the first box, while an item's
    // number becomes 0 or less and gives null.
    return numbered(catalogue_.boxes, id - static_cast<int>(catalogue_.items.size()));
}

// Answers with the prepared JSON rather than the catalogue's own entry, so prices and contents
// already carry numbers.
const Json* NumberedCatalogue::bundle(int id) const {
    const Json& bundles = gameData_["bundles"];
    return id >= 1 && static_cast<std::size_t>(id) <= bundles.size() ? &bundles[static_cast<std::size_t>(id) - 1]
                                                                     : nullptr;
}

Json NumberedCatalogue::line(const Goods& goods) const {
    // Throws for a name that the catalogue doesn't list, so a bundle or prize with an unknown name
    // already fails in the constructor.
    const auto& [id, type] = numbers_.at(goods.name);
    return {{"id", id}, {"type", type}, {"amount", goods.amount}};
}

// Takes an object with names as keys and amounts as values.
Json NumberedCatalogue::lines(const Json& goods) const {
    Json lines = Json::array();
    for (const auto& [name, amount] : goods.items()) lines.push_back(line({name, amount}));
    return lines;
}

Json NumberedCatalogue::boxContent(const Catalogue::Box& box) const {
    Json content = Json::array();
    for (const auto& [goods, chance, isGolden] : box.prizes) {
        Json& prize = content.emplace_back(line(goods));
        // A chance of 12.5 percent becomes 12500; anything below 0.0005 percent rounds to 0.
        prize["weight"] = std::lround(chance * weightPerPercent);
        // The prize is already in the list, so positions count from 1.
        prize["position"] = content.size();
    }
    return content;
}

void NumberedCatalogue::fillGameData() {
    Json currencies = Json::array(), items = Json::array(), bundles = Json::array();
    for (const auto& [name, amount] : catalogue_.currencies)
        currencies.push_back({{"id", id(name)}, {"name", name}, {"initialValue", amount}});
    for (const std::string& name : catalogue_.items) items.push_back({{"id", id(name)}, {"name", name}});
    for (const Catalogue::Box& box : catalogue_.boxes)
        items.push_back({{"id", id(box.name)}, {"name", box.name}, {"isGacha", true}, {"content", boxContent(box)}});
    for (const Catalogue::Bundle& bundle : catalogue_.bundles) {
        Json prices = Json::array(), contents = Json::array();
        for (const auto& [name, value] : bundle.prices) prices.push_back({{"currencyId", id(name)}, {"value", value}});
        for (const Goods& goods : bundle.contents) contents.push_back(line(goods));
        // The size is read before the bundle is added, so the first one gets 1, which is how
        // `bundle` finds it again.
        bundles.push_back({{"id", bundles.size() + 1}, {"name", bundle.name}, {"prices", prices}, {"items", contents}});
    }
    gameData_ = {{"currencies", currencies}, {"items", items}, {"bundles", bundles}, {"shop", Json::array()}};
}

void NumberedCatalogue::fillPackages() {
    packages_ = Json::array();
    for (const Catalogue::Package& package : catalogue_.packages) {
        Json contents = Json::array();
        // Numbers and amounts are written as strings here, unlike in the game data.
        for (const auto& [name, amount] : package.contents)
            contents.push_back({{"id", std::to_string(id(name))},
                                {"type", numbers_.at(name).type},
                                {"value", std::to_string(amount)}});
        packages_.push_back({{"id", packages_.size() + 1}, {"packageId", package.id}, {"items", contents}});
    }
}

// Sums up each currency in one entry: a price of 100 and 30 of the same currency among the
// contents give a single change of -70. Items aren't merged, so one that is listed twice stays two
// changes.
Json changesOfPurchase(const Json& bundle) {
    Json currencies = Json::array(), items = Json::array();
    const auto addCurrency = [&](int id, int delta) {
        const auto known = std::ranges::find_if(currencies, [id](const Json& each) { return each["id"] == id; });
        // A known currency is added up in double, which holds the sum of two ints exactly where
        // int could overflow, before it is made an int again.
        if (known == currencies.end())
            currencies.push_back({{"id", id}, {"delta", delta}});
        else
            (*known)["delta"] = engine::saturated<int>((*known)["delta"].get<double>() + delta);
    };
    // A price counts as a loss, hence the minus; contents are added as gains.
    for (const Json& price : bundle["prices"]) addCurrency(price["currencyId"], -price["value"].get<int>());
    for (const Json& content : bundle["items"]) {
        // Boxes go among the items and are only marked, as they share their numbers.
        const std::string type = content["type"];
        if (type == "CURRENCY")
            addCurrency(content["id"], content["amount"]);
        else
            items.push_back({{"id", content["id"]}, {"delta", content["amount"]}, {"isGacha", type == "GACHA"}});
    }
    return {{"items", items}, {"currencies", currencies}};
}

}  // namespace platform
