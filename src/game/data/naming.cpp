/*
 * Builds ids and text keys out of enumeration names and numbers. The ids contain what enumName
 * returns, so renaming an enumerator changes the ids that the backend has to recognise.
 */
#include "game/data/naming.h"

#include "game/core/conventions/constants.h"
#include "game/core/game.h"

namespace game::Naming {

std::string Conventions::ResearchItemId(ResearchResourceType researchType) {
    return "Research_" + enumName(researchType);
}
std::string Conventions::TrainingLevelUpId(TrainingItemTypes TrainingType, StaffRank rank, int currentLevel) {
    return fmt::format("{}_{}_{}", enumName(TrainingType), enumName(rank), currentLevel + 1);
}
std::string Conventions::DepartmentLevelUpId(DepartmentType departmentType, int depNumber, int level) {
    // Takes the present level and names the one after it, without checking it against a highest
    // level.
    return fmt::format("{}_{}_level_{}", enumName(departmentType), depNumber, level + 1);
}
std::string Conventions::DepartmentPerkLevelupId(DepartmentType departmentType, int depNumber, int level) {
    return fmt::format("{}_{}_perkLevel_{}", enumName(departmentType), depNumber, level + 1);
}
std::string Conventions::DepartmentStoreId(DepartmentType departmentType, int amountOwned) {
    // Owning two wards gives "WARD_3_level_1", the same id that DepartmentLevelUpId makes for ward
    // 3 at level 0.
    return fmt::format("{}_{}_level_1", enumName(departmentType), amountOwned + 1);
}
std::string Conventions::DepartmentAnalyticEventName(DepartmentType departmentType, int departmentInstance) {
    // The instance number goes in as it is, with nothing added.
    return fmt::format("{}_{}", enumName(departmentType), departmentInstance);
}

namespace {

// The keys are written out because they don't all follow from the enumerator: Research_Vaccine has
// "Store/Vaccine".
std::string nameKey(ConsumableType type) {
    switch (type) {
        case ConsumableType::Hypothermy: return "Store/New_Hypothermy_Small_Title";
        case ConsumableType::Campaign: return "Store/Campaign";
        case ConsumableType::EnergyNormal: return "Store/EnergyNormal";
        case ConsumableType::EnergySilver: return "Store/EnergySilver";
        case ConsumableType::EnergyGold: return "Store/EnergyGold";
        case ConsumableType::Research_Bloodbag: return "Store/Bloodbag";
        case ConsumableType::Research_Stethoscope: return "Store/Stethoscope";
        case ConsumableType::Research_Vaccine: return "Store/Vaccine";
        case ConsumableType::BuilderConsumable: return "Store/BuilderConsumable";
        default: return "";
    }
}

}  // namespace

std::string Utilitary::GetConsumableName(ConsumableType type, bool usePluralization, int amount) {
    // An amount of 3 appends the suffix to the key; 1, 0 and negative amounts keep the singular.
    return nameKey(type) + (usePluralization && amount >= 2 ? Constants::c_localizationPluralSuffix : "");
}

}  // namespace game::Naming
