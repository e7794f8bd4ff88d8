#pragma once

#include "engine/scene/scene_object.h"
#include "game/core/game.h"

#include <string>
#include <vector>

namespace engine {
class Button;
}

namespace game {

/// Parts of a screen that have to wait while a new player is to do something else.
struct ElementsToDeactivateByMainThread {
    /// The mission during which they wait; without one it is a step of the story.
    std::string missionIDToDeactivatetOn;
    int mainThreadToDeactivateOn = 0;
    std::vector<Ref<SceneObject>> elementsToDeactivate;
    std::vector<Ref<Button>> buttonsToDisable;

    virtual ~ElementsToDeactivateByMainThread() = default;
    void describe(Fields& fields);
    /// Hides and disables them if it is time for that, and never brings them back.
    void TryToDeactivate() const;
    /// A screen that outlasts a step of the story begins with this each time that it tries its rules.
    void enableButtons(bool isEnabled) const;

protected:
    /// What the screen that holds the rule asks besides.
    virtual bool checkForContainerSpecificConditions() const { return true; }
};

}  // namespace game
