/*
 * Shows one research question in the phase its status gives (open, running or answered) and turns
 * a tap into the step which that phase allows. Init comes first, since the other methods read the
 * status, the record and the scene that it stores. A tap on an open question places an order
 * through ResearchNodeManager; the callback then celebrates and closes the scenes, while
 * waitForBooking holds the player back meanwhile. An answered question is claimed, the tree is
 * updated, and the player moves on to the tree or to the topics.
 */
#include "game/research/research_node_start_button_logic.h"

#include "engine/base/clock.h"
#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/core/conventions/durations.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/research_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_rank_view.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/profile/profile_manager.h"
#include "game/research/leveled_research_node.h"
#include "game/research/research_details_scene_controller.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_order.h"
#include "game/research/research_topic_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/hop.h"

namespace game {
namespace {

const Registered<ResearchNodeStartButtonLogic> registered;

// The sound is found by name, "Boost" followed by the boost's type; a type without such a sound
// starts silently. The id must be in the boosts table, as the row is used unchecked.
void playStart(const std::string& boostId) {
    const auto boost = DataManager::Instance()->BoostsDataMap.get(boostId);
    if (const auto sound = enumValue<AudioEventsType>("Boost" + enumName(boost->GAMEBOOSTTYPE)))
        AudioManager::Instance()->PlaySFX(*sound);
}

}  // namespace

void ResearchNodeStartButtonLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_available, _inProgress, _claimReady, _inProgressTime, _researchCostText,
                                    _progressBar, _button, _requirementsDescriptionAnimator));
    fields.method("OnButtonClick", this, &ResearchNodeStartButtonLogic::OnButtonClick);
}

// The price is written once, from the same CurrencyCost that ResearchOrder::place charges.
void ResearchNodeStartButtonLogic::Init(const RecordPtr<ProfileResearchNodeData>& nodeData,
                                        const std::shared_ptr<ResearchNodeStatus>& nodeStatus,
                                        Ref<ResearchDetailsSceneController> mainSceneController) {
    _nodeProfileData = nodeData;
    _nodeStatus = nodeStatus;
    _mainSceneController = mainSceneController;
    _researchCostText->setText(formatAmount(LeveledResearchNode(nodeStatus->id).CurrencyCost()));
}

void ResearchNodeStartButtonLogic::UpdateButtonState(bool canStartResearch) {
    // The answer is taken: the screen is about to go.
    if (_nodeStatus->IsResearchCompleted()) return;
    const bool isRunning = _nodeStatus->IsResearchRunning(), isAnswered = _nodeStatus->IsWaitingForClaim();
    _available->setActive(!isRunning && !isAnswered);
    _inProgress->setActive(isRunning);
    _claimReady->setActive(isAnswered);
    _requirementsDescriptionAnimator->object().setActive(isAnswered);
    // An order under way shuts the button too, because its question is still InList until the
    // booking is answered and a second order would be turned down.
    _button->setInteractable(_nodeStatus->researchNodeState == ResearchNodeStates::InList && canStartResearch &&
                             !ResearchOrder::isUnderWay());
    if (isRunning) showTimeLeft();
    if (isAnswered)
        GodBoxManager::RequestGodBoxDisplay(GodBoxID::ResearchClaim, [self = Ref(this)] {
            // The box can outlive this screen, so the component is looked up again before the
            // claim goes the way of a tap.
            if (self) self->OnButtonClick();
        });
}

void ResearchNodeStartButtonLogic::showTimeLeft() const {
    const auto boost = GameBoostsManager::Instance()->GetActiveGameBoostStatus(_nodeStatus->researchNodeData->Boostid);
    // Without an active boost there is no time to tell, and the text and bar stay as they are.
    if (!boost) return;
    Constants::formatTimeAndSetText(_inProgressTime, boost->timeRemaining(), true);
    // The bar fills with the time that has passed, and the span counts in minutes: with 15 of 60
    // minutes left it stands at 1 - 15/60 = 0.75.
    _progressBar->setValue(
        static_cast<float>(1 - boost->timeRemaining().totalMinutes() / static_cast<double>(boost->localTimeSpan())));
}

