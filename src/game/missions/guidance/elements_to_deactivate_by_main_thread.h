#pragma once

#include "engine/scene/scene_object.h"
#include "game/core/game.h"

#include <string>
#include <vector>

namespace engine {
class Button;
}

namespace game {

/// Parts of a screen that are switched off during a mission, or at a step of the story (`MainThread`), while a new
/// player is to do something else.
struct ElementsToDeactivateByMainThread {
    /// The mission during which the parts are off; without one, the story's step below decides.
    std::string missionIDToDeactivatetOn;
    int mainThreadToDeactivateOn = 0;
    std::vector<Ref<SceneObject>> elementsToDeactivate;
    std::vector<Ref<Button>> buttonsToDisable;

    virtual ~ElementsToDeactivateByMainThread() = default;
    void describe(Fields& fields);
    /// Hides and disables the parts if it is time for that, and never brings them back.
    void TryToDeactivate() const;
    // A screen that outlasts a step of the story begins with these each time that it tries its rules.
    void showElements() const;
    void enableButtons(bool isEnabled) const;

protected:
    /// A further condition, of the screen that holds the rule.
    virtual bool checkForContainerSpecificConditions() const { return true; }
};

}  // namespace game
