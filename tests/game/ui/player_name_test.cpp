/*
 * Follows a player's name from the pop-up's model through the input field to the saved profile.
 * The pop-up is opened by PopUpManager and then used by taps and typing, so field, button and
 * manager work together as in play. The accept button follows the text: it is usable only while
 * the name can be taken as it stands.
 */
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "game/core/connection/time_manager.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/hospital/screen/player/player_name_pop_up_controller.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "tests/engine/ui/ui_fixture.h"

using namespace game;

namespace {

TEST_F(UiTest, OnlyANameCanBeGivenAsOne) {
    const Localisation texts{"no texts"};
    write("templates/Managers.json", R"({"name": "Managers", "children": [{"name": "Events", "EventSystem": {}}],
        "InputManager": {"_eventSystemObject": "Events"}, "SceneTransitionManager": {}, "PopUpManager": {},
        "TimeManager": {}, "DataManager": {}, "ProfileManager": {}})");
    // The template brings its own EventSystem, so the fixture's is switched off before that one
    // appears.
    events.setEnabled(false);
    world.keep(world.instantiate("Managers"));

    bool isAnswered = false;
    const auto question = std::make_shared<PlayerNamePopUpModel>();
    question->DefaultPlayerName = "Dr. Clover!";
    question->onAcceptAction = [&] { isAnswered = true; };
    PopUpManager::Instance()->ShowPopUp(question);
    // The pop-up loads over several frames, and its controller can't be asked for before that.
    for (int i = 0; i < 20; ++i) uiFrame();

    SceneObject& popUp = PopUpManager::Instance()->CurrentPopUpController()->object();
    auto& field = *popUp.componentBelow<InputField>();
    auto& accept = popUp.findDescendant("Accept")->require<Button>();
    // The point and the exclamation mark are dropped, while the blank between the words stays.
    EXPECT_EQ(field.text(), "Dr Clover");
    EXPECT_TRUE(accept.isInteractable());
    for (const char* refused : {"", "Dr ", "?!"}) {
        field.setText(refused);
        EXPECT_FALSE(accept.isInteractable()) << refused;
    }
    tap({20, 20});
    EXPECT_TRUE(PopUpManager::Instance()->IsAnyActivePopUp());

    // The same tap ends the writing, and the blank at the end.
    tap(field.object().position());
    // The signs &, < and > are dropped as well. The two blanks around & remain, which leaves
    // "Zoë_2  b" and a blank at the end that keeps the button off.
    input.type("Zoë_2 & <b> ");
    uiFrame();
    EXPECT_FALSE(accept.isInteractable());
    // Positions come from the layout, so it is brought up to date before the tap is aimed.
    accept.object().require<Place>().layOutNow();
    tap(accept.object().position());
    for (int i = 0; i < 3; ++i) uiFrame();
    EXPECT_TRUE(isAnswered);
    EXPECT_EQ(ProfileManager::Instance()->LocalProfileData->PlayerName, "Zoë_2  b");
    EXPECT_FALSE(PopUpManager::Instance()->IsAnyActivePopUp());
}

}  // namespace
