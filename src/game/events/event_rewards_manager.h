#pragma once

#include "engine/base/enums.h"
#include "engine/scene/event.h"
#include "game/core/game.h"
#include "game/core/indexed_list.h"
#include "game/data/rows/live_event_tables.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

class RuntimeEventPlayerProgress;
class RuntimeEventStatus;
struct EventRewardsPopUpModel;

NAMED_ENUM(EventRewardState, NotEarned, NotClaimed, Claimed)

/// A gift of a festival (`Event`), which the player earns by reaching a score.
struct RuntimeEventReward : EventRewardsByTierDataEntriesData {
    EventRewardState state{};
    /// The player had this gift already, and may have got something else instead.
    bool WasOwnedBeforeClaiming = false;
};

/// The gifts (milestone rewards) of one festival: which of them the player has earned, and which are claimed.
class EventRewardsManager {
public:
    /// From the first to the last.
    IndexedList<std::shared_ptr<RuntimeEventReward>> EventRewards;

    void Initialize(const RuntimeEventStatus& currentEvent, const RuntimeEventPlayerProgress& playerProgress);
    /// Forgets the gifts; the profile keeps which were claimed.
    void Dispose() { EventRewards.Clear(); }
    /// The score has changed: gifts may be earned now.
    void CheckForNewRewards(const RuntimeEventPlayerProgress& playerProgress);

    bool HasPendingRewards() const { return !pendingRewards().empty(); }
    /// Whether the player has yet to earn this gift.
    bool IsNewReward(const std::string& rewardId) const;
    bool IsRewardAlreadyOwned(const std::string& rewardId) const;
    bool WasRewardOwnedBeforeClaiming(const std::string& rewardId) const;

    /// Gives a gift that waits, and shows it. False when it doesn't wait.
    bool ClaimRewardAndsShowPopUp(const std::string& rewardId);
    /// The same for all that wait. Answers how many were given.
    int ClaimAllPendingRewards();

    /// A gift is earned.
    Event<std::shared_ptr<RuntimeEventReward>> OnMilestoneReached;
    /// A gift is claimed; tells whether others still wait.
    Event<bool> OnRewardClaimed;

private:
    using Reward = std::shared_ptr<RuntimeEventReward>;

    std::vector<Reward> pendingRewards() const;
    /// None, with a word in the log, for an id that no gift has.
    Reward find(const std::string& rewardId) const;
    /// Gives these gifts in one go, with one pop-up. Answers how many could be given.
    int claim(const std::vector<Reward>& rewards);
    /// False when the table can't say what to give: then the gift stays unclaimed.
    bool ClaimReward(RuntimeEventReward& reward, const std::shared_ptr<EventRewardsPopUpModel>& rewardsPopUp) const;

    std::string _eventId;
};

}  // namespace game
