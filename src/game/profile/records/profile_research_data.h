#pragma once

#include "game/core/conventions/constants.h"
#include "game/core/game.h"
#include "game/data/types/research_states.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

struct ResearchNodeStatus;

/// What is saved of a question (node) of a research topic.
struct ProfileResearchNodeData {
    ProfileResearchNodeData() = default;
    explicit ProfileResearchNodeData(const ResearchNodeStatus& node);

    std::string id;
    /// The staff who work on the question; -1 for an empty place.
    std::vector<int> staffIds = std::vector<int>(Constants::MAX_STAFF_FOR_RESEARCH, -1);
    ResearchNodeStates nodeState{};
    bool lastNodeRewardClaimed = false;

    void describe(Fields& fields);
};

struct ProfileResearchTopicData {
    std::string id;
    /// The answered questions of the path that the player follows.
    std::vector<std::string> currentCompletedPath;
    int treeLevel = 1;
    ResearchTopicStates state{};
    int timesActive = 0;
    bool hasBeenReset = false;

    void describe(Fields& fields);
};

}  // namespace game
