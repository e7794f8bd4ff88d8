/*
 * Follows timed boosts from their start through their end to the claim that removes them from the
 * profile. The fixture fills the data tables, starts the level manager that scales boosts, and
 * records start and end events in one list. Tests move the clock with pass() and then run a frame,
 * after which the manager has noticed the change. A second manager on the same profile plays the
 * part of the next run of the game.
 */
#include "game/boosts/game_boosts_manager.h"
#include "game/boosts/research_tree_level_manager.h"
#include "tests/game/profile/profile_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;

namespace {

class BoostsTest : public ProfileTest {
protected:
    BoostsTest() {
        fill("GameBoostsDataEntries",
             R"([{"entryid": "A", "gameboosttype": "PatientsGenerator", "timespan": 10, "effectmultiplier": 2},
            {"entryid": "B", "gameboosttype": "Beds", "timespan": 5, "effectmultiplier": 1}])");
        setCap(10);
    }
    // May be called again within a test: the map is emptied, refilled with the new cap in row
    // 10000, and the level manager started anew to take it up.
    void setCap(float cap) {
        data.TreeLevelScaleDataMap.clear();
        fill("TreeLevelScaleDataEntries",
             R"([{"treelevel": 1, "gameboostpercent": [0, 0, 0]}, {"treelevel": 5, "gameboostpercent": [0.5, 0, 0]},
                {"treelevel": 9999, "gameboostpercent": [0.1, 0, 0]}, {"treelevel": 10000, "gameboostpercent": [)" +
                 std::to_string(cap) + ", 10, 10]}]");
        levels.StartResearchData();
    }
    // The listeners are added after startBoostsData, so what is raised during that call isn't in
    // heard.
    void start(GameBoostsManager& manager) {
        manager.startBoostsData();
        manager.OnGameBoostStart.add([this](const auto& boost) { heard.push_back("start " + boost->boostId); });
        manager.OnGameBoostEnd.add([this](const auto& boost) { heard.push_back("end " + boost->boostId); });
    }

    ResearchTreeLevelManager& levels = root.add<ResearchTreeLevelManager>();
    GameBoostsManager& boosts = root.add<GameBoostsManager>();
    std::vector<std::string> heard;
};

TEST_F(BoostsTest, RunsFromTheStartToTheClaim) {
    // Before startBoostsData even a known boost is refused.
    EXPECT_FALSE(boosts.StartGameBoost("A", 1));
    start(boosts);
    const auto shown = boosts.GetGameBoostById("A", 1);
    EXPECT_TRUE(shown->IsTempInstance() && !shown->HasStarted() && !shown->HasExpired() && !shown->IsValid());

    EXPECT_TRUE(boosts.StartGameBoost("A", 2));
    EXPECT_FALSE(boosts.StartGameBoost("A", 2));
    EXPECT_FALSE(boosts.StartGameBoost("unknown", 1));
    // The object handed out for display before the start is the one that now runs and is stored in
    // the profile, so whoever held it sees the change.
    EXPECT_EQ(boosts.GetActiveGameBoostStatus("A"), shown);
    EXPECT_THAT(profile.ProfileGameBoostsStatus, ElementsAre(shown));
    EXPECT_TRUE(boosts.IsBoostActive(GameBoostType::PatientsGenerator, false));
    EXPECT_FALSE(boosts.IsBoostActive(GameBoostType::PatientsGenerator, true));

    // A lasts 10 minutes. At 600 seconds it still counts as valid, and one second later it has
    // ended.
    pass(600);
    frame(1);
    EXPECT_TRUE(shown->IsValid());
    pass(1);
    frame(1);
    EXPECT_TRUE(boosts.IsGameBoostCompleted("A"));
    EXPECT_THAT(heard, ElementsAre("start A", "end A"));
    // An ended boost stays in the profile until it is claimed. The second claim below finds
    // nothing and does no harm, and then A can start again.
    EXPECT_EQ(profile.ProfileGameBoostsStatus.size(), 1u);
    boosts.EndCompletedGameBoost("A");
    boosts.EndCompletedGameBoost("A");
    EXPECT_TRUE(profile.ProfileGameBoostsStatus.empty());
    EXPECT_TRUE(boosts.StartGameBoost("A", 1));
}

TEST_F(BoostsTest, GoesOnWhileTheGameIsClosed) {
    start(boosts);
    boosts.StartGameBoost("A", 3);
    boosts.StartGameBoost("B", 3);
    // A claim that comes too early takes nothing away.
    boosts.EndCompletedGameBoost("A");
    // Of A's 600 seconds 200 are left, while B's 300 have run out.
    pass(400);
    heard.clear();
    auto& next = root.add<GameBoostsManager>();
    start(next);
    EXPECT_TRUE(next.IsBoostActive("A"));
    EXPECT_TRUE(next.IsGameBoostCompleted("B"));
    EXPECT_EQ(next.GetActiveGameBoostStatus("A")->timeRemainingSecs(), 200);
    // The new manager announces neither the boost that goes on nor the one that ended meanwhile.
    EXPECT_TRUE(heard.empty());
}

TEST_F(BoostsTest, GrowsWithTheLevelOfTheTree) {
    // Level 7 is two above the row for level 5, and each of those adds the 0.1 of row 9999: 2 * (1
    // + 0.5 + 2 * 0.1) = 3.4.
    EXPECT_FLOAT_EQ(GameBoostStatus("A", 7).localEffectMultiplier(), 3.4f);
    EXPECT_FLOAT_EQ(GameBoostStatus("A", 0).localEffectMultiplier(), 2);
    EXPECT_FLOAT_EQ(GameBoostStatus("A", 7).localTimeSpan(), 10);
    setCap(1.5f);
    // The cap holds for the finished multiplier, so it cuts even the unscaled 2 down to 1.5.
    EXPECT_FLOAT_EQ(GameBoostStatus("A", 0).localEffectMultiplier(), 1.5f);
    ProfileGameBoostStatus saved;
    saved.boostId = "A";
    // A status made from a saved record that has just its id keeps the table's 2, past the cap.
    EXPECT_FLOAT_EQ(GameBoostStatus(saved).localEffectMultiplier(), 2);
}

}  // namespace
