/*
 * Drives the game's reward handling from claim to balance and checks that what is earned arrives
 * once, even if the game ends in between. Rewards are first noted as owed in the saved profile,
 * then booked with the publisher server, and a new start books what is still owed. The tests
 * therefore act, let frames run or settle, and only then compare with balances read beforehand.
 * Other tests follow the scenes and callbacks around a reward, and one checks the mission table
 * itself.
 */
#include "engine/storage/database.h"
#include "engine/ui/image.h"
#include "game/backend/bridge/game_data.h"
#include "game/boosts/consumable_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/operation_tables.h"
#include "game/missions/rewards/reward_display_controller.h"
#include "game/missions/story/mission_manager.h"
#include "game/ui/models/store_reward_pop_up_model.h"
#include "platform/publisher/publisher.h"
#include "platform/publisher_server.h"
#include "tests/game/books.h"
#include "tests/game/hospital/open_hospital.h"

#include <gtest/gtest.h>

using namespace game;
using platform::PublisherServer;
using platform::ServerMood;

namespace {

// PlayerFolder has to stay the first base: bases are built in order, and OpenHospital's
// constructor already needs data.path().
class RewardsTest : protected PlayerFolder, public OpenHospital {
protected:
    RewardsTest() : OpenHospital(data.path()) {}

