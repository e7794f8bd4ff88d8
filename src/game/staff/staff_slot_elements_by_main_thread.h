#pragma once

#include "game/missions/elements_to_deactivate_by_main_thread.h"
#include "game/missions/elements_to_highlight_by_main_thread.h"

namespace game {

/// Parts of a staff slot that have to wait, either over the departments or in a task's team.
struct StaffSlotElementsToDeactivateByMainThread : ElementsToDeactivateByMainThread {
    /// Only while the player furnishes the hospital; else only while they don't.
    bool deactivateInEditMode = false;
    /// Only on the screen of missions.
    bool deactivateInPassiveMission = false;

    void describe(Fields& fields);

private:
    bool checkForContainerSpecificConditions() const override;
};

/// Marks on a staff slot that show a new player the way, under the same two conditions.
struct StaffSlotElementsToHighlightByMainThread : ElementsToHighlightByMainThread {
    bool highlightInEditMode = false, highlightInPassiveMission = false;

    void describe(Fields& fields);

private:
    bool checkForContainerSpecificConditions() const override;
};

}  // namespace game
