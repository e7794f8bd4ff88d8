/*
 * Turns purchases, gifts and opened boxes into lists of changes, by item and by currency, and has
 * the books carry them out. These all end in `book`, which finds the names for the numbers,
 * applies everything in one step and completes the same JSON as the answer. `once` wraps such a
 * booking and saves its answer under the receipt, from which a repeated receipt is answered.
 * `reset` and `replace` go straight to the books, past the limits.
 */
#include "platform/publisher/ledger.h"

#include "engine/base/foreign_json.h"
#include "engine/base/random.h"

#include <fmt/format.h>

#include <numeric>
#include <utility>

namespace platform {

using engine::Json;

namespace {

// Pushes the entry explicitly, because with braces a list of one could be taken for a copy of its
// entry.
Json listOf(Json entry) {
    Json list = Json::array();
    list.push_back(std::move(entry));
    return list;
}

// Turns the null of a failed catalogue lookup into a refusal, so that callers can go on with a
// reference.
template <class T>
const T& known(const T* entry, const char* what, int id) {
    if (!entry) throw Refusal(Refusal::WrongRequest, fmt::format("there is no {} {}", what, id));
    return *entry;
}

}  // namespace

// The box needs at least one prize, which `openBox` checks first. The answer refers into the box
// and lasts no longer than it.
const Goods& Ledger::draw(const Catalogue::Box& box) {
    std::vector<double> chances;
    std::vector<int> areGolden;
    for (const auto& prize : box.prizes) {
        chances.push_back(prize.chance);
        areGolden.push_back(prize.isGolden);
    }
    chances = chancesWithLuck(std::move(chances), areGolden, luck());
    const double all = std::accumulate(chances.begin(), chances.end(), 0.0);
    // Scaled by the sum, so the chances needn't add up to 100. With chances of 10 and 90 and a
    // random 0.25, `left` is 25; the first prize leaves 15, the second takes it below 0 and is
    // drawn.
    double left = engine::Random::ofThisThread().between(0.f, 1.f) * all;
    for (std::size_t i = 0; i < chances.size(); ++i)
        if ((left -= chances[i]) < 0) return box.prizes[i].goods;
    // Reached when the random number is at the very top or rounding leaves a rest: then the last
    // prize is taken.
    return box.prizes.back().goods;
}

Ledger::Ledger(const std::filesystem::path& folder, Catalogue catalogue)
    : catalogue_(std::move(catalogue)), books_(folder) {
    // Adds only currencies that the books don't have yet, so a returning player keeps their
    // balances.
    books_.begin(catalogue_.catalogue().currencies);
}

const std::string& Ledger::currencyName(int id) const { return known(catalogue_.currency(id), "currency", id); }
const std::string& Ledger::itemName(int id) const { return known(catalogue_.item(id), "item", id); }

Json Ledger::wallet() const {
    Json currencies = Json::array();
    // Goes through the catalogue rather than the holdings, so a currency of which the player has
    // nothing is listed with 0.
    for (const Json& currency : catalogue_.gameData()["currencies"]) {
        currencies.push_back(currency);
        currencies.back()["currentBalance"] = books_.amountOf(currency["name"]);
    }
    return {{"currencies", currencies}};
}

Json Ledger::inventory() const {
    Json items = Json::array();
    for (const auto& [name, amount] : books_.holdings()) {
        // The books may hold names that the catalogue doesn't know, and those have no number to
        // tell. Currencies belong to the wallet.
        if (!catalogue_.knows(name) || catalogue_.isCurrency(name)) continue;
        items.push_back(
            {{"id", catalogue_.id(name)}, {"name", name}, {"isGacha", catalogue_.isBox(name)}, {"amount", amount}});
    }
    return {{"items", items}};
}

Json Ledger::changeCurrency(int id, int delta) {
    return book({{"items", Json::array()}, {"currencies", listOf({{"id", id}, {"delta", delta}})}});
}

Json Ledger::changeItem(int id, int delta) {
    return book({{"items", listOf({{"id", id}, {"delta", delta}})}, {"currencies", Json::array()}});
}

Json Ledger::buyBundle(int id) {
    const Json& bundle = known(catalogue_.bundle(id), "bundle", id);
    // The whole price must be there first, even if some of it comes back with the goods.
    for (const Json& price : bundle["prices"])
        if (books_.amountOf(currencyName(price["currencyId"])) < price["value"])
            throw Refusal(Refusal::NotEnough, "the bundle costs more than the player has");
    return book(changesOfPurchase(bundle));
}

Json Ledger::openBox(int id) {
    const Catalogue::Box& box = known(catalogue_.box(id), "box", id);
    if (box.prizes.empty()) return book({{"items", Json::array()}, {"currencies", Json::array()}}, {{box.name, -1}});
    const Goods& prize = draw(box);
    const Json gift{{"prices", Json::array()}, {"items", listOf(catalogue_.line(prize))}};
    // The prize and the loss of the box are booked together or not at all.
    return book(changesOfPurchase(gift), {{box.name, -1}});
}

Json Ledger::give(const Json& lines) { return book(changesOfPurchase({{"prices", Json::array()}, {"items", lines}})); }

// The order of `changes` matters: items, currencies, then the unmentioned ones. All names are
// looked up before anything is booked, so an unknown number throws with the books untouched.
Json Ledger::book(Json update, std::vector<Goods> unmentioned) {
    std::vector<Goods> changes;
    for (Json& item : update["items"]) {
        item["name"] = itemName(item["id"]);
        item["isGacha"] = catalogue_.isBox(item["name"]);
        changes.push_back({item["name"], item["delta"]});
    }
    for (Json& currency : update["currencies"]) {
        currency["name"] = currencyName(currency["id"]);
        changes.push_back({currency["name"], currency["delta"]});
    }
    changes.insert(changes.end(), unmentioned.begin(), unmentioned.end());

    const auto lost = books_.book(changes);
    if (!lost) throw Refusal(Refusal::NotEnough, "the player has too little");
    update = withAmounts(std::move(update));
    // `lost` has the order of `changes`, so one index runs through both lists. With two items and
    // one currency they get entries 0 to 2; an unmentioned box would be entry 3 and isn't told.
    std::size_t next = 0;
    for (const char* kind : {"items", "currencies"})
        for (Json& each : update[kind]) each["overflow"] = (*lost)[next++];
    return update;
}

// Relies on the names that `book` has put into each entry.
Json Ledger::withAmounts(Json update) const {
    for (Json& item : update["items"]) item["amount"] = books_.amountOf(item["name"]);
    for (Json& currency : update["currencies"]) currency["currentBalance"] = books_.amountOf(currency["name"]);
    return update;
}

Json Ledger::bookedWith(const std::string& receipt) const {
    if (receipt.empty()) return Json::object();
    // The archive is asked first, as a receipt's text may have been moved there from the live
    // texts.
    const std::string old = books_.archived(receiptKey + receipt);
    return old.empty() ? books_.json(receiptKey + receipt) : engine::parseForeignJson(old);
}

Json Ledger::once(const std::string& receipt, const std::function<Json()>& book) {
    if (receipt.empty()) return book();
    Json update = bookedWith(receipt);
    // Even a booking with nothing to tell, such as an empty box, has its two lists, so it isn't
    // mistaken for an unknown receipt.
    if (!update.empty()) {
        for (const char* kind : {"items", "currencies"})
            for (Json& each : update[kind]) each["delta"] = each["overflow"] = 0;
        return withAmounts(std::move(update));
    }
    // The goods and the receipt are kept together. Were they apart, a stop in between could leave
    // goods without their receipt, and the next try would book them again.
    auto transaction = books_.together();
    update = book();
    books_.setText(receiptKey + receipt, update.dump());
    transaction.commit();
    return update;
}

Json Ledger::openBoxOnce(const std::string& receipt, int id) {
    const Json opened = bookedWith(receipt);
    // On a repeat the saved changes stay as they were, and only the amounts are brought up to
    // date.
    return opened.empty() ? once(receipt, [&] { return openBox(id); }) : withAmounts(opened);
}

void Ledger::reset() {
    // This forgets receipts and limits as well, so a receipt from before would be booked anew.
    books_.clear();
    books_.begin(catalogue_.catalogue().currencies);
}

void Ledger::replace(const Json& wallet, const Json& inventory) {
    std::vector<Goods> goods;
    for (const Json& currency : wallet.value("currencies", Json::array()))
        goods.push_back({currencyName(currency["id"]), currency["currentBalance"]});
    for (const Json& item : inventory.value("items", Json::array()))
        goods.push_back({itemName(item["id"]), item["amount"]});
    // Called only once all numbers have found their names, so a refusal leaves the old holdings.
    // Goods that neither list names are gone afterwards; receipts and limits stay.
    books_.replaceHoldings(goods);
}

}  // namespace platform
