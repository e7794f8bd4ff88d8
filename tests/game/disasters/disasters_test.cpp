/*
 * Drives a town's disasters from the first announcement to the claimed reward and checks the saved
 * state at the steps between. Town sets balances, reputation and time, runs frames so that the
 * disaster manager reacts, and reads the outcome back from the profile. breakOut takes a disaster
 * from preparation to its start, finishMissions meets its goals, and the reward is then claimed in
 * the panel or from the manager. PlayedTown is built repeatedly over one player folder to show
 * what outlives a run. Payments show in the books after settle, so the order of saving, settling
 * and checking matters.
 */
#include "game/backend/bridge/game_data.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/naming.h"
#include "game/data/rows/disaster_tables.h"
#include "game/disasters/disaster_internal_canvas_logic.h"
#include "game/disasters/disaster_manager.h"
#include "game/disasters/disaster_replay_order.h"
#include "game/missions/story/mission_manager.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/models/mission_narrative_scene_model.h"
#include "platform/publisher/publisher.h"
#include "tests/game/books.h"
#include "tests/game/hospital/open_hospital.h"

#include <gtest/gtest.h>

using namespace game;

namespace {

/// The town's disasters with the real tables, panels and pop-ups. It ends as a kill ends it.
class Town : public OpenHospital {
public:
    // The empty body makes Town a concrete class, so that PlayedTown can be built as a plain local
    // object inside a TEST.
    void TestBody() override {}

protected:
    static constexpr const char* first = "FleaInvasion";
    static constexpr const char* second = "LongStorm";

    explicit Town(const PlayerFolder& player) : OpenHospital(player.data.path()) {
        write("scenes/MissionNarrativeScene.json", R"({"objects": [{"name": "Story", "PanelController": {}}]})");
    }

    /// What the town may ask for.
    void stockUp() {
        GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->ForceBalance(1'000'000, "why", "test");
        for (const auto resource : {ResearchResourceType::Vaccine, ResearchResourceType::Bloodbag})
            GameData::Items()->get(Naming::Conventions::ResearchItemId(resource))->Balance(20, "why", "test", "", "");
        settle();
    }

    static DisasterManager& disasters() { return *DisasterManager::Instance(); }
    // A disaster without a saved record counts as Unactive, so callers need not tell the two cases
    // apart.
    static DisasterState stateOf(const char* id) {
        const auto saved = profile().GetDisasterState(id);
        return saved ? saved->status : DisasterState::Unactive;
    }
    static void becomeKnown(int reputation) { profile().ReputationData->currency_collected = reputation; }

    // Takes minutes and passes seconds on, so 31 becomes 1860. The frames afterwards let the code
    // that runs per frame see the new time before the caller checks a state.
    void passMinutes(double minutes) {
        pass(minutes * 60);
        uiFrame();
        uiFrame();
    }
    // Gives up after 600 frames instead of hanging. The condition is evaluated again for the
    // result, so one with side effects must bear being called once more after it has held.
    bool waitFor(const std::function<bool()>& condition) {
        for (int i = 0; i < 600 && !condition(); ++i) uiFrame();
        return condition();
    }
    /// The player reads what the hospital tells, and the story that follows.
    void readPopUp(PopUpSceneIndex expected) {
        disasters().CheckForDisasterInQueuePopUp();
        const auto popUps = PopUpManager::Instance();
        // A pop-up still loading counts as not there yet, because the next steps use its
        // controller.
        ASSERT_TRUE(waitFor([&] { return popUps->IsAnyActivePopUp() && !popUps->IsLoading(); }));
        settle();
        EXPECT_EQ(popUps->CurrentPopUpController()->popUpIndex, expected);
        popUps->CurrentPopUpController()->OnAcceptButton();
        closeStory();
    }
    // The scene flow has to be idle with an additive scene up before anything is closed; closing
    // earlier could miss a story that is still on its way.
    void closeStory() {
        const auto flow = SceneTransitionManager::Instance();
        ASSERT_TRUE(waitFor([&] {
            return flow->IsAvailableForTransition() && flow->IsAnyAdditiveSceneActive() &&
                   World::get().findScene("MissionNarrativeScene") == nullptr;
        }));
        flow->CloseAllAditiveScenes();
        ASSERT_TRUE(waitFor([&] { return isInHospital(); }));
    }
    // Expects the disaster to be InPreparation. An ASSERT that fails in a helper like this one
    // leaves just the helper, and the test itself goes on.
    void breakOut(const char* id) {
        disasters().Init();
        readPopUp(PopUpSceneIndex::DisasterStartPopUp);
        disasters().Init();
        EXPECT_FALSE(disasters().HasDisasterPopUpInQueue()) << "a new start of the game doesn't tell of it again";
        passMinutes(31);
        ASSERT_EQ(stateOf(id), DisasterState::Active);
    }

