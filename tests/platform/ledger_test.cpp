/*
 * Trades with a small catalogue and checks both what the ledger tells the game, as changes in
 * JSON, and what its books hold afterwards. Refused trades throw and must leave the books as they
 * were. The last tests damage the books or kill a trading process, and then read what is left on
 * disk.
 */
#include "platform/publisher/ledger.h"

#include "engine/base/random.h"
#include "engine/storage/database.h"
#include "tests/temporary_folder.h"

#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <limits>

using namespace platform;
using engine::Json;
using testing::ElementsAre;

namespace {

const Catalogue& catalogue() {
    // Bundles list their price first and then their contents; boxes list each prize with its
    // weight. The third bundle can be paid in gems but is one coin too dear, so a ledger that took
    // the gems before it checked the coins would be found out.
    static const Catalogue small{
        .currencies = {{"Coins", 500}, {"Gems", 3}},
        .items = {"Tea", "Blanket"},
        .bundles = {{"Tea", {{"Coins", 200}}, {{"Tea", 1}}},
                    {"Refund", {{"Coins", 500}, {"Gems", 1}}, {{"Coins", 100}, {"Tea", 2}, {"Box", 1}}},
                    {"Dear", {{"Gems", 3}, {"Coins", 501}}, {{"Tea", 1}}}},
        .boxes = {{"Box", {{{"Gems", 5}, 30}, {{"Blanket", 2}, 70}}}, {"Empty", {}}},
        .packages = {}};
    return small;
}
// Boxes are numbered on after the items: with two items the first box is 3.
constexpr int coins = 1, gems = 2, tea = 1, box = 3, emptyBox = 4;

class LedgerTest : public testing::Test {
protected:
    const TemporaryFolder folder;
    Ledger ledger{folder.path(), catalogue()};