    static MissionManager& missions() { return *MissionManager::Instance(); }
    // Tests the condition before each frame, for at most 300 frames, and once more at the end. The
    // condition is thus called again after it has held, so it must not have side effects.
    bool waitFor(const std::function<bool()>& condition) {
        for (int i = 0; i < 300 && !condition(); ++i) uiFrame();
        return condition();
    }
};

/// One run of the game, which ends as a kill ends it.
struct RewardedGame : OpenHospital {
    using OpenHospital::settle, OpenHospital::uiFrame;
    explicit RewardedGame(const PlayerFolder& player) : OpenHospital(player.data.path()) {}
    // OpenHospital is a gtest fixture whose TestBody is pure virtual; an empty one lets a test
    // create the game as a plain object.
    void TestBody() override {}
};

TEST(Rewards, WhatIsEarnedComesOnceWheneverTheGameEnds) {
    const PlayerFolder player;
    // Declared after player, so the folder outlives every game played in it.
    std::optional<RewardedGame> game(player);
    // emplace destroys the running game before it builds the next one on the same folder, so two
    // never share the save.
    const auto killAndStart = [&] { game.emplace(player); };
    // Holds the function, not its result, so the manager is looked up afresh after each restart.
    const auto missions = MissionManager::Instance;
    const int money = inBooks("SoftCurrency"), tea = inBooks("EnergyNormal"), gems = inBooks("HardCurrency");

    // The last argument is a bonus share: 100 coins and 0.125 of them make 112.5, booked as 113.
    missions()->giveRewards({"SoftCurrency", "ConsumableEnergyNormal", "ConsumableCampaign"}, {"100", "2", "60"},
                            "MI002", "", 0.125f);
    EXPECT_EQ(inBooks("SoftCurrency"), money) << "nothing is saved yet: the mission could be claimed again";
    // The publisher books it, and the game ends before it hears of that.
    game->uiFrame();
    // Reads the stored text instead of the profile in memory, because only what is stored survives
    // the kill. Each of the three rewards has its own entry.
    EXPECT_EQ(LocalProfileData::parse(KeyValueStore::get().text("localSave"))->OwedRewards.size(), 3U);
    killAndStart();
    EXPECT_TRUE(profile().OwedRewards.empty());
    EXPECT_EQ(inBooks("SoftCurrency"), money + 113) << "half a coin is rounded up";
    EXPECT_EQ(inBooks("EnergyNormal"), tea + 2);
    const auto campaign = profile().GetConsumableDescriptor(ConsumableType::Campaign);
    // For a campaign the amount is a duration in minutes, not a number of items.
    EXPECT_EQ(campaign->effectEndFileTime - campaign->lastUsedFileTime, 60 * TimeSpan::ticksPerMinute);

    // A refusal changes nothing about what is owed.
    PublisherServer::mood = ServerMood::Refuses;
    // The refused gems stay owed, so the balance is unchanged after settling. The mood must be
    // back to Answers before the restart, which then books them.
    missions()->giveReward(5, MissionRewardType::HardCurrency, "", "MI003", "");
    game->settle();
    EXPECT_EQ(inBooks("HardCurrency"), gems);
    PublisherServer::mood = ServerMood::Answers;
    killAndStart();
    EXPECT_EQ(inBooks("HardCurrency"), gems + 5);
}

TEST_F(RewardsTest, ARoomsNewLookShowsWithItsOwnPictureAndSign) {
    const auto look = std::make_shared<StoreRewardPopUpModel>();
    look->directRewardType = MissionRewardType::DepartmentSkin;
    look->directRewardId = "DEFAULT_RECEPTION";
    PopUpManager::Instance()->ShowPopUp(look);
    const auto display = [] { return engine::World::get().find<RewardDisplayController>(); };
    // Has to be an ASSERT, since the lines below dereference the display. It is searched for on
    // each call because it may not exist in the first frames.
    ASSERT_TRUE(waitFor([&] { return display() && display()->object().isActive(); }));
    EXPECT_TRUE(display()->object().find("Look")->isActive());
    EXPECT_EQ(display()->object().find("Sign")->require<engine::Image>().picture(), "🤍");
}

TEST_F(RewardsTest, SomebodyWithoutARowOfRewardsJoinsWithoutAScene) {
    DataManager::Instance()->RewardInstancesData.remove("Nurse_Yilmaz");
    bool hasGoneOn = false;
    missions().giveRewards({"Staff"}, {"Nurse_Yilmaz"}, "MI002", "", 0, [&] { hasGoneOn = true; });
    EXPECT_TRUE(waitFor([&] { return hasGoneOn; }));
    EXPECT_TRUE(profile().hasStaffProfileDataByType("Nurse_Yilmaz"));
    EXPECT_TRUE(isInHospital());
}

/// The game can end after each time that the profile is saved.
TEST_F(RewardsTest, AClaimIsSavedWholeOrNotAtAll) {
    // Together they give reputation, a piece of a film and a floor, and let others start.
    for (const char* id : {"MI017", "ExpM01"}) {
        // The states must be in place before startMissionData, as the claims below look the
        // missions up in its list.
        const auto waiting = std::make_shared<ProfileMissionData>();
        waiting->missionState = MissionStates::CompletedWaitPrize;
        profile().MissionStates.set(id, waiting);
    }
    missions().startMissionData();
    profiles().SaveProfile();
    // A second connection to the game's own save file. The trigger is stored in that file, so it
    // also fires for writes made through the game's connection.
    engine::Database saves(data.path() / "device", KeyValueStore::fileName,
                           "CREATE TABLE IF NOT EXISTS entries (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
    // Copies each profile as it is written, so states that a later save replaces can still be
    // inspected. It is created after SaveProfile, which keeps that save out of the copies.
    saves.run(R"(
        CREATE TABLE saves (profile);
        CREATE TRIGGER saving AFTER INSERT ON entries WHEN new.key = 'localSave'
        BEGIN INSERT INTO saves VALUES (new.value); END)");
    // Boils a profile, live or parsed from a save, down to the values a claim can change, so that
    // two moments compare with one ==.
    const auto ownedNow = [](const LocalProfileData& saved, const char* mission) {
        const bool isListed = std::ranges::count(saved.ListMissions, mission, &ProfileActiveMissionData::id) > 0;
        return std::tuple(saved.ReputationData->currency_collected, saved.OwedRewards.size(), isListed,
                          saved.MissionStates.get(mission)->missionState, saved.MainNarrativeThread,
                          saved.GetExtraFloorsAmount(onlyWing),
                          saved.GetOwnedRoomAmount(DepartmentType::EXPANSION_FLOOR, onlyWing));
    };
    for (const char* id : {"MI017", "ExpM01"}) {
        saves.run("DELETE FROM saves");
        const auto before = ownedNow(profile(), id);
        // Kept in a variable because the iterator found below points into it.
        const auto listed = missions().InListMissions();
        missions().giveListMissionReward(*std::ranges::find(listed, id, &ProfileActiveMissionData::id), nullptr);
        // Taken before any frame runs, while the rewards may still be owed. Every save made by the
        // claim must already equal this state; one written halfway would differ in some part.
        const auto after = ownedNow(profile(), id);
        EXPECT_NE(before, after);
        auto each = saves.statement("SELECT profile FROM saves");
        int count = 0;
        for (; each.step(); ++count) EXPECT_EQ(ownedNow(*LocalProfileData::parse(each.text()), id), after) << id;
        // Without this, a claim that saved nothing would pass, as the loop would have nothing to
        // compare.
        EXPECT_GT(count, 0);
        settle();
    }
}

TEST_F(RewardsTest, EveryLevelIsPaidForOnce) {
    const int gems = inBooks("HardCurrency");
    // 60 is enough for two levels, but one call raises only one: level 2 with 5 gems here, level 3
    // with 5 more after the next call.
    missions().giveReward(60, MissionRewardType::Reputation, "", "", "");
    settle();
    EXPECT_EQ(profile().PlayerRankAndLevel->Level, 2);
    EXPECT_EQ(inBooks("HardCurrency"), gems + 5);
    // The rest was enough for the next level, which comes with the next surgery, even if that brings nothing.
    profile().savePlayerRankAndLevel();
    settle();
    EXPECT_EQ(profile().PlayerRankAndLevel->Level, 3);
    EXPECT_EQ(inBooks("HardCurrency"), gems + 10);
}

TEST_F(RewardsTest, ACampaignWorksAtOnceAndRaisesReputation) {
    EXPECT_EQ(MissionManager::ParseRewardAmount(MissionRewardType::Reputation, "7"), 7);
    missions().giveReward(60, MissionRewardType::ConsumableCampaign, "", "MI002", "");
    settle();
    ASSERT_TRUE(ConsumableManager::Instance()->IsCampaignEffectActive());
    // A fixed factor keeps the result independent of the game's tables: 7 times 1.5 is 10.5,
    // rounded up to 11.
    profile().GetConsumableDescriptor(ConsumableType::Campaign)->effectAmountFloat = 1.5f;
    EXPECT_EQ(MissionManager::ParseRewardAmount(MissionRewardType::Reputation, "7"), 11);
}

TEST_F(RewardsTest, TheStoryGoesOnWhenAllNewPeopleHaveIntroducedThemselves) {
    int goneOn = 0;
    const auto flow = SceneTransitionManager::Instance();
    const auto isIntroduction = [&] {
        return flow->IsAvailableForTransition() && flow->GetLastSceneIndexOnScreen() == SceneIndexEnum::GachaScene;
    };
    missions().giveRewards({"Staff", "Staff", "Reputation"}, {"Nurse_Yilmaz", "Nurse_Pippin", "1"}, "MI002", "", 0,
                           [&] { ++goneOn; });
    for (int person = 0; person < 2; ++person) {
        ASSERT_TRUE(waitFor(isIntroduction));
        // The callback has to wait for both people, so it must not have run while either
        // introduction is open.
        EXPECT_EQ(goneOn, 0);
        flow->CloseCurrentAdditiveScene();
        // The hospital must be back for at least one frame between the introductions, since
        // waitFor looks only between frames.
        ASSERT_TRUE(waitFor([&] { return isInHospital(); }));
    }
    EXPECT_EQ(goneOn, 1);
    EXPECT_TRUE(profile().hasStaffProfileDataByType("Nurse_Pippin"));

    // Nobody comes, so nothing has to wait.
    missions().giveRewards({"Staff"}, {"Nurse_Nobody"}, "MI002", "", 0, [&] { ++goneOn; });
    // Checked without running a frame: the callback is called within giveRewards itself.
    EXPECT_EQ(goneOn, 2);
}

/// A tap that the player makes twice while the publisher still thinks.
TEST_F(RewardsTest, ADonationIsPaidOnce) {
    profile().MissionStates.get("MI002")->missionState = MissionStates::InList;
    missions().startMissionData();
    GameData::Currencies()->get(CurrencyTypes::HardCurrency)->ForceBalance(100, "why", "test");
    settle();
    // No frame runs between the two calls, so the second arrives while the first is still pending.
    // Paid once, 100 becomes 50; paid twice, it would be 0.
    EXPECT_TRUE(missions().donationCallToAction("HardCurrency", 50, "MI002"));
    missions().donationCallToAction("HardCurrency", 50, "MI002");
    settle();
    EXPECT_EQ(inBooks("HardCurrency"), 50);
    // One more than the 50 left, so the donation is turned down and the store opens instead.
    EXPECT_FALSE(missions().donationCallToAction("HardCurrency", 51, "MI002"));
    EXPECT_TRUE(waitFor(
        [] { return SceneTransitionManager::Instance()->GetLastSceneIndexOnScreen() == SceneIndexEnum::StoreScene; }));
}

TEST_F(RewardsTest, EveryMissionLeadsSomewhere) {
    const auto data = DataManager::Instance();
    for (const auto& [id, row] : data->MissionDataMap) {
        // Max is the result when no action fits the row. Operate needs more: the objective must
        // name an operation type, and the operations table needs a row under the mission's own id.
        const CallToActionType call =
            MissionManager::getCallToActionType(row->OBJECTIVEFAMILY, row->Objectiveid, row->OBJECTIVEAMOUNTDIRECTION);
        EXPECT_NE(call, CallToActionType::Max) << id;
        if (call == CallToActionType::Operate) {
            EXPECT_TRUE(enumValue<OperationTypes>(row->Objectiveid)) << id;
            EXPECT_TRUE(data->OperationsForMissionsDataMap.contains(id)) << id;
        }
    }
}

}  // namespace
