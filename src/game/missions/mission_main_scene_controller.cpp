/*
 * Runs the mission screen as a panel over the hospital. InitSequence prepares the canvas logic and
 * hides the hospital's button groups, OnPostLoading and OnFocus pass their events on to that
 * logic, and OnDispose brings the hospital's display back. The hospital may be absent, so each
 * step tests for it first.
 */
#include "game/missions/mission_main_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/mission_main_canvas_logic.h"
#include "game/missions/mission_main_scene_model.h"
#include "game/services/analytics_manager.h"
#include "game/staff/staff_tray_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/tutorials/tutorial_manager.h"

namespace game {
namespace {

const Registered<MissionMainSceneController> registered;

}  // namespace

void MissionMainSceneController::describe(Fields& fields) {
    PanelController::describe(fields);
    fields("_uiLogic", _uiLogic);
}

Routine MissionMainSceneController::InitSequence(SceneModelPtr model) {
    // A repeated call must not set up the canvas logic again.
    if (_isInitialized) co_return;
    auto missions = std::dynamic_pointer_cast<MissionMainSceneModel>(model);
    // A missing model, or one of another type, is replaced by a default without a selected
    // mission, so the steps below can rely on having one.
    if (!missions) missions = std::make_shared<MissionMainSceneModel>();
    _uiLogic->Init(*missions);
    if (const auto below = hospital()) {
        below->HudLogic()->SetButtonGroupActivation(false, false, false);
        below->GridLogic()->DeselectLastRoom();
    }
    co_await PanelController::InitSequence(missions);
}

Routine MissionMainSceneController::OnPostLoading() {
    TutorialManager::RequestTutorialOnScreenLoad(TutorialId::MissionReel);
    _uiLogic->onPostLoadingScene();
    co_await PanelController::OnPostLoading();
}

void MissionMainSceneController::OnFocus() {
    if (const auto below = hospital()) {
        below->PlayerHudLogic()->toggleTrainingCardsInfo(false);
        below->PlayerHudLogic()->ToggleHospitalInfo(false);
    }
    _uiLogic->onMissionSceneFocus();
    PanelController::OnFocus();
}

void MissionMainSceneController::OnBackTransition() {
    if (_uiLogic->IsAnimatingRewards()) return;
    const auto below = hospital();
    // With the staff tray open, going back closes only the tray; the screen itself is left by the
    // next call.
    if (below && below->StaffTray()->isOpen()) return below->hideStaffTray();
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    PanelController::OnBackTransition();
    AnalyticsManager::UIElementClicked("MISS_001");
}

Routine MissionMainSceneController::OnDispose() {
    // Hides the panel before the hospital's controls return, so both are not shown together.
    object().setActive(false);
    if (const auto below = hospital()) {
        below->hideStaffTray();
        below->PlayerHudLogic()->ToggleHospitalInfo(true);
        // Undoes the hiding from InitSequence for the first two groups; the third stays off.
        below->HudLogic()->SetButtonGroupActivation(true, true, false);
    }
    co_await PanelController::OnDispose();
}

}  // namespace game
