/*
 * Plays taps, drags, wheel turns and keys on small canvases and checks which control answers.
 * Buttons and toggles built from JSON call Note on their own object, which adds a line to one
 * global list that the tests compare with the taps they made. Where no call is needed, the hit
 * test is asked directly which graphic lies under a pixel. Places are given in pixels of a 1280 x
 * 720 screen, with y counted upwards.
 */
#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "tests/engine/ui/ui_fixture.h"

#include <SDL2/SDL_events.h>
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Outlives the single test, so the fixture's constructor has to empty it.
std::vector<std::string> calls;

/// Notes what buttons and toggles call.
struct Notebook : Component {
    void describe(Fields& fields) override { fields.method("Note", this, &Notebook::Note); }
    void Note(const std::string& what) { calls.push_back(what); }
};
const Registered<Notebook> registeredNotebook;

// A button without a position has its centre here and covers x 540 to 740 and y 310 to 410.
constexpr glm::vec2 middle{640, 360};

class UiInputTest : public UiTest {
protected:
    UiInputTest() { calls.clear(); }

    // The object is its own target, as "." leads to the Notebook beside the button. What is passed
    // as more goes in right before "Button" and has to end with a comma.
    static std::string button(const std::string& name, const std::string& more = "") {
        return R"({"name": ")" + name + R"(", "Notebook": {}, "Place": {"size": [200, 100]}, "Image": {}, )" + more +
               R"("Button": {"onClick": {"target": ".", "call": "Note", "with": ")" + name + R"("}}})";
    }
    std::string hitName(glm::vec2 pixel) {
        const Ui::Hit hit = ui.hitTest(pixel);
        return hit.graphic ? hit.graphic->object().name : "nothing";
    }
};

TEST_F(UiInputTest, TheTopmostGraphicGetsTheTap) {
    SceneObject& below =
        show(button("Below") + "," + button("Above") + R"(, {"name": "Label", "Text": {"text": "x"}})");
    tap(middle);
    EXPECT_THAT(calls, ElementsAre("Above"));

    // A later canvas of the same order lies on top, one with a lower order below.
    SceneObject& later = show(button("Later"));
    EXPECT_EQ(hitName(middle), "Later");
    later.require<Canvas>().setSortOrder(-1);
    EXPECT_EQ(hitName(middle), "Above");
    // Without its receiver the upper canvas takes no part any more, so the touch reaches the one
    // of order -1.
    below.require<TouchReceiver>().setEnabled(false);
    EXPECT_EQ(hitName(middle), "Later");
    later.setActive(false);
    EXPECT_EQ(hitName(middle), "nothing");
}

TEST_F(UiInputTest, SignsInTheWorldAreHitThroughTheMainCamera) {
    SceneObject& sign = show(button("Sign"));
    sign.require<Canvas>().setMode(CanvasMode::World);
    sign.require<Place>().setSize({200, 100});
    // 200 x 100 at a scale of 0.01 makes a sign of 2 x 1 units, which around x = 3 reaches from 2
    // to 4.
    sign.setLocalScale(glm::vec3(0.01f));
    sign.setPosition({3, 0, 0});
    tap(middle);
    EXPECT_THAT(calls, IsEmpty()) << "nothing shows the world";

    SceneObject& eye = root.addChild("Eye");
    eye.tag = "MainCamera";
    eye.setLocalPosition({0, 0, -10});
    auto& camera = eye.add<Camera>();
    // A camera shows the world now, but the middle of its picture looks at x = 0, beside the sign.
    tap(middle);
    EXPECT_THAT(calls, IsEmpty());
    // 0.8 to the right and 0.4 up is still within the sign's half size of 1 x 0.5.
    const auto onSign = glm::vec2(camera.worldToScreen({3.8f, 0.4f, 0}));
    tap(onSign);
    EXPECT_THAT(calls, ElementsAre("Sign"));
    const glm::vec2 middleOfSign = *sign.require<Canvas>().pixelOf(sign.find("Sign")->position());
    EXPECT_NEAR(glm::distance(middleOfSign, glm::vec2(camera.worldToScreen({3, 0, 0}))), 0, 0.01);
    // The order of -5 is below that of the sign, so it can't be the order that decides here.
    show(R"({"name": "Cover", "Image": {}})").require<Canvas>().setSortOrder(-5);
    EXPECT_EQ(hitName(onSign), "Cover") << "screens lie over the world";
}

