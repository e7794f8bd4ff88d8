/*
 * Turns the model of a brief into the operations of one surgery. Ids that the model names are
 * looked up directly; without them a practice row is drawn by type and level, its id is written
 * back into the model, and its own ids take the same path. Each successful draw also hands a new
 * level to the profile, so a plan shouldn't be asked for twice.
 */
#include "game/surgery/flow/surgery_plan.h"

#include "engine/base/random.h"
#include "game/core/conventions/constants.h"
#include "game/data/data_manager.h"
#include "game/data/rows/operation_tables.h"
#include "game/profile/profile_manager.h"
#include "game/ui/models/operation_main_view_model.h"

#include <algorithm>

namespace game {
namespace {

/// Practice surgeries are of the difficulties 1 to 10, one after the other.
constexpr int difficulties = 10;

// Keeps the order of the ids. One without a row is skipped and doesn't count towards the limit;
// what exceeds the limit is cut from the end.
RowList<OperationsMainDataEntriesData> operationsNamed(const std::vector<std::string>& ids) {
    RowList<OperationsMainDataEntriesData> rows;
    for (const std::string& id : ids)
        if (const auto row = DataManager::Instance()->OperationsMainDataMap.get(id)) rows.push_back(row);
    if (rows.size() > Constants::MAX_OPERATIONS_FOR_GRINDING) {
        GameLog::LogError("A surgery has {} operations, of which only {} can be done", rows.size(),
                          Constants::MAX_OPERATIONS_FOR_GRINDING);
        rows.resize(Constants::MAX_OPERATIONS_FOR_GRINDING);
    }
    return rows;
}

RowList<OperationsGrindingDataEntriesData> practiceOf(OperationTypes type) {
    RowList<OperationsGrindingDataEntriesData> all, ofType;
    for (const auto& [id, row] : DataManager::Instance()->OperationsGrindingDataMap) {
        all.push_back(row);
        if (row->OPERATIONTYPES == type) ofType.push_back(row);
    }
    // A type without any practice falls back to all rows, so the result is empty only when the
    // table is.
    return type == OperationTypes::NONE || ofType.empty() ? all : ofType;
}

}  // namespace

int SurgeryPlan::difficulty() const {
    int sum = 0;
    for (const auto& operation : operations) sum += operation->Difficulty;
    return sum;
}

SurgeryPlan SurgeryPlan::of(OperationMainViewModel& model) {
    if (!model.requiredOperationsID.empty())
        return {operationsNamed(model.requiredOperationsID), model.requiredOperationsDescriptions, false};
    const auto chosen = chooseGrindingSurgery(model.operationType);
    if (!chosen) return {};
    model.operationEntryId = chosen->Entryid;
    GameLog::Log("selectedSurgery: {}", chosen->Entryid);
    return {operationsNamed(chosen->Opentriesid), chosen->Briefdescription, true};
}

RowPtr<OperationsGrindingDataEntriesData> chooseGrindingSurgery(OperationTypes type) {
    const auto pool = practiceOf(type);
    if (pool.empty()) {
        GameLog::LogError("There are no practice surgeries");
        return nullptr;
    }
    auto& profile = *ProfileManager::Instance()->LocalProfileData;
    int level = profile.GrindSurgeryDifficultyLevel;
    RowList<OperationsGrindingDataEntriesData> fitting;
    // The level wraps around: 9 looks for difficulty 10, and 10 for difficulty 1 again. It is
    // raised once more after the try that finds something, so a hit at level 3, which is
    // difficulty 4, leaves 4 for the next surgery.
    for (int tries = 0; tries < difficulties && fitting.empty(); ++tries, ++level)
        std::ranges::copy_if(pool, std::back_inserter(fitting),
                             [&](const auto& row) { return row->Difficulty == level % difficulties + 1; });
    if (fitting.empty()) {
        GameLog::LogError("No practice surgery of type {} has a difficulty from 1 to {}", enumName(type), difficulties);
        fitting = pool;
    }
    profile.selectNextGrindSurgeryDifficulty(level);
    const int last = static_cast<int>(fitting.size()) - 1;
    return fitting[static_cast<std::size_t>(Random::ofThisThread().between(0, last))];
}

}  // namespace game
