/*
 * Reads the lists of ids in table columns, picks drawn variants and looks up the conditions of
 * missions.
 */
#include "game/profile/mission_ids.h"

#include "game/data/data_manager.h"
#include "game/data/rows/condition_tables.h"

namespace game {

// A column without "NONE" is taken whole; {"a", "NONE", "b"} gives just "a".
std::vector<std::string> listedIds(const std::vector<std::string>& column) {
    return {column.begin(), std::ranges::find(column, "NONE")};
}

std::string drawnFrom(const std::vector<std::string>& variants, int place) {
    // With 3 variants, place 5 gives index 2. A negative place turns into a huge unsigned number
    // and gives the last one too. The check for empty comes first because size() - 1 would wrap
    // around.
    return variants.empty()
               ? ""
               : variants[std::clamp<std::size_t>(static_cast<std::size_t>(place), 0, variants.size() - 1)];
}

RowPtr<ConditionDataEntriesData> findCondition(const std::string& id) {
    if (id.empty()) return nullptr;
    auto condition = DataManager::Instance()->ConditionsDataMap.get(id);
    if (!condition) GameLog::LogError("Condition id doesn't exist: {}", id);
    return condition;
}

bool isBeforeEpisode(const RowPtr<ConditionDataEntriesData>& condition, int episode) {
    // A missing condition is before no episode. Episode 2 is before 3, but 3 isn't before 3.
    return condition && condition->Containerepisode >= 0 && condition->Containerepisode < episode;
}

}  // namespace game
