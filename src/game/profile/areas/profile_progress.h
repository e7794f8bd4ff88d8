#pragma once

#include "game/data/types/guidance_types.h"
#include "game/profile/records/disaster_status.h"
#include "game/profile/records/mission_event_profile_data.h"
#include "game/profile/records/profile_mission_data.h"
#include "game/profile/records/profile_research_data.h"
#include "game/profile/records/records.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

namespace MissionEvent {
struct MissionStatus;
}
struct MissionStatus;
struct PassiveMissionStatus;
struct ResearchNodeStatus;
struct ResearchTopicStatus;

/// Missions, research, town rescues, festivals and guidance in the player's profile.
struct ProfileProgress {
    /// The step that the main story has reached (it is no thread); 0 for a new player.
    int MainNarrativeThread = 0;
    /// The chapter of the story that the player is in.
    int CurrentMissionContainerEpisode = 1;
    RecordMap<std::string, ProfileMissionData> MissionStates;
    /// The id of the story's mission that is over, while the player hasn't heard how it ends.
    std::string UntoldEnding;
    /// The last chapter of the latest season whose end the player has been shown; 0 before the first. In a save that
    /// lacks it, all seasons that are over count as shown.
    std::optional<int> LastToldSeasonFinale;
    RecordList<ProfileActiveMissionData> ListMissions;
    RecordList<ProfileActiveMissionData> HiddenMissions;
    std::vector<std::string> NonRepeatableMissionsDone;

    RecordList<ProfileActiveSecondaryMissionData> ListSecondaryMissions;
    std::int64_t LastOperationSecondaryMissionTimeTicks = 0;
    std::optional<std::string> LastOperationTypeSecondaryMission;
    std::vector<ObjectiveFamily> LastManagementSecondaryMission;

    RecordList<ProfileActiveGrindMissionData> ListGrindMissions;
    int GrindSurgeryDifficultyLevel = 0;
    /// What goes on in each room with daily operations, by room number.
    Index<std::string, GrindRoomState> GrindState;

    RecordMap<std::string, ProfilePassiveMissionData> PassiveMissionStates;
    RecordList<ProfileProcessingPassiveMissionData> ListPassiveMissions;

    RecordMap<std::string, ProfileResearchNodeData> ListResearchNodes;
    RecordMap<std::string, ProfileResearchTopicData> ListResearchTopics;
    bool StartedResearchTutorialMission = false;
    int SeenResearchDetailsHighlightSequence = 0;

    RecordMap<std::string, DisasterStatus> DisasterState;
    DateTime InterDisasterGenerationColdownEnd;
    RecordMap<std::string, MissionEventProfileData> ProfileMissionEventData;

    std::optional<std::string> LatestHighlightMissionSelected;
    int LatestHighlightIndex = 0;
    std::vector<std::string> ShownHighlights;
    bool CanDisplayTutorials = true;
    Index<std::string, bool> TutorialSeenStates;
    Index<std::string, bool> GodBoxSeenStates;
    Index<std::string, int> NewWoundsShowCounter;

    // The story
    void StepMainNarrativeThread() { ++MainNarrativeThread; }
    void JumpToMainNarrativeThread(int value) { MainNarrativeThread = value; }
    void ResetMainNarrativeThread() { MainNarrativeThread = 0; }
    void updateCurrentMissionContainerEpisode(int currentEpisode) { CurrentMissionContainerEpisode = currentEpisode; }
    void jumpToSeasonEpisode(int value) { CurrentMissionContainerEpisode = value; }
    void selectNextGrindSurgeryDifficulty(int value) { GrindSurgeryDifficultyLevel = value; }

    // Missions. What was never saved as new can't be changed.
    /// Missions that are saved already keep their state.
    void saveNewMissionData(const RecordMap<std::string, MissionStatus>& missionStatus);
    void saveOverrideMissionData(const RecordMap<std::string, MissionStatus>& missionStatus);
    void changeMissionState(const std::string& id, const MissionStatus& missionStatus);
    void saveNewEventMissionData(const std::string& eventId,
                                 const RecordMap<std::string, MissionEvent::MissionStatus>& missionStatus);
    void changeMissionState(const std::string& eventId, const std::string& missionId,
                            const MissionEvent::MissionStatus& missionStatus);
    void saveNewPassiveMissionData(const RecordMap<std::string, PassiveMissionStatus>& missionStatus);
    void saveOverridePassiveMissionData(const RecordMap<std::string, PassiveMissionStatus>& missionStatus);
    void changePassiveMissionState(const std::string& id, const PassiveMissionStatus& missionStatus);
    /// Remembers what the latest errand counted; earlier ones are forgotten.
    void SaveLastManagementFamily(ObjectiveFamily family) { LastManagementSecondaryMission = {family}; }
    /// When and of which type the player was last rewarded for a task with an operation.
    void SaveLastOperationSecondaryMissionValues(DateTime value, const std::string& operation);
    DateTime getLastOperationSecondaryMissionTime() const { return DateTime(LastOperationSecondaryMissionTimeTicks); }

    // Research
    void saveResearchNodeProfileData(const std::string& id, const RecordPtr<ProfileResearchNodeData>& nodeData);
    void saveResearchTopicProfileData(const std::string& id, const RecordPtr<ProfileResearchTopicData>& topicData);
    void changeResearchNodeState(const std::string& id, const ResearchNodeStatus& nodeState);
    void changeResearchTopicState(const std::string& id, const ResearchTopicStatus& topicState);

    // Town rescues (disasters)
    /// Starts the pause between two town rescues.
    void StarDisasterGenerationColdown();
    void ResetDisasterGenerationColdown();
    bool IsInterGenerationColdown() const;
    RecordPtr<DisasterStatus> GetDisasterState(const std::string& id) const { return DisasterState.get(id); }
    void SetDisasterState(const std::string& id, const RecordPtr<DisasterStatus>& state) {
        DisasterState.set(id, state);
    }

    // Guidance
    void SaveGodBoxSeenData(GodBoxID godBoxID) { GodBoxSeenStates.set(enumName(godBoxID), true); }
    void RemoveGodBoxSeenData(GodBoxID godBoxID) { GodBoxSeenStates.remove(enumName(godBoxID)); }
    void ClearGodBoxSeenData() { GodBoxSeenStates.clear(); }
    bool HasGodBoxBeenSeen(GodBoxID godBoxID) const { return GodBoxSeenStates.get(enumName(godBoxID)); }
    void SaveTutorialSeenData(const std::string& tutorialID) { TutorialSeenStates.set(tutorialID, true); }
    bool HasTutorialBeenSeen(const std::string& tutorialID) const { return TutorialSeenStates.get(tutorialID); }
    bool hasSeenAnyTutorial() const;
    void AddShownHighlight(const std::string& id);
    bool HasShownCustomHighlight(const std::string& id) const;
    void SaveLatestHighlightIndex(int index) { LatestHighlightIndex = index; }
    void SaveLatestHighlightMissionSelected(const std::string& missionID) {
        LatestHighlightMissionSelected = missionID;
    }
};

}  // namespace game
