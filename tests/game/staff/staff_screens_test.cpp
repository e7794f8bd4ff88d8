/*
 * Plays the staff screens in a launched game: training a stat, eating a meal, receiving new staff,
 * and the slots in which a team is chosen. Payments go to a simulated publisher whose mood and
 * delay the tests change, so an order can be refused, answered late or cut off halfway. The tests
 * then compare the nurse's record, the publisher's books and the order kept in the store, which
 * must agree however often an order is taken up. Smaller screens are built from JSON scenes and
 * checked by which of their parts are active.
 */
#include "engine/scene/component_types.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/staff/base_staff_controller.h"
#include "game/staff/meal_order.h"
#include "game/staff/staff_info_card.h"
#include "game/staff/staff_more_info_scene_controller.h"
#include "game/staff/staff_slot_controller.h"
#include "game/staff/training_canvas_logic.h"
#include "game/staff/training_order.h"
#include "platform/publisher/publisher.h"
#include "platform/publisher_server.h"
#include "tests/game/books.h"
#include "tests/game/launched_game.h"

#include <gmock/gmock.h>

using namespace game;
using platform::PublisherServer;
using platform::ServerMood;

namespace {

// A base class instead of a member: bases are built in the order they are listed, before any
// member, and the launched game needs the folder's path in its constructor.
struct DataFolder {
    const TemporaryFolder data;
};

/// A task that wants a nurse with some training, and anybody.
class Team : public BaseStaffController {
public:
    void created() override {
        BaseStaffController::created();
        // The first place wants a nurse, the second takes anybody.
        _staffCategoryNeeded = {StaffCategory::NURSE, StaffCategory::NONE};
        // The base works on the same vector as the test, so the test can read and change the team
        // from outside.
        _staffIds = ids;
        for (int i = 0; i < 2; ++i) {
            StaffSlotController::Selection place;
            place.slotNumber = i;
            // Passes the choice of a place on to the base, which enters it in the team.
            place.staffSelected = [this](int slot, const auto& staff) { onStaffSelected(slot, staff); };
            GetStaffSlotIndex(i)->initForSelection(place);
        }
    }
    // Nine numbers for two places, with -1 for nobody. The spare ones let a test put somebody
    // where no place exists.
    const std::shared_ptr<std::vector<int>> ids = std::make_shared<std::vector<int>>(9, -1);
};
// Makes the type known by name, so that a JSON scene can hold a "Team" component.
const Registered<Team> registered;

/// A nurse's own screen, with ten notes on skill: five are for the first level, ten for the second.
class StaffScreensTest : DataFolder, public LaunchedGame {
protected:
    StaffScreensTest() : LaunchedGame(data.path()) {
        wayToHospitalAsVeteran();
        // Exact balances make the later sums checkable: the first level costs 5 of these 10 notes
        // and 50 of the 1000 in cash.
        GameData::Items()->get(TrainingItemTypes::Skill)->ForceBalance(10, "why", "test");
        GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->ForceBalance(1000, "why", "test");
        auto& profile = *ProfileManager::Instance()->LocalProfileData;
        nurse = profile.GetStaffProfileDataByID(profile.AddNewStaff("Nurse_Calder", 0, 0, 0));
        // The balances and the new nurse get their frames before her screen opens.
        settle();
        SceneTransitionManager::Instance()->AddSceneAsync(std::make_shared<StaffMoreInfoSceneModel>(nurse->StaffID));
        settle();
    }

    void settle() {
        // Plays 20 frames of 0.1, two seconds in all, enough here for an order to be answered.
        for (int i = 0; i < 20; ++i) uiFrame(0.1);
    }
    // Starts the training as a used card does. It merely begins the order; skill and books change
    // in later frames.
    void learnSkill() { World::get().find<TrainingCanvasLogic>()->onCardUsed(TrainingItemTypes::Skill); }