TEST_F(UiInputTest, InTheWorldTheNearerSignIsHitAndNoneBehindAWall) {
    SceneObject& eye = root.addChild("Eye");
    eye.tag = "MainCamera";
    eye.setLocalPosition({0, 0, -10});
    eye.add<Camera>();
    const auto addSign = [&](const std::string& name, float depth) -> SceneObject& {
        SceneObject& sign = show(button(name));
        sign.require<Canvas>().setMode(CanvasMode::World);
        sign.require<Place>().setSize({200, 100});
        sign.setLocalScale(glm::vec3(0.01f));
        sign.setPosition({0, 0, depth});
        return sign;
    };
    SceneObject& near = addSign("Near", 0);
    SceneObject& far = addSign("Far", 2);
    EXPECT_EQ(hitName(middle), "Near");
    far.require<Canvas>().setSortOrder(1);
    EXPECT_EQ(hitName(middle), "Far") << "a higher order lies over a lower one, whatever the distance";

    // The wall stands at a depth of 1, behind Near and in front of Far. Far still has the higher
    // order, so without the wall it would be hit.
    write("templates/Wall.json", R"({"position": [0, 0, 1], "MeshRenderer": {"size": [3, 3, 0.1]}})");
    SceneObject& wall = world.instantiate("Wall");
    EXPECT_EQ(hitName(middle), "Near");
    near.setActive(false);
    EXPECT_EQ(hitName(middle), "nothing");
    // Being 0.1 thick around 2.05, the wall has its front at 2.0, the very depth of Far. Equal
    // distance must not count as hidden.
    wall.setLocalPosition({0, 0, 2.05f});
    EXPECT_EQ(hitName(middle), "Far") << "it hangs on the wall";
}

TEST_F(UiInputTest, ACanvasFillsThePictureOfItsCamera) {
    SceneObject& canvas =
        show(R"({"name": "Corner", "Image": {}, "Place": {"anchor": "TopRight", "size": [100, 50]}})");
    SceneObject& eye = root.addChild("Eye");
    // Any place and turn will do: the canvas follows its camera, so the pixels have to come out
    // the same.
    eye.setLocalPosition({4, 5, 6});
    eye.setLocalAngles({10, 120, 30});
    auto& camera = eye.add<Camera>();
    canvas.require<Canvas>().setCamera(&camera);
    for (const bool isOrthographic : {false, true}) {
        camera.isOrthographic = isOrthographic;
        // The image covers x 1180 to 1280 and y 670 to 720. The four points lie two pixels inside
        // or outside its edges.
        EXPECT_EQ(hitName({1182, 672}), "Corner");
        EXPECT_EQ(hitName({1278, 718}), "Corner");
        EXPECT_EQ(hitName({1178, 700}), "nothing");
        EXPECT_EQ(hitName({1200, 668}), "nothing");
    }
    camera.setEnabled(false);
    EXPECT_EQ(hitName({1200, 700}), "nothing");
}

TEST_F(UiInputTest, LabelsFollowTheLanguage) {
    write("texts/en.json", R"({"Greeting": "Hello"})");
    write("texts/de.json", R"({"Greeting": "Hallo"})");
    Localisation localisation(content.path("texts/en.json").parent_path());
    localisation.setLanguage("en");
    auto& label = show(R"({"name": "Label", "Text": {"key": "Greeting"}})").find("Label")->require<Text>();
    EXPECT_EQ(label.text(), "Hello");
    localisation.setLanguage("de");
    // The label needn't change within setLanguage itself, but has to after a frame.
    uiFrame();
    EXPECT_EQ(label.text(), "Hallo");
    label.setKey("");
    EXPECT_EQ(label.text(), "");
}

