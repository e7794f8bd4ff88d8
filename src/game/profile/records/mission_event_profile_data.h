#pragma once

#include "game/profile/records/profile_mission_data.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A building (department) on a festival's grounds, as the player has built it.
struct EventDepartmentProfileStatus {
    std::string id;
    int currentEvo = 1;
    bool upgrading = false;
    /// A file time (`DateTime::fromFileTime`).
    std::int64_t upgradeStartTime = 0;

    void describe(Fields& fields);
};

/// How far the player has come in one festival (`MissionEvent`).
struct MissionEventProfileData {
    bool SeenCurrentEventNarrative = false;
    bool SeenEventEndDialog = false;
    std::vector<std::string> EventEarnedRewards;
    /// Has a key for each day since the festival's start on which its greeting was shown.
    Index<int, bool> SeenTodayEventStartPopUp;
    RecordMap<std::string, ProfileMissionData> EventMissionStates;
    RecordList<ProfileActiveMissionData> ListMissions;
    RecordList<ProfileActiveMissionData> LockedMissions;
    RecordMap<std::string, EventDepartmentProfileStatus> EventDepartments;
    std::int64_t EventScore = 0;
    std::optional<std::string> EventEndingPushNotificationId;

    void describe(Fields& fields);
};

}  // namespace game
