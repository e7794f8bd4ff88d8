/*
 * Checks the bar that shows reputation within a level, and the pop-up that a new level queues. A
 * test changes the reputation in the profile, tells the view by how much, lets time pass with
 * play() and compares text and bar together through shown(). The text jumps to the new amount
 * while the bar moves there slowly, so the two differ in the middle of an animation. Saving the
 * level is a separate step after the view has been told.
 */
#include "engine/render/glyph_atlas.h"
#include "engine/text/localisation.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/player/player_rank_view.h"
#include "game/missions/story/mission_manager.h"
#include "game/research/research_topic_manager.h"
#include "tests/game/profile/profile_fixture.h"

using namespace game;

namespace {

/// A player at level 1 with 80 reputation. Level 2 takes 100 and level 3, with a new rank, another 50.
class PlayerRankTest : public ProfileTest {
protected:
    PlayerRankTest() {
        root.add<SceneTransitionManager>();
        root.add<PopUpManager>();
        root.add<MissionManager>();
        root.add<ResearchTopicManager>();
        fill("PlayerLevelEntries", R"([{"level": 2, "levelreputationrequirement": 100},
                                       {"level": 3, "levelreputationrequirement": 50}])");
        fill("PlayerRankEntries", R"([{"rankid": 1, "ranklevelrequirement": 1, "rankassetpath": "🌱"},
                                      {"rankid": 2, "ranklevelrequirement": 3, "rankassetpath": "🌿"}])");
        profiles.UpdateReputation(80, true);
        // The view has existed since the members were initialised, but it is set up only now, when
        // the tables and the reputation are there.
        view.Init();
        view.RefreshAppareance(0, 0);
        EXPECT_EQ(shown(), "80/100 0.80");
    }

    /// As missions do it.
    void gain(int amount) {
        // The view hears of the change before the level is saved, so its animation still starts in
        // the old level.
        profiles.UpdateReputation(amount, amount > 0);
        view.RefreshAppareance(amount, 0);
        profile.savePlayerRankAndLevel();
        view.InitializeBarValues();
    }
    void lose(int amount) {
        // UpdateReputation() takes the size of the change and its direction as a flag, while the
        // view takes one signed number.
        profiles.UpdateReputation(amount, false);
        view.RefreshAppareance(-amount, 0);
        view.InitializeBarValues();
    }
    void play(double seconds) {
        // Time passes in quarters of a second, so other lengths are rounded up to the next
        // quarter.
        for (double passed = 0; passed < seconds; passed += 0.25) frame(0.25);
    }
    std::string shown() {
        return fmt::format("{} {:.2f}", view.object().find("Progress")->require<Text>().text(),
                           view.object().find("Bar")->require<Slider>().value());
    }

    Localisation texts{"no texts"};
    GlyphAtlas atlas;
    // Members are initialised in the order of declaration, so texts and atlas are there before the
    // template's labels are made. The template written here is also the base for the ones that
    // tests extend.
    PlayerRankView& view = [this]() -> PlayerRankView& {
        write("templates/Rank.json", R"({"name": "Rank", "PlayerRankView": {"_rankImage": "Icon", "_levelText": "Level",
            "_levelSlider": "Bar", "_innerLevelText": "Progress"}, "children": [{"name": "Icon", "Image": {}},
            {"name": "Level", "Text": {}}, {"name": "Bar", "Slider": {}}, {"name": "Progress", "Text": {}}]})");
        return world.instantiate("Rank").require<PlayerRankView>();
    }();
};

TEST_F(PlayerRankTest, ReputationMovesTheBar) {
    gain(19);
    play(0.75);
    EXPECT_EQ(shown(), "99/100 0.94");
    play(1);
    EXPECT_EQ(shown(), "99/100 0.99");
    // Losing 200 of 99 stops at 0.
    lose(200);
    play(2);
    EXPECT_EQ(shown(), "0/100 0.00");
    EXPECT_FALSE(view.checkForQueuedRankUpPopUp());
}

