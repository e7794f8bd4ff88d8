/*
 * Taps three buttons that share one click counter, to check that a second finger is ignored and
 * that slow buttons share one pause.
 */
#include "game/core/widgets/single_touch_button.h"

#include "tests/engine/ui/ui_fixture.h"

using namespace game;

namespace {

class SingleTouchButtonTest : public UiTest {
protected:
    SingleTouchButtonTest() {
        // The text stops before the anchor's value, which each button adds together with its
        // closing braces.
        const std::string box = R"("Place": {"size": [100, 100], "anchor": )";
        SceneObject& shown = show(R"({"name": "Fast", "SingleTouchButton": {}, "Image": {}, )" + box + R"("Left"}},
            {"name": "Slow", "SingleSlowTouchButton": {}, "Image": {}, )" +
                                  box + R"("Center"}},
            {"name": "OtherSlow", "SingleSlowTouchButton": {}, "Image": {}, )" +
                                  box + R"("Right"}})");
        for (const char* name : {"Fast", "Slow", "OtherSlow"})
            shown.find(name)->component<Button>()->onClick.add([this] { ++clicks; });
        uiFrame();
    }

    int clicks = 0;
};

TEST_F(SingleTouchButtonTest, ASecondFingerDoesNotClick) {
    // This finger rests outside the three buttons, yet it keeps finger 1 from clicking until it is
    // lifted.
    input.touchBegins(0, {600, 100});
    tap({50, 360}, 1);
    EXPECT_EQ(clicks, 0);
    input.touchEnds(0, {600, 100});
    uiFrame();
    tap({50, 360});
    EXPECT_EQ(clicks, 1);
}

TEST_F(SingleTouchButtonTest, SlowButtonsRestTogether) {
    tap({640, 360});
    uiFrame(0.3);
    // After 0.3 seconds the other slow button still rests; 0.2 seconds later the same tap counts.
    tap({1230, 360});
    EXPECT_EQ(clicks, 1);
    uiFrame(0.2);
    tap({1230, 360});
    EXPECT_EQ(clicks, 2);
}

}  // namespace