    RecordPtr<ProfileStaffData> nurse;
};

TEST_F(StaffScreensTest, ALevelCountsOnceItIsPaidAndOnlyOnce) {
    // A refused payment must cost nothing, teach nothing and leave the button usable for another
    // try.
    PublisherServer::mood = ServerMood::Refuses;
    learnSkill();
    settle();
    EXPECT_EQ(nurse->Skill, 0);
    EXPECT_EQ(inBooks("Skill"), 10);
    EXPECT_EQ(inBooks("SoftCurrency"), 1000);
    EXPECT_TRUE(World::get().find<TrainingCanvasLogic>()->TrainingButton(TrainingItemTypes::Skill)->isInteractable());

    // The second tap comes before the publisher's answer, and so does the way out.
    PublisherServer::mood = ServerMood::Answers;
    learnSkill();
    learnSkill();
    // Closes the screen while the order is under way; the level must arrive without the screen
    // that asked for it.
    SceneTransitionManager::Instance()->CloseCurrentAdditiveScene();
    settle();
    // One level for two taps: skill 5, notes 10 - 5 = 5, cash 1000 - 50 = 950.
    EXPECT_EQ(nurse->Skill, 5);
    EXPECT_EQ(inBooks("Skill"), 5);
    EXPECT_EQ(inBooks("SoftCurrency"), 950);
}

TEST_F(StaffScreensTest, ALevelWhoseNotesTheBooksDontTakeYetIsPaidOnce) {
    // The delay lets the mood change between the parts of one payment, so the cash gets through
    // and the notes don't.
    PublisherServer::seconds = 0.1;
    learnSkill();
    // The cash is booked, and nothing after it.
    PublisherServer::mood = ServerMood::Refuses;
    settle();
    PublisherServer::mood = ServerMood::Answers;
    PublisherServer::seconds = 0;
    learnSkill();
    settle();
    // Takes up kept orders on top of the second tap. Neither may take the cash again, so 50 is
    // missing afterwards and not 100.
    KeptOrders::takeUpAll(KeptOrders::Needs::Hospital);
    settle();
    EXPECT_EQ(nurse->Skill, 5);
    EXPECT_EQ(inBooks("Skill"), 5);
    EXPECT_EQ(inBooks("SoftCurrency"), 950);
}

/// The game ends between the payment and its answer; the profile doesn't know yet.
TEST_F(StaffScreensTest, WhatWasPaidBeforeAKillIsLearntAfterIt) {
    learnSkill();
    // Copies the kept order while it is still waiting, before the frames that finish and remove
    // it.
    const std::string order = store.text("trainingOrder");
    EXPECT_FALSE(order.empty());
    settle();
    // Puts the profile back to before the level, including its list of fulfilled orders, while the
    // books keep the payment. That is the state a kill leaves behind.
    nurse->Skill = 0;
    ProfileManager::Instance()->LocalProfileData->FulfilledOrders.clear();
    // The first start finds the order missing from the profile and gives the level. The second
    // finds it noted as fulfilled and must add nothing. The books stay at 5 and 950 both times.
    for (int start = 0; start < 2; ++start) {
        store.setText("trainingOrder", order);
        KeptOrders::takeUpAll(KeptOrders::Needs::Hospital);
        settle();
        EXPECT_EQ(nurse->Skill, 5);
        EXPECT_EQ(inBooks("Skill"), 5);
        EXPECT_EQ(inBooks("SoftCurrency"), 950);
        EXPECT_EQ(store.text("trainingOrder"), "");
    }
}

TEST_F(StaffScreensTest, ACardTellsHowFarEachStatHasCome) {
    nurse->Skill = 9;
    SceneObject& object = show(R"({"name": "Card", "children": [{"name": "Boost", "Text": {}}, {"template": "Bar"}],
        "StaffInfoCard": {"CurrentTrainingStatBoostText": ["Boost"], "TrainingStatProgress": ["Bar"]}})");
    object.componentBelow<StaffInfoCard>()->SetStaffInfo(nurse->StaffID, profile().GetStaffDataById(nurse->StaffID));
    // Five of the 9 points went into the first level, so 4 of the 10 for the second are there:
    // 0.4.
    EXPECT_FLOAT_EQ(object.componentBelow<Slider>()->value(), 0.4f);
    EXPECT_EQ(object.componentBelow<Text>()->text(), "+1.5%");
}