    /// As the hospital and its surgeries would.
    void reachGoal() {
        // The table row decides how the goal is met: counters are raised by the full amount, so
        // what they held before doesn't matter, donations go through the mission manager, and any
        // other family is recorded as a surgery.
        const auto mission = disasters().GetCurrentDisasterMission();
        ASSERT_TRUE(mission);
        const auto row = mission->GetMissionDataEntriesData();
        if (row->OBJECTIVEFAMILY == ObjectiveFamily::CyclesPerDepartment) {
            profile().CyclesStatistic.findOrAdd(*enumValue<DepartmentType>(row->Objectiveid)) += row->Objectiveamount;
        } else if (row->OBJECTIVEFAMILY == ObjectiveFamily::Statistics) {
            profile().PatientsDischarged += row->Objectiveamount;
        } else if (row->OBJECTIVEFAMILY == ObjectiveFamily::Donation) {
            // This takes real stock, so stockUp must have run before, and settle lets the payment
            // finish before completion is checked.
            ASSERT_TRUE(
                MissionManager::Instance()->donationCallToAction(row->Objectiveid, row->Objectiveamount, row->Entryid));
            settle();
        } else {
            const auto surgery = std::make_shared<ProfileSurgeryData>();
            surgery->missionId = mission->id;
            // Objectiveid has to be the name of an operation here, as the optional is dereferenced
            // unchecked.
            surgery->type = *enumValue<OperationTypes>(row->Objectiveid);
            profile().addSurgeryData(surgery);
        }
        // Raising counters alone doesn't move the mission; this check does. It then waits for its
        // prize until finishMissions calls FinishCurrentDisasterMission.
        MissionManager::Instance()->checkMissionsCompletion(false);
        EXPECT_EQ(mission->missionState, MissionStates::CompletedWaitPrize) << mission->id;
    }
    void finishMissions(int count) {
        for (int i = 0; i < count; ++i) {
            reachGoal();
            disasters().FinishCurrentDisasterMission();
        }
    }
};

// PlayerFolder stands first among the bases because they are built in that order: Town needs the
// folder's path in its constructor, and the folder must still exist while Town is torn down.
class DisastersTest : PlayerFolder, public Town {
protected:
    DisastersTest() : Town(static_cast<const PlayerFolder&>(*this)) { stockUp(); }
};

TEST_F(DisastersTest, OneIsLostTriedAgainAndWon) {
    // Both thresholds are tried from one below: level 8 brings no disaster, level 9 with 1099
    // reputation one that waits, and 1100 starts the preparation.
    becomeKnown(1099);
    profile().PlayerRankAndLevel->Level = 8;
    uiFrame();
    EXPECT_FALSE(disasters().CurrentDisaster());
    profile().PlayerRankAndLevel->Level = 9;
    uiFrame();
    EXPECT_EQ(stateOf(first), DisasterState::WaitingForReputation);
    becomeKnown(1100);
    uiFrame();
    EXPECT_EQ(stateOf(first), DisasterState::InPreparation);
    breakOut(first);

    // Time runs out.
    finishMissions(2);
    passMinutes(48 * 60);
    EXPECT_EQ(stateOf(first), DisasterState::WaitingForFailureConfirmation);
    disasters().Init();
    EXPECT_TRUE(disasters().HasDisasterPopUpInQueue()) << "a new start of the game must tell of it too";
    readPopUp(PopUpSceneIndex::DisasterFailPopUp);
    EXPECT_EQ(stateOf(first), DisasterState::CompletedWithFailure);
    EXPECT_TRUE(disasters().IsInInterDisasterColdown());

    // Another try costs once, however often the player taps.
    const auto lost = profile().GetDisasterState(first);
    // One short of the price of 25, so the order is refused.
    GameData::Currencies()->get(CurrencyTypes::HardCurrency)->ForceBalance(24, "why", "test");
    settle();
    EXPECT_FALSE(DisasterReplayOrder::place(*lost, 25));
    GameData::Currencies()->get(CurrencyTypes::HardCurrency)->ForceBalance(60, "why", "test");
    settle();
    EXPECT_TRUE(DisasterReplayOrder::place(*lost, 25));
    // Placed before settle, while the first order is still being paid. A second charge would leave
    // 10 instead of 35 in the books.
    EXPECT_FALSE(DisasterReplayOrder::place(*lost, 25));
    settle();
    EXPECT_EQ(inBooks("HardCurrency"), 35);
    breakOut(first);
    // All five are needed again, so the two finished in the lost attempt don't count.
    finishMissions(5);
    EXPECT_EQ(stateOf(first), DisasterState::WaitingForReward);

    // The player claims it in the panel, which pays before anything flies.
    const auto flow = SceneTransitionManager::Instance();
    flow->AddSceneAsync(std::make_shared<SceneModel>(SceneIndexEnum::DisasterMainPanel));
    ASSERT_TRUE(waitFor([&] {
        return flow->IsAvailableForTransition() &&
               flow->GetLastSceneIndexOnScreen() == SceneIndexEnum::DisasterMainPanel;
    }));
    const auto window = World::get().find<DisasterInternalCanvasLogic>();
    window->ClaimDisasterReward();
    // The second claim must change nothing; the sum of 85 below would show a reward paid twice.
    window->ClaimDisasterReward();
    EXPECT_EQ(stateOf(first), DisasterState::CompletedSuccesfully);
    settle();
    EXPECT_EQ(inBooks("HardCurrency"), 35 + 30 + 20) << "also for a new level";
    closeStory();

    // The town rests, and then waits for more people to know the hospital.
    EXPECT_FALSE(disasters().canReplay(*profile().GetDisasterState(first)));
    // Reputation is raised first, so that the rest of 4320 minutes, three days, is all that holds
    // the second disaster back: 4319 minutes are too few, one more is enough.
    becomeKnown(5000);
    passMinutes(4319);
    EXPECT_EQ(stateOf(second), DisasterState::Unactive);
    passMinutes(1);
    uiFrame();
    EXPECT_EQ(stateOf(second), DisasterState::InPreparation);
}

TEST_F(DisastersTest, TheGuideSpeaksOfALookOnlyWhenOneWasGiven) {
    const auto flow = SceneTransitionManager::Instance();
    const auto popUps = PopUpManager::Instance();
    // Gives null while another kind of scene is on top, which lets the same lambda serve as a wait
    // condition and as access to the story.
    const auto storyOnScreen = [&] {
        return std::dynamic_pointer_cast<MissionNarrativeSceneModel>(
            flow->GetLastSceneControllerOnScreen()->GetSceneModel());
    };
    becomeKnown(5000);
    profile().PlayerRankAndLevel->Level = 20;
    disasters().Init();
    passMinutes(1);
    for (const auto& [id, missions, givesLook] : {std::tuple(first, 5, false), std::tuple(second, 6, true)}) {
        SCOPED_TRACE(id);
        breakOut(id);
        finishMissions(missions);
        flow->AddSceneAsync(std::make_shared<SceneModel>(SceneIndexEnum::DisasterMainPanel), Closes::All,
                            WhileLoading::Wait);
        ASSERT_TRUE(waitFor([&] {
            return flow->IsAvailableForTransition() &&
                   flow->GetLastSceneIndexOnScreen() == SceneIndexEnum::DisasterMainPanel;
        }));
        World::get().find<DisasterInternalCanvasLogic>()->ClaimDisasterReward();
        ASSERT_TRUE(waitFor([&] {
            // Pop-ups that come up after the claim are closed from within the condition, as the
            // story might otherwise not get on screen.
            if (popUps->IsAnyActivePopUp() && !popUps->IsLoading()) popUps->CloseCurrentPopUp();
            return storyOnScreen() != nullptr;
        }));
        // Forgets what the guide has already shown, so that earlier hints don't decide the check
        // below.
        profile().ClearGodBoxSeenData();
        storyOnScreen()->OnFinish();
        EXPECT_EQ(GodBoxManager::CurrentGodBoxID() == GodBoxID::HospitalSkinsHamburgerButton, givesLook);
        if (givesLook) break;
        closeStory();
        // One minute more than the rest of 4320, so the second disaster is in preparation when the
        // loop comes round.
        passMinutes(4321);
    }
    // The look has been given by now, so the last reward of the same row has to turn into hard
    // currency.
    const auto won = DisasterManager::withRewardsForPlayer(*DataManager::Instance()->DisasterConfigDataMap.get(second));
    EXPECT_EQ(won.Rewardtypes.back(), "HardCurrency") << "nobody gets a look twice";
}

TEST_F(DisastersTest, AreAnnouncedOnceThePlayerHasTime) {
    const auto popUps = PopUpManager::Instance();
    // Edit mode holds the announcement back although it is already queued. The call is a toggle,
    // so the one further down must stay paired with it.
    hospital().ToggleEditMode();
    profile().PlayerRankAndLevel->Level = 9;
    becomeKnown(1100);
    rest();
    rest();
    EXPECT_TRUE(disasters().HasDisasterPopUpInQueue());
    EXPECT_FALSE(popUps->IsAnyActivePopUp());
    hospital().ToggleEditMode();
    // An open message holds the alarm back in the same way, until it is closed.
    popUps->ShowMessage("Something", "else");
    rest();
    EXPECT_EQ(popUps->CurrentPopUpController()->popUpIndex, PopUpSceneIndex::BasePopUp);
    popUps->CloseCurrentPopUp();
    rest();
    ASSERT_TRUE(popUps->IsAnyActivePopUp());
    const auto alarm = popUps->CurrentPopUpController();
    EXPECT_EQ(alarm->popUpIndex, PopUpSceneIndex::DisasterStartPopUp);

    // It breaks out while the player reads.
    const auto when = [&](const char* part) {
        return alarm->object().find("Card/Content/When")->find(part)->isActive();
    };
    EXPECT_TRUE(when("Remaining") && !when("Now"));
    passMinutes(31);
    EXPECT_TRUE(when("Now") && !when("Remaining"));
}

/// A player with all it takes reaches the end of every disaster.
TEST_F(DisastersTest, AllCanBeWon) {
    profile().PlayerRankAndLevel->Level = 9;
    becomeKnown(1'000'000);
    // The order of the table has to be the order in which the town meets its disasters, since each
    // round waits for exactly this id to be in preparation.
    for (const auto& [id, row] : DataManager::Instance()->DisasterConfigDataMap) {
        ASSERT_TRUE(waitFor([&, wanted = id] { return stateOf(wanted.c_str()) == DisasterState::InPreparation; }))
            << id;
        passMinutes(31);
        // Donations use up stock, so it is filled again in each round.
        stockUp();
        finishMissions(static_cast<int>(row->Missionids.size()));
        disasters().claimReward();
        settle();
        EXPECT_EQ(stateOf(id.c_str()), DisasterState::CompletedSuccesfully);
        passMinutes(4321);
    }
    EXPECT_FALSE(disasters().GetNextDisaster());
}

/// One run of the game, whose disasters last no longer than the test likes.
struct PlayedTown : Town {
    using Town::disasters, Town::finishMissions, Town::profiles, Town::settle, Town::stateOf, Town::stockUp,
        Town::uiFrame;
    // Doesn't stock up, unlike DisastersTest, because a later run has to show the balances that
    // the earlier one left.
    explicit PlayedTown(const PlayerFolder& player) : Town(player) {}

