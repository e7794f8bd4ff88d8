/*
 * Tests how the transition manager loads full scenes, stacks panels on them and goes back, and
 * what the player can touch meanwhile. The scene files are written by the fixture and hold a
 * Screen, a controller that notes its hooks in a shared list; the tests compare that list with the
 * expected order. A note ends in "(blocked)" if input was off at that moment, so order and
 * blocking are checked together. Transitions are routines and need frames to pass, which settle
 * takes care of. The managers live outside the scenes and are kept when a full load replaces
 * everything else.
 */
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "tests/engine/scene/world_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;

namespace {

// Screens are made by the scene loader and go with their scenes, so their notes are kept outside
// of them. Tests empty the list once their preparations are done.
std::vector<std::string> calls;

/// A screen that notes its hooks, and whether the player can touch it in them.
struct Screen : SceneController {
    std::string label;
    /// Asked for, and awaited, when the screen is told to.
    SceneIndexEnum next = SceneIndexEnum::Max;
    // Makes InitSequence and OnDispose throw, each after its first frame, so the error comes out
    // of a routine that is already under way.
    bool fails = false;

    void describe(Fields& fields) override {
        fields("label", label);
        fields("fails", fails);
    }
    // Needs an InputManager to exist, since it asks whether input is active at the moment of the
    // hook.
    void note(const std::string& hook) const {
        calls.push_back(label + " " + hook + (InputManager::Instance()->IsInputActive() ? "" : " (blocked)"));
    }
    void created() override { note("created"); }
    // Waits a frame before going on, so that closing and loading overlap with it as they would
    // with a screen that takes time.
    Routine InitSequence(SceneModelPtr model) override {
        note("init");
        co_await nextFrame();
        if (fails) throw std::runtime_error("the screen fails");
        co_await SceneController::InitSequence(std::move(model));
    }
    Routine OnPostLoading() override {
        note("post");
        co_await nextFrame();
    }
    Routine OnDispose() override {
        note("dispose");
        co_await nextFrame();
        if (fails) throw std::runtime_error("the screen fails");
    }
    void OnFocus() override { note("focus"); }
    // The awaited load removes this very screen. The last line is reached only if the routine
    // outlives it, and its note would then show up in the list.
    Routine goOn() {
        co_await SceneTransitionManager::Instance()->LoadSceneAsync(next, std::make_shared<SceneModel>(next));
        note("went on");
    }
};
// Scene files name the component as "Screen", so the type has to be registered before the first of
// them is loaded.
const Registered<Screen> registered;

class SceneFlowTest : public WorldTest {
protected:
    SceneFlowTest() {
        const std::pair<const char*, const char*> scenes[] = {{"HospitalMainView", "hospital"},
                                                              {"OperationScene", "surgery"},
                                                              {"StoreScene", "store"},
                                                              {"SkinScene", "skins"},
                                                              {"PerkScene", "perks"}};
        for (const auto& [scene, label] : scenes) writeScreen(scene, label);
        // Without this the first full load would take the managers away with the old scene, and
        // touch and flow would refer to nothing.
        world.keep(managers);
        enter(SceneIndexEnum::HospitalMainView);
        // Entering the hospital has left notes of its own, which the tests do not want to see.
        calls.clear();
    }

