#pragma once

#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"
#include "game/missions/guidance/elements_to_highlight_by_main_thread.h"

namespace game {

/// Parts of a staff slot that wait for a step of the story (`MainThread`), either over the rooms or in a task's team.
struct StaffSlotElementsToDeactivateByMainThread : ElementsToDeactivateByMainThread {
    /// If true, the rule holds only while the player furnishes the hospital; if false, only while they don't.
    bool deactivateInEditMode = false;
    /// If true, the rule holds only on the screen of missions, where care missions (`Passive`) get their teams.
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