// The state is read at the moment of the tap; while the research runs, a tap does nothing.
void ResearchNodeStartButtonLogic::OnButtonClick() {
    if (_nodeStatus->researchNodeState == ResearchNodeStates::InList)
        StartNodeBoost();
    else if (_nodeStatus->IsWaitingForClaim())
        start(ClaimNode());
}

bool ResearchNodeStartButtonLogic::isButton(const Control& control) const { return &control == _button.get(); }
void ResearchNodeStartButtonLogic::pointOutPrice() const { hop(*_researchCostText->object().parent()); }

void ResearchNodeStartButtonLogic::StartNodeBoost() {
    // The answer may come long after the tap, when this component is gone, hence the check of
    // self.
    const bool isOrdered =
        ResearchNodeManager::Instance()->StartResearchNode(_nodeProfileData, [self = Ref(this)](bool hasStarted) {
            if (self && hasStarted) self->start(self->celebrateStart());
        });
    if (!isOrdered) return;
    // Closed at once, without waiting for the next UpdateButtonState, so that a second tap finds
    // nothing to press.
    _button->setInteractable(false);
    start(waitForBooking());
}

Routine ResearchNodeStartButtonLogic::waitForBooking() {
    // An answer that never comes must not lock the player in: the research begins by itself once it is booked.
    constexpr double patienceSeconds = 5;
    // The way back is shut for as long as this routine lives; the hold ends with it, whether the
    // booking is answered or time runs out.
    const Hold kept = _mainSceneController->DisableBackTransition();
    const double giveUpAt = Clock::get().gameTime() + patienceSeconds;
    co_await until([giveUpAt] { return !ResearchOrder::isUnderWay() || Clock::get().gameTime() >= giveUpAt; });
}

Routine ResearchNodeStartButtonLogic::celebrateStart() {
    // A hold of its own, since the one in waitForBooking ends as soon as the order is settled.
    const Hold kept = _mainSceneController->DisableBackTransition();
    playStart(_nodeStatus->researchNodeData->Boostid);
    UpdateButtonState(false);
    co_await seconds(1.85);
    const auto hospital = SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>();
    // Starting research brings reputation, so a new rank may be waiting. Its pop-up comes half a
    // second after the rank animation has ended.
    if (hospital)
        hospital->CheckForQueuedRankUpPopUp(hospital->PlayerHudLogic()->PlayerRank()->AnimationLenght() + 0.5f);
    SceneTransitionManager::Instance()->CloseAllAditiveScenesNoFocus();
}

Routine ResearchNodeStartButtonLogic::ClaimNode() {
    // Claiming comes before the hold and the sound, so a claim that is turned down leaves the
    // screen untouched.
    if (!ResearchNodeManager::Instance()->ClaimResearchNode(_nodeProfileData)) co_return;
    const Hold kept = _mainSceneController->DisableBackTransition();
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonClaim);
    _requirementsDescriptionAnimator->setTrigger("Done");
    const std::string topic = _nodeStatus->topic->id;
    // Has to follow the claim: the next questions open on the strength of this answer.
    ResearchNodeManager::Instance()->UpdateTreeByTopicId(topic, true);
    co_await seconds(0.85);
    const auto topics = ResearchTopicManager::Instance();
    // A topic counts as done only if trees don't level up, all its end questions are answered and
    // their rewards are claimed.
    const bool isTopicDone = !topics->TreeLevelUpEnabled() && topics->AreAllEndNodesCompleted(topic) &&
                             topics->AreAllEndNodeRewardsClaimedForTopic(topic);
    if (isTopicDone) {
        topics->ResetCompleteTree(topic);
        // Saved after the reset; the update above has run on the tree as it was before.
        ProfileManager::Instance()->SaveProfile();
        co_await _mainSceneController->GoToResearchTopicsWindowAndCloseCurrentScene();
    } else {
        co_await _mainSceneController->GoToResearchTreeSceneAndCloseCurrentScene(topic);
    }
}

}  // namespace game
