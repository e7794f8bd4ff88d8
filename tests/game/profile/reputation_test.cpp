/*
 * Checks how earned reputation turns into levels and ranks. UpdateReputation moves the balance
 * alone, and savePlayerRankAndLevel then pays for a level out of it, so the tests book first, save
 * next, and compare level, rank and balance through expect.
 */
#include "game/missions/story/mission_manager.h"
#include "game/research/research_topic_manager.h"
#include "tests/game/profile/profile_fixture.h"

using namespace game;

namespace {

class ReputationTest : public ProfileTest {
protected:
    ReputationTest() {
        root.add<MissionManager>();
        root.add<ResearchTopicManager>();
        fill("PlayerLevelEntries", R"([{"level": 2, "levelreputationrequirement": 100, "refillstaff": true},
                                       {"level": 3, "levelreputationrequirement": 100}])");
        fill("PlayerRankEntries",
             R"([{"rankid": 1, "ranklevelrequirement": 1}, {"rankid": 2, "ranklevelrequirement": 3}])");
    }

    void expect(int level, int rank, int reputation) {
        EXPECT_EQ(profile.PlayerRankAndLevel->Level, level);
        EXPECT_EQ(profile.PlayerRankAndLevel->Rank, rank);
        EXPECT_EQ(profiles.GetReputation(), reputation);
    }
};

TEST_F(ReputationTest, ReputationIsPaidForOneLevelAtATime) {
    profile.AddNewStaff("ada", 0, 0, 0);
    profile.StaffOwned[0]->EnergyMaximumFloat = 50;
    profiles.UpdateReputation(99, true);
    profile.savePlayerRankAndLevel();
    expect(1, 1, 99);

    // Gains of zero or less change nothing: 99 + 31 = 130, of which level 2 takes 100 and leaves
    // 30. Its refillstaff also fills the staff's energy.
    profiles.UpdateReputation(0, true);
    profiles.UpdateReputation(-5, true);
    profiles.UpdateReputation(31, true);
    profile.savePlayerRankAndLevel();
    expect(2, 1, 30);
    EXPECT_TRUE(profile.StaffOwned[0]->isAtFullEnergy());

    // The last level can be reached, and no more than that.
    profiles.UpdateReputation(500, true);
    expect(2, 1, 100);
    profile.savePlayerRankAndLevel();
    // Level 3 was the last one and brought rank 2 with it. Nothing is left to pay for, so these 10
    // are not kept.
    profiles.UpdateReputation(10, true);
    expect(3, 2, 0);
    EXPECT_EQ(profiles.GetTotalReputation(), 200);
}

TEST_F(ReputationTest, ABalanceForSeveralLevelsGivesOne) {
    fill("PlayerLevelEntries", R"([{"level": 4, "levelreputationrequirement": 100}])");
    profiles.UpdateReputation(350, true);
    profile.savePlayerRankAndLevel();
    expect(2, 1, 250);
    // Spending stops at 0, and only the 250 that were there count as spent. With the 100 paid for
    // level 2 that makes 350.
    profiles.UpdateReputation(400, false);
    expect(2, 1, 0);
    EXPECT_EQ(profile.ReputationData->currency_spent, 350);
}

}  // namespace
