#include "game/research/research_panel_controller.h"

#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"

namespace game {

Routine ResearchPanelController::InitSequence(SceneModelPtr model) {
    HandleTopBarState();
    co_await PanelController::InitSequence(std::move(model));
}

void ResearchPanelController::OnFocus() {
    HandleTopBarState();
    PanelController::OnFocus();
}

void ResearchPanelController::HandleTopBarState() {
    const auto below = hospital();
    if (!below)
        return GameLog::LogError(
            "ResearchTopicWindow - Missing HospitalMainViewController. Unable to handle topbar "
            "visualization");
    below->HudLogic()->SetButtonGroupActivation(false, false);
    below->GridLogic()->DeselectLastRoom();
    below->PlayerHudLogic()->ToggleResourceItemsInfo(true);
}

std::string ResearchPanelController::pictureOf(const std::string& topicId) {
    return fmt::format("pictures/toys/Topic_{}-good.dds", topicId);
}

}  // namespace game
