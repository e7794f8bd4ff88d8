/*
 * Builds the catalogue out of content tables. Separate readers turn table rows into bundles, boxes
 * and packages, and the list of items is then gathered from those parts and from further tables.
 * Lists within a row are matched by position, so those that belong together must keep the same
 * order.
 */
#include "game/data/catalogue.h"

#include "engine/base/enums.h"
#include "game/core/game.h"
#include "game/data/naming.h"
#include "game/data/table.h"

#include <algorithm>
#include <map>
#include <set>

namespace game {
namespace {

using platform::Catalogue;
using platform::Goods;

Json rowsOf(const std::string& table) { return Table::fromContent(table).json(); }

std::vector<Goods> readGoods(const Json& json) {
    std::vector<Goods> goods;
    for (const auto& [name, amount] : json.items()) goods.push_back({name, amount});
    return goods;
}

std::vector<Catalogue::Bundle> readBundles() {
    std::vector<Catalogue::Bundle> bundles;
    for (const Json& row : rowsOf("BundlePrices")) {
        Catalogue::Bundle bundle{row["bundle"], {}, {}};
        // The text "None" means that there is no price, so the list stays empty.
        if (row["currency"] != "None") bundle.prices = {{row["currency"], row["price"]}};
        // A row without "gives" stands for one piece of the thing that the bundle is named after.
        bundle.contents = row.contains("gives") ? readGoods(row["gives"]) : std::vector<Goods>{{bundle.name, 1}};
        bundles.push_back(std::move(bundle));
    }
    return bundles;
}

/// What a box can give when it draws a collection: a member of staff, or one of the items.
std::map<std::string, std::vector<Goods>> readCollections() {
    // Read first, because the rows of the second table name only the collection; an item
    // collection without a list here gets no goods.
    std::map<std::string, std::vector<std::string>> items;
    for (const Json& row : rowsOf("PrizeItems")) items[row["gachaitemcollectionid"]] = row["items"];

    std::map<std::string, std::vector<Goods>> collections;
    for (const Json& row : rowsOf("GachaItemCollection")) {
        // For items, the number of goods so far is the index into "itemamount": the third item
        // takes the third amount. That fits a collection with a single row, as a second row would
        // go on counting.
        std::vector<Goods>& goods = collections[row["gachaitemcollectionid"]];
        if (row["isstaff"])
            for (const Json& staff : row["stafftoshow"]) goods.push_back({staff, 1});
        else
            for (const std::string& item : items[row["gachaitemcollectionid"]])
                goods.push_back({item, row["itemamount"].at(goods.size())});
    }
    return collections;
}

std::vector<Catalogue::Box> readBoxes() {
    const auto collections = readCollections();
    std::vector<Catalogue::Box> boxes;
    for (const Json& row : rowsOf("GachaTooltip")) {
        Catalogue::Box& box = boxes.emplace_back(row["QORVid"]);
        const Json& ids = row["gachaitemcollectionids"];
        for (std::size_t i = 0; i < ids.size(); ++i) {
            // An id that no collection has throws here instead of giving a box without prizes.
            const std::vector<Goods>& prizes = collections.at(ids[i]);
            // Prizes share the chance of their collection; in the only one, each has that chance.
            const std::size_t sharers = ids.size() > 1 ? prizes.size() : 1;
            // With two collections, one at 30 percent with three prizes gives each of them 10. A
            // single collection at 100 with five prizes gives each of them 100.
            const double chance = row["slottooltippercentage"].at(i).get<double>() / static_cast<double>(sharers);
            for (const Goods& goods : prizes) box.prizes.push_back({goods, chance, row["isgolden"].at(i) > 0});
        }
    }
    return boxes;
}

std::vector<Catalogue::Package> readPackages() {
    std::vector<Catalogue::Package> packages;
    for (const Json& row : rowsOf("PackageContents"))
        packages.push_back({row["package"], row["dollars"], readGoods(row["gives"])});
    return packages;
}

/// What a player can hold: all that the game's rules know, and all that is given and is no currency or box.
std::vector<std::string> collectItems(const Catalogue& catalogue) {
    std::vector<std::string> items;
    std::set<std::string> known;
    // The set drops repeats, while the vector keeps the order in which names first came.
    const auto add = [&](const std::string& name) {
        if (known.insert(name).second) items.push_back(name);
    };
    const auto addColumn = [&](const std::string& table, const std::string& column) {
        for (const Json& row : rowsOf(table)) add(row[column]);
    };
    // Marked as known but not added, so that add passes over currencies and boxes wherever they
    // turn up below.
    for (const Goods& currency : catalogue.currencies) known.insert(currency.name);
    for (const Catalogue::Box& box : catalogue.boxes) known.insert(box.name);

    // Max only marks the end and doesn't become an item.
    for (int type = 0; type < static_cast<int>(ConsumableType::Max); ++type)
        add(enumName(static_cast<ConsumableType>(type)));
    for (const auto stat : {TrainingItemTypes::Skill, TrainingItemTypes::Dedication, TrainingItemTypes::Empathy})
        add(enumName(stat));
    addColumn("StaffDataEntries", "stafftypeid");
    addColumn("SkinDataEntries", "skinid");
    addColumn("SkinDepartmentEntries", "departmentskinid");
    addColumn("MovieEpisodesDataEntries", "movieepisodeid");
    // Places without a room have a look, too.
    for (const Json& row : rowsOf("DepartmentDataEntries")) add("DEFAULT_" + row["departmenttype"].get<std::string>());
    for (const auto& bundle : catalogue.bundles)
        for (const Goods& goods : bundle.contents) add(goods.name);
    for (const auto& box : catalogue.boxes)
        for (const auto& prize : box.prizes) add(prize.goods.name);
    for (const auto& package : catalogue.packages)
        for (const Goods& goods : package.contents) add(goods.name);
    return items;
}

}  // namespace

Catalogue makeCatalogue() {
    Catalogue catalogue;
    for (const Json& row : rowsOf("StartingWallet")) catalogue.currencies.push_back({row["currency"], row["amount"]});
    catalogue.bundles = readBundles();
    catalogue.boxes = readBoxes();
    catalogue.packages = readPackages();
    // Must stay after the four parts above: called earlier, it would take currencies and boxes for
    // items and miss what bundles and packages give.
    catalogue.items = collectItems(catalogue);
    return catalogue;
}

}  // namespace game
