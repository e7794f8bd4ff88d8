#include "engine/base/random.h"
#include "game/backend/bridge/game_data.h"
#include "game/data/catalogue.h"
#include "game/profile/profile_manager.h"
#include "game/store/iap_manager.h"
#include "platform/app_store/app_store.h"
#include "platform/publisher_server.h"
#include "tests/game/played_game.h"

#include <gmock/gmock.h>

#include <map>
#include <memory>

using namespace game;
using platform::AppStore;
using platform::PaymentMood;
using platform::PublisherServer;
using platform::ServerMood;

namespace {

void buy(const std::string& product) {
    IAPManager::Instance()->PurchaseProductByID(product, "test", [] {});
}

class Purchases : public testing::Test {
protected:
    /// What a package brings.
    static std::map<std::string, int> contentsOf(const std::string& product) {
        std::map<std::string, int> contents;
        for (const auto& package : makeCatalogue().packages)
            if (package.id == product)
                for (const auto& line : package.contents) contents[line.name] += line.amount;
        return contents;
    }

    TemporaryFolder data;
};

const std::string gems = "whiskerfield.gems.handful", pack = "whiskerfield.pack.starter";

TEST_F(Purchases, AreHandedOutOnceOrRefused) {
    struct Case {
        PaymentMood mood;
        int timesPaid;
    };
    const std::vector<Case> cases{{PaymentMood::Pays, 1},     {PaymentMood::PaysTwice, 1}, {PaymentMood::Cancels, 0},
                                  {PaymentMood::Declines, 0}, {PaymentMood::Forges, 0},    {PaymentMood::Reuses, 0},
                                  {PaymentMood::Fails, 0}};
    PlayedGame game(data.path());
    const int amount = contentsOf(gems).at("HardCurrency");
    for (const Case& each : cases) {
        SCOPED_TRACE(enumName(each.mood));
        AppStore::mood = each.mood;
        const int before = PlayedGame::inBooks("HardCurrency");
        buy(gems);
        game.settle();
        EXPECT_EQ(PlayedGame::inBooks("HardCurrency"), before + each.timesPaid * amount);
        // Nothing keeps the player from trying again.
        AppStore::mood = PaymentMood::Pays;
        buy(gems);
        game.settle();
        EXPECT_EQ(PlayedGame::inBooks("HardCurrency"), before + (each.timesPaid + 1) * amount);
    }
}

TEST_F(Purchases, OfAThousandNoneIsLostAndNoneDoubled) {
    constexpr int games = 12, purchases = 85;
    Random& random = Random::ofThisThread();
    std::map<std::string, int> before;
    for (int i = 0; i < games; ++i) {
        AppStore::mood = PaymentMood::Pays;
        PublisherServer::mood = ServerMood::Answers;
        PlayedGame game(data.path());
        if (i == 0)
            for (const std::string& product : {gems, pack})
                for (const auto& [name, amount] : contentsOf(product)) before[name] = PlayedGame::inBooks(name);
        for (int j = 0; j < purchases; ++j) {
            AppStore::mood = static_cast<PaymentMood>(random.between(1, 8));
            PublisherServer::mood = random.between(0, 9) == 0 ? ServerMood::Refuses : ServerMood::Answers;
            buy(random.between(0, 1) == 0 ? gems : pack);
            game.play(random.between(0, 4));
        }
    }
    AppStore::mood = PaymentMood::Pays;
    PublisherServer::mood = ServerMood::Answers;
    PlayedGame game(data.path());
    game.settle();
    std::map<std::string, int> expected = before;
    std::map<std::string, int> timesPaid;
    for (const std::string& product : AppStore::get().history()) {
        ++timesPaid[product];
        for (const auto& [name, amount] : contentsOf(product)) expected[name] += amount;
    }
    EXPECT_GT(timesPaid[gems] + timesPaid[pack], games);
    for (const auto& [name, amount] : expected) EXPECT_EQ(PlayedGame::inBooks(name), amount) << name;
    for (const auto& [product, times] : timesPaid)
        EXPECT_EQ(ProfileManager::Instance()->LocalProfileData->getIapPurchasedDataByBundleID(product)->TimesPurchased,
                  times)
            << product;
}

}  // namespace
