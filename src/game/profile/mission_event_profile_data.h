#pragma once

#include "game/profile/profile_mission_data.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A department of the event hospital, as the player has built it.
struct EventDepartmentProfileStatus {
    std::string id;
    int currentEvo = 1;
    bool upgrading = false;
    /// A file time.
    std::int64_t upgradeStartTime = 0;

    void describe(Fields& fields);
};

/// How far the player has come in one live event.
struct MissionEventProfileData {
    bool SeenCurrentEventNarrative = false;
    bool SeenEventEndDialog = false;
    std::vector<std::string> EventEarnedRewards;
    /// By the days since the start of the event.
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
