/*
 * Tests how raw touches become taps, presses, drags, swipes and pinches, and who may block them.
 * Each test changes the touches first and then lets a frame pass, in which the manager reads them
 * and calls the handlers that the fixture added. Those handlers write into two lists that are
 * emptied before the next frame, so an expectation covers exactly one frame. Blocking works
 * through Hold objects: a block lasts until its Hold is replaced by an empty one.
 */
#include "game/core/input/input_manager.h"

#include "engine/input/input.h"
#include "tests/engine/scene/world_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// An input manager, the player's fingers, and a note of every gesture.
class InputManagerTest : public WorldTest {
protected:
    InputManagerTest() {
        // At 254 dots to the inch, 2.54 cm hold 254 pixels, so swipe lengths can be written as 100
        // pixels to the centimetre.
        input.screenDensity = 254;
        write("templates/Input.json", R"({"name": "Input", "children": [{"name": "Events", "EventSystem": {}}],
            "InputManager": {"_eventSystemObject": "Events"}})");
        manager = world.instantiate("Input").component<InputManager>();
        manager->onTapEvent.add([this](glm::vec2) { heard.push_back("tap"); });
        manager->onPressEvent.add([this](glm::vec2) { heard.push_back("press"); });
        manager->onPressingEvent.add([this](glm::vec2) { heard.push_back("pressing"); });
        manager->onReleaseEvent.add([this] { heard.push_back("release"); });
        manager->onZoom.add([this](float change, glm::vec2, glm::vec2) { changes.push_back(change); });
        // The name is noted even if the swipe is refused. The returned answer tells the manager
        // whether somebody took the swipe, and the tests switch it through takesSwipes.
        const auto note = [this](const char* name) {
            return [this, name] {
                heard.push_back(name);
                return takesSwipes;
            };
        };
        manager->onSwipeEventLeft.add(note("left"));
        manager->onSwipeEventRight.add(note("right"));
        manager->onSwipeEventUp.add(note("up"));
        manager->onSwipeEventDown.add(note("down"));
    }

    /// Lets a frame pass and gives what was heard in it.
    std::vector<std::string> step(float seconds = 0.1f) {
        // Both lists are emptied before the frame, not after it, so changes can still be read once
        // step has returned.
        heard.clear();
        changes.clear();
        frame(seconds);
        return heard;
    }

    Input input;
    InputManager* manager;
    bool takesSwipes = true;
    std::vector<std::string> heard;
    std::vector<float> changes;
};

TEST_F(InputManagerTest, ATouchBecomesADragByTimeOrDistance) {
    struct Case {
        float distance, seconds;
        bool isDrag;
    };
    // The limits are 16 pixels or 0.23 s. The 0.1 s of the frame that first saw the finger does
    // not count, or 0.22 s would already be enough.
    for (const auto& [distance, seconds, isDrag] :
         {Case{15, 0.2f, false}, {16, 0.1f, true}, {0, 0.23f, true}, {0, 0.22f, false}}) {
        input.touchBegins(0, {100, 100});
        EXPECT_THAT(step(), ElementsAre("tap", "press"));
        input.touchMoves(0, {100, 100 + distance});
        // The frame in which the touch turns into a drag reports nothing yet; "pressing" starts
        // with the next one.
        EXPECT_THAT(step(seconds), IsEmpty());
        EXPECT_EQ(manager->NativeInputIsActive(), !isDrag) << distance << " px, " << seconds << " s";
        if (isDrag) {
            EXPECT_THAT(step(), ElementsAre("pressing"));
        }
        input.touchEnds(0, {100, 100 + distance});
        EXPECT_EQ(step().back(), "release");
        EXPECT_TRUE(manager->NativeInputIsActive());
    }
}

