#pragma once

#include "game/core/game_log.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/room_logic_tables.h"

namespace game {

/// Answers what `read` finds in the row of the room's own logic table, whatever its kind; 0 without such a row.
template <class Result, class Read>
Result fromLogicTable(const DepartmentDataEntriesData& data, Read&& read) {
    const auto tables = DataManager::Instance();
    const auto readFrom = [&](const auto& map, const char* name) -> Result {
        const auto row = map.get(data.Logicentryid);
        if (row) return static_cast<Result>(read(*row));
        GameLog::LogError("LogicId {} doesn't exist in {} data!!", data.Logicentryid, name);
        return 0;
    };
    switch (data.DEPARTMENTLOGICTYPE) {
        case DepartmentLogicType::PatientGenerator:
            return readFrom(tables->PatientGeneratorDataMap, "PatientGenerator");
        case DepartmentLogicType::CashGenerator:
        case DepartmentLogicType::SecondaryCashGenerator:
            return readFrom(tables->CashGeneratorDataMap, "CashGenerator");
        case DepartmentLogicType::CashLimiter: return readFrom(tables->CashLimiterDataMap, "CashLimiter");
        case DepartmentLogicType::EnergyRegenerator:
            return readFrom(tables->EnergyRegeneratorDataMap, "EnergyRegenerator");
        case DepartmentLogicType::ContentUnlocker: return readFrom(tables->ContentUnlockerDataMap, "ContentUnlocker");
        case DepartmentLogicType::Research: return readFrom(tables->ResearchDepartmentDataMap, "ResearchDepartment");
        default: return 0;
    }
}

/// What rooms of this type do; `None` for a type that isn't in the tables.
DepartmentLogicType logicOf(DepartmentType type);
/// How many people can work in a room at a level.
int getStaffSlots(const DepartmentDataEntriesData& data, int level);
/// The first level at which a room has more than so many places for staff; 0 when it never has.
int levelWithMoreStaffSlotsThan(const DepartmentDataEntriesData& data, int slots);

}  // namespace game
