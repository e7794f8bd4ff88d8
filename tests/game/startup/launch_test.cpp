/*
 * Follows the game from its start to the hospital and through restarts and a lost connection. The
 * first test compares the scenes passed on the way, which tell whether the player counts as new,
 * and checks that objects and singletons of the old run are gone. The second looks in the log to
 * see whether a reconnection asks for the player's data.
 */
#include "engine/base/log.h"
#include "game/backend/bridge/game_state.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/used_staff_manager.h"
#include "game/social/social_user_manager.h"
#include "game/startup/game_initializer.h"
#include "game/startup/singleton_manager_scene_logic.h"
#include "platform/publisher/publisher.h"
#include "tests/full_disk.h"
#include "tests/game/launched_game.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;

namespace {

// The folder is a base listed before the game, so it is there when the game's constructor needs
// its path.
class LaunchTest : TemporaryFolder, public LaunchedGame {
protected:
    LaunchTest() : LaunchedGame(TemporaryFolder::path()) {}
};

TEST_F(LaunchTest, ANewPlayerSeesTheFilmOnceAndARestartBeginsAnew) {
    EXPECT_THAT(wayToHospital(),
                ElementsAre("TarvoSDKInitializer", "SceneLoader", "Intro", "IntroVideo", "HospitalMainView"));
    ProfileManager::Instance()->SetProfileForFTUE();
    ProfileManager::Instance()->SaveProfile();
    // These references turn false when their object is destroyed, without keeping it alive, so
    // they show after the restart whether the old managers are gone.
    std::vector<Ref<SceneObject>> managers;
    for (const auto& each : SingletonManagerSceneLogic::Instance()->object().children()) managers.push_back(each.get());
    EXPECT_GT(managers.size(), 8);
    // This manager isn't among the scene objects collected above, so its state needs a mark of its
    // own to prove that it is emptied.
    UsedStaffManager::Instance().Add(1, StaffAssignationType::ActiveMission, "a mission of this profile alone");

    // Two requests wait for the same choice between saves; only one may restart the game.
    SocialUserManager::Instance()->MergeActive = true;
    GameInitializer::Instance()->RestartGame(false);
    GameInitializer::Instance()->RestartGame(false);
    for (int i = 0; i < 10; ++i) uiFrame();
    // While the choice is open the restart waits, and the game stays where it is.
    EXPECT_TRUE(isInHospital());
    SocialUserManager::Instance()->MergeActive = false;
    // The film is missing this time because the saved profile has seen it.
    EXPECT_THAT(wayToHospital(), ElementsAre("InitializationIdle", "Intro", "HospitalMainView"));
    for (const auto& manager : managers) EXPECT_FALSE(manager);
    EXPECT_FALSE(UsedStaffManager::Instance().IsBusy(1));
    // Plays on for a while: if the second request had survived, it would take the game out of the
    // hospital again.
    for (int i = 0; i < 100; ++i) uiFrame();
    EXPECT_TRUE(isInHospital());

    // The publisher forgets the player too. The game waits for room on the disk to do the same.
    GameState::SaveProfile("");
    GameInitializer::Instance()->RestartGame(true);
    {
        // The disk stays full until this block ends, so the 100 frames run without room to write.
        const FullDisk full;
        for (int i = 0; i < 100; ++i) uiFrame();
    }
    // The film plays again: after the reset the player counts as new.
    EXPECT_THAT(wayToHospital(), ElementsAre("Intro", "IntroVideo", "HospitalMainView"));
}

TEST_F(LaunchTest, AfterAnErrorAReconnectionAsksForThePlayersDataAgain) {
    wayToHospital();
    // Without an error before it, the reconnection must not ask for the data; after a failed
    // answer it must.
    for (const bool hasFailed : {false, true}) {
        if (hasFailed) platform::Publisher::get().send("UserDataError", R"({"id": 1})");
        uiFrame();
        // Emptied before the pop-up opens, so requests from earlier frames don't count.
        log::clear();
        Initialization::Instance()->ShowRetryConnectionErrorPopUp(true);
        for (int i = 0; i < 10; ++i) uiFrame();
        PopUpManager::Instance()->CurrentPopUpController()->OnAcceptButton();
        for (int i = 0; i < 10; ++i) uiFrame();
        EXPECT_EQ(log::contains("requestUserData"), hasFailed);
    }
}

}  // namespace
