/*
 * Builds the saved record of a research question from its running status and passes question and
 * topic records to Fields.
 */
#include "game/profile/records/profile_research_data.h"

#include "engine/scene/fields.h"
#include "game/profile/records/research_status.h"

namespace game {

// Takes only the id and state; staffIds keeps its default of -1 in each place.
ProfileResearchNodeData::ProfileResearchNodeData(const ResearchNodeStatus& node)
    : id(node.id), nodeState(node.researchNodeState) {}

void ProfileResearchNodeData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, staffIds, nodeState, lastNodeRewardClaimed));
}

void ProfileResearchTopicData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, currentCompletedPath, treeLevel, state, timesActive, hasBeenReset));
}

}  // namespace game
