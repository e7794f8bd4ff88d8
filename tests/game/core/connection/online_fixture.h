/*
 * Gives tests the managers that talk to servers, built from two templates, without running the
 * game's start-up. Both start-up components are disabled in the templates, so a test sets off each
 * request itself. Frames run through pass(), and popUp() tells which message is on top.
 */
#pragma once

#include "engine/app/application.h"
#include "engine/net/http.h"
#include "engine/text/localisation.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "platform/publisher_server.h"
#include "tests/engine/ui/ui_fixture.h"

/// The managers that talk to servers, with the start-up at rest.
class OnlineTest : public UiTest {
protected:
    OnlineTest() {
        write("templates/Managers.json", R"({
            "name": "Managers",
            "InputManager": {"_eventSystemObject": "Events"}, "SceneTransitionManager": {}, "PopUpManager": {},
            "TimeManager": {}, "WebRequestManager": {}, "AssetBundleManager": {},
            "InitializationManager": {"enabled": false},
            "children": [{"name": "Events", "EventSystem": {}}]
        })");
        write("templates/Sdk.json", R"({
            "name": "Sdk",
            "Tarvo": {"initializeOnCreation": false, "ProjectId": "test"}, "TarvoEventsListener": {},
            "TarvoSDKInitializer": {"enabled": false, "_loadingContainer": "Overlay"},
            "children": [{"name": "Overlay", "active": false}]
        })");
        // The Managers template brings an event system of its own, so the fixture's is switched
        // off.
        events.setEnabled(false);
        world.instantiate("Sdk");
        // Kept so that the managers outlive a change of scene.
        world.keep(world.instantiate("Managers"));
    }

    void pass(double seconds) {
        // Steps of a tenth; the half step taken off absorbs rounding, so 0.3 gives three frames,
        // not four.
        for (double passed = 0; passed < seconds - 0.05; passed += 0.1) uiFrame(0.1);
    }
    /// The pop-up on top; "" without one.
    static std::string popUp() {
        const auto popUps = game::PopUpManager::Instance();
        return popUps->IsAnyActivePopUp() ? popUps->CurrentPopUpController()->object().name : "";
    }

    engine::Localisation texts{contentFolder() / "texts"};
    engine::Http http;
    engine::Application application{"1.0", folder() / "data"};
};
