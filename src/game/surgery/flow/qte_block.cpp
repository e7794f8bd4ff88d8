/*
 * Clears the pause flag on resume, so `Paused()` reports false again.
 */
#include "game/surgery/flow/qte_block.h"

namespace game {

void QteBlock::describe(Fields&) {}
void QteBlock::init(SurgeryController&, BriefSceneController&, bool) {}
void QteBlock::resume() { _paused = false; }

}  // namespace game