    static int gems() { return inBooks("HardCurrency"); }
    /// Also for a new level.
    static int owedGems() {
        // Adds up hard currency that is owed but not yet paid out.
        int amount = 0;
        for (const auto& reward : profile().OwedRewards)
            if (reward->type == MissionRewardType::HardCurrency) amount += reward->amount;
        return amount;
    }
    static int vaccines() { return inBooks(Naming::Conventions::ResearchItemId(ResearchResourceType::Vaccine)); }
    void begin() {
        profile().PlayerRankAndLevel->Level = 9;
        becomeKnown(1100);
        uiFrame();
        endWait();
        ASSERT_EQ(stateOf(first), DisasterState::Active);
    }
    // Clears both end times, so the next frame ends whichever wait is running: the preparation in
    // begin, or the disaster itself once it is active.
    void endWait() {
        const auto disaster = disasters().CurrentDisaster();
        disaster->preparationTimeEnding = disaster->disasterTimeEnding = {};
        uiFrame();
    }
};

TEST(DisasterOrdersTest, WhatIsPaidCountsOnceAlsoWhenTheGameEnds) {
    constexpr const char* id = "FleaInvasion";
    const PlayerFolder player;
    int gems = 0;
    {
        PlayedTown town(player);
        town.stockUp();
        town.begin();
        town.finishMissions(1);
        // Saved before the donation, so the profile on disk knows nothing of it. The next run must
        // still find 20 - 3 = 17 vaccines and the mission completed.
        town.profiles().SaveProfile();
        EXPECT_TRUE(MissionManager::Instance()->donationCallToAction("Vaccine", 3, "FleaInvasion_2"));
    }
    {
        PlayedTown town(player);
        EXPECT_EQ(town.vaccines(), 17);
        ASSERT_TRUE(town.disasters().GetCurrentDisasterMission());
        EXPECT_EQ(town.disasters().GetCurrentDisasterMission()->missionState, MissionStates::CompletedWaitPrize);

        // Lost, and another try is being paid for.
        town.endWait();
        town.disasters().FinishCurrentDisaster();
        GameData::Currencies()->get(CurrencyTypes::HardCurrency)->ForceBalance(60, "why", "test");
        town.settle();
        town.profiles().SaveProfile();
        // Again placed after the save and left unsettled; the next run has to show 60 - 25 = 35
        // and a new preparation.
        EXPECT_TRUE(DisasterReplayOrder::place(*town.disasters().CurrentDisaster(), 25));
    }
    {
        PlayedTown town(player);
        EXPECT_EQ(town.gems(), 35);
        EXPECT_EQ(town.stateOf(id), DisasterState::InPreparation);
        town.endWait();
        town.finishMissions(5);
        town.profiles().SaveProfile();
        town.disasters().claimReward();
        EXPECT_EQ(town.gems(), 35) << "a kill in this frame would leave the whole reward to be claimed";
        // The claim has so far only noted what is owed. The last run must find exactly this sum,
        // neither lost nor paid twice.
        gems = 35 + town.owedGems();
        EXPECT_GE(gems, 65);
        town.uiFrame();
    }
    PlayedTown town(player);
    EXPECT_EQ(town.stateOf(id), DisasterState::CompletedSuccesfully);
    EXPECT_EQ(town.gems(), gems);
}

TEST(DisasterOrdersTest, WhatIsGivenTooLateComesBack) {
    const PlayerFolder player;
    PlayedTown town(player);
    town.stockUp();
    town.begin();
    town.finishMissions(1);
    EXPECT_TRUE(MissionManager::Instance()->donationCallToAction("Vaccine", 3, "FleaInvasion_2"));
    // Comes before settle, so the donation is still under way when the disaster is lost, and the 3
    // vaccines return to make 20 again.
    town.disasters().SetCurrentDisasterWaitingForFailureConfirmation();
    town.settle();
    EXPECT_EQ(town.vaccines(), 20);
}

}  // namespace
