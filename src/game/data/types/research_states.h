#pragma once

#include "engine/base/enums.h"

namespace game {

/// How far a question (node) of a research topic has come.
NAMED_ENUM(ResearchNodeStates, Dormant, InList, Processing, CompletedWaitPrize, Completed, LockedByPath, LastNodeLocked,
           LastNodeAvailable)

NAMED_ENUM(ResearchTopicStates, Dormant, InList, Processing, Completed, PathCompleted)

}  // namespace game
