/*
 * Sends reward links through the publisher to a played game, lets it settle and compares the books
 * with the expected balance. Malformed gifts must change nothing, while good ones are added in
 * full up to the greatest int.
 */
#include "game/backend/bridge/game_data.h"
#include "tests/game/books.h"
#include "tests/game/played_game.h"

#include <limits>

namespace {

TEST(GiftLinks, GiveAndNeverTake) {
    constexpr int most = std::numeric_limits<int>::max();
    const auto gems = [](const std::string& amount) { return R"({"id":2,"type":"CURRENCY","amount":)" + amount + "}"; };
    const auto reward = [](const std::string& lines) { return R"(,"reward":[)" + lines + "]"; };
    const TemporaryFolder data;
    PlayedGame game(data.path());
    const int before = inBooks("HardCurrency");
    // One game serves the whole table, so balances carry over and the order counts. The pair of 5
    // and -8 loses even its 5, and the last case starts at before + 7 and stops at most.
    const std::pair<std::string, int> cases[] = {
        {reward(gems("-3")), before},
        {reward(gems("5") + "," + gems("-8")), before},
        {reward(gems("4294967295")), before},
        {reward(R"({"id":2,"type":"CURRENCY"})"), before},
        {reward(R"({"id":2,"type":"CHOCOLATE","amount":1})"), before},
        {"", before},
        {reward(gems("7")), before + 7},
        {reward(gems(std::to_string(most)) + "," + gems(std::to_string(most))), most},
    };
    int token = 0;
    for (const auto& [goods, expected] : cases) {
        platform::Publisher::get().send("RewardTokenReceived",
                                        fmt::format(R"({{"token":"{}","rewardType":"deeplink"{}}})", ++token, goods));
        game.settle();
        EXPECT_EQ(inBooks("HardCurrency"), expected) << goods;
    }
    EXPECT_EQ(platform::Publisher::get().ledger().books().json("gifts").size(), 2u);
}

}  // namespace
