/*
 * Checks how pop-ups open, stack and close. A test builds a model with message(), opens it with
 * show() and leaves it with use(), which stands for a button, a tap outside, the back key or a
 * call from code. The actions note their names in done in the order they ran, while title(),
 * sortOrder() and input() tell what is on top and what the player may touch. Opening takes several
 * frames, so much depends on what is asked while another pop-up is loading or closing.
 */
#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "tests/engine/ui/ui_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

/// Refuses every close.
struct StubbornPopUpController : PopUpController {
    // True means that the pop-up has dealt with the close itself, and so it stays open.
    bool OnForcedClose() override { return true; }
};
// Registers the type during start-up, so that a scene file can name it as a component.
const Registered<StubbornPopUpController> registered;

/// The game's own pop-ups, used as a player would.
class PopUpTest : public UiTest {
protected:
    PopUpTest() {
        write("templates/Managers.json", R"({"name": "Managers", "children": [{"name": "Events", "EventSystem": {}}],
            "InputManager": {"_eventSystemObject": "Events"}, "SceneTransitionManager": {}, "PopUpManager": {}})");
        events.setEnabled(false);
        SceneObject& managers = world.instantiate("Managers");
        // Kept, so that the managers outlive a change of scene, which PopUpsGoWithTheirScene
        // relies on.
        world.keep(managers);
        popUps = managers.component<PopUpManager>();
        // What the setup logged is dropped, so that a later search finds only messages of the
        // test.
        log::clear();
    }

    /// A message with these actions, which note that they ran.
    template <class Model = PopUpModel>
    std::shared_ptr<Model> message(const std::string& title, const std::string& actions = "") {
        auto model = std::make_shared<Model>();
        // Max means that the model names no scene. A model type with a scene of its own keeps it.
        if (model->popUpIndex == PopUpSceneIndex::Max) model->popUpIndex = PopUpSceneIndex::BasePopUp;
        model->titleTextKey = title;
        const std::pair<const char*, std::function<void()> PopUpModel::*> all[] = {
            {"accept", &PopUpModel::onAcceptAction},
            {"decline", &PopUpModel::onDeclineAction},
            {"pass", &PopUpModel::onPassAction},
            {"close", &PopUpModel::onCloseAction},
            {"forced", &PopUpModel::onForceCloseAction}};
        // The words are looked for within the string, so "accept close forced" sets three actions.
        // Those not named stay empty, which matters, as a tap outside acts differently with and
        // without a decline action. The captured name points to a literal and outlives the array.
        for (const auto& [name, action] : all)
            if (actions.find(name) != std::string::npos) (*model).*action = [this, name] { done.push_back(name); };
        return model;
    }

    void frames(int count) {
        while (count-- > 0) uiFrame();
    }
    void show(const std::shared_ptr<PopUpModel>& model) {
        popUps->ShowPopUp(model);
        frames(20);
    }
    /// Presses "Accept", "Decline" or "Pass", taps "Outside", presses the "Back" key, or closes it from "Code".
    void use(const std::string& what) {
        // The flag tells the back key from the game's own call. Some pop-ups refuse the first and
        // obey the second.
        if (what == "Back" || what == "Code")
            popUps->CloseCurrentPopUp(what == "Back");
        else if (what == "Outside")
            tap({20, 20});
        else
            tap(middleOf(*top().findDescendant(what)));
        frames(3);
    }

    // The position is right only after a layout, so one is forced before it is read.
    static glm::vec2 middleOf(SceneObject& object) {
        object.require<Place>().layOutNow();
        return object.position();
    }
    // Needs an open pop-up. title() checks that first and gives an empty string without one.
    SceneObject& top() { return popUps->CurrentPopUpController()->object(); }
    std::string title() {
        return popUps->IsAnyActivePopUp() ? top().findDescendant("Title")->require<Text>().text() : "";
    }
    int sortOrder() { return top().require<Canvas>().sortOrder(); }
    /// What the player may use: buttons, and the camera's gestures.
    std::string input() {
        if (InputManager::Instance()->IsInputActive()) return "all";
        return EventSystem::active() ? "buttons" : "nothing";
    }

    Localisation texts{"no texts"};
    Ref<PopUpManager> popUps;
    std::vector<std::string> done;
};

TEST_F(PopUpTest, ALargePopUpCanStayUntilTheGameClosesIt) {
    // Puts a scene in place of the usual one, with the same frame but a controller that doesn't
    // close.
    write("scenes/BasePopUp.json", R"({"objects": [{"template": "PopUpFrame", "name": "BasePopUp",
        "PopUpNotCloseController": {"insteadOf": "PopUpController"}}]})");
    show(message("Wait", "accept"));
    for (const char* way : {"Accept", "Outside", "Back"}) use(way);
    // Of the three ways only the button runs anything. A tap outside, which elsewhere can fall
    // back to the accept action, does nothing here.
    EXPECT_THAT(done, ElementsAre("accept"));
    ASSERT_TRUE(popUps->IsAnyActivePopUp());
    use("Code");
    EXPECT_FALSE(popUps->IsAnyActivePopUp());
}

