/*
 * Answers questions about a room from its own row and, through `fromLogicTable`, from the table of
 * its logic.
 */
#include "game/data/rows/logic_rows.h"

namespace game {

DepartmentLogicType logicOf(DepartmentType type) {
    const auto row = DataManager::Instance()->RoomsTypeDataMap.get(type);
    return row ? row->DEPARTMENTLOGICTYPE : DepartmentLogicType::None;
}

int getStaffSlots(const DepartmentDataEntriesData& data, int level) {
    return fromLogicTable<int>(data, [&](const auto& row) {
        // Each research asks for staff of its own.
        if constexpr (requires { row.Staffslots; }) return atLevel(row.Staffslots, level);
        // Rows without `Staffslots` count as having no staff.
        return 0;
    });
}

int levelWithMoreStaffSlotsThan(const DepartmentDataEntriesData& data, int slots) {
    int level = 1;
    // Levels are tried upwards from 1. With 2, 2 and 3 places, asking for more than 2 gives level
    // 3. A count of 0 ends the search, as does a missing logic row.
    while (const int there = getStaffSlots(data, level)) {
        if (there > slots) return level;
        ++level;
    }
    return 0;
}

}  // namespace game
