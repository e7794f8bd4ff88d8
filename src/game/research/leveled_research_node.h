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

/// What a question (`ResearchNode`) takes and gives on the level that its topic has now. An unknown one takes and gives
/// nothing.
class LeveledResearchNode {
public:
    explicit LeveledResearchNode(const std::string& nodeId);

    // One entry for each place of the question's team
    std::vector<int> StaffEnergyRequired() const;
    std::vector<int> StaffSkillLevel() const;

    /// In cash.
    int CurrencyCost() const;
    /// The supplies that it uses up, by `ResearchResourceType`.
    std::vector<int> ResourceAmountRequired() const;
    int ReputationReward() const;

    /// The share by which its boost helps.
    float GameBoostPercent() const;
    /// How long its boost lasts, in minutes.
    float GameBoostTime() const;

    /// The topic has risen beyond the levels that have a row of their own.
    bool OnInfiniteScale() const;
    /// The row by which its values grow on the topic's level; none where the table has none.
    RowPtr<TreeLevelScaleDataEntriesData> TreeLevelScaleMap() const;

private:
    int CurrentLevel() const;
    int scaled(int base, ResearchTreeScale scale, int place = 0) const;

    /// Never null: an unknown question has an empty row.
    RowPtr<ResearchNodesDataEntriesData> _nodeData;
    std::shared_ptr<ResearchTopicStatus> _nodeTopic;
};

}  // namespace game