TEST_F(InputManagerTest, SwipesByLengthAndDirection) {
    struct Case {
        const char* what;
        glm::vec2 movement;
        std::vector<std::string> whileMoving, atTheEnd;
    };
    // 100 pixels to the centimetre: 60 across and 30 up or down, half of it for a flick.
    const Case cases[] = {
        {"long enough across", {60, 10}, {"pressing", "right", "release"}, {"release"}},
        {"a flick across", {-59, 10}, {"pressing"}, {"left", "release", "release"}},
        {"too short across", {29, 10}, {"pressing"}, {"release"}},
        {"long enough down", {0, -30}, {"pressing", "down", "release"}, {"release"}},
        {"a flick up", {14, 15}, {"pressing"}, {"up", "release", "release"}},
        {"too short up", {0, 14}, {"pressing"}, {"release"}},
    };
    // The finger rests for 0.3 s first, which makes the touch a drag before it moves. A full swipe
    // is reported while the finger is still down and brings its own release, so lifting gives a
    // second one. A flick is decided when the finger goes up, which is why both releases come in
    // that last frame. The flick of (14, 15) counts as up, since 15 reaches the half length for
    // height while 14 is below the 30 needed across.
    for (const Case& each : cases) {
        input.touchBegins(0, {500, 500});
        step();
        step(0.3f);
        input.touchMoves(0, glm::vec2(500, 500) + each.movement);
        EXPECT_EQ(step(), each.whileMoving) << each.what;
        input.touchEnds(0, glm::vec2(500, 500) + each.movement);
        EXPECT_EQ(step(), each.atTheEnd) << each.what;
    }
}

TEST_F(InputManagerTest, ASlowDragIsNoFlickAndARefusedSwipeMayComeAgain) {
    input.touchBegins(0, {500, 500});
    step();
    // Forty pixels across would do for a flick, but after 0.7 s the drag is too slow to be one.
    step(0.7f);
    input.touchMoves(0, {540, 500});
    EXPECT_THAT(step(), ElementsAre("pressing"));
    input.touchEnds(0, {540, 500});
    EXPECT_THAT(step(), ElementsAre("release"));

    // A refused swipe brings no release and does not end the gesture, so the next movement reports
    // it again.
    takesSwipes = false;
    input.touchBegins(0, {500, 500});
    step();
    step(0.3f);
    for (const float x : {560.f, 620.f}) {
        input.touchMoves(0, {x, 500});
        EXPECT_THAT(step(), ElementsAre("pressing", "right"));
    }
}

TEST_F(InputManagerTest, APinchNeedsTwoFastFingersAndLastsUntilBothAreUp) {
    input.touchBegins(0, {100, 100});
    input.touchBegins(1, {300, 100});
    step();
    // This finger moves 0.4 pixels in 0.1 s, which is 4 pixels a second, while the other makes
    // 100. Both have to be fast enough for a pinch.
    input.touchMoves(0, {99.6f, 100});
    input.touchMoves(1, {310, 100});
    step();
    EXPECT_THAT(changes, IsEmpty()) << "one finger below 5 pixels a second";
    EXPECT_FALSE(manager->NativeInputIsActive()) << "a thumb that rests meanwhile is no tap";

    input.touchMoves(0, {90, 100});
    input.touchMoves(1, {320, 100});
    // The fingers part from 210.4 to 230 pixels, and parting counts as negative, hence -19.6. One
    // frame of 0.3 s reports the change 18 times, as 0.3 * 60 gives.
    step(0.3f);
    ASSERT_EQ(changes.size(), 18u) << "as many as at 60 frames a second";
    EXPECT_NEAR(changes[0], -19.6f, 0.01f);
    EXPECT_FALSE(manager->NativeInputIsActive());

    input.touchEnds(1, {320, 100});
    step();
    // The finger that is left moves 110 pixels, far enough for a drag, but the pinch is not over
    // until it is up too.
    input.touchMoves(0, {200, 100});
    EXPECT_THAT(step(), IsEmpty());
    input.touchEnds(0, {200, 100});
    step();
    step();
    EXPECT_TRUE(manager->NativeInputIsActive());
    input.touchBegins(0, {100, 100});
    EXPECT_THAT(step(), ElementsAre("tap", "press"));
}

