/*
 * Supplies the colour tags and the localised names of departments and consumables. Department
 * names come from a table row, those of consumables from a key that Naming builds.
 */
#include "game/data/names.h"

#include "engine/text/localisation.h"
#include "game/data/data_manager.h"
#include "game/data/naming.h"
#include "game/data/rows/department_tables.h"

namespace game {

std::string Constants::GetColorForDepartmentVariableInfo(DepartmentLogicType type) {
    switch (type) {
        case DepartmentLogicType::PatientGenerator: return COLOR_TEXT_PATIENT_GENERATOR;
        case DepartmentLogicType::CashGenerator: return COLOR_TEXT_CASH_GENERATOR;
        case DepartmentLogicType::SecondaryCashGenerator: return COLOR_TEXT_SEC_CASH_GENERATOR;
        case DepartmentLogicType::CashLimiter: return COLOR_TEXT_CASH_LIMITER;
        case DepartmentLogicType::EnergyRegenerator: return COLOR_TEXT_ENERGY_REGENERATOR;
        case DepartmentLogicType::ContentUnlocker: return COLOR_TEXT_CONTENT_UNLOCKER;
        case DepartmentLogicType::Research: return COLOR_TEXT_RESEARCH_DEPT;
        case DepartmentLogicType::ExpansionFloor: return COLOR_TEXT_EXPANSION_FLOOR;
        // A caller that closes the colour with COLOR_TEXT_SUFFIX should check for the empty text
        // first, or the closing tag stands without an opening one.
        default: return "";
    }
}

std::string Constants::GetDepartmentLocalizedNameByCategory(DepartmentType type) {
    const auto& rows = DataManager::Instance()->RoomsTypeDataMap;
    const auto row = rows.find(type);
    // A type without a row gives an empty name rather than an error.
    return row == rows.end() ? "" : localised(row->second->Namelocalizedkey);
}

std::string Constants::GetConsumableLocalizedNameByCategory(ConsumableType type, int amount) {
    // Plural forms are asked for, so an amount of 1 takes the plain key and 2 the plural one.
    return localised(Naming::Utilitary::GetConsumableName(type, true, amount));
}

}  // namespace game