TEST_F(PopUpTest, EachWayOutRunsItsActionsAndClosesOrStays) {
    using Scene = PopUpSceneIndex;
    // Here done lists the actions in the order in which they must run, and stays tells whether the
    // pop-up is still open afterwards.
    struct Case {
        Scene scene;
        const char *actions, *use;
        std::vector<std::string> done;
        bool stays;
    };
    // The accept button runs accept and forced but not close. A tap outside runs decline if there
    // is one, and the pop-up stays; without it, accept, close and forced run and it closes. The
    // back key runs only forced. The two scenes that don't close still run accept from their
    // button, but ignore a tap outside.
    const Case cases[] = {
        {Scene::BasePopUp, "accept close forced", "Accept", {"accept", "forced"}, false},
        {Scene::BasePopUp, "accept decline pass", "Decline", {"decline"}, true},
        {Scene::BasePopUp, "accept decline pass", "Pass", {"pass"}, true},
        {Scene::BasePopUp, "accept decline close", "Outside", {"decline"}, true},
        {Scene::BasePopUp, "accept close forced", "Outside", {"accept", "close", "forced"}, false},
        {Scene::BasePopUp, "", "Outside", {}, false},
        {Scene::BasePopUp, "accept decline forced", "Back", {"forced"}, false},
        {Scene::BaseSmallPopUp, "accept", "Accept", {"accept"}, false},
        {Scene::BaseSmallPopUpNotClose, "accept close forced", "Accept", {"accept"}, true},
        {Scene::BaseSmallPopUpNotClose, "accept close forced", "Outside", {}, true},
        {Scene::BaseSmallPopUpNotClose, "accept close forced", "Back", {}, true},
        {Scene::BaseSmallPopUpNotClose, "accept close forced", "Code", {"forced"}, false},
        {Scene::GameVersionErrorPopUp, "accept", "Accept", {"accept"}, true},
        {Scene::GameVersionErrorPopUp, "accept", "Outside", {}, true},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(enumName(each.scene) + " with " + each.actions + ": " + each.use);
        done.clear();
        // One model type serves all scenes, because the index set below picks the scene.
        const auto model = message<SmallPopUpModel>("Message", each.actions);
        model->popUpIndex = each.scene;
        show(model);
        use(each.use);
        EXPECT_THAT(done, ElementsAreArray(each.done));
        EXPECT_EQ(popUps->IsAnyActivePopUp(), each.stays);
        EXPECT_EQ(input(), each.stays ? "buttons" : "all");
        // What stayed is closed from code, as the back key may be refused, so the next case starts
        // with nothing open. The forced action may run here, but done is cleared before the next
        // case.
        if (each.stays) use("Code");
    }
}

TEST_F(PopUpTest, PopUpsOpenOneByOneEachWithItsOwnModel) {
    popUps->ShowPopUp(message("First", "accept"));
    // The first is still loading, so this one waits its turn. Both are open after the frames
    // below, with the second on top at 21 over 20.
    popUps->ShowPopUp(message("Second"));
    EXPECT_TRUE(log::contains("Already loading a popUp! popUp: BasePopUp. Popup enqueued!"));
    EXPECT_EQ(input(), "nothing");
    frames(20);
    EXPECT_EQ(title(), "Second");
    EXPECT_EQ(sortOrder(), 21);
    EXPECT_EQ(input(), "buttons");
    use("Code");
    EXPECT_EQ(title(), "First");
    EXPECT_EQ(sortOrder(), 20);
    use("Accept");
    // The action belongs to the first model, so the wait in the queue hasn't mixed up the two.
    EXPECT_THAT(done, ElementsAre("accept"));
    EXPECT_FALSE(popUps->IsAnyActivePopUp());
    EXPECT_EQ(input(), "all");
}

TEST_F(PopUpTest, ErrorsLieAboveOrdinaryPopUps) {
    const auto small = message<SmallPopUpModel>("Small");
    const auto error = message<SmallPopUpModel>("Error");
    error->isError = true;
    show(small);
    EXPECT_EQ(sortOrder(), 21);
    use("Code");
    show(error);
    // An error lies 25 above an ordinary small pop-up, 46 instead of 21, and one more pop-up below
    // it adds 1, which gives 47.
    EXPECT_EQ(sortOrder(), 46);
    use("Code");
    show(message("Plain"));
    show(error);
    EXPECT_EQ(sortOrder(), 47);

    // What comes later lies below, and the back key means what the player sees.
    show(message("Later"));
    EXPECT_EQ(title(), "Error");
    use("Back");
    EXPECT_EQ(title(), "Later");
}

