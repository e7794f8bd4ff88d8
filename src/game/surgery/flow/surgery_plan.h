#pragma once

#include "game/data/index.h"
#include "game/data/types/operation_types.h"

#include <string>
#include <vector>

namespace game {

struct OperationMainViewModel;
struct OperationsGrindingDataEntriesData;
struct OperationsMainDataEntriesData;

/// A surgery is one visit to the operating room: the operations done in it, and what the brief says about it.
struct SurgeryPlan {
    /// At most three operations, in the order of the brief.
    RowList<OperationsMainDataEntriesData> operations;
    /// Keys of the texts after none, one, two operations.
    std::vector<std::string> descriptions;
    /// Chosen for practice, and not for a mission.
    bool isPractice = false;

    int difficulty() const;

    /// Reads the operations that the model names. Without any, it chooses a practice surgery, whose id and operations
    /// the player finds in the records; the next one will be harder.
    static SurgeryPlan of(OperationMainViewModel& model);
};

/// A practice ("grinding") surgery of the player's next difficulty; none when the tables have none at all.
RowPtr<OperationsGrindingDataEntriesData> chooseGrindingSurgery(OperationTypes type);

}  // namespace game
