/*
 * Steps time by hand and checks the values that easing curves, tweens and animators produce.
 * Tweens hand their values to callbacks that collect them in lists. Animators are read from JSON
 * in a template, driven by parameters or play(), and judged by their state, by the object they
 * move and by the calls an Ear receives. Changes of state happen during a frame, so tests set a
 * parameter first and then step.
 */
#include "engine/render/cutout.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/tweens.h"
#include "tests/engine/scene/world_fixture.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::FloatEq;
using testing::HasSubstr;

namespace {

using TweensTest = WorldTest;

TEST(EasingTest, EveryCurveRunsFromStartToEndWithoutAJump) {
    for (const EnumMember& member : enumMembers<Easing>()) {
        const auto easing = static_cast<Easing>(member.value);
        EXPECT_EQ(eased(easing, 0), 0) << member.name;
        EXPECT_EQ(eased(easing, 1), 1) << member.name;
        // Steps of 0.001 may change the value by 0.02 at most. The last pair can reach slightly
        // past 1, so curves must bear that too.
        for (float time = 0; time < 1; time += 0.001f)
            ASSERT_NEAR(eased(easing, time), eased(easing, time + 0.001f), 0.02) << member.name << " at " << time;
    }
}

TEST_F(TweensTest, AValueArrivesExactlyAndThenTheEndIsTold) {
    std::vector<float> values;
    const TweenHandle handle = tweens.start(root, 0.f, 0.7f, 0.25, [&](float value) { values.push_back(value); },
                                            {.delay = 0.05, .onEnd = [&] { values.push_back(-1); }});
    for (int i = 0; i < 5; ++i) frame();
    // The delay takes half of the first frame of 0.1, so the tween stands at 0.05, 0.15 and 0.25
    // of its 0.25 seconds: 0.14, 0.42 and exactly 0.7. The end follows once, and the fifth frame
    // adds nothing.
    EXPECT_THAT(values, ElementsAre(FloatEq(0.14f), FloatEq(0.42f), 0.7f, -1));
    EXPECT_FALSE(handle.isRunning());
}

TEST_F(TweensTest, LoopsRunUntilTheirObjectGoesOrTheyAreCancelled) {
    SceneObject& owner = root.addChild("Owner");
    std::vector<float> back, around;
    const auto noteIn = [](std::vector<float>& values) {
        // Rounding to hundredths allows exact comparisons. The list is captured by reference and
        // must outlive the tween's steps.
        return [&values](float value) { values.push_back(std::round(value * 100) / 100); };
    };
    tweens.start(owner, 0.f, 1.f, 0.25, noteIn(back), {.loop = LoopMode::pingPong});
    TweenHandle handle = tweens.start(root, 0.f, 1.f, 0.25, noteIn(around), {.loop = LoopMode::loop});
    // Each frame is three quarters of a run, so the time passed is 0.75, 1.5, 2.25, 3 and 3.75
    // runs. Going back and forth, 1.5 reads 0.5 and 3 reads 1; starting over, 3 reads 0.
    for (int i = 0; i < 5; ++i) frame(0.1875);
    EXPECT_THAT(back, ElementsAre(0.75f, 0.5f, 0.25f, 1, 0.25f));
    EXPECT_THAT(around, ElementsAre(0.75f, 0.5f, 0.25f, 0, 0.75f));
    handle.cancel();
    owner.destroy();
    frame();
    frame();
    // Cancelling works at once, but a destroyed owner lives to the end of the frame, so its tween
    // gets one more step.
    EXPECT_EQ(back.size(), 6u);
    EXPECT_EQ(around.size(), 5u);
}

// Global because the Ear that fills it is created from a template. The fixture empties it before
// each test.
std::vector<std::string> heard;

struct Ear : Component {
    void describe(Fields& fields) override { fields.method("Hear", this, &Ear::Hear); }
    void Hear(std::string what) { heard.push_back(what); }
};
// Lets templates name the component "Ear".
const Registered<Ear> ear;

class AnimatorTest : public WorldTest {
protected:
    AnimatorTest() { heard.clear(); }

    // Puts the animator's JSON into a template with an Ear and a child to move. The file has the
    // same name each time, so a test that calls this repeatedly must make the files forget the
    // earlier text.
    Animator& make(const std::string& animator) {
        write("templates/Moving.json",
              R"({"name": "Moving", "Ear": {}, "Animator": )" + animator + R"(, "children": [{"name": "Panel"}]})");
        return world.instantiate("Moving", &root).require<Animator>();
    }
    static SceneObject& panel(Animator& animator) { return *animator.object().find("Panel"); }

