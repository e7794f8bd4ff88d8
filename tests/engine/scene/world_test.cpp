/*
 * Checks the life of scene objects: the order of their hooks, routines that wait for each other,
 * templates and their overrides, error messages and changes of scene. Components defined here
 * record what happens to them, and the tests compare that record after stepping frames. Loading a
 * scene takes several frames, so tests step until the load says it is done.
 */
#include "engine/scene/action.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "tests/engine/scene/world_fixture.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

std::vector<std::string> calls;

/// Notes every hook that runs on it.
struct Witness : Component {
    std::string label;
    // Reads as none once the other object is gone.
    Ref<Witness> friendOfIt;
    // Not named in describe(), so neither files nor copies carry it over.
    int presses = 0;

    void describe(Fields& fields) override {
        fields("label", label);
        fields("friend", friendOfIt);
        fields.method("Press", this, &Witness::Press);
    }
    void Press(int times) { presses += times; }
    void created() override { calls.push_back(label + " created"); }
    void enabled() override { calls.push_back(label + " enabled"); }
    void started() override { calls.push_back(label + " started"); }
    void frameStep() override { calls.push_back(label + " step"); }
    void disabled() override { calls.push_back(label + " disabled"); }
    void destroyed() override { calls.push_back(label + " destroyed"); }
};
// Needed for content files to name the component.
const Registered<Witness> witness;

struct Presser : Component {
    std::vector<Action> onPress;
    void describe(Fields& fields) override { fields("onPress", onPress); }
};
const Registered<Presser> presser;

/// Runs a routine that waits for another object's routine.
struct Waiter : Component {
    Ref<Waiter> other;
    bool childEnded = false, wentOn = false, isDone = false;

    Routine waitFor() {
        co_await other->endless();
        wentOn = true;
    }
    // Ends only with its object unless isDone is set. The guard then runs as the routine is torn
    // down and sets the flag on the other object, which is still there to be asked.
    Routine endless() {
        struct Guard {
            bool& flag;
            ~Guard() { flag = true; }
        } guard{other->childEnded};
        co_await until([this] { return isDone; });
    }
};

class SceneTest : public WorldTest {
protected:
    SceneTest() { calls.clear(); }
};

TEST_F(SceneTest, HooksRunInOrderAndADestroyedObjectReadsAsNone) {
    SceneObject& object = root.addChild("Object");
    object.setActive(false);
    Ref<Witness> one = &object.add<Witness>();
    // Set while the object is inactive, because the hooks that run on activation already write the
    // label.
    one->label = "w";
    EXPECT_THAT(calls, ElementsAre());

    object.setActive(true);
    frame();
    object.setActive(false);
    object.setActive(true);
    object.destroy();
    // Destroying waits for the end of the frame: the object still gets a last step before it is
    // disabled and destroyed.
    EXPECT_TRUE(one);
    frame();
    EXPECT_FALSE(one);
    EXPECT_THROW(one->Press(1), MissingObject);
    // Switching off and on repeats enabled but not created or started.
    EXPECT_THAT(calls, ElementsAre("w created", "w enabled", "w started", "w step", "w disabled", "w enabled", "w step",
                                   "w disabled", "w destroyed"));
}

TEST_F(SceneTest, ARoutineEndsWithItsObjectAndWhoAwaitedItGoesOn) {
    auto& waiting = root.addChild("Waiting").add<Waiter>();
    auto& awaited = root.addChild("Awaited").add<Waiter>();
    waiting.other = &awaited;
    awaited.other = &waiting;
    const RoutineHandle handle = waiting.start(waiting.waitFor());
    frame();
    EXPECT_TRUE(handle.isRunning());
    // The awaited routine never finishes by itself, so the waiting one can only go on because this
    // object goes.
    awaited.object().destroy();
    frame();
    frame();
    EXPECT_TRUE(waiting.wentOn);
    EXPECT_TRUE(waiting.childEnded);

    waiting.other = &waiting;
    const RoutineHandle second = waiting.start(waiting.waitFor());
    // Switching the object off ends its routines at once, without a frame.
    waiting.object().setActive(false);
    EXPECT_FALSE(second.isRunning());
}

TEST_F(SceneTest, TemplatesAreOverriddenAndTiedTogether) {
    // Children given to a user of this template land in Inner because of "childrenInto", which is
    // why the button is later found at "Inner/Button".
    write("templates/Pair.json", R"({"name": "Pair", "childrenInto": "Inner",
        "Witness": {"label": "outer", "friend": "Inner"},
        "children": [{"name": "Inner", "Witness": {"label": "inner", "friend": ".."}}]})");
    // The label beside the template changes the outer witness, and "override" reaches the one
    // inside by its path.
    write("scenes/Room.json", R"({"objects": [{"name": "Top", "children": [
        {"template": "Pair", "name": "First", "Witness": {"label": "first"},
         "override": {"Inner": {"Witness": {"label": "deep"}}},
         "children": [{"name": "Button", "Presser": {"onPress": {"target": "/Top/First", "call": "Press", "with": 3}}}]}]}]})");
    const auto load = world.addScene("Room");
    while (!load->isDone) frame();
    SceneObject* first = world.findScene("Room")->objects().front()->find("First");
    ASSERT_TRUE(first);
    const auto* outer = first->component<Witness>();
    EXPECT_EQ(outer->label, "first");
    EXPECT_EQ(outer->friendOfIt->label, "deep");
    // The inner reference ".." leads back to the outer witness, so following both ends where it
    // began.
    EXPECT_EQ(outer->friendOfIt->friendOfIt.get(), outer);

    runAll(first->find("Inner/Button")->component<Presser>()->onPress);
    EXPECT_EQ(outer->presses, 3);

    // Inside a copy, references and actions point into the copy.
    SceneObject& copy = world.copy(*first, nullptr);
    runAll(copy.find("Inner/Button")->component<Presser>()->onPress);
    // The presses of the original aren't copied, so the copy counts from 0 to 3. The target
    // "/Top/First" now means the copy, and the original stays at 3.
    EXPECT_EQ(copy.component<Witness>()->presses, 3);
    EXPECT_EQ(outer->presses, 3);
}

