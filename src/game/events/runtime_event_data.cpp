/*
 * Joins one scheduled festival with what the player has done in it. The status, the progress and
 * the rewards manager all come from one schedule row, while what the player has seen is kept in
 * the profile's record, which is looked up again on each call. Without a record, the questions
 * answer false and the setters change nothing. Claims go through the rewards manager.
 */
#include "game/events/runtime_event_data.h"

#include "game/core/game_log.h"
#include "game/profile/profile_manager.h"

namespace game {

// Members are built in the order in which the class declares them, so status.Id is ready when
// playerProgress takes it. Declaring playerProgress before status would hand it an id that isn't
// built yet.
RuntimeEventData::RuntimeEventData(const RowPtr<EventScheduleDataEntriesData>& row, const std::string& changeOfDay)
    : status(row, changeOfDay), playerProgress(status.Id) {
    rewardsManager.Initialize(status, playerProgress);
}

RecordPtr<MissionEventProfileData> RuntimeEventData::record() const {
    return ProfileManager::Instance()->LocalProfileData->ProfileMissionEventData.get(status.Id);
}

// ---- What the player has seen ----

bool RuntimeEventData::SeenCurrentEventNarrative() const {
    if (const auto saved = record()) return saved->SeenCurrentEventNarrative;
    GameLog::LogWarning("Unable to retrieve SeenCurrentEventNarrative for event {}. No data stored for profile",
                        status.Id);
    return false;
}

bool RuntimeEventData::SeenTodayEventStartPopUp() const {
    const auto saved = record();
    // Seen is kept by day, so a pop-up seen on one day of the festival counts as unseen on the
    // next.
    return saved && saved->SeenTodayEventStartPopUp.contains(status.CurrentDay());
}

void RuntimeEventData::SetSeenCurrentEventNarrative() const {
    if (const auto saved = record()) saved->SeenCurrentEventNarrative = true;
}

void RuntimeEventData::SetSeenTodayEventStartPopUp() const {
    if (const auto saved = record())
        saved->SeenTodayEventStartPopUp.set(status.CurrentDay(), true);
    else
        GameLog::LogError(
            "Unable to set Seen Today's Event Start PopUp value because there is no info for eventId [{}]", status.Id);
}

void RuntimeEventData::SetSeenEventEndDialog() const {
    if (const auto saved = record()) saved->SeenEventEndDialog = true;
}

// ---- Gifts ----

int RuntimeEventData::ClaimAllPendingRewards() {
    const int count = rewardsManager.ClaimAllPendingRewards();
    GameLog::Log("Event Rewards Given: {}", count);
    return count;
}

bool RuntimeEventData::ClaimReward(const std::string& rewardId) {
    const bool isGiven = rewardsManager.ClaimRewardAndsShowPopUp(rewardId);
    if (isGiven)
        GameLog::Log("Event Reward Given: {}", rewardId);
    else
        GameLog::LogError("Event Reward NOT Given: {}", rewardId);
    return isGiven;
}

void RuntimeEventData::ClearAllData() {
    // The progress is replaced first, because the rewards manager is set up from it.
    playerProgress = RuntimeEventPlayerProgress(status.Id);
    rewardsManager.Initialize(status, playerProgress);
}

}  // namespace game
