/*
 * Changes the running state of research topics and questions and carries each change over to the
 * profile. Path and level are written straight into the topic's record if there is one, while
 * state changes go through the profile's own methods.
 */
#include "game/profile/records/research_status.h"

#include "game/data/rows/research_tables.h"
#include "game/profile/profile_manager.h"

#include <algorithm>

namespace game {
namespace {

/// None until the player has opened a question of the topic.
RecordPtr<ProfileResearchTopicData> recordOf(const ResearchTopicStatus& topic) {
    return profile().ListResearchTopics.get(topic.id);
}

}  // namespace

bool ResearchTopicStatus::HasBeenReset() const {
    const auto record = recordOf(*this);
    // A topic without a record counts as not reset.
    return record && record->hasBeenReset;
}

void ResearchTopicStatus::UpdateTopicState(ResearchTopicStates newState) {
    state = newState;
    // The new state must be set first, because the profile is handed this whole object.
    profile().changeResearchTopicState(id, *this);
}

void ResearchTopicStatus::AddCompletedNode(const std::string& nodeId) {
    // A repeated id leaves both the path and the record untouched.
    if (std::ranges::find(currentCompletedPath, nodeId) != currentCompletedPath.end()) return;
    currentCompletedPath.push_back(nodeId);
    if (const auto record = recordOf(*this)) record->currentCompletedPath = currentCompletedPath;
}

void ResearchTopicStatus::clearPath() {
    currentCompletedPath.clear();
    if (const auto record = recordOf(*this)) record->currentCompletedPath.clear();
}

void ResearchTopicStatus::levelUp() {
    ++treeLevel;
    if (const auto record = recordOf(*this)) record->treeLevel = treeLevel;
}

void ResearchNodeStatus::UpdateNodeState(ResearchNodeStates newState) {
    researchNodeState = newState;
    profile().changeResearchNodeState(id, *this);
}

bool ResearchNodeStatus::IsRoot() const {
    if (!researchNodeData) return false;
    const auto& parents = researchNodeData->Nodedependencyid;
    // Only the first entry is compared, so a list that starts with "NONE" makes a root just as an
    // empty one does.
    return parents.empty() || parents.front() == "NONE";
}

}  // namespace game
