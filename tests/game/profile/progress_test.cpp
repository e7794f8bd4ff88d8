/*
 * Checks the progress that a profile records: missions, disasters, surgeries, movie episodes and
 * purchases. Each test calls the profile directly, or through its manager for episodes, and moves
 * the clock by hand where a pause or a wait matters.
 */
#include "game/data/rows/store_offer_tables.h"
#include "game/profile/records/mission_status.h"
#include "tests/game/profile/profile_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;

namespace {

class ProgressTest : public ProfileTest {};

TEST_F(ProgressTest, MissionsKeepTheirStateUntilItIsOverridden) {
    RecordMap<std::string, MissionStatus> missions;
    missions.add("first", std::make_shared<MissionStatus>("first", 1, now(), MissionStates::InList));
    profile.saveNewMissionData(missions);
    // Changes the record that was handed over before. The profile must hold a copy of its own, and
    // saving as new must leave a mission it already knows alone; overriding replaces it.
    missions.get("first")->missionState = MissionStates::Completed;
    profile.saveNewMissionData(missions);
    EXPECT_EQ(profile.MissionStates.get("first")->missionState, MissionStates::InList);
    EXPECT_EQ(profile.MissionStates.get("first")->nextTimeToRepeatTicks, now().ticks());
    profile.saveOverrideMissionData(missions);
    EXPECT_EQ(profile.MissionStates.get("first")->missionState, MissionStates::Completed);
}

TEST_F(ProgressTest, DisastersRestForTheirPause) {
    fill("GeneralDisasterDataEntries",
         R"([{"disastergeneraldataentriesid": "interDisasterColdown", "floatvalue": 90}])");
    profile.StarDisasterGenerationColdown();
    // The table gives 90 minutes. One second before their end the pause still holds, and exactly
    // at the end it is over.
    pass(90 * 60 - 1);
    EXPECT_TRUE(profile.IsInterGenerationColdown());
    pass(1);
    EXPECT_FALSE(profile.IsInterGenerationColdown());
}

TEST_F(ProgressTest, TheLastTenSurgeriesStayAndAllCount) {
    // With eleven scores the oldest drops out, so the list begins with 2. The statistics keep
    // counting, and the failed surgery is among the 11 completed as well as the 1 failed.
    for (int i = 1; i <= 11; ++i) {
        ProfileSurgeryData surgery;
        surgery.finalScore = i;
        surgery.failed = i == 11;
        profile.addSurgeryData(std::make_shared<ProfileSurgeryData>(surgery));
    }
    EXPECT_EQ(profile.LastSurgeries.size(), 10u);
    EXPECT_EQ(profile.LastSurgeries.front()->finalScore, 2);
    EXPECT_EQ(profile.SurgeriesStatistics.get(OperationTypes{})->completed, 11);
    EXPECT_EQ(profile.SurgeriesStatistics.get(OperationTypes{})->failed, 1);
}

TEST_F(ProgressTest, EpisodesUnlockedByTimeGetTheirPiecesOnce) {
    fill("MovieEpisodesDataEntries",
         R"([{"movieepisodeid": "pilot", "timeuntilunlockedsecs": 60, "episodepiecesrequiredtounlock": 5},
                                         {"movieepisodeid": "next", "timeuntilunlockedsecs": 60, "episodepiecesrequiredtounlock": 5}])");
    profiles.InitializeMovieEpisodesData();
    EXPECT_EQ(profile.getMovieEpisodesAllPiecesCollected(), 0);
    const auto pilot = profile.MovieEpisodesInGame.get("pilot");
    pilot->IsUnlockInProgress = true;
    pilot->UnlockingStartTime = now().toFileTime();
    // One second more than the 60 that the episode needs. The next initialization notices this and
    // unlocks it with its 5 pieces.
    pass(61);
    profiles.InitializeMovieEpisodesData();
    EXPECT_TRUE(profile.isMovieEpisodeUnlockedWithPieces("pilot"));
    // Sets the count to 7 and keeps the former 5 as the last one. If the initialization after it
    // gave the pieces again, the sum would not stay at 7.
    profile.updateMovieEpisodeUnlockProgress("pilot", 7);
    profiles.InitializeMovieEpisodesData();
    EXPECT_EQ(profile.getMovieEpisodesAllPiecesCollected(), 7);
    EXPECT_EQ(profile.getMovieEpisodeLastPiecesCollected("pilot"), 5);
}

TEST_F(ProgressTest, SomePurchasesAreLimited) {
    StoreOfferCurrencyIAPEntriesData offer;
    offer.Iapid = "starter";
    offer.Amountofallowedpurchases = 1;
    EXPECT_TRUE(profile.canOfferIapProduct(offer));
    profile.increaseIapPurchasedAmount("starter");
    EXPECT_FALSE(profile.canOfferIapProduct(offer));
    // -1 means no limit, so the purchase already counted doesn't matter.
    offer.Amountofallowedpurchases = -1;
    EXPECT_TRUE(profile.canOfferIapProduct(offer));

    profile.AddTrainingCard("card");
    profile.UseTrainingCard("card");
    // No card is left for the second use, which must change neither count.
    profile.UseTrainingCard("card");
    EXPECT_EQ(profile.TrainingUsed, 1);
    EXPECT_EQ(profile.GetTotalTrainingCardAmount(), 0);
}

}  // namespace
