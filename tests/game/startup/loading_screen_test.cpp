/*
 * Checks the loading screen with the game's own canvas and texts: the progress of a download, the
 * changing tips, and the fading in and out. Time passes through frame calls with given seconds, so
 * each test picks the moments just before and after a change.
 */
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/scenes/loading_screen_logic.h"
#include "tests/engine/ui/ui_fixture.h"

#include <set>

using namespace game;

namespace {

/// The game's own loading screen.
class LoadingScreenTest : public UiTest {
protected:
    LoadingScreenTest() { screen.InitializeDownloadingScreen(); }

    Text& text(std::string_view path) { return canvas.find(path)->require<Text>(); }

    // Declared before the canvas, so the texts are loaded when the canvas is built and outlive it.
    Localisation texts{contentFolder() / "texts"};
    SceneObject& canvas = world.instantiate("LoadingCanvas");
    LoadingScreenLogic& screen = canvas.require<LoadingScreenLogic>();
};

TEST_F(LoadingScreenTest, ShowsHowFarTheDownloadIs) {
    screen.SetDownloading("General/Step_DownloadAssets", 3, 4);
    EXPECT_EQ(text("Status/Step/Description").text(), "Preparing the rooms… (3 of 4)");
    // Compares the two digits alone and leaves the sign after them open. 3 of 4 is 75, and the bar
    // stands at 0.75.
    EXPECT_EQ(text("Status/Step/Percentage").text().substr(0, 2), "75");
    EXPECT_FLOAT_EQ(canvas.find("Status/Bar/Fill")->require<Image>().fill(), 0.75f);
    screen.SetStartDownloading("General/Step_DownloadAssets", 4, 4);
    // The start of a step empties the bar, even for step 4 of 4.
    EXPECT_FLOAT_EQ(canvas.find("Status/Bar/Fill")->require<Image>().fill(), 0);
}

TEST_F(LoadingScreenTest, TipsTakeTurnsWithAPauseBetween) {
    const Text& tip = text("TipStrip/Tip");
    std::vector<std::string> shown;
    // Fourteen rounds pass through the seven tips twice. In each round a tip is still there after
    // 4.9 seconds, gone at 5.1, and the next one has come by 6.2.
    for (int i = 0; i < 14; ++i) {
        shown.push_back(tip.key());
        frame(4.9);
        EXPECT_TRUE(tip.object().isActive());
        frame(0.2);
        EXPECT_FALSE(tip.object().isActive());
        frame(1.1);
        EXPECT_TRUE(tip.object().isActive());
    }
    // The first seven rounds already hold every tip that appears, and the next seven repeat them
    // in the same order.
    EXPECT_EQ(std::set(shown.begin(), shown.begin() + 7), std::set(shown.begin(), shown.end()));
    EXPECT_TRUE(std::equal(shown.begin(), shown.begin() + 7, shown.begin() + 7));
}

TEST_F(LoadingScreenTest, CoversEverythingUntilItIsHidden) {
    EXPECT_FALSE(screen.isFadingIn());
    screen.Hide();
    // The screen counts as inactive at once, while its canvas stays active until the fade is over.
    EXPECT_FALSE(screen.isActive());
    frame(0.1);
    EXPECT_TRUE(canvas.isActive());
    // Shown again while it fades, it comes back from where it is.
    screen.ActivateLoadingLoop(false);
    EXPECT_TRUE(screen.isFadingIn());
    frame(0.15);
    // A tenth of a second was faded out, so 0.15 is enough to come back. A fade from the beginning
    // would not show that it resumes from there.
    EXPECT_FALSE(screen.isFadingIn());
    screen.Hide();
    frame(1);
    EXPECT_FALSE(canvas.isActive());
}

}  // namespace
