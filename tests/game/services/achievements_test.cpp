/*
 * Checks in an open hospital that achievements reach the games service and that the question for a
 * rating comes at the right time. Both tests act on the profile or the hospital first and let the
 * game settle before they look.
 */
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/services/social_manager.h"
#include "tests/game/hospital/open_hospital.h"

using namespace game;
using platform::GamesService;

namespace {

class AchievementsTest : PlayerFolder, public OpenHospital {
protected:
    AchievementsTest() : OpenHospital(data.path()) {}

    bool isAskedForRating() {
        // The pop-up needs time to open, so the game rests first. There may be none at all, which
        // counts as not asked.
        rest();
        const auto popUp = PopUpManager::Instance()->CurrentPopUpController();
        return popUp && popUp->popUpIndex == PopUpSceneIndex::RateUsPopUp;
    }
};

TEST_F(AchievementsTest, WhatWasReachedBeforeSigningInIsReportedThen) {
    ASSERT_TRUE(GamesService::get().isSignedIn()) << "the player was asked as the hospital opened";
    EXPECT_TRUE(GamesService::get().hasReached("whiskerfield.maestro"));
    EXPECT_FALSE(GamesService::get().hasReached("whiskerfield.floor"));
    SocialManager::OnMissionAchievement("ExpM01");
    settle();
    EXPECT_TRUE(GamesService::get().hasReached("whiskerfield.floor"));
}

TEST_F(AchievementsTest, ThePlayerIsAskedForARatingOnceAndNotInTheMiddle) {
    profile().RateUsLastShownTimeTicks = 0;
    // The question needs both a high enough level and a hospital that is not being edited; each is
    // tried alone before they come together at level 6.
    hospital().OnFocus();
    EXPECT_FALSE(isAskedForRating());
    profile().PlayerRankAndLevel->Level = 6;
    hospital().ToggleEditMode();
    hospital().OnFocus();
    EXPECT_FALSE(isAskedForRating());
    hospital().ToggleEditMode();
    hospital().OnFocus();
    EXPECT_TRUE(isAskedForRating());
    // The back key is an answer, too.
    PopUpManager::Instance()->CloseCurrentPopUp(true);
    settle();
    hospital().OnFocus();
    // Closing counts as declining, so another focus does not bring the question back.
    EXPECT_FALSE(isAskedForRating());
    EXPECT_TRUE(profile().RateUsDeclinedToRate);
}

}  // namespace