TEST_F(StaffScreensTest, ARewardsAnimationSwitchesItselfOff) {
    // The animation lasts one second and then moves to "Over", the state named in the behaviour.
    // The object is still active after the first frame and switched off once that state is
    // reached.
    const SceneObject& reward = *show(R"({"name": "Reward", "StaffRewardAnimBehavior": {"_state": "Over"}, "Animator": {
        "entry": "Show", "states": {"Show": {"length": 1, "transitions": [{"to": "Over"}]}, "Over": {}}}})")
                                     .find("Reward");
    uiFrame();
    EXPECT_TRUE(reward.isActive());
    settle();
    EXPECT_FALSE(reward.isActive());
}

TEST_F(StaffScreensTest, WhoHasLeftTheTablesKeepsTheirPlaceUnseen) {
    // Gives her a type for which the tables have no row, as if she had been removed from them.
    nurse->StaffTypeID = "Nurse_Nobody";
    SceneObject& object = show(R"({"template": "StaffSlot"})");
    auto& place = *object.componentBelow<StaffSlotController>();
    StaffSlotController::Selection selection;
    selection.currentStaffData = nurse;
    place.initForSelection(selection);
    place.updateSlot();
    // The place still counts as taken, so her assignment isn't lost, but the part that would show
    // her stays hidden.
    EXPECT_EQ(place.State(), SlotState::Occupied);
    EXPECT_FALSE(object.findDescendant("Taken")->isActive());
}

TEST_F(StaffScreensTest, ATeamsPlacesTellWhatTheyStillNeed) {
    SceneObject& object =
        show(R"({"name": "Team", "Grid": {}, "Team": {"_staffSlotTemplate": "TaskSlot", "_grid": "."}})");
    auto& team = *object.componentBelow<Team>();
    // Looks inside the first place alone; the second one's parts aren't checked.
    const auto part = [&](const char* path) { return team.object().children().front()->find(path); };
    // The first entries of both lists belong to the first place: some Skill, at least 1. The
    // second place names no stat.
    const TeamRequirements wanted{{25}, {"Skill", "NONE"}, {1, 7}};
    team.RefreshStaffRequirements(false, false, wanted);
    // With nobody chosen, both profession and energy are shown as missing.
    EXPECT_TRUE(part("Needs/Job")->isActive());
    EXPECT_TRUE(part("Needs/Amounts/Energy")->isActive());

    // She is fresh and of the right profession.
    team.GetStaffSlotIndex(0)->selectStaffForSlot(nurse);
    team.RefreshStaffRequirements(false, false, wanted);
    EXPECT_FALSE(part("Needs/Job")->isActive());
    EXPECT_FALSE(part("Needs/Amounts/Energy")->isActive());
    // Her Skill is still 0, below the 1 that is asked for, so the stat remains as the one need and
    // the place isn't ready.
    EXPECT_TRUE(part("Needs/Amounts/Stat")->isActive());
    EXPECT_FALSE(part("Ready")->isActive());
    team.RefreshStaffRequirements(true, false, wanted);
    // With the first flag set, the needs are hidden although one is still unmet.
    EXPECT_FALSE(part("Needs")->isActive());

    nurse->Skill = 5;
    team.RefreshStaffRequirements(false, false, wanted);
    // Skill 5 meets the 1 of the first place. It would not meet the 7 listed for the second, so
    // this also shows that the right entry is used.
    EXPECT_TRUE(part("Ready")->isActive());

    // Only those in the places in use are in the team.
    team.ids->back() = 77;
    // The nurse sits in a real place. 77 was written into the ninth entry, which has no place, and
    // must not be found.
    EXPECT_TRUE(team.filterSpecificStaff(nurse->StaffID));
    EXPECT_FALSE(team.filterSpecificStaff(77));
    team.clearAllStaff();
    // Clearing empties all nine entries, the spare one with 77 included.
    EXPECT_EQ(*team.ids, std::vector(9, -1));
}

