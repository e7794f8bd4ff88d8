/*
 * Finds how many staff slots a department has at a level: its logic type picks the table, its
 * entry id the row, and the level the number within the row.
 */
#include "game/hospital/simulation/department_object_logic.h"

#include "game/data/data_manager.h"
#include "game/data/department_tables.h"
#include "game/data/room_logic_tables.h"

namespace game {
namespace {

// Levels count from 1 and the list from 0, so level 3 reads entry 2. Level 0 or one beyond the
// list makes `at` throw, while a missing row is logged and gives 0.
template <class Rows>
int slotsAtLevel(const Rows& rows, const std::string& id, int level) {
    const auto row = rows.get(id);
    if (row) return row->Staffslots.at(static_cast<std::size_t>(level - 1));
    GameLog::LogError("There is no row {} for the logic of a department", id);
    return 0;
}

}  // namespace

int DepartmentObjectLogic::getStaffSlots(const DepartmentDataEntriesData& data, int level) {
    const auto tables = DataManager::Instance();
    switch (data.DEPARTMENTLOGICTYPE) {
        case DepartmentLogicType::PatientGenerator:
            return slotsAtLevel(tables->PatientGeneratorDataMap, data.Logicentryid, level);
        case DepartmentLogicType::CashGenerator:
        case DepartmentLogicType::SecondaryCashGenerator:
            return slotsAtLevel(tables->CashGeneratorDataMap, data.Logicentryid, level);
        case DepartmentLogicType::CashLimiter:
            return slotsAtLevel(tables->CashLimiterDataMap, data.Logicentryid, level);
        case DepartmentLogicType::EnergyRegenerator:
            return slotsAtLevel(tables->EnergyRegeneratorDataMap, data.Logicentryid, level);
        case DepartmentLogicType::ContentUnlocker:
            return slotsAtLevel(tables->ContentUnlockerDataMap, data.Logicentryid, level);
        // Other logic types give no slots, and this isn't logged as an error.
        default: return 0;
    }
}

}  // namespace game