TEST_F(UiInputTest, WhatKeepsAButtonFromAnswering) {
    SceneObject& canvas =
        show(button("Button", R"("CanvasGroup": {}, )") + "," + R"({"name": "Cover", "active": false, "Image": {}})");
    SceneObject& object = *canvas.find("Button");
    auto& group = object.require<CanvasGroup>();
    int refusals = 0;
    ui.onRefusedTap.add(&group, [&](Control&) { ++refusals; });
    // Each case blocks on true and undoes it on false, hence !on where the setter switches
    // something on. The second tap shows that the block alone was the reason and that nothing of
    // it stays behind.
    const std::pair<const char*, std::function<void(bool)>> cases[] = {
        {"not interactable", [&](bool on) { object.require<Button>().setInteractable(!on); }},
        {"group not interactable", [&](bool on) { group.setInteractable(!on); }},
        {"group lets touches through", [&](bool on) { group.setBlocksRaycasts(!on); }},
        {"covered", [&](bool on) { canvas.find("Cover")->setActive(on); }},
        {"event system off", [&](bool on) { events.setEnabled(!on); }},
        {"canvas off", [&](bool on) { canvas.require<Canvas>().setEnabled(!on); }},
    };
    for (const auto& [what, block] : cases) {
        block(true);
        tap(middle);
        EXPECT_THAT(calls, IsEmpty()) << what;
        block(false);
        tap(middle);
        EXPECT_THAT(calls, ElementsAre("Button")) << what;
        calls.clear();
    }
    EXPECT_EQ(refusals, 1) << "only what is grey says no";
}

TEST_F(UiInputTest, ASecondTapDoesNotFallThroughWhatTheFirstOneClosed) {
    show(button("Behind"));
    SceneObject& card = show(button("Card"));
    card.find("Card")->require<Button>().onClick.add(&card, [&] { card.destroy(); });
    tap(middle);
    // Behind now lies under the finger, but a tap at the same place right after another is
    // swallowed.
    tap(middle);
    EXPECT_THAT(calls, ElementsAre("Card"));
    // Either distance or time ends this: 40 pixels aside counts at once, the same place again
    // after half a second.
    tap(middle + glm::vec2(40, 0));
    EXPECT_THAT(calls, ElementsAre("Card", "Behind")) << "elsewhere";
    uiFrame(0.5);
    tap(middle);
    EXPECT_EQ(calls.size(), 3) << "later";
}

TEST_F(UiInputTest, ADragIsNoTap) {
    show(button("Button"));
    // The default threshold lies between 8 and 12 pixels, so the first drag is still a tap and the
    // second isn't. With a threshold of 50 the same 12 pixels are a tap again.
    drag(middle, {8, 0});
    EXPECT_THAT(calls, ElementsAre("Button"));
    drag(middle, {12, 0});
    EXPECT_EQ(calls.size(), 1);
    events.dragThreshold = 50;
    drag(middle, {12, 0});
    EXPECT_EQ(calls.size(), 2);

    // Not even when the finger comes back, nor when it is lifted elsewhere.
    input.touchBegins(0, middle);
    uiFrame();
    // 80 pixels exceed the threshold of 50 but stay on the button, whose half width is 100. So the
    // way travelled counts, not leaving the button.
    input.touchMoves(0, middle + glm::vec2(80, 0));
    uiFrame();
    input.touchEnds(0, middle);
    uiFrame();
    EXPECT_EQ(calls.size(), 2);
}

