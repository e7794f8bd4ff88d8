/*
 * Accepts the calls for the emergency screen without acting on them, and names no field, so
 * lifeLabel stays unset.
 */
#include "game/surgery/flow/operation_qte_hud_logic.h"

#include "game/surgery/flow/life_label_logic.h"

namespace game {

void OperationQteHudLogic::describe(Fields&) {}
void OperationQteHudLogic::InitLife(BriefSceneController&) {}
void OperationQteHudLogic::setTime(float) {}
void OperationQteHudLogic::setBlackOutAlpha(float) {}

}  // namespace game
