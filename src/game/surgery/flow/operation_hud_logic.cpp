/*
 * Gives the methods of the operation HUD bodies that change nothing: commands leave no trace, and
 * questions get a fixed answer of zero or false. No order of calls is needed here.
 */
#include "game/surgery/flow/operation_hud_logic.h"

#include "engine/render/camera.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/life_label_logic.h"
#include "game/surgery/procedures/wound_helpers_logic.h"

namespace game {

// Names no field, so the life label stays unset and the mission cap stays 0.
void OperationHudLogic::describe(Fields&) {}
void OperationHudLogic::Init(BriefSceneController&) {}
void OperationHudLogic::InitLife(BriefSceneController&) {}
void OperationHudLogic::RefreshLife(BriefSceneController&) {}
void OperationHudLogic::StartTimer(BriefSceneController&) {}
void OperationHudLogic::ActivateConsumableFeedback(ConsumableType, bool) {}
// Leaves the pause flag alone, so IsPaused is still false afterwards, whatever justClock says.
void OperationHudLogic::PauseTimer(bool) {}
void OperationHudLogic::ResumeTimer() {}
void OperationHudLogic::stopClock() {}
// Zero is also what a clock that has run out would give, so a caller can't tell the two apart by
// this value.
float OperationHudLogic::getRemainingTime() const { return 0; }
int OperationHudLogic::GetRemainingLifePoints() const { return 0; }
int OperationHudLogic::getErrors() const { return 0; }
void OperationHudLogic::AddToErrorCount() {}
void OperationHudLogic::InflictLifeDamage(bool) {}
void OperationHudLogic::operationMistake(glm::vec2) {}
// False for each position, so a caller that asks here first counts no mistake.
bool OperationHudLogic::isInMistakeArea(glm::vec2) const { return false; }
void OperationHudLogic::operationChangeState() {}
void OperationHudLogic::OnButtonClick(OperationToolEntries) {}
void OperationHudLogic::SetToolGlow(OperationToolEntries, bool, bool) {}
void OperationHudLogic::ResetToolGlows() {}
void OperationHudLogic::CleanSelectedButtons() {}
void OperationHudLogic::setProgressSteps(int) {}
void OperationHudLogic::succeedProgressStep() {}
void OperationHudLogic::changeWoundRatio(float, glm::vec2) {}
void OperationHudLogic::showMessage(const std::string&) {}
void OperationHudLogic::hideMessage() {}
void OperationHudLogic::setBlackOutAlpha(float) {}
void OperationHudLogic::showQteAlert() {}
void OperationHudLogic::hideQteAlert() {}
void OperationHudLogic::pauseQteAlert() {}
void OperationHudLogic::resumeQteAlert() {}
// Both sides are zero, so a position scaled by this size ends up at the origin.
glm::vec2 OperationHudLogic::canvasSize() const { return {}; }
void OperationHudLogic::ShowGoodFeedback() {}
void OperationHudLogic::ShowBadFeedback() {}
void OperationHudLogic::ShowTooEarlyBadFeedback() {}
void OperationHudLogic::ShowTooLateBadFeedback() {}
void OperationHudLogic::ShowEndlessFeedback() {}
void OperationHudLogic::showPauseScreen() {}

}  // namespace game
