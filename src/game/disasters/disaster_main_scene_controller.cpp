/*
 * Connects the panel's scene to its canvas logic, passing on start and focus and reporting running
 * reward animations to the base class.
 */
#include "game/disasters/disaster_main_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/disasters/disaster_main_canvas_logic.h"

namespace game {
namespace {

const Registered<DisasterMainSceneController> registered;

}  // namespace

void DisasterMainSceneController::describe(Fields& fields) {
    MissionPanelController::describe(fields);
    fields("_uiLogic", _uiLogic);
}

Routine DisasterMainSceneController::InitSequence(SceneModelPtr model) {
    _uiLogic->Init(this);
    // Opened without a model, the panel makes its own, so the base sequence doesn't receive null.
    if (!model) model = std::make_shared<SceneModel>(SceneIndexEnum::DisasterMainPanel);
    co_await MissionPanelController::InitSequence(std::move(model));
}

void DisasterMainSceneController::OnFocus() {
    _uiLogic->onFocus();
    MissionPanelController::OnFocus();
}

bool DisasterMainSceneController::isAnimatingRewards() const { return _uiLogic->IsAnimatingRewards(); }

}  // namespace game
