#pragma once

#include "game/core/game.h"
#include "game/data/index.h"
#include "game/data/types/research_states.h"
#include "game/data/types/staff_category.h"
#include "game/data/types/training_item_types.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

struct ResearchNodesDataEntriesData;
struct ResearchTopicDataEntriesData;

/// A topic of research, as the game runs it. Its record in the profile follows every change.
struct ResearchTopicStatus {
    std::string id;
    ResearchTopicStates state{};
    RowPtr<ResearchTopicDataEntriesData> researchTopicData;
    /// How often the topic has been taken up, from 1.
    int treeLevel = 1;
    /// The answered questions, in the order in which the player took their answers.
    std::vector<std::string> currentCompletedPath;

    /// Whether the topic is done for good.
    bool HasBeenReset() const;
    void UpdateTopicState(ResearchTopicStates newState);
    /// A question counts once.
    void AddCompletedNode(const std::string& nodeId);
    /// The player begins the topic anew.
    void clearPath();
    void levelUp();
};

/// What a question requires of the member of staff in one of its places. `Max` stands for no skill.
struct ResearchStaffRequirement {
    StaffCategory category{};
    TrainingItemTypes skill = TrainingItemTypes::Max;
    int energy = 0;
    int skillLevel = 0;
};

/// A question (node) of a research topic, as the game runs it. Its record in the profile follows its state.
struct ResearchNodeStatus {
    std::string id;
    ResearchNodeStates researchNodeState{};
    RowPtr<ResearchNodesDataEntriesData> researchNodeData;
    /// None for a question whose topic has no row.
    std::shared_ptr<ResearchTopicStatus> topic;
    std::vector<ResearchStaffRequirement> staffNeeded;
    /// The questions that this one leads to.
    std::vector<std::string> nextNodeId;

    void UpdateNodeState(ResearchNodeStates newState);

    /// The level of its topic's tree; 0 without a topic.
    int Level() const { return topic ? topic->treeLevel : 0; }
    bool IsRoot() const;
    bool IsLeaf() const { return nextNodeId.empty(); }
    bool IsResearchRunning() const { return researchNodeState == ResearchNodeStates::Processing; }
    bool IsWaitingForClaim() const { return researchNodeState == ResearchNodeStates::CompletedWaitPrize; }
    bool IsResearchRunningOrWaiting() const { return IsResearchRunning() || IsWaitingForClaim(); }
    bool IsResearchCompleted() const { return researchNodeState == ResearchNodeStates::Completed; }
    /// Its answer is there, taken or not.
    bool IsResearchEnded() const { return IsWaitingForClaim() || IsResearchCompleted(); }
    /// The player has come as far as this question, and has taken no other way.
    bool IsPartOfCurrentUnlockedPath() const {
        return researchNodeState != ResearchNodeStates::Dormant &&
               researchNodeState != ResearchNodeStates::LockedByPath;
    }
    /// The player has paid for it.
    bool hasBegun() const { return IsResearchRunning() || IsResearchEnded(); }
};

}  // namespace game
