#pragma once

#include "game/events/event_rewards_manager.h"
#include "game/events/runtime_event_player_progress.h"
#include "game/events/runtime_event_status.h"
#include "game/profile/records/mission_event_profile_data.h"
#include "game/profile/records/records.h"

#include <string>

namespace game {

/// A festival (`Event`) of the schedule, with what the player has reached in it.
class RuntimeEventData {
public:
    RuntimeEventData(const RowPtr<EventScheduleDataEntriesData>& row, const std::string& changeOfDay);

    RuntimeEventStatus status;
    RuntimeEventPlayerProgress playerProgress;
    EventRewardsManager rewardsManager;

    /// None before the player has met the festival, and after it was closed.
    RecordPtr<MissionEventProfileData> record() const;

    // What the player has seen of the festival. Without a record, all of it counts as unseen
    bool SeenCurrentEventNarrative() const;
    bool SeenTodayEventStartPopUp() const;
    void SetSeenCurrentEventNarrative() const;
    void SetSeenTodayEventStartPopUp() const;
    void SetSeenEventEndDialog() const;

    /// Answers how many gifts there were.
    int ClaimAllPendingRewards();
    bool ClaimReward(const std::string& rewardId);
    /// Reads the score and the gifts again.
    void ClearAllData();
};

}  // namespace game
