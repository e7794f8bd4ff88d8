/*
 * Checks labels whose text changes with time: counting numbers, typed text, and countdowns by date
 * and by game time. The tweener and GameTimeLabelLogic advance with the seconds given to frame().
 * TimeLabelLogic compares dates with the device clock, so its tests hold that clock, push it on
 * with pass() and then run a frame to see the effect.
 */
#include "game/ui/audio_manager.h"
#include "game/ui/custom_tweener_manager.h"
#include "game/ui/game_time_label_logic.h"
#include "game/ui/time_label_logic.h"
#include "tests/engine/ui/ui_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;

namespace {

class LabelsTest : public UiTest {
protected:
    // The type name of Logic becomes the component's key in the scene, and "." makes the label the
    // object's own Text. Doubled braces are literal ones for fmt. The lookup goes by type, so a
    // test should make one timer of each type.
    template <class Logic>
    Logic& timer() {
        show(fmt::format(R"({{"name": "Timer", "Text": {{}}, "Image": {{}}, "{}": {{"_textLabel": "."}}}})",
                         typeName<Logic>()));
        return *world.find<Logic>();
    }

    CustomTweenerManager& tweener = root.add<CustomTweenerManager>();
    Text& label = root.addChild("Label").add<Text>();
};

TEST_F(LabelsTest, ANumberCountsFromWhatTheLabelShows) {
    label.setText("1,000");
    tweener.ExecuteNumericTextAnimation(label, 750, 1);
    std::vector<std::string> shown;
    for (int i = 0; i < 7; ++i) {
        frame(0.25);
        shown.push_back(label.text());
    }
    // The first frame still shows the start. Then each quarter second takes off 62.5, and halves
    // round up: 937.5 gives "938" and 812.5 gives "813".
    EXPECT_THAT(shown, ElementsAre("1,000", "938", "875", "813", "750", "750", "750"));
    EXPECT_FALSE(tweener.HasAnimationInExecution(label));

    // A new count takes over where the first one stands.
    tweener.ExecuteNumericTextAnimation(label, 1750, 1);
    // Three frames make two steps of 250 from 750, hence 1,250. The next count starts there and is
    // half done after its second frame, at 625.
    for (int i = 0; i < 3; ++i) frame(0.25);
    EXPECT_EQ(label.text(), "1,250");
    tweener.ExecuteNumericTextAnimation(label, 0, 0.5f);
    for (int i = 0; i < 2; ++i) frame(0.25);
    EXPECT_EQ(label.text(), "625");
    for (int i = 0; i < 3; ++i) frame(0.25);
    EXPECT_EQ(label.text(), "0");
}

TEST_F(LabelsTest, ATextIsTypedOutInItsColours) {
    const std::string text = "a<color=#FF0000FF>é</color>c";
    tweener.ExecuteTextAnimation(label, text, 1);
    std::vector<std::string> shown{label.text()};
    while (tweener.HasAnimationInExecution(label)) {
        frame();
        shown.push_back(label.text());
    }
    // Letters not yet typed are written without their tags in a colour with zero alpha, so they
    // take up room unseen. A colour already begun is closed before that part. The two bytes of "é"
    // appear together, never one alone.
    EXPECT_THAT(shown,
                ElementsAre("<color=#FFFFFF00>aéc</color>", "a<color=#FF0000FF></color><color=#FFFFFF00>éc</color>",
                            "a<color=#FF0000FF>é</color><color=#FFFFFF00>c</color>", text));

    tweener.ExecuteTextAnimation(label, text, 1);
    // The label goes in the middle of its animation, which the tweener then has to drop.
    label.object().destroy();
    for (int i = 0; i < 3; ++i) frame();
    EXPECT_FALSE(tweener.HasAnimationInExecution(label));
}

TEST_F(LabelsTest, ACountdownsShadowSaysTheSame) {
    show(R"({"name": "Timer", "Text": {}, "TimeLabelLogic": {"_textLabel": ".", "_textLabelShadow": "Shadow"},
        "children": [{"name": "Shadow", "Text": {}}]})");
    auto& countdown = *world.find<TimeLabelLogic>();
    const DateTime now = DateTime::onDay(2030, 1, 1);
    countdown.Init(now, now + TimeSpan::fromSeconds(75), {}, {}, true);
    EXPECT_EQ(countdown.object().find("Shadow")->require<Text>().text(), "00:01:15");
}

TEST_F(LabelsTest, ADateCountdownCanStartAnewInItsEndAction) {
    const DateTime now = DateTime::onDay(2030, 1, 1);
    device_clock::holdAt(now);
    // The local name already hides the fixture's method in its own initialiser, so this-> is
    // needed.
    auto& timer = this->timer<TimeLabelLogic>();
    timer.Init(now, now, {}, {});
    EXPECT_EQ(timer.TextLabel->text(), "");

    int ends = 0;
    // The action restarts the very timer that is calling it, so the timer must not clear the new
    // countdown once the action returns.
    std::function<void()> again = [&] {
        ++ends;
        const DateTime start = DateTime::utcNow();
        timer.Init(start, start + TimeSpan::fromSeconds(10), {}, [&] { ++ends; }, true);
    };
    timer.Init(now, now + TimeSpan::fromHours(26), {}, again, true);
    EXPECT_EQ(timer.TextLabel->text(), "02:00:00");
    frame();
    EXPECT_EQ(timer.TextLabel->text(), "1d 2h");
    device_clock::pass(TimeSpan::fromHours(26));
    frame();
    EXPECT_EQ(ends, 1);
    device_clock::pass(TimeSpan::fromSeconds(4));
    frame();
    EXPECT_EQ(timer.TextLabel->text(), "6s");

    timer.Pause();
    // The end is a date, so the 6 seconds left run out during the pause, but the end action waits
    // for Resume() and then runs once.
    device_clock::pass(TimeSpan::fromSeconds(20));
    frame();
    EXPECT_EQ(ends, 1);
    timer.Resume();
    frame();
    frame();
    EXPECT_EQ(ends, 2);
}

TEST_F(LabelsTest, ASurgerysTimerWarnsOnceBelowAThird) {
    auto& timer = this->timer<GameTimeLabelLogic>();
    auto& bar = timer.object().require<Image>();
    std::vector<float> warnings, ends;
    timer.Init(
        90, &bar, {}, [&] { ends.push_back(timer.getRemainingTime()); },
        [&] { warnings.push_back(timer.getRemainingTime()); });
    for (int i = 0; i < 120; ++i) frame(1);
    // A third of 90 is 30. The warning needs less than that, so with frames of one second it comes
    // at 29. The 30 frames after the end show that neither action repeats.
    EXPECT_THAT(warnings, ElementsAre(29));
    EXPECT_THAT(ends, ElementsAre(0));
    EXPECT_EQ(bar.fill(), 0);
    EXPECT_EQ(timer.object().require<Text>().text(), "0s");
}

}  // namespace
