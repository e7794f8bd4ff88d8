/*
 * Checks the store's prices, orders and draws against the publisher's books, without any screen.
 * Each test starts a game on a folder of its own, places orders, lets the game settle and compares
 * the balances. The tests of interrupted orders end the game and start another on the same folder,
 * so that it has to go on from what was saved. How the publisher's server answers is set through
 * static members, which hold for the orders placed after them and so must be put back before
 * normal play goes on.
 */
#include "engine/base/random.h"
#include "game/backend/bridge/game_data.h"
#include "game/boosts/consumable_manager.h"
#include "game/data/catalogue.h"
#include "game/data/data_manager.h"
#include "game/data/rows/gacha_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/profile/profile_manager.h"
#include "game/store/boxes/gacha_rates.h"
#include "game/store/purchases/store_orders.h"
#include "game/store/store_price.h"
#include "platform/publisher/publisher.h"
#include "platform/publisher_server.h"
#include "tests/game/books.h"
#include "tests/game/played_game.h"

#include <gmock/gmock.h>

#include <map>

using namespace game;
using platform::Ledger;
using platform::PublisherServer;
using platform::ServerMood;

namespace {

class Shopper : public PlayedGame {
public:
    using PlayedGame::PlayedGame;

    // Settles at once, so that the amount is in the books before a test places an order against
    // it.
    void setCash(int amount) {
        GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->ForceBalance(amount, "Test", "Test");
        settle();
    }
    static RowPtr<StoreOfferConsumableEntriesData> supply(const std::string& id) {
        return DataManager::Instance()->StoreOfferConsumableEntriesDataMap.get(id);
    }
    static LocalProfileData& profile() { return *ProfileManager::Instance()->LocalProfileData; }
};

class Store : public testing::Test {
protected:
    // Outlives each game in a test: a second Shopper on this path continues where the first one
    // ended.
    TemporaryFolder data;
};

TEST_F(Store, TakesWhatItShowsForABox) {
    struct Case {
        bool isSale;
        int salePrice, cash, cashLeft;
    };
    // Folders cost 900. Whoever has just the price that is shown can pay it.
    const std::vector<Case> cases{{false, 0, 1000, 100}, {true, 600, 1000, 400}, {true, 600, 600, 0},
                                  {true, 600, 599, 599}, {false, 0, 899, 899},   {true, 5000, 1000, 100}};
    Shopper game(data.path());
    const auto known = DataManager::Instance()->GachaBoxesData.get("Box_Friends");
    for (const Case& each : cases) {
        SCOPED_TRACE(testing::Message() << each.isSale << " " << each.salePrice << " " << each.cash);
        // Each case changes a copy, so the table's row stays as it was for the next case.
        const auto box = std::make_shared<GachaBoxesData>(*known);
        box->Issale = each.isSale;
        box->Salecost = each.salePrice;
        game.setCash(each.cash);
        // A sale price counts if it is below the full one. With 600 on sale, 1000 leaves 400; with
        // 5000 on sale, the full 900 is taken and 100 is left.
        const auto price = StorePrice::of(*box, *GameData::Bundles()->get(box->QORVid));
        // Each price is above zero, so less money afterwards means that the box was bought.
        const bool isBought = each.cashLeft < each.cash;
        EXPECT_EQ(price.canBePaid(), isBought);
        if (isBought) EXPECT_EQ(each.cash - price.toPay, each.cashLeft);
        // Starts empty to tell a refusal from silence: an order that can't be paid must still call
        // back with false, as an empty value would equal neither.
        std::optional<bool> isGranted;
        BoxOrder::place(box, price, [&](bool granted) { isGranted = granted; });
        game.settle();
        EXPECT_EQ(isGranted, isBought);
        EXPECT_EQ(inBooks("SoftCurrency"), each.cashLeft);
        // The box itself doesn't stay in the books, neither after a purchase nor after a refusal.
        EXPECT_EQ(inBooks("Box_Friends"), 0);
    }
}

TEST_F(Store, SellsABoxOnceAlsoWhenTheBooksFailOnTheWay) {
    // A price made by hand: 300 of the 900 are a discount, which the order books before it takes
    // the box.
    const StorePrice price{.full = 900, .toPay = 600};
    {
        Shopper game(data.path());
        game.setCash(2000);
        const auto box = DataManager::Instance()->GachaBoxesData.get("Box_Friends");
        // The delay keeps the order under way when place returns, so the server's mood can change
        // between its bookings.
        PublisherServer::seconds = 0.5;
        BoxOrder::place(box, price, [](bool) {});
        // The discount is booked, and nothing after it.
        PublisherServer::mood = ServerMood::Refuses;
        game.settle();
        PublisherServer::mood = ServerMood::Answers;
        PublisherServer::seconds = 0;
        std::optional<bool> isGranted;
        BoxOrder::place(box, price, [&](bool granted) { isGranted = granted; });
        game.settle();
        // A second order while the first is unfinished is turned down; otherwise the player could
        // pay twice.
        EXPECT_EQ(isGranted, false);
    }
    // Starting again must finish the first order and take 600 once, so 1400 of the 2000 are left.
    Shopper game(data.path());
    EXPECT_EQ(inBooks("SoftCurrency"), 2000 - price.toPay);
}

TEST_F(Store, GivesSuppliesOnceWhateverAKillInterrupts) {
    {
        Shopper game(data.path());
        game.setCash(2000);
        // The publisher books it, and the game ends before it hears of that.
        PublisherServer::seconds = 0.5;
        SupplyOrder::place(Shopper::supply("Insurance_1h"), "Store");
        // Long enough for the half second of the server's delay to matter, after which the game is
        // destroyed at the end of the block.
        game.play(1);
    }
    PublisherServer::seconds = 0;
    // The first start has to make up for what was interrupted, and the second shows that it isn't
    // given again.
    for (int start = 0; start < 2; ++start) {
        Shopper game(data.path());
        // The insurance costs 60, so 1940 is one payment; 1880 would be two.
        EXPECT_EQ(inBooks("SoftCurrency"), 1940);
        EXPECT_EQ(inBooks("Insurance"), 1);
        const auto record = Shopper::profile().GetConsumableDescriptor(ConsumableType::Insurance);
        EXPECT_EQ(record->collected, 1);
        // One hour of effect, the amount that a single insurance gives.
        EXPECT_EQ(record->effectEndFileTime - record->lastUsedFileTime, 60 * TimeSpan::ticksPerMinute);
        EXPECT_TRUE(ConsumableManager::Instance()->IsInsuranceEffectActive());
    }
}

TEST_F(Store, AddsWhatTheBreakRoomBakesOnlyToWhatItSellsItself) {
    Shopper game(data.path());
    game.setCash(2000);
    const auto profiles = ProfileManager::Instance();
    profiles->CreateNewDepartmentEntry(onlyWing, 102, DepartmentType::BREAK_ROOM);
    // The perk is what makes the difference: the same tea gives 5 when ordered from the store and
    // 3 from elsewhere, so the break room adds 2.
    profiles->GetDepartmentData(onlyWing, 102)->PerkLevel = 1;
    for (const auto& [location, amount] : std::map<std::string, int>{{"Store", 5}, {"StaffScreen", 3}}) {
        // Read anew for each place, since the supplies of the earlier order are still in the
        // books.
        const int before = inBooks("EnergyNormal");
        SupplyOrder::place(Shopper::supply("Tea_3"), location);
        game.settle();
        EXPECT_EQ(inBooks("EnergyNormal"), before + amount) << location;
    }
}

TEST_F(Store, DrawsBoxesAtTheRatesThatItShows) {
    constexpr int draws = 100'000;
    Shopper game(data.path());
    const auto catalogue = makeCatalogue();
    const auto tables = DataManager::Instance();
    // The luck is shared by the whole ledger, so the former function is kept to be put back after
    // the loops.
    const auto formerLuck = Ledger::luck;
    for (const double luck : {0.0, 0.2}) {
        Ledger::luck = [luck] { return luck; };
        for (const auto& [id, box] : tables->GachaTooltipData) {
            SCOPED_TRACE(testing::Message() << id << " with luck " << luck);
            const auto sold = std::ranges::find(catalogue.boxes, id, &platform::Catalogue::Box::name);
            ASSERT_NE(sold, catalogue.boxes.end());
            std::map<std::string, int> drawn;
            for (int i = 0; i < draws; ++i) {
                const platform::Goods& goods = Ledger::draw(*sold);
                // Name and amount together make the key, because the same goods can be a prize in
                // several amounts.
                ++drawn[goods.name + std::to_string(goods.amount)];
            }
            const auto shown = GachaRates::of(*box, luck);
            double all = 0;
            // The prizes stand in the order of their collections.
            std::size_t prize = 0;
            for (std::size_t i = 0; i < shown.size(); ++i) {
                const auto collection = tables->GachaItemCollectionData.get(box->Gachaitemcollectionids[i]);
                // A collection of staff has one prize for each person, another one for each amount
                // it lists.
                const std::size_t kinds =
                    collection->Isstaff ? collection->Stafftoshow.size() : collection->Itemamount.size();
                int found = 0;
                // The prize index isn't reset between collections: with 3 kinds and then 2, the
                // first takes prizes 0 to 2 and the second 3 and 4.
                for (std::size_t end = prize + kinds; prize < end; ++prize) {
                    const platform::Goods& goods = sold->prizes.at(prize).goods;
                    found += drawn[goods.name + std::to_string(goods.amount)];
                }
                // The prizes of the only collection have that chance each.
                const double chance = shown[i] * static_cast<double>(shown.size() > 1 ? 1 : kinds);
                // With 100,000 draws, the share of a prize at 50% scatters by about 0.16 points,
                // so 0.8 leaves some five times that for chance.
                EXPECT_NEAR(found * 100.0 / draws, chance, 0.8) << box->Gachaitemcollectionids[i];
                all += chance;
            }
            // Three shares of 33.33 add up to 99.99, so the sum can miss 100 by 0.01 through
            // rounding alone.
            EXPECT_NEAR(all, 100, 0.011) << "a third is written as 33.33";
        }
    }
    Ledger::luck = formerLuck;
}

TEST_F(Store, WritesRatesWithoutNoughts) {
    // Rates are rounded to two places, so 12.345 becomes 12.35, and noughts that carry nothing are
    // dropped on both sides of the point: 12.5 has no second place, and 0.5 begins with the point.
    const std::map<double, std::string> texts{{12, "12%"},  {12.5, "12.5%"}, {12.345, "12.35%"},
                                              {0.5, ".5%"}, {100, "100%"},   {0, "%"}};
    for (const auto& [rate, text] : texts) EXPECT_EQ(GachaRates::text(rate), text);
}

}  // namespace
