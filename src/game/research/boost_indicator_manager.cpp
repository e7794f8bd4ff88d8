/*
 * Keeps the research button over the hospital in step with the running research. UpdateBoostStatus
 * looks up the current question and its boost and caches them; UpdateBoostIndicator draws from
 * that cache, once a second for the countdown. frameStep watches for the hospital coming on top
 * and then decides again whether the button shows at all. The lookups wait until initialization is
 * ready.
 */
#include "game/research/boost_indicator_manager.h"

#include "engine/scene/component_types.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/core/conventions/durations.h"
#include "game/core/extensions.h"
#include "game/core/initialization.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/research_tables.h"
#include "game/data/story_ids.h"
#include "game/hospital/screen/hospital_top_bar_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_topic_manager.h"
#include "game/ui/god_box_manager.h"

#include <utility>

namespace game {
namespace {

const Registered<BoostIndicatorManager> registered;

constexpr double refreshTime = 1;

bool isGameReady() {
    const auto game = Initialization::Instance();
    return game && game->IsInitializationReady();
}

bool isHospitalOnTop() {
    const auto flow = SceneTransitionManager::Instance();
    return flow && flow->GetLastSceneIndexOnScreen() == SceneIndexEnum::HospitalMainView;
}

bool hasTutorialStarted() { return ProfileManager::Instance()->LocalProfileData->StartedResearchTutorialMission; }

}  // namespace

void BoostIndicatorManager::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_researchFlowContainer, _researchIconContainer, _boostIconContainer,
                                    _notificationIcon, _boostTimer, _boostIcon, _indicatorIcons));
}

Routine BoostIndicatorManager::show() {
    co_await Initialization::untilReady();
    UpdateBoostStatus();
    UpdateShowResearchButton();
    // The wait sits in the loop's step, so the first drawing happens at once. Each pass redraws
    // from the cache and doesn't look up the research again.
    for (;; co_await seconds(refreshTime)) UpdateBoostIndicator();
}

void BoostIndicatorManager::frameStep() {
    const bool isOnTop = isGameReady() && isHospitalOnTop();
    // Acts only on the change from false to true, not on every frame. Readiness is part of the
    // value, so the button is also updated when the game becomes ready with the hospital already
    // on top.
    if (std::exchange(_hospitalWasOnTop, isOnTop) != isOnTop && isOnTop) UpdateShowResearchButton();
}

Ref<HospitalTopBarButtonLogic> BoostIndicatorManager::indicatorButton() const {
    return _researchFlowContainer ? _researchFlowContainer->component<HospitalTopBarButtonLogic>() : nullptr;
}

void BoostIndicatorManager::UpdateBoostStatus() {
    if (!isGameReady()) return;
    const auto research = ResearchNodeManager::Instance();
    const auto node = research->GetFirstRunningOrWaitingForClaimResearchNode();
    if (!node) {
        // _currentBoost may keep an old boost here, since the drawing code doesn't read it while
        // the flag is false.
        _isAnyBoostActive = false;
        _nodeStatus = nullptr;
        return UpdateBoostIndicator();
    }
    const auto status = research->ResearchNodeStatus.get(node->id);
    if (!status || !status->researchNodeData) return GameLog::LogError("Unable to find node with id {}", node->id);
    const std::string& boostId = status->researchNodeData->Boostid;
    const auto boost = GameBoostsManager::Instance()->GetGameBoostById(boostId, status->Level());
    if (!boost || !boost->boostData) return GameLog::LogError("Unable to find boost with id {}", boostId);
    // The cache is replaced only after both lookups have succeeded, so the flag is never true
    // without a boost that has its data.
    _nodeStatus = status;
    _currentBoost = boost;
    // The question found may also be one that waits for its claim. That one has no active boost,
    // and its state turns on the notification mark instead.
    _isAnyBoostActive = status->researchNodeState == ResearchNodeStates::Processing && boost->IsValid();
    UpdateBoostIndicator();
}

void BoostIndicatorManager::UpdateBoostIndicator() {
    _boostIconContainer->setActive(_isAnyBoostActive);
    _researchIconContainer->setActive(!_isAnyBoostActive);
    if (_notificationIcon)
        _notificationIcon->setActive(!_isAnyBoostActive && _nodeStatus &&
                                     _nodeStatus->researchNodeState == ResearchNodeStates::CompletedWaitPrize);
    // From here on _currentBoost is needed, and only the flag vouches for it.
    if (!_isAnyBoostActive) return;
    showPictureOf(_currentBoost->boostData->GAMEBOOSTTYPE, _indicatorIcons, *_boostIcon);
    Constants::formatTimeAndSetText(_boostTimer, _currentBoost->timeRemaining(), true);
    // Tested at each redraw with an active boost, so the box can still be requested later if the
    // hospital wasn't on top at first.
    if (GodBoxManager::CanExecuteGodBox(GodBoxID::ResearchRunning) && isHospitalOnTop())
        GodBoxManager::RequestGodBoxDisplay(GodBoxID::ResearchRunning, [button = indicatorButton()] {
            // The button was fetched when the box was requested and may be null.
            if (button) button->OnButtonClick();
        });
}

void BoostIndicatorManager::UpdateShowResearchButton() {
    // The order matters: readiness is tested first, so the research and mission managers aren't
    // asked before initialization is done.
    const bool isShown = isGameReady() && isHospitalOnTop() &&
                         ResearchTopicManager::Instance()->IsAnyTopicAvailable() &&
                         MissionManager::Instance()->HasBeenActivated(StoryIds::firstResearch) && hasTutorialStarted();
    _researchFlowContainer->setActive(isShown);
    if (!isShown) return;
    // Status is looked up afresh on showing, so the button doesn't appear with what was cached
    // before.
    UpdateBoostStatus();
    GodBoxManager::RequestGodBoxDisplay(GodBoxID::ResearchTopics);
}

void BoostIndicatorManager::CallIndicatorAction() {
    // Before the tutorial the call does nothing, in line with the button being hidden then.
    if (!hasTutorialStarted()) return;
    if (const auto button = indicatorButton()) button->OnButtonClick();
}

}  // namespace game
