/*
 * Checks how the outcome of a surgery becomes a score, a reputation and shares for speed, accuracy
 * and efficiency. The tests start from one won surgery and change single values of it. The last
 * one restarts the game on the same player folder to see that a win kept before its score was
 * shown is credited once.
 */
#include "game/surgery/score/surgery_score.h"

#include "game/profile/records/profile_surgery_data.h"
#include "tests/game/books.h"
#include "tests/game/hospital/open_hospital.h"

#include <gtest/gtest.h>

#include <optional>

using namespace game;

namespace {

const ScoreMultipliers multipliers{.mistakes = 20, .life = 10, .time = 5, .reputation = 0.1f, .campaign = 1.5f};

SurgeryOutcome wonSurgery() {
    SurgeryOutcome outcome;
    outcome.won = true;
    outcome.difficulty = 2;
    outcome.operationTime = 100;
    outcome.parTime = 60;
    outcome.timeLeft = 42.7f;
    outcome.lifePoints = 3;
    outcome.errors = 2;
    outcome.surgeryActions = 10;
    outcome.toolsEfficiency = 0.6f;
    return outcome;
}

TEST(SurgeryScore, CountsWhatIsLeftAgainstTheMistakes) {
    const auto record = scoreOf(wonSurgery(), multipliers);
    // Three lives at 10 give 30, and two errors at 20 cost 40. The time counts in whole seconds,
    // 42 * 5 = 210, where 42.7 would give 213.5. Together 200 + 30 + 210 - 40 = 400, a tenth of
    // which is the reputation. Accuracy is the share of actions without an error, 8 of 10.
    EXPECT_EQ(record->lifePointsFinalScore, 30);
    EXPECT_EQ(record->timeFinalScore, 210);
    EXPECT_EQ(record->mistakesFinalScore, 40);
    EXPECT_EQ(record->initialScore, 200);
    EXPECT_EQ(record->finalScore, 400);
    EXPECT_EQ(record->reputationFinal, 40);
    EXPECT_FLOAT_EQ(record->accuracy, 0.8f);
    EXPECT_FLOAT_EQ(record->efficiency, 0.6f);

    SurgeryOutcome advertised = wonSurgery();
    advertised.campaignActive = true;
    EXPECT_EQ(scoreOf(advertised, multipliers)->reputationFinal, 60);

    SurgeryOutcome clumsy = wonSurgery();
    // Thirty errors cost 600 against 440 gained, and they outnumber the ten actions. Both the
    // score and the accuracy stop at zero instead of going negative.
    clumsy.errors = 30;
    EXPECT_EQ(scoreOf(clumsy, multipliers)->finalScore, 0);
    EXPECT_EQ(scoreOf(clumsy, multipliers)->accuracy, 0);
}

TEST(SurgeryScore, ALostSurgeryBringsNothing) {
    SurgeryOutcome outcome = wonSurgery();
    outcome.won = false;
    outcome.campaignActive = true;
    const auto record = scoreOf(outcome, multipliers);
    EXPECT_TRUE(record->failed);
    EXPECT_EQ(record->finalScore, 0);
    EXPECT_EQ(record->reputationFinal, 0);
    EXPECT_EQ(record->speed + record->accuracy + record->efficiency, 0);
}

TEST(SurgeryScore, EachStartedFifthBeyondAGoodTimeCostsSpeed) {
    const struct {
        float taken, speed;
    } cases[] = {{60, 1}, {70, 0.6f}, {99, 0}};
    // The fifths divide the 40 seconds between the good time of 60 and the full 100, so each is 8
    // long. Taking 70 is 10 too many, which starts a second fifth and leaves 0.6; taking 99 starts
    // the fifth one and leaves 0.
    for (const auto& [taken, speed] : cases) {
        SurgeryOutcome outcome = wonSurgery();
        outcome.timeLeft = outcome.operationTime - taken;
        EXPECT_NEAR(scoreOf(outcome, multipliers)->speed, speed, 1e-5) << taken;
    }
}

/// One run of the game, which ends as a kill ends it.
struct KilledGame : OpenHospital {
    explicit KilledGame(const PlayerFolder& player) : OpenHospital(player.data.path()) {}
    void TestBody() override {}
};

TEST(SurgeryScore, AWinCountsOnceAlthoughTheGameEndsBeforeTheScore) {
    const PlayerFolder player;
    // Declared after the player folder, so the folder outlives each game that runs on it.
    std::optional<KilledGame> game(player);
    const int gems = inBooks("HardCurrency"), level = profile().PlayerRankAndLevel->Level;
    SurgeryOutcome outcome = wonSurgery();
    outcome.operationEntryId = "MI000";
    outcome.timeLeft = 300;
    keepWinUntilScore(outcome);
    // The first start has to credit the kept win and the second must not do so again. Emplacing
    // destroys the running game before the next one opens the same folder.
    for (const char* start : {"first", "second"}) {
        game.emplace(player);
        ASSERT_EQ(profile().LastSurgeries.size(), 1U) << start;
        EXPECT_EQ(profile().LastSurgeries[0]->missionId, "MI000");
        EXPECT_FALSE(profile().LastSurgeries[0]->failed);
        // The total equals the reputation of this single surgery, so crediting it twice would show
        // here.
        EXPECT_EQ(ProfileManager::Instance()->GetTotalReputation(), profile().LastSurgeries[0]->reputationFinal);
        EXPECT_EQ(profile().PlayerRankAndLevel->Level, level + 1);
        EXPECT_EQ(inBooks("HardCurrency"), gems + 5) << start;
    }
}

}  // namespace
