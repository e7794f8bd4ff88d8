#pragma once

#include "engine/scene/scene_object.h"
#include "game/core/game.h"

#include <string>
#include <vector>

namespace game {

/// Highlights are marks on a screen that show a new player what to do during a mission, or at a step of the story
/// (`MainThread`).
struct ElementsToHighlightByMainThread {
    /// The mission during which the marks show; without one, the story's step below decides.
    std::string missionIDToHighlightOn;
    int mainThreadToHighlightOn = 0;
    std::vector<Ref<SceneObject>> elementsToHighlight;

    virtual ~ElementsToHighlightByMainThread() = default;
    void describe(Fields& fields);
    /// Shows the marks if it is time for that. Only those of the story's step 0 are hidden again once it is over.
    void TryToHighlight() const;
    void ToggleHighlights(bool value) const;

protected:
    /// A further condition, of the screen that holds the rule.
    virtual bool checkForContainerSpecificConditions() const { return true; }
};

}  // namespace game
