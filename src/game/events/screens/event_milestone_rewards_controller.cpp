/*
 * Keeps a festival's shelf of gifts and its bar of points up to date. After started has subscribed
 * to the MissionEventManager, a start, an end or a reached milestone sets everything up anew
 * through Init, a claim refreshes the items, and a new score redraws the bar. The festival isn't
 * stored here but asked for at each refresh, so the shelf follows the manager from one festival to
 * the next. While the player holds the list, gestures elsewhere are blocked.
 */
#include "game/events/screens/event_milestone_rewards_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/place.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "game/core/input/input_manager.h"
#include "game/core/widgets/animated_slider.h"
#include "game/events/mission_event_manager.h"
#include "game/events/screens/event_milestone_reward_item.h"
#include "game/events/screens/event_score_marks.h"

#include <algorithm>

namespace game {
namespace {

const Registered<EventMilestoneRewardsController> registered;

/// 0 when there is none.
int lastClaimed(const IndexedList<std::shared_ptr<RuntimeEventReward>>& rewards) {
    // Searches from the end and leaves out place 0, which gives the same answer as no claim. With
    // places 0 and 2 claimed the answer is 2. An empty list starts at -1 and skips the loop.
    for (int place = rewards.Count() - 1; place > 0; --place)
        if (rewards[place]->state == EventRewardState::Claimed) return place;
    return 0;
}

}  // namespace

// ---- The points ----

void EventMilestoneRewardsProgressBarController::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(_eventPointsEarned, _eventPointsToNextReward, _nextRewardGroup, _eventProgresBarValue,
                            _eventProgressBar, _separatorTemplate, _separatorsContainer));
}

// With gifts at 10, 20 and 30 and a score of 20, the texts are "20", "10" and "20 / 30", and the
// bar stands at two thirds. The last text is optional, the other parts must be set.
void EventMilestoneRewardsProgressBarController::Init(const RuntimeEventPlayerProgress& playerProgress) const {
    _eventPointsEarned->setText(std::to_string(playerProgress.Score()));
    _eventPointsToNextReward->setText(std::to_string(playerProgress.PointsToNextReward()));
    _eventProgressBar->setValue(playerProgress.ProgressPercent());
    if (_eventProgresBarValue)
        _eventProgresBarValue->setText(fmt::format("{} / {}", playerProgress.Score(), playerProgress.MaxScore));
}

void EventMilestoneRewardsProgressBarController::showNextReward(bool isShown) const {
    for (const auto& part : _nextRewardGroup) part->setActive(isShown);
}

// Called when the shelf is set up, not at each new score as Init is.
void EventMilestoneRewardsProgressBarController::DistributeSeparators(
    const RuntimeEventPlayerProgress& playerProgress) const {
    DistributeSeparatorsUsingRewardsData(*_separatorsContainer, _separatorTemplate, playerProgress);
}

// ---- The shelf ----

void EventMilestoneRewardsController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_eventProgressController, _tableView, _eventMilestones, _waitingMark));
}

void EventMilestoneRewardsController::started() {
    // Init uses the manager unchecked, so without one this must return before calling it.
    const auto events = MissionEventManager::Instance();
    if (!events)
        return GameLog::LogWarning("Unable to initialize EventMilestoneRewardsController. EventManager is null");
    events->OnEventStart.add(this, [this](const RuntimeEventStatus&) { Init(); });
    events->OnEventEnd.add(this, [this](const RuntimeEventStatus&) { Init(); });
    events->OnMilestoneReached.add(this, [this](const auto&) { Init(); });
    // Doesn't go through Init, which would also scroll the list away from where the player has
    // moved it.
    events->OnRewardClaimed.add(this, [this](bool) { UpdateAllVisualState(); });
    events->OnEventScoreChange.add(this, [this](const RuntimeEventPlayerProgress& progress) {
        _eventProgressController.Init(progress);
        showWhatComes();
    });
    // The handlers tell only of later changes, so the present state is drawn here.
    Init();
}

