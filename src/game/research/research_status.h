#pragma once

#include "game/core/game.h"
#include "game/research/research_states.h"

namespace game {

/// A step of a research topic, as the game runs it.
struct ResearchNodeStatus {
    ResearchNodeStates researchNodeState{};
};

struct ResearchTopicStatus {
    ResearchTopicStates state{};
};

}  // namespace game
