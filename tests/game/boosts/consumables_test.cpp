/*
 * Plays consumables through a launched game, from the balance in the publisher's books to the
 * effect and its end in the profile. give() changes the balance alone, and win() also tells the
 * ConsumableManager, which then starts or extends a timed effect. Time moves by setting the
 * server's time, and frames have to run after each step before results are there. The publisher's
 * mood decides whether a use is answered, refused or left open.
 */
#include "game/backend/bridge/game_data.h"
#include "game/boosts/consumable_manager.h"
#include "game/core/connection/time_manager.h"
#include "game/profile/profile_manager.h"
#include "game/store/purchases/store_orders.h"
#include "platform/publisher/publisher.h"
#include "platform/publisher_server.h"
#include "tests/game/books.h"
#include "tests/game/launched_game.h"

#include <gmock/gmock.h>

using namespace game;
using platform::PublisherServer;
using platform::ServerMood;

namespace {

class ConsumablesTest : public LaunchedGame {
protected:
    ConsumablesTest() : LaunchedGame(dataFolder()) {
        wayToHospitalAsVeteran();
        settle();
    }
    // Static because the base class needs the path before any member of this class exists. Each
    // call makes a new folder and then drops the one before, so no test sees the data of another.
    static std::filesystem::path dataFolder() {
        static std::unique_ptr<TemporaryFolder> folder;
        folder = std::make_unique<TemporaryFolder>();
        return folder->path();
    }
    void settle() {
        for (int i = 0; i < 10; ++i) uiFrame();
    }
    void pass(double minutes) {
        const auto clocks = TimeManager::Instance();
        // Negative minutes set the clock back.
        clocks->setTimeFromServer(clocks->CurrentTime() + TimeSpan::fromMinutes(minutes));
        settle();
    }
    /// As a reward gives it.
    void win(ConsumableType type, int amount) {
        // give() settles, so the balance has had its frames before the manager hears of the
        // reward.
        give(type, amount);
        consumables().OnConsumableRewardReceived(amount, type);
    }
    // Leaves the manager untold, as when the game is killed between a purchase and its reward.
    void give(ConsumableType type, int amount) {
        GameData::Items()->get(type)->Balance(amount, "Test", "Test");
        settle();
    }
    static ConsumableManager& consumables() { return *ConsumableManager::Instance(); }
    static ConsumableDescriptor& record(ConsumableType type) {
        return *ProfileManager::Instance()->LocalProfileData->GetConsumableDescriptor(type);
    }
};

TEST_F(ConsumablesTest, WorkForTheirTimeAndAreThenUsedUp) {
    constexpr auto type = ConsumableType::Insurance;
    win(type, 30);
    const std::int64_t firstUse = record(type).lastUsedFileTime;
    pass(10);
    win(type, 30);
    EXPECT_EQ(record(type).lastUsedFileTime, firstUse);
    // The amount is in minutes. The second 30 are added to the running effect, so it ends 60
    // minutes after the first use, which itself stays as it was.
    EXPECT_EQ(record(type).effectEndFileTime, firstUse + 60 * TimeSpan::ticksPerMinute);
    // The checks stand at 59 and 61 minutes, one to either side of the end.
    pass(49);
    EXPECT_TRUE(consumables().IsInsuranceEffectActive());
    pass(2);
    EXPECT_FALSE(consumables().IsInsuranceEffectActive());
    // The end takes the amount out of the books and counts it as spent: 30 + 30 = 60.
    EXPECT_EQ(inBooks(enumName(type)), 0);
    EXPECT_EQ(record(type).spent, 60);

    // Later ones begin anew.
    win(type, 5);
    EXPECT_TRUE(consumables().IsInsuranceEffectActive());
    pass(6);
    EXPECT_FALSE(consumables().IsInsuranceEffectActive());
}

TEST_F(ConsumablesTest, WorkNoLongerAfterAClockIsSetBack) {
    win(ConsumableType::Insurance, 30);
    ProfileManager::Instance()->SaveProfile();
    // A day back. With its end left where it was, the effect would last another 24 and a half
    // hours; instead it is over after 31 minutes. The profile is saved on both sides of the jump.
    pass(-24 * 60);
    ProfileManager::Instance()->SaveProfile();
    EXPECT_TRUE(consumables().IsInsuranceEffectActive());
    pass(31);
    EXPECT_FALSE(consumables().IsInsuranceEffectActive());
}

TEST_F(ConsumablesTest, EndsAreToldAndWhatAKillLeftIsTakenUp) {
    int told = 0;
    consumables().campaignEndAction.add([&] { ++told; });
    win(ConsumableType::Campaign, 45);
    EXPECT_FLOAT_EQ(consumables().GetCampaignEffectAmount(), 1.25f);
    pass(46);
    EXPECT_EQ(told, 1);

    // Bought, and killed before the profile was saved.
    give(ConsumableType::BuilderConsumable, 1);
    // The books have the item, but nobody told the manager, so there is no effect until Init
    // compares them.
    EXPECT_EQ(consumables().GetActiveBuilderEffectAmount(), 0);
    consumables().Init(isStillToCome);
    EXPECT_EQ(consumables().GetActiveBuilderEffectAmount(), 1);
    pass(59);
    // Init must not begin a running effect again: the hour still counts from the first Init, so it
    // is over at 61 minutes.
    consumables().Init(isStillToCome);
    EXPECT_TRUE(consumables().IsBuilderEffectActive());
    pass(2);
    EXPECT_FALSE(consumables().IsBuilderEffectActive());
}

TEST_F(ConsumablesTest, PacksAndDrinksAreUsedOneByOne) {
    constexpr auto type = ConsumableType::EnergyGold;
    int used = 0;
    const auto use = [&](ConsumableType which) {
        consumables().SetConsumableUse(which, [&](const PlayerItemData&) { ++used; });
        settle();
    };
    use(type);
    // With none in stock the callback isn't called.
    EXPECT_EQ(used, 0);
    win(type, 2);
    use(type);
    // Winning energy doesn't use it: of two, one use leaves one.
    EXPECT_EQ(consumables().GetEnergyItemAmount(MissionRewardType::ConsumableEnergyGold), 1);
    EXPECT_EQ(consumables().GetEnergyItemAmountRecovered(type), 100);
    PublisherServer::mood = ServerMood::Refuses;
    use(type);
    // A refused use neither calls back nor counts as spent.
    EXPECT_EQ(used, 1);
    EXPECT_EQ(record(type).spent, 1);
}

TEST_F(ConsumablesTest, APackInUseCantBeTakenAgain) {
    win(ConsumableType::Hypothermy, 1);
    EXPECT_EQ(consumables().GetHypothermyItemAmount(), 1);
    PublisherServer::mood = ServerMood::Silent;
    consumables().SetConsumableUse(ConsumableType::Hypothermy);
    // The answer never comes, yet the pack is already gone from the amount on offer, so a second
    // tap can't use it twice.
    EXPECT_EQ(consumables().GetHypothermyItemAmount(), 0);
}

}  // namespace