    // Back waits for Flip, Turning moves the panel for 0.4 seconds and then goes on to Front
    // without a condition, and Front returns to Back. A key without "at" lies at 0, and a list
    // with a single entry may be written without brackets.
    static constexpr auto card = R"({"entry": "Back", "parameters": {"Flip": "trigger", "Open": false, "Count": 0},
        "states": {
            "Back": {"transitions": [{"to": "Turning", "when": "Flip"}]},
            "Turning": {"onEnter": {"target": ".", "call": "Hear", "with": "turning"},
                "onExit": {"target": ".", "call": "Hear", "with": "turned"},
                "moments": {"at": 0.2, "do": {"target": ".", "call": "Hear", "with": "halfway"}},
                "tracks": [{"target": "Panel", "property": "position",
                            "keys": [{"value": [0, 0, 0]}, {"at": 0.4, "value": [4, 8, 0]}]}],
                "transitions": {"to": "Front"}},
            "Front": {"tracks": [{"target": "Panel", "property": "position", "keys": [{"value": [0, 0, 2]}]}],
                "transitions": {"to": "Back", "when": ["!Open", "Count > 2"]}}},
        "fromAnyState": {"to": "Back", "when": "Open", "blend": 0.2}})";
};

TEST_F(AnimatorTest, ATriggerWaitsForItsTransitionAndTheStateRunsToItsEnd) {
    Animator& animator = make(card);
    animator.setEnabled(false);
    // Set while the animator is off, the trigger must still be there when it is switched on.
    animator.setTrigger("Flip");
    frame();
    animator.setEnabled(true);
    frame();
    EXPECT_EQ(animator.currentState(), "Turning");
    EXPECT_THAT(heard, ElementsAre("turning"));
    frame();
    // The frame that entered the state left it at time 0, so this one reaches 0.1 of 0.4 seconds:
    // a quarter of 8 is 2.
    EXPECT_FLOAT_EQ(panel(animator).localPosition().y, 2);
    EXPECT_NEAR(animator.normalisedTime(), 0.25, 1e-6);
    // Passes 0.21, 0.32 and 0.43, so the moment at 0.2 and the end at 0.4 both fall between frames
    // and must not be missed.
    for (int i = 0; i < 3; ++i) frame(0.11);
    EXPECT_EQ(animator.currentState(), "Front");
    EXPECT_EQ(panel(animator).localPosition(), glm::vec3(0, 0, 2));
    EXPECT_THAT(heard, ElementsAre("turning", "halfway", "turned"));

    // Open is still false, so both conditions of Front hold now.
    animator.setInteger("Count", 3);
    frame();
    frame();
    EXPECT_EQ(animator.currentState(), "Back") << "the trigger was used up, so it stays there";
}

TEST_F(AnimatorTest, PlayTakesEffectWithTheNextUpdateAndSwitchingOffStartsAnew) {
    Animator& animator = make(card);
    frame();
    animator.play("Turning", 0.1);
    // Stops the time but not the change of state asked for above.
    animator.speed = 0;
    EXPECT_EQ(animator.currentState(), "Back");
    frame();
    frame();
    // The 0.1 given to play() is in seconds: a quarter of the way to 0.4, and so a quarter of 4,
    // however many frames pass at speed 0.
    EXPECT_FLOAT_EQ(panel(animator).localPosition().x, 1);

    // Switching only the component off keeps its state, while switching off the whole object, as
    // below, returns it to the entry.
    animator.setEnabled(false);
    animator.setEnabled(true);
    frame();
    EXPECT_EQ(animator.currentState(), "Turning");
    animator.object().setActive(false);
    animator.object().setActive(true);
    frame();
    EXPECT_EQ(animator.currentState(), "Back");

    // A copy moves its own panel.
    Animator& copy = world.copy(animator.object(), &root).require<Animator>();
    copy.play("Front");
    frame();
    EXPECT_EQ(panel(copy).localPosition().z, 2);
    EXPECT_EQ(panel(animator).localPosition().z, 0);
}

