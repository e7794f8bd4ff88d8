/*
 * Connects the scene's life cycle to the canvas that does the work of the mission board. The
 * canvas is set up before the base class starts its own sequence, and its intro begins once
 * loading is over, so the lists exist by then.
 */
#include "game/missions/board/mission_main_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/missions/board/mission_main_canvas_logic.h"
#include "game/ui/models/mission_main_scene_model.h"
#include "game/ui/tutorials/tutorial_manager.h"

namespace game {
namespace {

const Registered<MissionMainSceneController> registered;

}  // namespace

void MissionMainSceneController::describe(Fields& fields) {
    MissionPanelController::describe(fields);
    fields("_uiLogic", _uiLogic);
}

Routine MissionMainSceneController::InitSequence(SceneModelPtr model) {
    auto missions = std::dynamic_pointer_cast<MissionMainSceneModel>(model);
    // A missing model, or one of another type, is replaced by a default one, because Init needs a
    // reference to a valid object.
    if (!missions) missions = std::make_shared<MissionMainSceneModel>();
    _uiLogic->Init(*missions);
    co_await MissionPanelController::InitSequence(missions);
}

Routine MissionMainSceneController::OnPostLoading() {
    TutorialManager::RequestTutorialOnScreenLoad(TutorialId::MissionReel);
    _uiLogic->onPostLoadingScene();
    co_await MissionPanelController::OnPostLoading();
}

void MissionMainSceneController::OnFocus() {
    _uiLogic->onMissionSceneFocus();
    MissionPanelController::OnFocus();
}

bool MissionMainSceneController::isAnimatingRewards() const { return _uiLogic->IsAnimatingRewards(); }

}  // namespace game
