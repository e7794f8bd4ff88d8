// How far the player has come in a topic of research.
#include "game/core/conventions/constants.h"
#include "game/data/rows/research_tables.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_topic_manager.h"

#include <algorithm>

namespace game {
namespace {

ResearchNodeManager::NodePtr nodeWithId(const std::string& id) {
    return ResearchNodeManager::Instance()->ResearchNodeStatus.get(id);
}

/// Questions that are still to be answered on the longest way on from this one.
int longestWayAhead(const ResearchNodeStatus& node) {
    // Starts at 0 because the question itself is not counted. Answered ones further on add
    // nothing, but the way through them is still followed: an answered child with one open child
    // of its own gives 1. Every id in nextNodeId must exist.
    int longest = 0;
    for (const std::string& id : node.nextNodeId) {
        const auto child = nodeWithId(id);
        longest = std::max(longest, longestWayAhead(*child) + (child->IsResearchCompleted() ? 0 : 1));
    }
    return longest;
}

// A whole of zero or below gives 0, which covers empty topics and the -1 of an unknown one. 2 of 3
// gives 67.
int percent(float part, float whole) { return whole > 0 ? Constants::RoundToClosestInt(part / whole * 100) : 0; }

}  // namespace

// Counts questions on the longest way down, this one included; an unknown id counts 0. A root with
// a leaf on one side and a chain of two on the other gives 3.
int ResearchTopicManager::FindMaxThroughAllNodes(const std::string& rootNode) const {
    const auto node = nodeWithId(rootNode);
    if (!node) return 0;
    int longest = 0;
    for (const std::string& child : node->nextNodeId) longest = std::max(longest, FindMaxThroughAllNodes(child));
    return longest + 1;
}

int ResearchTopicManager::FindMaxThroughActivePath(const std::string& rootNode, bool parentIsCompleted,
                                                   bool lastCompleted) const {
    const auto node = nodeWithId(rootNode);
    if (!node) return 0;
    const bool isCompleted = node->IsResearchCompleted();
    // Nothing is answered yet, so every way is still open and the whole tree counts.
    if (!isCompleted && node->IsRoot()) return FindMaxThroughAllNodes(rootNode);
    int longest = 0;
    bool last = lastCompleted;
    for (const std::string& child : node->nextNodeId) {
        const bool isFollowed = isCompleted || parentIsCompleted || last;
        // Turns true at the first open question after an answered one and stays so further down.
        // With root and A answered and B and C open, B is followed for its answered parent and C
        // for this flag, which gives 4.
        last = isFollowed && (last || (parentIsCompleted && !isCompleted));
        if (isFollowed) longest = std::max(longest, FindMaxThroughActivePath(child, isCompleted, last));
    }
    return longest + 1;
}

int ResearchTopicManager::GetActiveMaxPathLength(const std::string& topicId) const {
    const auto topic = ResearchTopicStatus.get(topicId);
    if (!topic) {
        GameLog::LogError(
            "Unable to retrieve MaxPathLength for topic with id {}. It wasn't found inside TopicStatusList", topicId);
        return -1;
    }
    const auto& path = topic->currentCompletedPath;
    // With no answers yet, the length is measured from the root.
    if (path.empty()) return FindMaxThroughActivePath(topic->researchTopicData->Rootnodeid, false, false);
    const auto last = nodeWithId(path.back());
    // Answers so far plus the longest way on from the latest: 2 answered and 3 ahead make 5. Ways
    // that branched off earlier no longer count.
    return static_cast<int>(path.size()) + (last ? longestWayAhead(*last) : 0);
}

int ResearchTopicManager::GetMaxPathLength(const std::string& topicId) const {
    const auto topic = ResearchTopicStatus.get(topicId);
    return topic ? FindMaxThroughAllNodes(topic->researchTopicData->Rootnodeid) : -1;
}

int ResearchTopicManager::GetTreeCompletionPercentage(const std::string& topicId) const {
    const auto topic = ResearchTopicStatus.get(topicId);
    if (!topic) {
        GameLog::LogError("Couldn't find completion percentage for topic with id {}, topic doesn't exist", topicId);
        return -1;
    }
    // Measured against the way taken, so a player reaches 100 without answering the other
    // branches. 2 of 5 gives 40.
    return percent(static_cast<float>(topic->currentCompletedPath.size()),
                   static_cast<float>(GetActiveMaxPathLength(topicId)));
}

// Counts every question of the topic, on whichever branch, as (answered, all). An unknown topic
// gives (0, 0).
std::pair<float, float> ResearchTopicManager::GetTreeAbsoluteCompletion(const std::string& topicId) const {
    std::pair<float, float> count;
    for (const auto& [id, node] : ResearchNodeManager::Instance()->ResearchNodeStatus) {
        if (!node->topic || node->topic->id != topicId) continue;
        count.first += node->IsResearchCompleted() ? 1 : 0;
        count.second += 1;
    }
    return count;
}

// Stays below 100 while any branch has an open question. An unknown topic gives 0 here, not -1.
int ResearchTopicManager::GetTreeAbsoluteCompletionPercentage(const std::string& topicId) const {
    const auto [completed, total] = GetTreeAbsoluteCompletion(topicId);
    return percent(completed, total);
}

// An end question missing from the table doesn't hold the topic up, and a topic without end
// questions passes. An unknown topic does not.
bool ResearchTopicManager::AreAllEndNodesCompleted(const std::string& topicId) const {
    const auto topic = find(topicId);
    return topic && std::ranges::all_of(topic->researchTopicData->Endnodeids, [](const std::string& id) {
               const auto node = nodeWithId(id);
               return !node || node->IsResearchCompleted();
           });
}

bool ResearchTopicManager::AreAllEndNodeRewardsClaimedForTopic(const std::string& topicId) const {
    const auto topic = find(topicId);
    return topic && std::ranges::all_of(topic->researchTopicData->Endnodeids, [](const std::string& id) {
               const auto record = ResearchNodeManager::ProcessingResearch().get(id);
               // Stricter than the check above: an end question without a record was never opened,
               // so its reward counts as unclaimed.
               return record && record->lastNodeRewardClaimed;
           });
}

}  // namespace game
