#include "engine/ui/button.h"
#include "game/backend/bridge/game_data.h"
#include "game/profile/profile_manager.h"
#include "game/staff/staff_more_info_scene_controller.h"
#include "game/staff/training_canvas_logic.h"
#include "game/staff/training_order.h"
#include "platform/publisher/publisher.h"
#include "platform/publisher_server.h"
#include "tests/game/launched_game.h"

#include <gmock/gmock.h>

using namespace game;
using platform::Publisher;
using platform::PublisherServer;
using platform::ServerMood;

namespace {

struct DataFolder {
    const TemporaryFolder data;
};

/// A nurse's own screen, with ten notes on skill: five are for the first level, ten for the second.
class StaffScreensTest : DataFolder, public LaunchedGame {
protected:
    StaffScreensTest() : LaunchedGame(data.path()) {
        wayToHospital();
        GameData::Items()->get(TrainingItemTypes::Skill)->ForceBalance(10, "why", "test");
        GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->ForceBalance(1000, "why", "test");
        auto& profile = *ProfileManager::Instance()->LocalProfileData;
        nurse = profile.GetStaffProfileDataByID(profile.AddNewStaff("Nurse_Calder", 0, 0, 0));
        settle();
        SceneTransitionManager::Instance()->AddSceneAsync(std::make_shared<StaffMoreInfoSceneModel>(nurse->StaffID));
        settle();
    }
    ~StaffScreensTest() override { PublisherServer::mood = ServerMood::Answers; }

    void settle() {
        for (int i = 0; i < 20; ++i) uiFrame(0.1);
    }
    void learnSkill() { World::get().find<TrainingCanvasLogic>()->onCardUsed(TrainingItemTypes::Skill); }
    static int inBooks(const char* name) { return Publisher::get().ledger().books().amountOf(name); }

    RecordPtr<ProfileStaffData> nurse;
};

TEST_F(StaffScreensTest, ALevelCountsOnceItIsPaidAndOnlyOnce) {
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
    SceneTransitionManager::Instance()->CloseCurrentAdditiveScene();
    settle();
    EXPECT_EQ(nurse->Skill, 5);
    EXPECT_EQ(inBooks("Skill"), 5);
    EXPECT_EQ(inBooks("SoftCurrency"), 950);
}

/// The game ends between the payment and its answer; the profile doesn't know yet.
TEST_F(StaffScreensTest, WhatWasPaidBeforeAKillIsLearntAfterIt) {
    learnSkill();
    const std::string order = store.text("trainingOrder");
    EXPECT_FALSE(order.empty());
    settle();
    nurse->Skill = 0;
    for (int start = 0; start < 2; ++start) {
        store.setText("trainingOrder", order);
        TrainingOrder::takeUp();
        settle();
        EXPECT_EQ(nurse->Skill, 5);
        EXPECT_EQ(inBooks("Skill"), 5);
        EXPECT_EQ(inBooks("SoftCurrency"), 950);
        EXPECT_EQ(store.text("trainingOrder"), "");
    }
}

}  // namespace