    // Runs while the members are being initialised, before the constructor's body, so it may use
    // the base class but not touch or flow.
    SceneObject& makeManagers() {
        write("templates/Managers.json", R"({"name": "Managers", "children": [{"name": "Events", "EventSystem": {}}],
            "InputManager": {"_eventSystemObject": "Events"}, "SceneTransitionManager": {}, "PopUpManager": {}})");
        return world.instantiate("Managers");
    }
    // The controller sits below a second root object, so it has to be searched for in depth and
    // not just on the first object. The value of fails goes into the JSON as it is and must read
    // true or false.
    void writeScreen(const std::string& scene, const std::string& label, const char* fails = "false") {
        write("scenes/" + scene + ".json", R"({"objects": [{"name": "Light"}, {"name": "Top", "children": [
            {"name": "Controller", "Screen": {"label": ")" +
                                               label + R"(", "fails": )" + fails + "}}]}]}");
    }
    static SceneModelPtr model(SceneIndexEnum scene) { return std::make_shared<SceneModel>(scene); }
    // Gives the transition at most 100 frames, so one that hangs fails the test instead of
    // stopping it. Afterwards the flow must be free and no block on input may be left over.
    void settle(const RoutineHandle& handle) {
        for (int i = 0; i < 100 && handle.isRunning(); ++i) frame();
        EXPECT_FALSE(handle.isRunning());
        EXPECT_TRUE(flow.IsAvailableForTransition());
        EXPECT_TRUE(touch.IsInputActive());
    }
    void enter(SceneIndexEnum scene) { settle(flow.LoadSceneAsync(scene, model(scene))); }
    void open(SceneIndexEnum panel, Closes closes = Closes::Nothing) {
        settle(flow.AddSceneAsync(model(panel), closes));
    }
    // A key press gives no handle to wait for, so a fixed number of frames has to be enough for
    // the closing or loading that it starts.
    void pressBack() {
        input.pressBack();
        for (int i = 0; i < 20; ++i) frame();
    }
    static std::string top() { return enumName(SceneTransitionManager::Instance()->GetLastSceneIndexOnScreen()); }

    Input input;
    // Members are initialised in the order they are declared: touch and flow are looked up on
    // managers, so they have to stay below it.
    SceneObject& managers = makeManagers();
    InputManager& touch = managers.require<InputManager>();
    SceneTransitionManager& flow = managers.require<SceneTransitionManager>();
};

TEST_F(SceneFlowTest, AFullLoadLeavesOneScreenAfterTheOtherBeforeTheNextComes) {
    open(SceneIndexEnum::StoreScene);
    open(SceneIndexEnum::SkinScene);
    calls.clear();
    enter(SceneIndexEnum::OperationScene);
    // The full scene is told to go before its panels, which then close from the top down. The
    // store gets the focus for a moment when the skins above it go, although it is closed next.
    // Only then is the new screen created, and input is free again by its post hook.
    EXPECT_THAT(calls, ElementsAre("hospital dispose (blocked)", "skins dispose (blocked)", "store focus (blocked)",
                                   "store dispose (blocked)", "surgery created (blocked)", "surgery init (blocked)",
                                   "surgery post"));
    EXPECT_FALSE(flow.IsAnyAdditiveSceneActive());
    EXPECT_EQ(top(), "OperationScene");

    settle(flow.BackToLastScene());
    EXPECT_EQ(top(), "HospitalMainView");
    // Going back is itself a change of scene, so a second call returns to the surgery instead of
    // going further back.
    settle(flow.BackToLastScene());
    EXPECT_EQ(top(), "OperationScene");
}

TEST_F(SceneFlowTest, ANewPanelClosesNoneTheLastOrAll) {
    struct Case {
        Closes closes;
        std::vector<std::string> calls;
        int leftOpen;
    };
    // The new panel is created before the old ones close, and its init waits until they have gone.
    // Of store, skins and perks, three stay open with Nothing, two with Last and one with All.
    const Case cases[] = {
        {Closes::Nothing, {"perks created (blocked)", "perks init (blocked)", "perks post"}, 3},
        {Closes::Last, {"perks created (blocked)", "skins dispose (blocked)", "perks init (blocked)", "perks post"}, 2},
        {Closes::All,
         {"perks created (blocked)", "skins dispose (blocked)", "store focus (blocked)", "store dispose (blocked)",
          "hospital focus (blocked)", "perks init (blocked)", "perks post"},
         1},
    };
    for (const Case& each : cases) {
        open(SceneIndexEnum::StoreScene);
        open(SceneIndexEnum::SkinScene);
        calls.clear();
        open(SceneIndexEnum::PerkScene, each.closes);
        EXPECT_EQ(calls, each.calls);
        EXPECT_EQ(top(), "PerkScene");

        calls.clear();
        settle(flow.CloseAllAditiveScenesNoFocus());
        EXPECT_EQ(std::ranges::count(calls, "hospital focus"), 1);
        // Each open panel notes its dispose, and the hospital its one focus. A panel that was
        // uncovered on the way would add a further note, so the count shows that none got the
        // focus.
        EXPECT_EQ(static_cast<int>(calls.size()), each.leftOpen + 1);
        EXPECT_EQ(world.find<Screen>()->label, "hospital");
    }
}