TEST_F(UiInputTest, AHandleIsPulledAlongFromWhereverItIsHeld) {
    SceneObject& shown = show(
        R"({"name": "Bar", "Place": {"size": [400, 50]}, "Image": {}, "Slider": {"longestStride": 0.3}, "children": [
            {"name": "Around", "Place": {"margins": -50}, "Image": {}}]})");
    auto& slider = shown.find("Bar")->require<Slider>();
    // 60 above the middle is outside the bar, whose half height is 25, but inside its child
    // Around, which reaches 50 further, to 75.
    const glm::vec2 beside = middle + glm::vec2(-20, 60);
    tap(beside);
    EXPECT_EQ(slider.value(), 0);
    // 200 of the bar's 400 pixels are half its range, counted from where the finger went down.
    drag(beside, {200, 0});
    EXPECT_FLOAT_EQ(slider.value(), 0.5f);
    // A stop at its end doesn't have to be made up for on the way back.
    input.touchBegins(0, beside);
    uiFrame();
    // From 0.5 the moves lead to 0.25, to 0 and, stopped at the end, to 0 again. The 100 pixels
    // back then give 0.25; measured from the start of the touch, the value would still be 0.
    for (const float way : {-100.f, -200.f, -300.f, -200.f}) {
        input.touchMoves(0, beside + glm::vec2(way, 0));
        uiFrame();
    }
    EXPECT_FLOAT_EQ(slider.value(), 0.25f);
    input.touchEnds(0, beside);
    uiFrame();
}

TEST_F(UiInputTest, AScrollViewFollowsTheFingerAndStaysWithinItsEnds) {
    SceneObject& canvas =
        show(R"({"name": "View", "Place": {"size": [400, 300]}, "Image": {},
        "ScrollView": {"content": "List"}, "children": [{"name": "List", "Place": {}, "Column": {}, "children": [)" +
             button("A") + "," + button("B") + "," + button("C") + "," + button("D") + "," + button("E") + "]}]}");
    auto& view = canvas.find("View")->require<ScrollView>();
    EXPECT_EQ(view.contentPosition().y, 0);
    drag(middle, {0, 60});
    EXPECT_THAT(calls, IsEmpty());
    EXPECT_NEAR(view.contentPosition().y, 60, 12);
    const float released = view.contentPosition().y;
    // The finger is gone, yet the list runs on by itself.
    uiFrame();
    EXPECT_GT(view.contentPosition().y, released);

    // Far beyond the end it comes back.
    drag({640, 250}, {0, 400});
    for (int i = 0; i < 200; ++i) uiFrame();
    // Five buttons of 100 make a list of 500 in a view of 300, which leaves 200 to scroll.
    EXPECT_FLOAT_EQ(view.contentPosition().y, 200);
    tap({540, 220});
    EXPECT_THAT(calls, ElementsAre("E"));
    // What is scrolled out of sight can't be hit.
    EXPECT_EQ(hitName({540, 530}), "nothing");

    view.show(canvas.find("View/List/A")->require<Place>());
    EXPECT_EQ(view.contentPosition().y, 0);

    // A finger that has rested doesn't throw the list.
    Input::get().touchBegins(0, middle);
    // The finger reaches 80 pixels in the first four steps and then rests for 36 frames of 0.02
    // seconds, about 0.7 seconds in all.
    for (int step = 1; step <= 40; ++step) {
        uiFrame();
        if (step <= 4) Input::get().touchMoves(0, middle + glm::vec2(0, 20 * step));
    }
    const float held = view.contentPosition().y;
    Input::get().touchEnds(0, middle + glm::vec2(0, 80));
    for (int i = 0; i < 10; ++i) uiFrame();
    EXPECT_GT(held, 0);
    EXPECT_EQ(view.contentPosition().y, held);
}

TEST_F(UiInputTest, AWheelPinchesAsFarAsItTurns) {
    // Counts the frames in which the input holds touches, with one wheel event a frame and five
    // more frames for the pinch to end. The parameter events hides the fixture's event system.
    const auto pinches = [&](float step, int events) {
        SDL_Event turn{};
        turn.type = SDL_MOUSEWHEEL;
        turn.wheel.preciseY = step;
        int seen = 0;
        for (int frame = 0; frame < events + 5; ++frame) {
            if (frame < events) input.handle(turn, {1280, 720});
            uiFrame();
            seen += !input.touches().empty();
        }
        return seen;
    };
    const int ofAStep = pinches(1, 1);
    EXPECT_GT(ofAStep, 0);
    // Eight events of 0.125 make one whole step, so small turns have to add up rather than count
    // as a step each.
    EXPECT_EQ(pinches(0.125f, 8), ofAStep);
}

TEST_F(UiInputTest, TogglesOfAGroupTakeTurns) {
    const auto tab = [](const std::string& name, const char* on, const char* x) {
        return R"({"name": ")" + name +
               R"(", "Notebook": {}, "Image": {}, "Place": {"size": [100, 50], "position": [)" + x +
               R"(, 0]}, "Toggle": {"group": "..", "isOn": )" + on +
               R"(, "onTurnOn": {"target": ".", "call": "Note", "with": ")" + name +
               R"( on"}, "onTurnOff": {"target": ".", "call": "Note", "with": ")" + name + R"( off"}}})";
    };
    SceneObject& canvas = show(R"({"name": "Tabs", "ToggleGroup": {}, "children": [)" + tab("One", "true", "-200") +
                               "," + tab("Two", "false", "200") + "]}");
    // Being on from the start is no change, so the file's isOn calls nothing.
    EXPECT_THAT(calls, IsEmpty());
    tap({840, 360});
    EXPECT_THAT(calls, ElementsAre("One off", "Two on"));
    tap({840, 360});
    EXPECT_EQ(calls.size(), 2) << "the last one stays on";
    canvas.find("Tabs/One")->require<Toggle>().setIsOn(true);
    EXPECT_THAT(calls, ElementsAre("One off", "Two on", "Two off", "One on"));
}

