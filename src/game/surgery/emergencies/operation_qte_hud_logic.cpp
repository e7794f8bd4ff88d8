/*
 * Forwards what happens in a complication to the life label, the feedback and the scene
 * controller, and drives the life animator along with it. InitLife() has to run first, as it alone
 * stores the controller that the time-out, failure and pause calls use. Life points and errors are
 * kept by the life label, not here.
 */
#include "game/surgery/emergencies/operation_qte_hud_logic.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/conventions/durations.h"
#include "game/services/analytics_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/score/feedback_logic.h"
#include "game/surgery/score/life_label_logic.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<OperationQteHudLogic> registered;

}  // namespace

void OperationQteHudLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(blackOutImage, _lifeLabelLogic, _surgeryTimerText, _lifeAnimator, _feedbackLogic));
    fields.method("showPauseScreen", this, &OperationQteHudLogic::showPauseScreen);
}

void OperationQteHudLogic::InitLife(BriefSceneController& briefController) {
    _sceneController = &briefController;
    // Both callbacks go through _sceneController, which is set above. One shows the failure
    // screen, the other reports low life.
    _lifeLabelLogic->Init(
        briefController, {}, [this] { _sceneController->ShowFailOperationScreen(); },
        [this] { _sceneController->OnLiveLow(); });
    _lifeAnimator->setTrigger("Start");
    // Clears a time-out that an earlier use may have left in the animator.
    _lifeAnimator->setBool("IsTimeOut", false);
}

void OperationQteHudLogic::setTime(float time) {
    Constants::formatTimeAndSetText(_surgeryTimerText, TimeSpan::fromSeconds(time), false);
}

void OperationQteHudLogic::setBlackOutAlpha(float alpha) { blackOutImage->setAlpha(alpha); }

bool OperationQteHudLogic::InflictLifeDamage() {
    // The mistake animation plays for each hit, also the one that takes the last life.
    _lifeAnimator->setTrigger("Mistake");
    return _lifeLabelLogic->damageLife();
}

int OperationQteHudLogic::GetRemainingLifePoints() const { return _lifeLabelLogic->getRemainingLife(); }

void OperationQteHudLogic::AddToErrorCount() { _lifeLabelLogic->increaseErrorCount(); }

void OperationQteHudLogic::RefreshLife(BriefSceneController& briefController) {
    _lifeLabelLogic->RefreshLifePoints(briefController);
}

// The flag stays set until finishTime() or another InitLife() clears it, while the trigger only
// begins the change.
void OperationQteHudLogic::startTimeOut() {
    _lifeAnimator->setTrigger("StartTimeOut");
    _lifeAnimator->setBool("IsTimeOut", true);
    _sceneController->PlayWarningMusic();
}

void OperationQteHudLogic::finishTime() {
    _lifeAnimator->setBool("IsTimeOut", false);
    _sceneController->ShowFailOperationScreen();
}

void OperationQteHudLogic::ShowOnTimeFeedback() { _feedbackLogic->ShowOnTimeFeedback(); }
void OperationQteHudLogic::ShowTooEarlyBadFeedback() { _feedbackLogic->ShowTooEarlyBadFeedback(); }
void OperationQteHudLogic::ShowTooLateBadFeedback() { _feedbackLogic->ShowTooLateBadFeedback(); }

void OperationQteHudLogic::showPauseScreen() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonPause);
    _sceneController->pauseOperation();
    AnalyticsManager::UIElementClicked("HUDD_001");
}

}  // namespace game
