#include "game/surgery/flow/brief_scene_controller.h"

#include "engine/render/camera.h"
#include "game/surgery/flow/operation_hud_logic.h"
#include "game/surgery/flow/operation_main_view_model.h"
#include "game/surgery/flow/operation_qte_hud_logic.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/flow/surgery_message_system_logic.h"

namespace game {

void BriefSceneController::describe(Fields& fields) { SceneController::describe(fields); }

OperationTypes BriefSceneController::GetOperationType() const { return _operationModel->operationType; }
const std::string& BriefSceneController::GetOperationEntryId() const { return _operationModel->operationEntryId; }
int BriefSceneController::getDifficulty() const { return _operationModel->difficulty; }
bool BriefSceneController::IsToolUnavailable(OperationToolEntries toolToCheck) const {
    return _operationModel && std::ranges::count(_operationModel->toolsToDeactivateOnHud, toolToCheck) > 0;
}

void BriefSceneController::ShowEndOperationScreen() {}
void BriefSceneController::ShowFailOperationScreen() {}
void BriefSceneController::pauseOperation() {}
void BriefSceneController::showCountdown() {}
void BriefSceneController::resumeQteFast() {}
void BriefSceneController::PlayWarningMusic() {}
void BriefSceneController::OnLiveLow() {}
bool BriefSceneController::TryReplayWarningMusic() { return false; }

}  // namespace game
