/*
 * Runs the life of the details screen around its main canvas. Opening hands the model to the
 * canvas, and gaining focus has the requirements checked again. Going back closes an open staff
 * tray before it leaves the screen, and does nothing while a hold is kept. The two `GoTo` routines
 * bring up the next screen first and close this one afterwards.
 */
#include "game/research/research_details_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/research/research_details_main_canvas_logic.h"
#include "game/research/research_topic_manager.h"
#include "game/staff/staff_tray_manager.h"
#include "game/ui/models/research_window_models.h"

namespace game {
namespace {

const Registered<ResearchDetailsSceneController> registered;

}  // namespace

void ResearchDetailsSceneController::describe(Fields& fields) {
    ResearchPanelController::describe(fields);
    describeMembers(fields, MEMBERS(_uiLogic));
}

Routine ResearchDetailsSceneController::InitSequence(SceneModelPtr model) {
    // A repeated call must not bind the canvas a second time.
    if (_isInitialized) co_return;
    if (const auto* question = dynamic_cast<const ResearchDetailSceneModel*>(model.get()))
        _uiLogic->Init(this, *question);
    co_await ResearchPanelController::InitSequence(std::move(model));
}

Routine ResearchDetailsSceneController::OnDispose() {
    if (const auto below = hospital()) below->StaffTrayManager()->hideTray();
    // The top bar belongs to the hospital screen, which outlives this one, so its buttons are
    // turned on again before leaving.
    ToggleTopBarInteractions(true);
    co_await ResearchPanelController::OnDispose();
}

void ResearchDetailsSceneController::OnFocus() {
    ResearchPanelController::OnFocus();
    _uiLogic->UpdateResearchNodeRequirementStatus();
}

void ResearchDetailsSceneController::OnBackTransition() {
    // A hold stops everything here, the closing of the tray included.
    if (_backTransitionDisabled.isHeld()) return;
    const auto below = hospital();
    // The first step back only hides the tray; a second one leaves the screen.
    if (below && below->StaffTrayManager()->isOpen()) return below->StaffTrayManager()->hideTray();
    ResearchPanelController::OnBackTransition();
}

void ResearchDetailsSceneController::ToggleTopBarInteractions(bool enable) {
    if (const auto below = hospital()) below->PlayerHudLogic()->ToggleButtons(enable);
}

Routine ResearchDetailsSceneController::GoToResearchTreeSceneAndCloseCurrentScene(std::string topicId) {
    const auto flow = SceneTransitionManager::Instance();
    // A tree that is already on screen is used as it is, and only this scene is closed. The topic
    // id then plays no part.
    if (!flow->GetLastSceneControllerOnScreenOfType(SceneIndexEnum::MedicalResearchTreeScene)) {
        co_await ResearchTopicManager::Instance()->OpenResearchTreeSceneByTopicId(std::move(topicId));
        co_await nextFrame();
    }
    flow->CloseAdditiveScene(this);
}

Routine ResearchDetailsSceneController::GoToResearchTopicsWindowAndCloseCurrentScene() {
    const auto flow = SceneTransitionManager::Instance();
    // Unlike the tree above, the topics window is added without a look for one that is already
    // open.
    co_await flow->AddSceneAsync(std::make_shared<ResearchTopicsWindowSceneModel>());
    co_await nextFrame();
    flow->CloseAdditiveScene(this);
}

}  // namespace game
