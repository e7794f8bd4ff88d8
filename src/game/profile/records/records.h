#pragma once

#include "game/core/game.h"
#include "game/data/index.h"

#include <memory>
#include <vector>

namespace game {

/// Records of the profile are shared: features keep them, and the lists and maps that hold them, for the whole run.
template <class Record>
using RecordPtr = std::shared_ptr<Record>;
template <class Record>
using RecordList = std::vector<RecordPtr<Record>>;
template <class Key, class Record>
using RecordMap = Index<Key, RecordPtr<Record>>;

}  // namespace game