TEST_F(AnimatorTest, ValuesGlideOverABlend) {
    Animator& animator = make(R"({"entry": "Small", "parameters": {"Grown": false},
        "states": {"Small": {"tracks": [{"target": "Panel", "property": "scale", "keys": [{"value": 1}]}]},
                   "Big": {"tracks": [{"target": "Panel", "property": "scale", "keys": [{"value": 3}]}]}},
        "fromAnyState": {"to": "Big", "when": "Grown", "blend": 0.2}})");
    frame();
    animator.setBool("Grown", true);
    frame();
    EXPECT_TRUE(animator.isInTransition());
    frame();
    // The blend began with the frame before, so half of its 0.2 seconds are over and the scale is
    // halfway from 1 to 3.
    EXPECT_FLOAT_EQ(panel(animator).localScale().y, 2);
    frame();
    // Grown is still true, yet the transition from any state doesn't start again towards the state
    // already reached.
    EXPECT_FALSE(animator.isInTransition());
    EXPECT_EQ(panel(animator).localScale(), glm::vec3(3));
}

TEST_F(AnimatorTest, AStateThatEndsLeavesItsLastValues) {
    Animator& animator = make(R"({"entry": "Leave", "states": {
        "Leave": {"tracks": [{"property": "scale", "keys": [{"value": 1}, {"at": 0.25, "value": 0}]}],
                  "transitions": [{"to": "Gone", "exitTime": 1}]},
        "Gone": {}}})");
    // The track ends at 0.25, between two frames, and Gone moves nothing. The scale reaches
    // exactly 0 only if the last key is applied on leaving.
    for (int i = 0; i < 6; ++i) frame();
    EXPECT_EQ(animator.object().localScale().x, 0);
}

TEST_F(AnimatorTest, ATemplateChangesOneStateAndPicturesAndTexturesMove) {
    write("templates/Figure.json", R"({"Cutout": {"picture": "🐈"}, "MeshRenderer": {}, "Animator": {
        "entry": "Sit", "parameters": {"Go": "trigger"}, "states": {
            "Sit": {"tracks": [{"property": "picture", "keys": [{"value": "🐈"}]}], "transitions": {"to": "Walk", "when": "Go"}},
            "Walk": {"tracks": [{"property": "picture", "keys": [{"value": "🐈"}, {"at": 1, "value": "🐕"}]}]}}}})");
    // Only Walk is replaced. The entry, the trigger and Sit come from Figure.
    write("templates/Other.json", R"({"template": "Figure", "Animator": {"states": {
        "Walk": {"tracks": [{"property": "picture", "keys": [{"value": "🐇"}, {"at": 1, "value": "🐢"}]},
                            {"property": "textureOffset", "keys": [{"value": [0, 0]}, {"at": 1, "value": [0, 2]}]}]}}}})");
    SceneObject& figure = world.instantiate("Other");
    const auto& picture = figure.require<Cutout>();
    frame(0.1);
    EXPECT_EQ(picture.picture(), "🐈");
    figure.require<Animator>().setTrigger("Go");
    frame(0.1);
    frame(0.5);
    // Halfway between its keys a picture stays at the earlier one, since it can't be blended,
    // while the offset has moved to 1 of 2.
    EXPECT_EQ(picture.picture(), "🐇");
    EXPECT_FLOAT_EQ(figure.require<MeshRenderer>().sharedMaterial()->textureOffset.y, 1);
    frame(0.5);
    EXPECT_EQ(picture.picture(), "🐢");
}

TEST_F(AnimatorTest, WrongStatesAreRefusedWithTheirPlace) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"entry": "A", "states": {"B": {}}})", "no state \"A\""},
        {R"({"entry": "A", "states": {"A": {"transitions": {"to": "B"}}}})", "no state \"B\""},
        {R"({"entry": "A", "states": {"A": {"transitions": {"to": "A", "when": "Go"}}}})", "no parameter \"Go\""},
        {R"({"entry": "A", "states": {"A": {"transitions": {"to": "A", "when": "Go = 2"}}}})", "no condition"},
        {R"({"entry": "A", "states": {"A": {"tracks": {"property": "mood", "keys": {"value": 1}}}}})", "\"mood\""},
        {R"({"entry": "A", "states": {"A": {"tracks": {"property": "scale", "keys": {"value": [1, 2]}}}}})",
         "3 numbers"},
    };
    for (const auto& [animator, part] : cases) {
        // Every case writes the same template, so the one remembered from the case before has to
        // go.
        files.forget();
        try {
            make(animator);
            ADD_FAILURE() << animator;
        } catch (const ContentError& error) {
            EXPECT_THAT(error.what(), HasSubstr(std::string("Moving, Animator: "))) << animator;
            EXPECT_THAT(error.what(), HasSubstr(part)) << animator;
        }
    }
}

}  // namespace