TEST_F(SceneTest, TemplatesAreFoundInAnySubFolder) {
    write("templates/town/shop/Door.json", R"({"name": "Shop door"})");
    EXPECT_EQ(content.find("templates", "Door"), "templates/town/shop/Door.json");
    EXPECT_FALSE(content.find("templates", "Window"));
    EXPECT_EQ(world.instantiate("Door").name, "Shop door");
    write("templates/Door.json", R"({"name": "Plain door"})");
    // A file directly in the folder wins over one of the same name deeper down.
    EXPECT_EQ(content.find("templates", "Door"), "templates/Door.json");

    write("templates/town/Gate.json", R"({"name": "Gate"})");
    write("templates/park/Gate.json", R"({"name": "Gate"})");
    // Two files of one name in different subfolders have no such order, so the error must name
    // both.
    files.forget();
    try {
        world.instantiate("Gate");
        ADD_FAILURE() << "two files of one name";
    } catch (const ContentError& error) {
        EXPECT_THAT(error.what(), AllOf(HasSubstr("templates/town/Gate.json"), HasSubstr("templates/park/Gate.json")));
    }
}

TEST_F(SceneTest, WrongContentNamesFileAndPlace) {
    // Each object comes with the parts its message must contain: the file, the path to the place,
    // and the wrong word. For "lable" the right name has to appear too.
    const std::pair<const char*, std::vector<const char*>> cases[] = {
        {R"({"name": "A", "children": [{"name": "B", "Witnes": {}}]})", {"scenes/Bad.json", "A/B", "Witnes"}},
        {R"({"name": "A", "Witness": {"lable": "x"}})", {"scenes/Bad.json", "A, Witness", "lable", "label"}},
        {R"({"name": "A", "Witness": {"label": 3}})", {"scenes/Bad.json", "A, Witness", "label"}},
        {R"({"name": "A", "Witness": {"friend": "../Nobody"}})", {"scenes/Bad.json", "A, Witness", "../Nobody"}},
        {R"({"name": "A", "template": "Missing"})", {"scenes/Bad.json", "templates/Missing.json"}},
        {R"({"name": "A", "Witness": {}, "Presser": {"onPress": {"target": ".", "call": "Pull"}}})",
         {"scenes/Bad.json", "A, Presser", "Pull"}},
        {R"({"name": "A",,})", {"scenes/Bad.json", "line 1"}},
        {R"({"name": "A", "tag": "one", "tag": "other"})", {"scenes/Bad.json", "\"tag\""}},
        {R"({"name": "A", "template": "Hen"})", {"scenes/Bad.json", "templates/Egg.json", "builds on itself"}},
    };
    // These two build on each other, so instantiating either would never end unless the circle is
    // noticed.
    write("templates/Hen.json", R"({"name": "Hen", "children": [{"template": "Egg"}]})");
    write("templates/Egg.json", R"({"name": "Egg", "children": [{"template": "Hen"}]})");
    for (const auto& [object, parts] : cases) {
        write("scenes/Bad.json", std::string(R"({"objects": [)") + object + "]}");
        // The scene file is rewritten for each case and must be read anew.
        files.forget();
        log::clear();
        const auto load = world.addScene("Bad");
        while (!load->isDone) frame();
        // A failed load also counts as done, otherwise the loop above would not end.
        EXPECT_TRUE(load->hasFailed) << object;
        ASSERT_FALSE(log::recent().empty()) << object;
        for (const char* part : parts) EXPECT_THAT(log::recent().back().text, HasSubstr(part)) << object;
    }
}

TEST_F(SceneTest, AFullLoadLeavesOnlyKeptObjects) {
    write("scenes/Next.json", R"({"objects": [{"name": "New", "Witness": {"label": "new"}}]})");
    Ref<SceneObject> old = &root;
    Ref<SceneObject> kept = &root.addChild("Kept");
    // The kept object is a child of the root, so it must survive although its parent goes.
    world.keep(*kept);
    const auto load = world.loadScene("Next");
    // Holds the finished scene back: five frames pass, and the old objects are still there.
    load->mayGoLive = false;
    for (int i = 0; i < 5; ++i) frame();
    EXPECT_TRUE(old);
    EXPECT_FALSE(load->isDone);
    load->mayGoLive = true;
    frame();
    EXPECT_TRUE(load->isDone);
    // From here on the fixture's root refers to an object that is gone and must not be used.
    EXPECT_FALSE(old);
    EXPECT_TRUE(kept);
    EXPECT_EQ(world.activeScene().name, "Next");
    EXPECT_EQ(world.find<Witness>()->label, "new");
}

}  // namespace