TEST_F(StaffScreensTest, PartsOfASlotWaitOnlyWhereTheTutorialSaysSo) {
    // The player stands at 7, so the entry for 8 doesn't apply, and the two entries meant for edit
    // mode or a passive mission don't apply to a plain slot. "Now" is the one part that goes.
    ProfileManager::Instance()->LocalProfileData->MainNarrativeThread = 7;
    SceneObject& screen = show(R"({
        "name": "Slot",
        "StaffSlotController": {"_gameObjectsToDeactivateByMainThread": [
            {"mainThreadToDeactivateOn": 7, "elementsToDeactivate": ["Now"]},
            {"mainThreadToDeactivateOn": 8, "elementsToDeactivate": ["Later"]},
            {"mainThreadToDeactivateOn": 7, "elementsToDeactivate": ["Building"], "deactivateInEditMode": true},
            {"mainThreadToDeactivateOn": 7, "elementsToDeactivate": ["Mission"], "deactivateInPassiveMission": true}]},
        "children": [{"name": "Now"}, {"name": "Later"}, {"name": "Building"}, {"name": "Mission"}]})");
    auto& slot = *screen.componentBelow<StaffSlotController>();
    slot.initLocked();
    EXPECT_FALSE(slot.object().find("Now")->isActive());
    for (const char* part : {"Later", "Building", "Mission"}) EXPECT_TRUE(slot.object().find(part)->isActive()) << part;
}

/// The last cup is on the nurse's table when the game ends.
TEST_F(StaffScreensTest, AMealGivesEnergyOnceAlsoAfterAKill) {
    GameData::Items()->get(ConsumableType::EnergyNormal)->ForceBalance(1, "why", "test");
    settle();
    nurse->updateEnergy(-60);
    const float tired = nurse->EnergyCurrentFloat;
    const auto eat = [] {
        World::get().find<TrainingCanvasLogic>()->onUseEnergyConsumable(ConsumableType::EnergyNormal);
    };

    PublisherServer::mood = ServerMood::Refuses;
    eat();
    settle();
    // A refused cup changes no energy, and its order is dropped, so a later start won't serve it.
    EXPECT_EQ(nurse->EnergyCurrentFloat, tired);
    EXPECT_EQ(store.text("mealOrder"), "");

    PublisherServer::mood = ServerMood::Answers;
    // Two taps before any answer, with a single cup in stock: one order may go through.
    eat();
    eat();
    // Kept for later, as the frames that follow finish the order and clear its entry.
    const std::string order = store.text("mealOrder");
    settle();
    const float fed = nurse->EnergyCurrentFloat;
    EXPECT_GT(fed, tired);
    EXPECT_EQ(inBooks("EnergyNormal"), 0);

    // The difference is negative and takes her back to the tired value. With the list of fulfilled
    // orders emptied as well, the profile knows nothing of the meal, while the books already lack
    // the cup.
    nurse->updateEnergy(tired - fed);
    ProfileManager::Instance()->LocalProfileData->FulfilledOrders.clear();
    store.setText("mealOrder", order);
    KeptOrders::takeUpAll(KeptOrders::Needs::Hospital);
    settle();
    // The energy comes back to the same value, and the cup isn't taken a second time.
    EXPECT_EQ(nurse->EnergyCurrentFloat, fed);
    EXPECT_EQ(inBooks("EnergyNormal"), 0);
    EXPECT_EQ(store.text("mealOrder"), "");
}

TEST_F(StaffScreensTest, SomebodyNewIsBookedOnceAndComesAgainWithNotes) {
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    // Adds up the three kinds of notes, so the check holds however the 500 are spread among them.
    const auto notes = [] { return inBooks("Skill") + inBooks("Empathy") + inBooks("Dedication"); };
    const auto reward = [this] {
        MissionManager::Instance()->giveReward(1, MissionRewardType::Staff, "Nurse_Yilmaz", "test", "");
        settle();
    };
    PublisherServer::mood = ServerMood::Refuses;
    reward();
    // Nobody joins the profile as long as the books have refused them.
    EXPECT_FALSE(profile.hasStaffProfileDataByType("Nurse_Yilmaz"));

    PublisherServer::mood = ServerMood::Answers;
    reward();
    EXPECT_TRUE(profile.hasStaffProfileDataByType("Nurse_Yilmaz"));
    EXPECT_EQ(inBooks("Nurse_Yilmaz"), 1);
    const int before = notes();
    reward();
    // Receiving the same nurse again doesn't raise her count; a box of notes comes in her place
    // and is opened at once, so the books hold 0 boxes and 500 more notes.
    EXPECT_EQ(inBooks("Nurse_Yilmaz"), 1);
    EXPECT_EQ(inBooks("DuplicateStaff_GOLD"), 0) << "the box is open";
    EXPECT_EQ(notes(), before + 500);
}

}  // namespace