TEST_F(SceneFlowTest, PanelsAreFoundByKindFromBelow) {
    open(SceneIndexEnum::StoreScene);
    const auto lower = flow.GetLastSceneControllerOnScreen();
    open(SceneIndexEnum::StoreScene);
    // With two stores open the search by kind gives the lower one, which here is also the previous
    // controller. The full scene below is found in the same way.
    EXPECT_EQ(flow.GetLastSceneControllerOnScreenOfType(SceneIndexEnum::StoreScene), lower);
    EXPECT_EQ(flow.GetPreviousSceneController(), lower);
    EXPECT_EQ(flow.GetLastSceneControllerOnScreenOfType(SceneIndexEnum::HospitalMainView),
              flow.CurrentSceneController());
    EXPECT_FALSE(flow.GetLastSceneControllerOnScreenOfType(SceneIndexEnum::SkinScene));
}

TEST_F(SceneFlowTest, ClosesThatMeetLeaveNothingOpen) {
    open(SceneIndexEnum::StoreScene);
    open(SceneIndexEnum::SkinScene);
    calls.clear();
    const RoutineHandle one = flow.CloseCurrentAdditiveScene();
    // The top panel is already closing, so a second request is turned down with a handle that is
    // not running.
    EXPECT_FALSE(flow.CloseCurrentAdditiveScene().isRunning());
    // Closing all is accepted while that first close is still going on. It must wait for it and
    // not dispose of the skins again, so they appear once in the notes.
    const RoutineHandle all = flow.CloseAllAditiveScenes();
    settle(all);
    EXPECT_FALSE(one.isRunning());
    EXPECT_THAT(calls, ElementsAre("skins dispose", "store focus", "store dispose", "hospital focus"));
}

TEST_F(SceneFlowTest, OneLoadAtATimeUnlessAPanelIsQueued) {
    const RoutineHandle load =
        flow.LoadSceneAsync(SceneIndexEnum::OperationScene, model(SceneIndexEnum::OperationScene));
    // Both requests come during a load and are dropped at once. A panel that is to wait instead
    // has to say so, and it opens on the new screen after the load.
    EXPECT_FALSE(flow.LoadSceneAsync(SceneIndexEnum::HospitalMainView, nullptr).isRunning());
    EXPECT_FALSE(flow.AddSceneAsync(model(SceneIndexEnum::StoreScene)).isRunning());
    const RoutineHandle queued =
        flow.AddSceneAsync(model(SceneIndexEnum::SkinScene), Closes::Nothing, WhileLoading::Wait);
    settle(queued);
    EXPECT_FALSE(load.isRunning());
    EXPECT_EQ(top(), "SkinScene");
    EXPECT_EQ(flow.CurrentSceneController()->sceneIndex(), SceneIndexEnum::OperationScene);
}

TEST_F(SceneFlowTest, AScreenMayAskForTheNextOneAndGoWhileItWaits) {
    open(SceneIndexEnum::StoreScene);
    auto* store = dynamic_cast<Screen*>(flow.GetLastSceneControllerOnScreen().get());
    store->next = SceneIndexEnum::OperationScene;
    calls.clear();
    // The routine runs on the store's own controller, which the load it waits for destroys. The
    // transition must not depend on that routine, and store must not be used after the frames
    // below.
    store->start(store->goOn());
    for (int i = 0; i < 20; ++i) frame();
    EXPECT_TRUE(flow.IsAvailableForTransition());
    // Were the routine to go on after its screen has gone, "store went on" would come last.
    EXPECT_EQ(calls.back(), "surgery post");
}