TEST_F(UiInputTest, AnInputFieldLetsItsHandlerRewriteTheText) {
    SceneObject& canvas = show(R"({"name": "Name", "Place": {"size": [200, 50]}, "Image": {},
        "InputField": {"label": "Label", "placeholder": "Hint", "limit": 5},
        "children": [{"name": "Label", "Text": {}}, {"name": "Hint", "Text": {"text": "Your name"}}]})");
    auto& field = canvas.find("Name")->require<InputField>();
    int changes = 0;
    field.onChange.add([&](const std::string& text) {
        ++changes;
        std::string kept = text;
        std::erase(kept, '!');
        // Setting the text in here must not call the handler again, or it would go round in
        // circles; changes stays at 1.
        field.setText(kept);
    });
    input.type("lost");
    uiFrame();
    tap(middle);
    input.type("Zoë!");
    uiFrame();
    EXPECT_EQ(field.text(), "Zoë");
    EXPECT_EQ(changes, 1);
    EXPECT_FALSE(canvas.find("Name/Hint")->isActive());
    // Takes back the whole ë, which is two bytes in UTF-8. What is typed next would make "Zoe
    // Lee", which is cut at the limit of 5.
    input.erase();
    input.type("e Lee");
    uiFrame();
    EXPECT_EQ(field.text(), "Zoe L");
    tap({10, 10});
    EXPECT_FALSE(field.isFocused());

    // Back in the field, the first key replaces the whole name; after another tap it goes on. A blank at the end goes.
    tap(middle);
    input.type("Al ");
    uiFrame();
    EXPECT_EQ(field.text(), "Al ");
    tap({10, 10});
    tap(middle);
    tap(middle);
    input.type("f");
    uiFrame();
    EXPECT_EQ(field.text(), "Alf");

    // Whoever writes by an input method sees the letters come.
    tap({10, 10});
    tap(middle);
    // The tap before makes the next input replace the whole name, so "Alf" is gone already, while
    // the new letters show in the label without being the field's text yet.
    input.compose("ゆき");
    uiFrame();
    EXPECT_TRUE(canvas.find("Name/Label")->require<Text>().text().starts_with("ゆき"));
    EXPECT_EQ(field.text(), "");
    tap({10, 10});
    EXPECT_EQ(input.composedText(), "") << "the next field would begin with it";
}

}  // namespace