TEST_F(PopUpTest, ACloseMeansThePopUpThatWasOnTopWhenItWasAsked) {
    show(message("Below"));

    // The button's action closes the pop-up, and so does the button itself; and the close asks for another one.
    const auto model = message("Eager");
    // One press now asks for three closes: by the accept action, by the button itself and by the
    // forced action. Only this pop-up may go. If each close took whatever is on top, "Below" would
    // go as well.
    model->onAcceptAction = model->onForceCloseAction = [this] { popUps->CloseCurrentPopUp(); };
    show(model);
    use("Accept");
    EXPECT_EQ(title(), "Below");

    // The button's action opens the next pop-up.
    const auto opener = message("Opener");
    // The next pop-up is asked for before the button closes its own, so that close must still mean
    // "Opener".
    opener->onAcceptAction = [this] { popUps->ShowPopUp(message("Next")); };
    show(opener);
    use("Accept");
    // use() waits only a few frames, too few to count on for loading a pop-up.
    frames(20);
    EXPECT_EQ(title(), "Next");
    use("Code");
    EXPECT_EQ(title(), "Below");
    use("Code");
    EXPECT_FALSE(popUps->IsAnyActivePopUp());
}

TEST_F(PopUpTest, AButtonClosesItsOwnPopUpThoughOthersCameLater) {
    const auto error = message<SmallPopUpModel>("Error");
    error->isError = true;
    error->onDeclineAction = [this] { popUps->CloseCurrentPopUp(); };
    show(error);
    // Taken while the error is the only pop-up, so the reference still means the error after
    // "Later" has opened.
    PopUpController& lower = *popUps->CurrentPopUpController();
    show(message("Later"));
    // Called directly on that controller. The close inside its action must take the error and
    // leave "Later" alone.
    lower.OnDeclineButton();
    frames(3);
    EXPECT_EQ(title(), "Later");
    use("Code");
    EXPECT_FALSE(popUps->IsAnyActivePopUp());

    // One that is no longer needed before it shows.
    const auto early = message("Early");
    popUps->ShowPopUp(early);
    // The pop-up is still loading at this point. The close must be remembered for this model, so
    // that it doesn't show later and "Next" isn't closed in its place.
    popUps->ClosePopUp(early);
    show(message("Next"));
    EXPECT_EQ(title(), "Next");
    use("Code");
    EXPECT_FALSE(popUps->IsAnyActivePopUp());
}

TEST_F(PopUpTest, PanelsKeepTheHospitalStillUntilTheLastOneCloses) {
    write("scenes/StoreScene.json", R"({"objects": [{"name": "Panel", "PanelController": {}}]})");
    const auto flow = SceneTransitionManager::Instance();
    const auto openPanel = [&] {
        flow->AddSceneAsync(std::make_shared<SceneModel>(SceneIndexEnum::StoreScene));
        frames(10);
    };
    openPanel();
    // The same scene opened twice counts as two panels, and each needs a close of its own.
    openPanel();
    show(message("Above"));
    use("Code");
    // The pop-up has gone, but two panels still hold the camera's gestures back. Closing one of
    // them isn't enough; the last one frees them.
    EXPECT_EQ(input(), "buttons");
    flow->CloseCurrentAdditiveScene();
    frames(5);
    EXPECT_EQ(input(), "buttons");
    flow->CloseCurrentAdditiveScene();
    frames(5);
    EXPECT_EQ(input(), "all");
}

TEST_F(PopUpTest, APopUpMayRefuseToClose) {
    write("scenes/RoomInfo.json",
          R"({"objects": [{"name": "RoomInfo", "Canvas": {}, "StubbornPopUpController": {}}]})");
    const auto model = message("Stubborn");
    model->popUpIndex = PopUpSceneIndex::RoomInfo;
    show(model);
    // Even the call from code, which closes the other pop-ups that refuse a tap, has no effect
    // here.
    use("Code");
    EXPECT_TRUE(popUps->IsAnyActivePopUp());
}

TEST_F(PopUpTest, AMissingOrBrokenPopUpLeavesTheGameUsable) {
    write("scenes/RoomInfo.json", R"({"objects": [{"name": "Nothing", "Canvas": {}}]})");
    show(message("Below"));
    // Max has no scene to load, and this RoomInfo loads but holds no pop-up controller. Both must
    // be given up, with "Below" on top again and its buttons working.
    for (const PopUpSceneIndex scene : {PopUpSceneIndex::Max, PopUpSceneIndex::RoomInfo}) {
        const auto model = message("Broken");
        model->popUpIndex = scene;
        show(model);
        EXPECT_EQ(title(), "Below");
        EXPECT_EQ(input(), "buttons");
        // The scene that loaded in vain must not leave its canvas behind.
        EXPECT_FALSE(world.find<Canvas>()->object().name == "Nothing");
    }
    use("Code");
    EXPECT_EQ(input(), "all");
    // Shows that the failures haven't left the manager waiting for a load that never ends.
    show(message("Works"));
    EXPECT_EQ(title(), "Works");
}

TEST_F(PopUpTest, PopUpsGoWithTheirScene) {
    write("scenes/Next.json", R"({"objects": []})");
    show(message("Old"));
    // Loading a scene takes the open pop-ups along, and the manager has to forget them.
    const auto load = world.loadScene("Next");
    while (!load->isDone) uiFrame();
    EXPECT_FALSE(popUps->IsAnyActivePopUp());
    // With nothing open, a close only logs a message, and the manager can open pop-ups as before.
    popUps->CloseCurrentPopUp();
    EXPECT_TRUE(log::contains("Trying to close _currentPopUp when currently it's actually null!"));
    show(message("New"));
    EXPECT_EQ(title(), "New");
}

}  // namespace
