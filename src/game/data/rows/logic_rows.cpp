#include "game/data/rows/logic_rows.h"

namespace game {

int getStaffSlots(const DepartmentDataEntriesData& data, int level) {
    return fromLogicTable<int>(data, [&](const auto& row) {
        // Each research asks for staff of its own.
        if constexpr (requires { row.Staffslots; }) return atLevel(row.Staffslots, level);
        return 0;
    });
}

}  // namespace game
