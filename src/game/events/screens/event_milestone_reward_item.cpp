/*
 * Shows one gift of a festival and lets a tap claim it. Initialize picks the gift by its place and
 * draws its look, points and state. A tap goes through OnInteract and ClaimReward to the claim
 * routine, which works apart from the component and redraws it only if it still exists. The state
 * belongs to the shared reward, so the item must be redrawn after a change.
 */
#include "game/events/screens/event_milestone_reward_item.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/core/coroutine_runner.h"
#include "game/data/mission_reward_config.h"
#include "game/events/mission_event_manager.h"
#include "game/events/screens/gift_look.h"
#include "game/ui/mission_reward_helper.h"

#include <array>
#include <utility>

namespace game {
namespace {

const Registered<EventMilestoneRewardItem> registered;

}  // namespace

void EventMilestoneRewardItem::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_rewardIndex, _loadThroughConfig, rewardHelper, _score, notEarnedState,
                                    earnedButNotClaimedState, alreadyClaimedState, onClaimActions));
    fields.method("OnInteract", this, &EventMilestoneRewardItem::OnInteract);
}

void EventMilestoneRewardItem::Initialize() {
    _event = MissionEventManager::Instance()->CurrentOrPreviousEvent();
    if (!_event) return GameLog::LogError("No event data found!...");
    const auto& gifts = _event->rewardsManager.EventRewards;
    // Places count from 0: with five gifts, an item with index 5 gets none and is hidden.
    _reward = _rewardIndex < gifts.Count() ? gifts[_rewardIndex] : nullptr;
    // An event may have fewer.
    object().setActive(_reward != nullptr);
    if (!_reward) return;
    if (_loadThroughConfig) ShowReward();
    if (_score) _score->setText(formatAmount(_reward->Score));
    UpdateVisualState();
}

// Needs a gift, as _reward is used unchecked. Initialize returns before this call when there is
// none.
void EventMilestoneRewardItem::ShowReward() const {
    GiftLook(_reward->Missionrewardtype, _reward->Missionrewardamount).showIn(*rewardHelper);
    if (const auto special = MissionRewardConfig::GetPrefabForEventBarRewardId(_reward->Id))
        rewardHelper->showObject(special->name);
}

EventRewardState EventMilestoneRewardItem::State() const {
    return _reward ? _reward->state : EventRewardState::NotEarned;
}

void EventMilestoneRewardItem::UpdateVisualState() const {
    const std::array looks{&notEarnedState, &earnedButNotClaimedState, &alreadyClaimedState};
    // States may share parts.
    for (const auto* look : looks)
        for (const auto& part : *look) part.SetActive(false);
    // The state's number is the place in looks, so the order of that array must match the enum. A
    // number beyond it makes at() throw.
    for (const auto& part : *looks.at(static_cast<std::size_t>(State()))) part.SetActive(true);
    object().require<Button>().setInteractable(State() == EventRewardState::NotClaimed);
}

void EventMilestoneRewardItem::OnInteract() {
    if (State() == EventRewardState::NotClaimed) ClaimReward();
}

// Doesn't check the state itself: callers do so first, as OnInteract does.
void EventMilestoneRewardItem::ClaimReward() {
    // Further taps are ignored until claim clears the flag, which covers its half second of
    // waiting.
    if (!_reward || std::exchange(_isClaiming, true)) return;
    if (onRewardClaimCb) onRewardClaimCb();
    runAll(onClaimActions);
    CoroutineUtils::Start(claim(_event, _reward->Id, this));
}

// The arguments are held by value, so the festival and the id last through the wait even if the
// item doesn't.
Routine EventMilestoneRewardItem::claim(std::shared_ptr<RuntimeEventData> event, std::string rewardId,
                                        Ref<EventMilestoneRewardItem> item) {
    co_await seconds(0.5);
    event->ClaimReward(rewardId);
    // The reward is given by now. Only the redraw needs the item.
    if (!item) co_return;
    item->_isClaiming = false;
    item->UpdateVisualState();
}

}  // namespace game
