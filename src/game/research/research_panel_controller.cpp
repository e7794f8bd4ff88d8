/*
 * Sets up the hospital's bars for the research panels lying above it, when a panel is built and
 * again whenever it gets the focus.
 */
#include "game/research/research_panel_controller.h"

#include "game/core/assets/pictures.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/rows/research_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"

namespace game {

Routine ResearchPanelController::InitSequence(SceneModelPtr model) {
    // Done before the base class is awaited, so the bars don't wait for the rest of the panel.
    HandleTopBarState();
    co_await PanelController::InitSequence(std::move(model));
}

void ResearchPanelController::OnFocus() {
    // Repeated because another screen may have changed the bars since.
    HandleTopBarState();
    PanelController::OnFocus();
}

void ResearchPanelController::HandleTopBarState() const {
    // Each panel has the focus once more while the player leaves the scene below it.
    if (!SceneTransitionManager::Instance()->CurrentSceneController()) return;
    // The bars belong to the hospital's screen; without it there is nothing to set, and the panel
    // carries on.
    const auto below = hospital();
    if (!below)
        return GameLog::LogError("{} - Missing HospitalMainViewController. Unable to handle topbar visualization",
                                 nameInLog());
    below->HudLogic()->SetButtonGroupActivation(false, false);
    below->GridLogic()->DeselectLastRoom();
    below->PlayerHudLogic()->ToggleResourceItemsInfo(true);
}

void ResearchPanelController::showPictureOf(const ResearchTopicDataEntriesData& topic, Image& image) {
    showPictureOrNothing(image, {topic.Iconname, topic.Iconbundle});
}

}  // namespace game
