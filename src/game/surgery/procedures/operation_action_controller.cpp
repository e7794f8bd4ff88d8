/*
 * Supplies do-nothing bodies for the controller: the life-cycle, press and animation calls return
 * at once without touching any state. The three message getters hand back a value-initialised
 * SpecialMessages, and the tool passed to getCorrectToolMessage has no influence on the result.
 */
#include "game/surgery/procedures/operation_action_controller.h"

#include "engine/render/camera.h"
#include "engine/scene/animator.h"

namespace game {

void OperationActionController::describe(Fields&) {}
void OperationActionController::started() {}
void OperationActionController::lateStep() {}
void OperationActionController::AwakeActions() {}
void OperationActionController::onPress(glm::vec2) {}
void OperationActionController::onPressing(glm::vec2) {}
void OperationActionController::onRelease() {}
SpecialMessages OperationActionController::getMistakeMessage() const { return {}; }
SpecialMessages OperationActionController::getWrongToolMessage() const { return {}; }
SpecialMessages OperationActionController::getCorrectToolMessage(OperationToolEntries) const { return {}; }
void OperationActionController::startPartAnimation() {}
void OperationActionController::endOpAction() {}

}  // namespace game
