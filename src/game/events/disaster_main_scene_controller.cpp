/*
 * Opens, focuses and closes the town rescue panel above the hospital, and puts the hospital's own
 * controls away meanwhile. The content is left to _uiLogic and the general panel steps to the base
 * class. InitSequence and OnDispose belong together: button groups that the first switches off are
 * switched on by the second. Steps that concern the hospital are skipped when there is none.
 */
#include "game/events/disaster_main_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/events/disaster_main_canvas_logic.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/services/analytics_manager.h"
#include "game/staff/staff_tray_manager.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<DisasterMainSceneController> registered;

}  // namespace

void DisasterMainSceneController::describe(Fields& fields) {
    PanelController::describe(fields);
    fields("_uiLogic", _uiLogic);
}

Routine DisasterMainSceneController::InitSequence(SceneModelPtr model) {
    if (_isInitialized) co_return;
    _uiLogic->Init(this);
    if (const auto below = hospital()) {
        below->HudLogic()->SetButtonGroupActivation(false, false, false);
        below->GridLogic()->DeselectLastRoom();
    }
    // The panel can be opened without a model; the base then gets one that names this panel.
    if (!model) model = std::make_shared<SceneModel>(SceneIndexEnum::DisasterMainPanel);
    co_await PanelController::InitSequence(std::move(model));
}

void DisasterMainSceneController::OnFocus() {
    if (const auto below = hospital()) {
        below->PlayerHudLogic()->toggleTrainingCardsInfo(false);
        below->PlayerHudLogic()->ToggleHospitalInfo(false);
    }
    _uiLogic->onFocus();
    PanelController::OnFocus();
}

void DisasterMainSceneController::OnBackTransition() {
    // While rewards are being animated, going back is ignored altogether.
    if (_uiLogic->IsAnimatingRewards()) return;
    const auto below = hospital();
    // Going back takes one step at a time: an open staff tray is closed first, and the panel stays
    // until the next press.
    if (below && below->StaffTray()->isOpen()) return below->hideStaffTray();
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    PanelController::OnBackTransition();
    AnalyticsManager::UIElementClicked("MISS_001");
}

Routine DisasterMainSceneController::OnDispose() {
    // Hidden before the base's routine is awaited, which may take longer than this frame.
    object().setActive(false);
    if (const auto below = hospital()) {
        below->hideStaffTray();
        below->PlayerHudLogic()->ToggleHospitalInfo(true);
        // The first two groups come back; the third is passed as false here and in InitSequence
        // alike.
        below->HudLogic()->SetButtonGroupActivation(true, true, false);
    }
    co_await PanelController::OnDispose();
}

}  // namespace game
