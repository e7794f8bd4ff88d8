/*
 * Prepares the hospital below a mission panel and puts it back when the panel goes. InitSequence
 * and OnDispose form a pair: the button groups switched off by the first are switched on by the
 * second. The hospital may be absent, so each use of it is guarded.
 */
#include "game/missions/board/mission_panel_controller.h"

#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/services/analytics_manager.h"
#include "game/staff/staff_tray_manager.h"
#include "game/ui/audio_manager.h"

namespace game {

Routine MissionPanelController::InitSequence(SceneModelPtr model) {
    if (const auto below = hospital()) {
        below->HudLogic()->SetButtonGroupActivation(false, false);
        below->GridLogic()->DeselectLastRoom();
    }
    co_await PanelController::InitSequence(std::move(model));
}

void MissionPanelController::OnFocus() {
    if (const auto below = hospital()) {
        below->PlayerHudLogic()->toggleTrainingCardsInfo(false);
        below->PlayerHudLogic()->ToggleHospitalInfo(false);
    }
    PanelController::OnFocus();
}

void MissionPanelController::OnBackTransition() {
    // Leaving now would cut off the reward animation, so the press is dropped.
    if (isAnimatingRewards()) return;
    const auto below = hospital();
    // The first press closes the tray and keeps the panel; another one leaves.
    if (below && below->StaffTrayManager()->isOpen()) return below->hideStaffTray();
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    PanelController::OnBackTransition();
    AnalyticsManager::UIElementClicked("MISS_001");
}

Routine MissionPanelController::OnDispose() {
    // Hides the panel at once, before the base class's routine is awaited.
    object().setActive(false);
    if (const auto below = hospital()) {
        below->hideStaffTray();
        below->PlayerHudLogic()->ToggleHospitalInfo(true);
        below->HudLogic()->SetButtonGroupActivation(true, true);
    }
    co_await PanelController::OnDispose();
}

}  // namespace game