// Asks the list at each step, so the block ends by itself once the player lets go.
void EventMilestoneRewardsController::lateStep() { ActivateCameraDrag(!_tableView->isHeld()); }

// The block lasts as long as _gestureBlock holds it, and assigning an empty one gives it up. The
// check for a held block keeps a long drag from taking a new one at each step.
void EventMilestoneRewardsController::ActivateCameraDrag(bool state) {
    if (state)
        _gestureBlock = {};
    else if (!_gestureBlock.isHeld())
        _gestureBlock = InputManager::Instance()->DeactivateInput(true);
}

void EventMilestoneRewardsController::Init() {
    const auto event = MissionEventManager::Instance()->CurrentOrPreviousEvent();
    if (!event) return GameLog::LogWarning("There is no info about previous event. Unable to continue");
    _eventProgressController.Init(event->playerProgress);
    _eventProgressController.DistributeSeparators(event->playerProgress);
    // Comes before the scrolling, because items without a gift hide themselves, which can change
    // the width that the scrolling measures.
    UpdateAllVisualState();
    ScrollToLastItem();
}

void EventMilestoneRewardsController::ScrollToLastItem() { start(scrollToLastClaimedReward(_tableView)); }

// Each item gets its own copy, which replaces the callback it had.
void EventMilestoneRewardsController::AssignOnRewardClaimCb(std::function<void()> onRewardClaim) {
    for (const auto& item : _eventMilestones) item->onRewardClaimCb = onRewardClaim;
}

// Goes by the order of _eventMilestones and claims one gift per call. Without a waiting gift it
// does nothing.
void EventMilestoneRewardsController::ClaimFirstAvailableReward() {
    for (const auto& item : _eventMilestones)
        if (item->State() == EventRewardState::NotClaimed) return item->ClaimReward();
}

void EventMilestoneRewardsController::UpdateAllVisualState() {
    // Items are initialized again, not just redrawn, since the festival and so their gifts may
    // have changed.
    for (const auto& item : _eventMilestones) item->Initialize();
    showWhatComes();
}

void EventMilestoneRewardsController::showWhatComes() const {
    const auto event = MissionEventManager::Instance()->CurrentOrPreviousEvent();
    const bool isGiftWaiting = event && event->rewardsManager.HasPendingRewards();
    _waitingMark->setActive(isGiftWaiting);
    // A waiting gift comes before the next one. With gifts at 10 and 20 and a score of 15, the
    // points to the next gift show only after the first is claimed. At 20 none is left, so they
    // stay hidden.
    _eventProgressController.showNextReward(event && !isGiftWaiting && event->playerProgress.PointsToNextReward() > 0);
}

Routine scrollToLastClaimedReward(Ref<ScrollView> gifts) {
    // Until the list is laid out.
    co_await nextFrame();
    co_await endOfFrame();
    const auto event = MissionEventManager::Instance()->CurrentOrPreviousEvent();
    // Checked after the waits, during which the list may have gone. The check for no gifts also
    // prevents a division by zero below.
    if (!gifts || !event || event->rewardsManager.EventRewards.Count() == 0) co_return;
    const auto& rewards = event->rewardsManager.EventRewards;
    // The width of the content that doesn't fit into the view. It is negative when everything
    // fits.
    const float hidden = gifts->content()->width() - Place::of(gifts->object()).width();
    const float part = static_cast<float>(lastClaimed(rewards)) / static_cast<float>(rewards.Count());
    // Moves the content left by the claimed share of the hidden width. With 10 gifts, place 5
    // claimed last, content 1000 wide and a view of 400, that is 600 * 0.5, so x is -300. The
    // maximum keeps a list that fits at 0.
    gifts->setContentPosition({-std::max(0.f, hidden) * part, 0});
}

}  // namespace game
