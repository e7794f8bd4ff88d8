#pragma once

#include "engine/scene/scene_object.h"
#include "game/core/game.h"

#include <string>
#include <vector>

namespace game {

/// Marks on a screen that show a new player what to do during a mission, or at a step of the story (the main thread).
struct ElementsToHighlightByMainThread {
    /// The mission during which they show; without one it is a step of the story.
    std::string missionIDToHighlightOn;
    int mainThreadToHighlightOn = 0;
    std::vector<Ref<SceneObject>> elementsToHighlight;

    virtual ~ElementsToHighlightByMainThread() = default;
    void describe(Fields& fields);
    /// Shows the marks if it is time for that. Only those of the story's step 0 are hidden again once it is over.
    void TryToHighlight() const;
    void ToggleHighlights(bool value) const;

protected:
    /// What the screen that holds the rule asks besides.
    virtual bool checkForContainerSpecificConditions() const { return true; }
};

}  // namespace game
