/*
 * Keeps progress as plain data, with no methods of its own. Story and passive missions are split
 * in two: a map tells the state of each mission, and a list holds the records of those under way
 * with their staff. Secondary and grind missions have just a list, since their records carry
 * `missionState` themselves.
 */
#pragma once

#include "game/events/disaster_status.h"
#include "game/events/mission_event_profile_data.h"
#include "game/profile/profile_mission_data.h"
#include "game/profile/profile_research_data.h"
#include "game/profile/records.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

/// Missions, research, disasters, events and guidance in the player's profile.
struct ProfileProgress {
    /// The step of the main story; 0 for a new player.
    int MainNarrativeThread = 0;
    /// The season episode of the main missions.
    int CurrentMissionContainerEpisode = 1;
    // State and repeat time are kept here; staff and `objectiveProgress` are in the active records
    // of the lists below.
    RecordMap<std::string, ProfileMissionData> MissionStates;
    RecordList<ProfileActiveMissionData> ListMissions;
    RecordList<ProfileActiveMissionData> HiddenMissions;
    std::vector<std::string> NonRepeatableMissionsDone;

    RecordList<ProfileActiveSecondaryMissionData> ListSecondaryMissions;
    std::int64_t LastOperationSecondaryMissionTimeTicks = 0;
    std::optional<std::string> LastOperationTypeSecondaryMission;
    std::vector<ObjectiveFamily> LastManagementSecondaryMission;

    RecordList<ProfileActiveGrindMissionData> ListGrindMissions;
    int GrindSurgeryDifficultyLevel = 0;
    /// By room number.
    Index<std::string, GrindRoomState> GrindState;

    // Holds the state alone; start time and room are in `ListPassiveMissions`.
    RecordMap<std::string, ProfilePassiveMissionData> PassiveMissionStates;
    RecordList<ProfileProcessingPassiveMissionData> ListPassiveMissions;

    RecordMap<std::string, ProfileResearchNodeData> ListResearchNodes;
    RecordMap<std::string, ProfileResearchTopicData> ListResearchTopics;
    bool StartedResearchTutorialMission = false;
    int SeenResearchDetailsHighlightSequence = 0;

    // Each entry carries its own chain of missions, apart from the lists above.
    RecordMap<std::string, DisasterStatus> DisasterState;
    DateTime InterDisasterGenerationColdownEnd;
    // Each entry has its own mission states, lists and score.
    RecordMap<std::string, MissionEventProfileData> ProfileMissionEventData;

    std::optional<std::string> LatestHighlightMissionSelected;
    int LatestHighlightIndex = 0;
    std::vector<std::string> ShownHighlights;
    bool CanDisplayTutorials = true;
    Index<std::string, bool> TutorialSeenStates;
    Index<std::string, bool> GodBoxSeenStates;
    Index<std::string, int> NewWoundsShowCounter;
};

}  // namespace game