TEST_F(InputManagerTest, ADragAfterAPinchStillKeepsRoomsFromOpening) {
    const auto drag = [&] {
        input.touchBegins(0, {100, 100});
        step();
        input.touchMoves(0, {150, 100});
        step();
    };
    drag();
    input.touchBegins(1, {300, 100});
    step();
    input.touchMoves(0, {140, 100});
    input.touchMoves(1, {320, 100});
    step();
    input.touchEnds(0, {140, 100});
    input.touchEnds(1, {320, 100});
    step();
    step();
    // The pinch began out of a drag. Whatever it left behind must not keep this new drag from
    // switching native input off.
    drag();
    EXPECT_FALSE(manager->NativeInputIsActive());
}

TEST_F(InputManagerTest, ACancelledTouchLetsGoWithoutASwipe) {
    input.touchBegins(0, {100, 100});
    step();
    step(0.3f);
    // Fifty pixels is a flick if the finger is lifted now, so the missing "right" shows that a
    // cancelled touch is not judged as a swipe.
    input.touchMoves(0, {150, 100});
    step();
    input.cancelTouches();
    EXPECT_THAT(step(), ElementsAre("release"));
    EXPECT_TRUE(manager->NativeInputIsActive());
}

TEST_F(InputManagerTest, BlocksGesturesAloneOrButtonsToo) {
    SceneObject* events = manager->object().find("Events");
    // With true the block stops gestures but leaves the event system active; with false the event
    // system goes off as well. This Hold is kept to the end, so gestures stay blocked through all
    // the steps between.
    Hold panel = manager->DeactivateInput(true);
    EXPECT_TRUE(events->isActive());
    EXPECT_FALSE(manager->IsInputActive());
    input.touchBegins(0, {100, 100});
    EXPECT_THAT(step(), IsEmpty());

    // A pop-up can be answered although a screen loads behind it; not while the next one loads.
    Hold screenLoads = manager->DeactivateInput(false);
    EXPECT_FALSE(events->isActive());
    Hold popUp = manager->GiveInputToPopUp();
    EXPECT_TRUE(events->isActive());
    // The latest Hold decides about the event system: loading after the pop-up turns it off again,
    // and letting go of that load gives it back to the pop-up.
    Hold nextLoads = manager->DeactivateInput(false);
    EXPECT_FALSE(events->isActive());
    nextLoads = {};
    EXPECT_TRUE(events->isActive());
    popUp = {};
    EXPECT_FALSE(events->isActive());
    screenLoads = {};
    EXPECT_TRUE(events->isActive());
    EXPECT_FALSE(manager->IsInputActive());
    panel = {};
    EXPECT_TRUE(manager->IsInputActive());
}

TEST_F(InputManagerTest, ASecondFingerDoesNotTakeOver) {
    input.touchBegins(0, {100, 100});
    step();
    input.touchMoves(0, {150, 100});
    step();
    input.touchBegins(1, {600, 100});
    step();
    input.touchEnds(0, {150, 100});
    step();
    // The second finger stays down after the first has gone, but its movement is not taken for a
    // drag. The release waits until it is up as well.
    input.touchMoves(1, {610, 100});
    EXPECT_THAT(step(), IsEmpty());
    input.touchEnds(1, {610, 100});
    EXPECT_THAT(step(), ElementsAre("release"));
}

TEST_F(InputManagerTest, FingersLiftedTogetherLetGo) {
    input.touchBegins(0, {100, 100});
    step();
    input.touchBegins(1, {300, 100});
    step();
    // Both fingers go up within the same frame, without one in which a single finger is left.
    // There must still be one release, and no second one later.
    input.touchEnds(0, {100, 100});
    input.touchEnds(1, {300, 100});
    EXPECT_THAT(step(), ElementsAre("release"));
    EXPECT_THAT(step(), IsEmpty());
}

}  // namespace
