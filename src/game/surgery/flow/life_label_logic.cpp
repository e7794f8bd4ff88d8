/*
 * Answers the calls for the life display without keeping a life: damageLife returns false, and the
 * callbacks given to Init are not called.
 */
#include "game/surgery/flow/life_label_logic.h"

#include "engine/ui/text.h"

namespace game {

void LifeLabelLogic::describe(Fields&) {}
void LifeLabelLogic::Init(BriefSceneController&, std::function<void()>, std::function<void()>, std::function<void()>) {}
void LifeLabelLogic::RefreshLifePoints(BriefSceneController&) {}
bool LifeLabelLogic::damageLife() { return false; }
void LifeLabelLogic::forceCurrentLife(int) {}
void LifeLabelLogic::CheckForLowife() {}
void LifeLabelLogic::Finish() {}

}  // namespace game