TEST_F(SceneFlowTest, NoBrokenScreenFreezesTheGame) {
    write("scenes/VideoScene.json", R"({"objects": [{"name": "Nobody"}]})");
    writeScreen("GachaScene", "gacha", "true");
    // Three ways to break: no scene file is written for the first, the second has no controller in
    // it, and the third throws during its init.
    for (const auto broken : {SceneIndexEnum::EventHospital, SceneIndexEnum::VideoScene, SceneIndexEnum::GachaScene}) {
        SCOPED_TRACE(enumName(broken));
        flow.LoadSceneAsync(broken, model(broken));
        for (int i = 0; i < 40; ++i) frame();
        EXPECT_TRUE(flow.IsAvailableForTransition());
        // After a failed full load the game is back in the hospital, with a controller that works.
        EXPECT_EQ(flow.CurrentSceneController()->object().require<Screen>().label, "hospital");
        flow.AddSceneAsync(model(broken));
        for (int i = 0; i < 40; ++i) frame();
        EXPECT_FALSE(flow.IsAnyAdditiveSceneActive());
        EXPECT_TRUE(touch.IsInputActive());
    }
    // Objects of a scene that could not be used must not stay behind in the active one.
    EXPECT_FALSE(world.activeScene().objects().front()->find("/Nobody"));
}

TEST_F(SceneFlowTest, TheBackKeyClosesWhatIsOnTopThenReturns) {
    enter(SceneIndexEnum::OperationScene);
    open(SceneIndexEnum::StoreScene);
    open(SceneIndexEnum::SkinScene);
    write("scenes/BasePopUp.json",
          R"({"objects": [{"name": "PopUp", "Canvas": {}, "PopUpController": {"_mainCanvas": "."}}]})");
    const auto popUp = std::make_shared<PopUpModel>();
    popUp->popUpIndex = PopUpSceneIndex::BasePopUp;
    PopUpManager::Instance()->ShowPopUp(popUp);
    for (int i = 0; i < 10; ++i) frame();
    EXPECT_TRUE(PopUpManager::Instance()->IsAnyActivePopUp());

    // The first press closes the pop-up and leaves the skins on top. The next two close a panel
    // each, and the last finds nothing left to close and goes back to the hospital.
    for (const char* expected : {"SkinScene", "StoreScene", "OperationScene", "HospitalMainView"}) {
        pressBack();
        EXPECT_FALSE(PopUpManager::Instance()->IsAnyActivePopUp());
        EXPECT_EQ(top(), expected);
    }
}

TEST_F(SceneFlowTest, ACoveredScreenRestsAndComesBackAsItWas) {
    SceneObject& screen = flow.CurrentSceneController()->object();
    Camera& view = screen.addChild("View").add<Camera>();
    Camera& unused = screen.addChild("Unused").add<Camera>();
    // Switched off before the screen is covered, so it must still be off when the screen comes
    // back.
    unused.setEnabled(false);
    Canvas& menu = screen.addChild("Menu").add<Canvas>();
    SceneObject& topBar = screen.addChild("TopBar");
    // This tag exempts an object from resting: its canvas and touch receiver keep running while
    // the screen is covered.
    topBar.tag = "AlwaysVisibleCamera";
    Canvas& amounts = topBar.add<Canvas>();
    const auto running = [&] {
        return std::vector{view.isRunning(),    unused.isRunning(),
                           menu.isRunning(),    menu.object().require<TouchReceiver>().isRunning(),
                           amounts.isRunning(), topBar.require<TouchReceiver>().isRunning()};
    };

    open(SceneIndexEnum::StoreScene);
    // The store is handed over, but it is the screen below it that rests. Its camera, its menu and
    // the menu's touch receiver stop.
    flow.ToggleLastSceneCamera(flow.GetLastSceneControllerOnScreen(), false);
    EXPECT_THAT(running(), ElementsAre(false, false, false, false, true, true));
    flow.ToggleLastSceneCamera(flow.GetLastSceneControllerOnScreen(), true);
    EXPECT_THAT(running(), ElementsAre(true, false, true, true, true, true));

    // A menu that has been closed or opened since stays like that.
    for (const bool isOpen : {false, true}) {
        menu.setEnabled(isOpen);
        // Nothing rests any more at this point, so a repeated call must not bring back the state
        // from before the screen was covered.
        flow.ToggleLastSceneCamera(flow.GetLastSceneControllerOnScreen(), true);
        EXPECT_EQ(menu.isEnabled(), isOpen);
    }
}

}  // namespace
