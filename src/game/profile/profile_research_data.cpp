/*
 * Names the members of research nodes and topics for `Fields`; a new member must be added to its
 * list here too.
 */
#include "game/profile/profile_research_data.h"

#include "engine/scene/fields.h"

namespace game {

void ProfileResearchNodeData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, staffIds, nodeState, lastNodeRewardClaimed));
}

void ProfileResearchTopicData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, currentCompletedPath, treeLevel, state, timesActive, hasBeenReset));
}

}  // namespace game
