/*
 * Writes the state of missions, research, disasters and guidance into the profile's records. The
 * live status objects are the source: the methods that save new missions add records for ids not
 * yet known, those that override go over the existing ones, and both hand the copying to the
 * methods that change a single state. These ignore an id without a record, so a record has to be
 * added before its changes can be kept.
 */
#include "game/profile/areas/profile_progress.h"

#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/disaster_tables.h"
#include "game/profile/records/mission_status.h"
#include "game/profile/records/research_status.h"

#include <algorithm>

namespace game {
// Missions

void ProfileProgress::saveNewMissionData(const RecordMap<std::string, MissionStatus>& missionStatus) {
    // The state is copied only when the id was really added, so a mission already in the profile
    // keeps its saved progress.
    for (const auto& [id, status] : missionStatus)
        if (MissionStates.add(id, std::make_shared<ProfileMissionData>())) changeMissionState(id, *status);
}

// Adds nothing: a status whose id has no record is passed over, so new missions must go through
// saveNewMissionData first.
void ProfileProgress::saveOverrideMissionData(const RecordMap<std::string, MissionStatus>& missionStatus) {
    for (const auto& [id, status] : missionStatus) changeMissionState(id, *status);
}

void ProfileProgress::changeMissionState(const std::string& id, const MissionStatus& missionStatus) {
    const auto mission = MissionStates.get(id);
    if (!mission) return;
    mission->missionState = missionStatus.missionState;
    mission->repeatTimes = missionStatus.repeatTimes;
    mission->nextTimeToRepeatTicks = missionStatus.nextTimeToRepeat.ticks();
}

void ProfileProgress::saveNewEventMissionData(
    const std::string& eventId, const RecordMap<std::string, MissionEvent::MissionStatus>& missionStatus) {
    // The event's record is created even when there are no missions to add. It is put into the
    // map's own slot before the loop because changeMissionState looks the event up again by its
    // id.
    auto& event = ProfileMissionEventData.findOrAdd(eventId);
    if (!event) event = std::make_shared<MissionEventProfileData>();
    for (const auto& [id, status] : missionStatus)
        if (event->EventMissionStates.add(id, std::make_shared<ProfileMissionData>()))
            changeMissionState(eventId, id, *status);
}

void ProfileProgress::changeMissionState(const std::string& eventId, const std::string& missionId,
                                         const MissionEvent::MissionStatus& missionStatus) {
    // A missing event and a missing mission both end in nothing being done. Only the state is
    // copied here, without the repeat values that ordinary missions have.
    const auto event = ProfileMissionEventData.get(eventId);
    if (const auto mission = event ? event->EventMissionStates.get(missionId) : nullptr)
        mission->missionState = missionStatus.missionState;
}

void ProfileProgress::saveNewPassiveMissionData(const RecordMap<std::string, PassiveMissionStatus>& missionStatus) {
    for (const auto& [id, status] : missionStatus)
        if (PassiveMissionStates.add(id, std::make_shared<ProfilePassiveMissionData>()))
            changePassiveMissionState(id, *status);
}

void ProfileProgress::saveOverridePassiveMissionData(
    const RecordMap<std::string, PassiveMissionStatus>& missionStatus) {
    for (const auto& [id, status] : missionStatus) changePassiveMissionState(id, *status);
}

void ProfileProgress::changePassiveMissionState(const std::string& id, const PassiveMissionStatus& missionStatus) {
    if (const auto mission = PassiveMissionStates.get(id))
        mission->passiveMissionState = missionStatus.passiveMissionState;
}

void ProfileProgress::SaveLastOperationSecondaryMissionValues(DateTime value, const std::string& operation) {
    LastOperationSecondaryMissionTimeTicks = value.ticks();
    LastOperationTypeSecondaryMission = operation;
}

// Research

void ProfileProgress::saveResearchNodeProfileData(const std::string& id,
                                                  const RecordPtr<ProfileResearchNodeData>& nodeData) {
    // Replaces what was stored under the id and shares the given record, so a later
    // changeResearchNodeState also changes the object that the caller holds.
    ListResearchNodes.set(id, nodeData);
}

void ProfileProgress::saveResearchTopicProfileData(const std::string& id,
                                                   const RecordPtr<ProfileResearchTopicData>& topicData) {
    ListResearchTopics.set(id, topicData);
}

void ProfileProgress::changeResearchNodeState(const std::string& id, const ResearchNodeStatus& nodeState) {
    if (const auto node = ListResearchNodes.get(id)) node->nodeState = nodeState.researchNodeState;
}

void ProfileProgress::changeResearchTopicState(const std::string& id, const ResearchTopicStatus& topicState) {
    const auto topic = ListResearchTopics.get(id);
    if (!topic) return;
    topic->state = topicState.state;
    // The comparison adds 1 when the new state is Processing and 0 otherwise. The previous state
    // isn't looked at, so report a topic only when its state changes: Processing reported twice in
    // a row counts as two activations.
    topic->timesActive += topic->state == ResearchTopicStates::Processing;
}

// Disasters

void ProfileProgress::StarDisasterGenerationColdown() {
    const auto cooldown =
        DataManager::Instance()->GeneralDisasterConfigDataMap.get(DisasterGeneralDataEntriesId::interDisasterColdown);
    // What is kept is the moment the pause ends. Without the row in the table, the earlier end
    // stays in force.
    if (cooldown) InterDisasterGenerationColdownEnd = now() + TimeSpan::fromMinutes(cooldown->Floatvalue);
}

// An end of now is enough, because IsInterGenerationColdown wants the end to lie strictly in the
// future.
void ProfileProgress::ResetDisasterGenerationColdown() { InterDisasterGenerationColdownEnd = now(); }

bool ProfileProgress::IsInterGenerationColdown() const { return InterDisasterGenerationColdownEnd > now(); }

// Guidance

bool ProfileProgress::hasSeenAnyTutorial() const {
    // An entry alone doesn't count, since its value may be false. With no entries the answer is
    // false.
    return std::ranges::any_of(TutorialSeenStates, [](const auto& tutorial) { return tutorial.second; });
}

void ProfileProgress::AddShownHighlight(const std::string& id) {
    // Keeps the list free of duplicates: an id shown before is logged and not added again.
    if (HasShownCustomHighlight(id))
        GameLog::LogError("Adding a custom highlight that was shown before: {}", id);
    else
        ShownHighlights.push_back(id);
}

bool ProfileProgress::HasShownCustomHighlight(const std::string& id) const {
    return std::ranges::find(ShownHighlights, id) != ShownHighlights.end();
}

}  // namespace game
