#pragma once

#include "game/data/index.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

enum class ResearchTreeScale : int;
struct ResearchNodesDataEntriesData;
struct ResearchTopicStatus;
struct TreeLevelScaleDataEntriesData;

/// What a question takes and gives on the level that its topic has now. An unknown one takes and gives nothing.
class LeveledResearchNode {
public:
    explicit LeveledResearchNode(const std::string& nodeId);

    // By place at the question
    std::vector<int> StaffEnergyRequired() const;
    std::vector<int> StaffSkillLevel() const;

    int CurrencyCost() const;
    /// By `ResearchResourceType`.
    std::vector<int> ResourceAmountRequired() const;
    int ReputationReward() const;

    /// The share by which its boost helps.
    float GameBoostPercent() const;
    /// In minutes, on every level.
    float GameBoostTime() const;

    /// The topic has risen beyond the levels that have a row of their own.
    bool OnInfiniteScale() const;
    /// The row by which its values grow on the topic's level; none where the table has none.
    RowPtr<TreeLevelScaleDataEntriesData> TreeLevelScaleMap() const;

private:
    int CurrentLevel() const;
    int scaled(int base, ResearchTreeScale scale, int place = 0) const;

    /// Never none.
    RowPtr<ResearchNodesDataEntriesData> _nodeData;
    std::shared_ptr<ResearchTopicStatus> _nodeTopic;
};

}  // namespace game
