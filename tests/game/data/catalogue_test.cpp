/*
 * Checks the catalogue that makeCatalogue builds against the content tables that the store screens
 * read. The tables name bundles, packages and boxes by id, and the tests follow those ids into the
 * catalogue, so a row that points nowhere or shows something other than what is sold fails here.
 */
#include "game/data/catalogue.h"
#include "game/data/table.h"
#include "tests/engine/scene/world_fixture.h"

#include <algorithm>
#include <map>
#include <set>

using namespace game;
using platform::Catalogue;
using platform::Goods;

namespace {

Json rowsOf(const std::string& table) { return Table::fromContent(table).json(); }

class CatalogueTest : public WorldTest {
protected:
    const Catalogue catalogue = makeCatalogue();

    // Looks the name up exactly and answers a pointer into the fixture's own catalogue, or null
    // when there is no such bundle.
    const Catalogue::Bundle* bundle(const std::string& name) const {
        const auto found = std::ranges::find(catalogue.bundles, name, &Catalogue::Bundle::name);
        return found == catalogue.bundles.end() ? nullptr : &*found;
    }
};

TEST_F(CatalogueTest, WhatTheStoreShowsIsForSale) {
    for (const char* name : {"StoreOfferConsumableEntries", "StoreOfferCurrencyEntries", "GachaBoxes",
                             "ResourcesOffersDataEntries", "PopupOfferConsumableEntries", "PopupOfferStaffEntries"})
        for (const Json& row : rowsOf(name)) {
            const Catalogue::Bundle* sold = bundle(row["QORVid"]);
            ASSERT_TRUE(sold) << name << ": no bundle " << row["QORVid"];
            EXPECT_EQ(sold->prices.size(), 1u) << sold->name;
        }
    // The default skin is the one row that may lack a bundle.
    for (const Json& row : rowsOf("SkinDataEntries"))
        EXPECT_TRUE(row["skinid"] == "DefaultHospital" || bundle(row["skinid"])) << row["skinid"];
    const std::string managers = content.text("scenes/SingletonManagerScene.json");
    for (const Json& row : rowsOf("StoreOfferCurrencyIAPEntries")) {
        const std::string id = row["iapid"];
        EXPECT_TRUE(std::ranges::count(catalogue.packages, id, &Catalogue::Package::id)) << id;
        // The id is searched together with its quotes, so that a longer id which merely contains
        // it does not count as a match.
        EXPECT_NE(managers.find('"' + id + '"'), std::string::npos) << "_iapInitializationConfig lacks " << id;
    }
}

/// A box of study notes shows its cards, but the bundle is what the player gets.
TEST_F(CatalogueTest, StudyBoxesHoldWhatTheyShow) {
    std::map<std::string, Goods> cards;
    for (const Json& row : rowsOf("TrainingCardEntries"))
        cards[row["trainingcardid"]] = {row["trainingitemtypes"], row["amount"]};
    // The cards of a reward, in the order of its item list. Items that are not training cards are
    // left out.
    std::map<std::string, std::vector<Goods>> shown;
    for (const Json& row : rowsOf("RewardInstances"))
        for (const std::string id : row["itemidarray"])
            if (cards.contains(id)) shown[row["rewardid"]].push_back(cards[id]);
    for (const Json& row : rowsOf("StoreOfferConsumableEntries"))
        if (row["consumabletype"] == "TrainingCardBox")
            EXPECT_EQ(bundle(row["QORVid"])->contents, shown[row["rewardid"]]) << row["QORVid"];
}

TEST_F(CatalogueTest, EveryBoxGivesOnePrizeThatCanBeTold) {
    for (const Catalogue::Box& box : catalogue.boxes) {
        double chance = 0;
        std::set<std::pair<std::string, int>> prizes;
        for (const auto& [goods, share, isGolden] : box.prizes) {
            chance += share;
            // A prize is told apart by name and amount together: the same goods may appear twice
            // if the amounts differ.
            EXPECT_TRUE(prizes.emplace(goods.name, goods.amount).second) << box.name << " has two of " << goods.name;
        }
        // Three shares of 33.33 add up to 99.99, which is 0.01 short; the tolerance is slightly
        // wider to leave room for rounding.
        EXPECT_NEAR(chance, 100, 0.011) << box.name << ", where a third is written as 33.33";
    }
    // The first item in the contents of a gacha bundle has to be the name of a box.
    for (const Json& row : rowsOf("GachaBoxes"))
        EXPECT_TRUE(std::ranges::count(catalogue.boxes, bundle(row["QORVid"])->contents[0].name, &Catalogue::Box::name))
            << row["QORVid"];
}

/// A purchase is recognised by what it takes and gives.
TEST_F(CatalogueTest, NoTwoBundlesAreTheSame) {
    std::set<std::string> names;
    std::map<std::vector<std::pair<std::string, int>>, std::string> known;
    for (const Catalogue::Bundle& bundle : catalogue.bundles) {
        EXPECT_TRUE(names.insert(bundle.name).second) << bundle.name;
        std::vector<std::pair<std::string, int>> changes;
        // Prices count as negative changes, so a bundle that takes 5 of something and gives 100 of
        // another differs from its reverse.
        for (const Goods& price : bundle.prices) changes.emplace_back(price.name, -price.amount);
        for (const Goods& goods : bundle.contents) changes.emplace_back(goods.name, goods.amount);
        // Sorting makes the order of prices and contents irrelevant to the comparison.
        std::ranges::sort(changes);
        // When the key is already known, emplace keeps the old entry and points to it, so the
        // message can name the earlier bundle.
        const auto [other, isNew] = known.emplace(std::move(changes), bundle.name);
        EXPECT_TRUE(isNew) << bundle.name << " is the same as " << other->second;
    }
}

}  // namespace
