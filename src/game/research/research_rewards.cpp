/*
 * Works out what waits behind a leaf question, whether it can be taken, and what happens to the
 * topic afterwards. The leaf's place among the topic row's end nodes picks its reward, and a
 * reward of type `Max` stands for none. A claim runs through the checks, hands out the reward,
 * marks the node's record, and then lets the topic manager level up or reset the topic. The
 * manager's two switches, level-up and replay, decide which of these endings applies.
 */
#include "game/research/research_rewards.h"

#include "game/core/conventions/enum_names.h"
#include "game/core/game_log.h"
#include "game/data/rows/research_tables.h"
#include "game/missions/story/mission_manager.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_topic_manager.h"

#include <algorithm>

namespace game {
namespace {

// Reads `leaf.topic` without a test, so call it only for a leaf that has passed `canClaim`.
void give(const ResearchNodeStatus& leaf) {
    const NodeTreeRewardData reward = ResearchRewards::FetchRewardData(leaf);
    MissionManager::Instance()->GiveResearchTreeLevelUpReward(reward.Type, reward.Amount, leaf.topic->id, leaf.id);
    ResearchNodeManager::openRecord(leaf)->lastNodeRewardClaimed = true;
}

}  // namespace

// The three lists of the row run in parallel: a leaf found second in `Endnodeids` takes
// `Rewardtypes[1]` and `Rewardamounts[1]`. Each failure returns the default value, whose type
// `Max` makes `canClaim` refuse.
NodeTreeRewardData ResearchRewards::FetchRewardData(const ResearchNodeStatus& leaf) {
    if (!leaf.topic) {
        GameLog::LogError("Unable to give rewards because there is no topic info related to topic id: {}",
                          leaf.researchNodeData->Topicid);
        return {};
    }
    const auto& row = *leaf.topic->researchTopicData;
    const auto place = static_cast<std::size_t>(std::ranges::find(row.Endnodeids, leaf.id) - row.Endnodeids.begin());
    if (place == row.Endnodeids.size()) {
        GameLog::LogError("Unable to give rewards because end node id {} wasn't found in research topic definition {}",
                          leaf.id, leaf.topic->id);
        return {};
    }
    // The reward lists may be shorter than `Endnodeids`, so both lengths are tested before
    // indexing. An amount of "-1" marks an end without a reward.
    if (place >= row.Rewardtypes.size() || place >= row.Rewardamounts.size() || row.Rewardamounts[place] == "-1") {
        GameLog::LogError("Unable to fetch data for reward. Invalid data found. Parent: {}", leaf.id);
        return {};
    }
    NodeTreeRewardData reward;
    reward.Type = Constants::ParseEnum<MissionRewardType>(row.Rewardtypes[place]);
    reward.Amount = row.Rewardamounts[place];
    reward.NumericAmount = MissionManager::ParseRewardAmount(reward.Type, reward.Amount);
    return reward;
}

bool ResearchRewards::isLeft(const ResearchNodeStatus& leaf) {
    const auto record = ResearchNodeManager::ProcessingResearch().get(leaf.id);
    // Without a record nothing has been taken yet. A leaf without a topic also passes here, but
    // `canClaim` still refuses it, because `FetchRewardData` finds no reward.
    if (!record || !leaf.topic) return true;
    const auto topics = ResearchTopicManager::Instance();
    // Only a topic that rises with each reward gives one again.
    if (topics->TreeLevelUpEnabled() && topics->AreTreesReplayable()) return true;
    // With level-up on, only the leaf's own mark counts. With it off, a topic that has been reset
    // gives nothing more, even at a leaf that is still unmarked.
    return !record->lastNodeRewardClaimed && (topics->TreeLevelUpEnabled() || !leaf.topic->HasBeenReset());
}

bool ResearchRewards::canClaim(const ResearchNodeStatus& leaf) {
    return leaf.IsLeaf() && leaf.IsResearchCompleted() && isLeft(leaf) &&
           FetchRewardData(leaf).Type != MissionRewardType::Max;
}

bool ResearchRewards::beginsTopicAnew(const ResearchNodeStatus& leaf) {
    const auto topics = ResearchTopicManager::Instance();
    if (!leaf.topic || !topics->AreTreesReplayable()) return false;
    const auto isTaken = [&](const std::string& id) {
        const auto record = ResearchNodeManager::ProcessingResearch().get(id);
        // The question is asked before the claim, so this leaf counts as taken already. With three
        // ends, two of them claimed, asking about the third answers true.
        return id == leaf.id || (record && record->lastNodeRewardClaimed);
    };
    return topics->TreeLevelUpEnabled() || std::ranges::all_of(leaf.topic->researchTopicData->Endnodeids, isTaken);
}

ResearchRewards::Outcome ResearchRewards::claim(const ResearchNodeStatus& leaf) {
    if (leaf.IsResearchCompleted() && FetchRewardData(leaf).Type == MissionRewardType::Max)
        GameLog::LogError("Unable to claim invalid tree node. Parent: {}", leaf.id);
    if (!canClaim(leaf)) return Outcome::Nothing;
    const auto topics = ResearchTopicManager::Instance();
    const std::string topic = leaf.topic->id;
    // What has been given is saved together with all that follows here.
    give(leaf);
    if (topics->TreeLevelUpEnabled()) {
        // The other finished leaves are served before `LevelUpTree`, which puts finished questions
        // back to `Dormant` and so ends their claim.
        if (topics->AreTreesReplayable())
            for (const auto& [id, node] : ResearchNodeManager::Instance()->ResearchNodeStatus)
                if (node->topic == leaf.topic && id != leaf.id && canClaim(*node)) give(*node);
        topics->LevelUpTree(topic);
        return Outcome::TopicBeginsAnew;
    }
    // `give` has already marked this leaf, so claiming the last open end passes both tests at
    // once.
    if (!topics->AreAllEndNodesCompleted(topic) || !topics->AreAllEndNodeRewardsClaimedForTopic(topic))
        return Outcome::Given;
    topics->ResetCompleteTree(topic);
    return Outcome::TopicBeginsAnew;
}

}  // namespace game