    std::vector<int> amounts() const {
        std::vector<int> all;
        for (const char* name : {"Coins", "Gems", "Tea", "Blanket", "Box"})
            all.push_back(ledger.books().amountOf(name));
        return all;
    }
};

TEST_F(LedgerTest, APurchaseTellsItsChangesAsTheGameExpectsThem) {
    // Bundles count from one, so this is the refund. The coins go 500 - 500 + 100 = 100 and are
    // told as one change of -400, not as two.
    const Json update = ledger.buyBundle(2);
    EXPECT_EQ(update, Json::parse(R"({
        "items": [{"id": 1, "delta": 2, "isGacha": false, "name": "Tea", "amount": 2, "overflow": 0},
                  {"id": 3, "delta": 1, "isGacha": true, "name": "Box", "amount": 1, "overflow": 0}],
        "currencies": [{"id": 1, "delta": -400, "name": "Coins", "currentBalance": 100, "overflow": 0},
                       {"id": 2, "delta": -1, "name": "Gems", "currentBalance": 2, "overflow": 0}]})"));
    // The price came back in part, but not soon enough to pay with.
    EXPECT_THROW(ledger.buyBundle(2), Refusal);
    EXPECT_THAT(amounts(), ElementsAre(100, 2, 2, 0, 1));
}

TEST_F(LedgerTest, ARefusalChangesNothing) {
    // In turn: a price too high, bundle ids below and above the range, one coin more than there
    // is, an item not held, an unknown currency, a box not held, and an item that is no box.
    const std::vector<std::function<void()>> refused{
        [&] { ledger.buyBundle(3); },        [&] { ledger.buyBundle(0); },
        [&] { ledger.buyBundle(99); },       [&] { ledger.changeCurrency(coins, -501); },
        [&] { ledger.changeItem(tea, -1); }, [&] { ledger.changeCurrency(9, 1); },
        [&] { ledger.openBox(box); },        [&] { ledger.openBox(tea); },
    };
    for (std::size_t i = 0; i < refused.size(); ++i) {
        EXPECT_THROW(refused[i](), Refusal) << i;
        EXPECT_THAT(amounts(), ElementsAre(500, 3, 0, 0, 0)) << i;
    }
}

TEST_F(LedgerTest, ABoxTellsItsPrizeAgainToWhoeverHasMissedIt) {
    ledger.changeItem(box, 2);
    const Json opened = ledger.openBoxOnce("opening", box);
    // The same key gives the stored answer, so six calls use up one of the two boxes.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(ledger.openBoxOnce("opening", box), opened);
    EXPECT_EQ(ledger.books().amountOf("Box"), 1);
}

TEST_F(LedgerTest, ABoxGivesOnePrizeAndIsGone) {
    engine::Random::ofThisThread().seed(7);
    ledger.changeItem(box, 1000);
    ledger.changeItem(emptyBox, 1);
    int boxesWithGems = 0;
    for (int i = 0; i < 1000; ++i) {
        const Json update = ledger.openBox(box);
        // Only the prize is told; that the box itself is gone is not among the changes.
        ASSERT_EQ(update["items"].size() + update["currencies"].size(), 1u) << update;
        boxesWithGems += static_cast<int>(update["currencies"].size());
    }
    // A weight of 30 in 100 makes about 300 of 1000 boxes. The fixed seed keeps the draws the same
    // in each run.
    EXPECT_NEAR(boxesWithGems, 300, 50);
    // Ties the books to what was told: 5 gems for each box with gems, 2 blankets for each other
    // one.
    EXPECT_THAT(amounts(), ElementsAre(500, 3 + 5 * boxesWithGems, 0, 2 * (1000 - boxesWithGems), 0));
    EXPECT_TRUE(ledger.openBox(emptyBox)["items"].empty());
    EXPECT_EQ(ledger.books().amountOf("Empty"), 0);
}

TEST_F(LedgerTest, WhatIsTooMuchIsLostAndToldSo) {
    constexpr int most = std::numeric_limits<int>::max();
    const Json update = ledger.changeCurrency(coins, most);
    EXPECT_EQ(update["currencies"][0]["currentBalance"], most);
    // 500 coins and the greatest int don't fit together, so the balance stops at the limit and the
    // 500 beyond it are told as lost.
    EXPECT_EQ(update["currencies"][0]["overflow"], 500);
}

TEST_F(LedgerTest, DamagedBooksStillTakeWhatIsEarned) {
    constexpr int most = std::numeric_limits<int>::max();
    Books& books = ledger.books();
    for (const char* key : {"limit Coins", "gifts", "bonuses"}) books.setText(key, "x");
    // A second connection writes past the ledger. Three thousand million is more than an int holds
    // and must be read as the greatest int, not wrapped round to a negative amount.
    engine::Database(folder.path(), Books::fileName, "CREATE TABLE IF NOT EXISTS holdings (name PRIMARY KEY, amount)")
        .run("UPDATE holdings SET amount = 3000000000 WHERE name = 'Gems'");
    ledger.changeCurrency(coins, 1);
    ledger.changeCurrency(gems, 1);
    EXPECT_THAT(amounts(), ElementsAre(501, most, 0, 0, 0));
    EXPECT_EQ(books.json("gifts"), Json::object());
    EXPECT_EQ(books.number("bonuses"), std::nullopt);
}

/// A game that is killed while it trades has paid for all that it holds, and holds all that it has paid for.
TEST_F(LedgerTest, TradesAreWholeAfterAKill) {
    // Enough for about five million purchases, so the player can't run out of coins before it is
    // killed.
    ledger.changeCurrency(coins, 1'000'000'000);
    const int before = ledger.books().amountOf("Coins");
    int reports[2];
    ASSERT_EQ(pipe(reports), 0);
    const pid_t player = fork();
    if (player == 0) {
        // The child opens its own ledger, as an SQLite connection may not be carried across a
        // fork.
        Ledger own(folder.path(), catalogue());
        for (;;) {
            own.buyBundle(1);
            // Sends one byte after each finished trade. _exit leaves without running the parent's
            // destructors, which would remove the folder.
            if (write(reports[1], "", 1) != 1) _exit(1);
        }
    }
    char done[50];
    for (std::size_t count = 0; count < sizeof done;) {
        // A read may bring fewer bytes than asked for, so it goes on until 50 trades are reported.
        const ssize_t more = read(reports[0], done, sizeof done - count);
        ASSERT_GT(more, 0);
        count += static_cast<std::size_t>(more);
    }
    kill(player, SIGKILL);
    // Waits until the player is really gone, so that it no longer holds the database when it is
    // opened again.
    waitpid(player, nullptr, 0);

    const Ledger after(folder.path(), catalogue());
    EXPECT_GE(after.books().amountOf("Tea"), 50);
    // The kill may come in the middle of a trade, so the number of teas is unknown, but each must
    // have cost exactly 200 coins.
    EXPECT_EQ(after.books().amountOf("Coins"), before - 200 * after.books().amountOf("Tea"));
}

}  // namespace