TEST_F(PlayerRankTest, ABarBehindKeepsWhatWasLost) {
    // Adds a second slider to the usual template. After a loss of 30 the bar goes to 0.5, while
    // this one appears and stays at the old 0.8.
    write("templates/Losing.json", R"({"template": "Rank", "PlayerRankView": {"_negativeSlider": "Lost"},
        "children": [{"name": "Lost", "active": false, "Slider": {}}]})");
    SceneObject& bars = world.instantiate("Losing");
    bars.require<PlayerRankView>().Init();
    profiles.UpdateReputation(30, false);
    bars.require<PlayerRankView>().RefreshAppareance(-30, 0);
    play(2);
    EXPECT_TRUE(bars.find("Lost")->isActive());
    EXPECT_FLOAT_EQ(bars.find("Lost")->require<Slider>().value(), 0.8f);
    EXPECT_FLOAT_EQ(bars.find("Bar")->require<Slider>().value(), 0.5f);
}

TEST_F(PlayerRankTest, ANewLevelFillsTheBarAnewAndIsAnnouncedOnce) {
    gain(30);
    play(0.75);
    // 80 and 30 make 110, so level 2 takes 100 and 10 are left. The text has the new amount, but
    // the requirement and the bar are still those of the old level until the animation ends at 10
    // of 50.
    EXPECT_EQ(shown(), "10/100 0.95");
    EXPECT_FALSE(view.checkForQueuedRankUpPopUp());
    play(2.5);
    EXPECT_EQ(shown(), "10/50 0.20");
    EXPECT_TRUE(view.LastRequestDisplayedRankUp());
    // Asking also takes the pop-up from the queue, so the second call finds none.
    EXPECT_TRUE(view.checkForQueuedRankUpPopUp());
    EXPECT_FALSE(view.checkForQueuedRankUpPopUp());
}

TEST_F(PlayerRankTest, ALevelThatTheRestOfAGainReachesIsAnnouncedToo) {
    gain(80);
    play(3);
    EXPECT_TRUE(view.checkForQueuedRankUpPopUp());
    // The 160 reputation leaves 60 after level 2, more than the 50 that level 3 takes. A gain of
    // nothing runs the save again, after which level 3 is expected with a pop-up of its own.
    gain(0);
    play(3);
    EXPECT_EQ(profile.PlayerRankAndLevel->Level, 3);
    EXPECT_TRUE(view.checkForQueuedRankUpPopUp());
}

TEST_F(PlayerRankTest, ASkippedAnimationLeavesNothingOfTheOldLevel) {
    write("templates/Gaining.json", R"({"template": "Rank", "PlayerRankView": {"_secondaryLevelSlider": "Gained"},
        "children": [{"name": "Gained", "Slider": {}}]})");
    SceneObject& bars = world.instantiate("Gaining");
    auto& rank = bars.require<PlayerRankView>();
    rank.Init();
    profiles.UpdateReputation(30, true);
    rank.RefreshAppareance(30, 0);
    EXPECT_FLOAT_EQ(bars.find("Bar")->require<Slider>().value(), 0.8f);
    // The level is saved before the view is set anew, so the bars are measured against the 50 of
    // the next level. The bar starts from 0 and the second slider shows 10 of 50, with nothing
    // left of the old 0.8.
    profile.savePlayerRankAndLevel();
    rank.announceLevel();
    rank.CancelAnimation();
    rank.SetCurrentPlayerLevelAndRank(0);
    EXPECT_FLOAT_EQ(bars.find("Bar")->require<Slider>().value(), 0);
    EXPECT_FLOAT_EQ(bars.find("Gained")->require<Slider>().value(), 0.2f);
}

TEST_F(PlayerRankTest, AChangeThatOvertakesALevelsAnimationKeepsItsPopUp) {
    // Exactly 100 is enough for level 2 and leaves 0. The gain of 5 interrupts that animation, yet
    // the level's pop-up must stay queued.
    gain(20);
    play(0.5);
    gain(5);
    play(2);
    EXPECT_EQ(shown(), "5/50 0.10");
    EXPECT_TRUE(view.checkForQueuedRankUpPopUp());

    // 5 and 45 make exactly the 50 for level 3, which brings rank 2. No further level is in the
    // table, so the bar is full and the text becomes a fixed one, shown by its key as there are no
    // texts.
    gain(45);
    play(3);
    EXPECT_EQ(profile.PlayerRankAndLevel->Rank, 2);
    EXPECT_EQ(shown(), "General/Max_Reputation 1.00");
}

}  // namespace
