#pragma once

#include "game/core/game.h"
#include "game/data/index.h"
#include "game/data/types/research_states.h"

#include <string>

namespace game {

struct ResearchNodesDataEntriesData;

/// A step of a research topic, as the game runs it.
struct ResearchNodeStatus {
    std::string id;
    ResearchNodeStates researchNodeState{};
    RowPtr<ResearchNodesDataEntriesData> researchNodeData;
    /// That of its topic's tree.
    int Level = 1;
};

struct ResearchTopicStatus {
    ResearchTopicStates state{};
};

}  // namespace game
