// What a department costs, takes and gives, from the tables.
#include "engine/text/localisation.h"
#include "game/backend/bridge/game_data.h"
#include "game/boosts/consumable_manager.h"
#include "game/boosts/perks_helper.h"
#include "game/data/data_manager.h"
#include "game/data/naming.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/logic_rows.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/rooms/cash_generator_room_base.h"
#include "game/profile/profile_manager.h"

#include <algorithm>
#include <array>

namespace game {
namespace {

/// More builders and better plans shorten all work.
float shortened(float seconds) {
    const auto consumables = ConsumableManager::Instance();
    // The two savings multiply and don't add up: with 0.2 from the builders and 0.1 from the perk,
    // 100 seconds become 80, then 72.
    if (consumables && consumables->IsBuilderEffectActive()) seconds *= 1 - consumables->GetBuilderTimeSaving();
    return seconds * (1 - PerksHelper::GetPerkBonus(DepartmentPerksIds::LowerDepartmentBuildTime));
}

// Goes from the department type to the perk's id, then to its row. The callers take a null row to
// mean no perk: no delay, and a highest level of 0.
RowPtr<PerkEntriesData> perkOf(const DepartmentDataEntriesData& data) {
    const auto tables = DataManager::Instance();
    return tables->PerkEntriesDataMap.get(tables->GetPerkIDforDepartmentType(data.DEPARTMENTTYPE));
}

// Without the bundles, or for an id that they don't hold, this gives a default Price, the same as
// GetCostsToRushCurrentProcess does when no work is going on.
GameBundle::Price priceOf(const std::string& bundle) {
    const auto bundles = GameData::Bundles();
    const auto found = bundles ? bundles->get(bundle) : nullptr;
    return found ? found->BundlePrice() : GameBundle::Price{};
}

}  // namespace

// Time

float DepartmentObjectLogic::getConstructionDelay(const DepartmentDataEntriesData& data,
                                                  const game::ProfileDepartmentData& department) {
    // Without a table, building takes no time. The test also protects the clamp below, whose upper
    // bound would be 0 and so less than its lower bound of 1, which std::clamp doesn't allow.
    if (data.Buildingdelay.empty()) return 0;
    const LocalProfileData& profile = *ProfileManager::Instance()->LocalProfileData;
    // Finished floors are no departments any more.
    const int number = department.Type == DepartmentType::EXPANSION_FLOOR
                           ? profile.GetOwnedRoomAmount(department.Type, onlyWing)
                           : profile.GetDepartmentInstanceNumber(department);
    // The table may be shorter than the number of departments. With three delays, the fifth
    // department takes the third one, and a number of 0 takes the first.
    const int last = static_cast<int>(data.Buildingdelay.size());
    return shortened(atLevel(data.Buildingdelay, std::clamp(number, 1, last)));
}

float DepartmentObjectLogic::getUpgradeDelay(const DepartmentDataEntriesData& data, int level) {
    return shortened(
        fromLogicTable<float>(data, [&](const auto& row) { return atLevel(row.Upgradedelayssecs, level); }));
}

// Reads the entry for the perk level to be reached, so a perk at level 0 takes the first one.
// getUpgradeDelay, by contrast, reads the entry of the level that it is given.
float DepartmentObjectLogic::getPerkUpgradeDelay(const DepartmentDataEntriesData& data, int level) {
    const auto perk = perkOf(data);
    return perk ? shortened(static_cast<float>(atLevel(perk->Upgradingtime, level + 1))) : 0;
}

// The full length of the work under way, not what is left of it, and 0 when nothing is being built
// or upgraded. An upgrade of the perk and one of the department share a state, so IsUpgradingPerk
// tells them apart.
float DepartmentObjectLogic::GetCurrentProcessTotalTime() const {
    if (_state == DepartmentState::Upgrading)
        return _profileDepartmentData->IsUpgradingPerk ? getPerkUpgradeDelay(*_departmentData, _currentPerkLevel)
                                                       : getUpgradeDelay(*_departmentData, _currentLevel);
    if (_state != DepartmentState::OnConstruction || !_departmentData || !_profileDepartmentData) return 0;
    return getConstructionDelay(*_departmentData, *_profileDepartmentData);
}

float DepartmentObjectLogic::getCycleTime(const DepartmentDataEntriesData& data, int level) {
    // Each logic table has a row type of its own, and `requires` keeps only the branches whose
    // column that type has. A row with none of the three gives 0. The return type is spelled out
    // so that this int 0 needn't match the type of the column.
    return fromLogicTable<float>(data, [&](const auto& row) -> float {
        if constexpr (requires { row.Patientlapsesecs; }) return atLevel(row.Patientlapsesecs, level);
        if constexpr (requires { row.Stafflapsesecs; }) return atLevel(row.Stafflapsesecs, level);
        if constexpr (requires { row.Alertgenerationlapsesecs; }) return atLevel(row.Alertgenerationlapsesecs, level);
        return 0;
    });
}

float DepartmentObjectLogic::GetIdealWorkingCycleTime(int levelToCalculate, bool useStaffBonus) const {
    const float cycle = getCycleTime(*_departmentData, levelToCalculate);
    // The bonus is a share of the cycle: 60 seconds with a factor of 0.25 become 45. The level is
    // the caller's choice, but the bonus is that of the current team.
    return useStaffBonus ? cycle - cycle * _currentStaffEmpathyBonusFactor : cycle;
}

float DepartmentObjectLogic::GetWorkingCycleTime() const {
    if (!_roomBehaviour) return 0;
    // The room works its cycle out anew before it is read, so the answer doesn't date from an
    // earlier state. This method is const, yet it can change the room.
    _roomBehaviour->recalculateCurrentCycle();
    return _roomBehaviour->GetWorkingCycleTime();
}

// Money

GameBundle::Price DepartmentObjectLogic::GetCostsToRushCurrentProcess() const {
    // The bundle ids speak of a price per hour, and the time left isn't multiplied in here.
    if (_state == DepartmentState::Upgrading) return priceOf("RushUpgradePerHour");
    if (_state == DepartmentState::OnConstruction) return priceOf("RushConstructionPerHour");
    return {};
}

GameBundle::Price DepartmentObjectLogic::GetCostToUpgrade() const { return priceOf(GetDepartmentUpgradeBundleID()); }

GameBundle::Price DepartmentObjectLogic::costToUpgradePerk() const {
    return priceOf(GetDepartmentPerkUpgradeBundleID());
}

int DepartmentObjectLogic::GetCashGenerated() const {
    // A dynamic_cast of null gives null, so a missing room and a room of another kind both end up
    // at 0.
    const auto room = dynamic_cast<CashGeneratorRoomBase*>(_roomBehaviour.get());
    return room ? room->GetCashGenerated() : 0;
}

// Places and levels

int DepartmentObjectLogic::getPoolCapacity(const DepartmentDataEntriesData& data, int level) {
    // Picks the column at compile time, as getCycleTime does. The unit depends on the table:
    // patients, cycles or beds. getPoolCapacityName has the words to go with it.
    return fromLogicTable<int>(data, [&](const auto& row) {
        if constexpr (requires { row.Patientcapacity; }) return atLevel(row.Patientcapacity, level);
        if constexpr (requires { row.Accumulationcycles; }) return atLevel(row.Accumulationcycles, level);
        if constexpr (requires { row.Bedsamount; }) return atLevel(row.Bedsamount, level);
        return 0;
    });
}

std::string DepartmentObjectLogic::getPoolCapacityName(const DepartmentDataEntriesData& data) {
    switch (data.DEPARTMENTLOGICTYPE) {
        case DepartmentLogicType::PatientGenerator: return localised("DepartmentMenus/PopUp_DoUpgrade_Patients");
        case DepartmentLogicType::CashGenerator:
        case DepartmentLogicType::SecondaryCashGenerator: return localised("DepartmentMenus/PopUp_DoUpgrade_CashPool");
        case DepartmentLogicType::CashLimiter: return localised("DepartmentMenus/PopUp_DoUpgrade_Beds");
        default: return "";
    }
}

int DepartmentObjectLogic::getMaxLevel(const DepartmentDataEntriesData& data) {
    return fromLogicTable<int>(data, [](const auto& row) { return row.Maxlevel; });
}

int DepartmentObjectLogic::getMaxPerkLevel(const DepartmentDataEntriesData& data) {
    const auto perk = perkOf(data);
    // Each perk value stands for one level. With five values, CanPerkUpgrade holds from level 0 to
    // 4 and stops at 5.
    return perk ? static_cast<int>(perk->Perkvalues.size()) : 0;
}

bool DepartmentObjectLogic::CanUpgrade() const {
    return _profileDepartmentData && _profileDepartmentData->Level < getMaxLevel(*_departmentData);
}

bool DepartmentObjectLogic::CanPerkUpgrade() const {
    return _profileDepartmentData && _profileDepartmentData->PerkLevel < getMaxPerkLevel(*_departmentData);
}

bool DepartmentObjectLogic::isReadyForUpgrade(bool isPerkUpgrade) const {
    // Work under way blocks both kinds of upgrade, whichever one is asked about.
    return !isBuilding() && (isPerkUpgrade ? CanPerkUpgrade() : CanUpgrade());
}

int DepartmentObjectLogic::GetCurrentResourceGenerated() const {
    return _roomBehaviour ? _roomBehaviour->GetCurrentResourceGenerated() : 0;
}

int DepartmentObjectLogic::GetTotalResourceCapacity() const {
    return _roomBehaviour ? _roomBehaviour->GetTotalResourceCapacity() : 0;
}

// Staff

float DepartmentObjectLogic::getEnergyConsumption() const {
    using enum game::DepartmentType;
    // This comes before the test for missing data, so these types are logged even without any. An
    // expansion floor uses no energy either, but gives its 0 without a warning.
    if (std::ranges::count(std::array{NONE, EMPTY, COVERED, RESEARCH_DEPT, MAX}, _departmentType) > 0) {
        GameLog::LogWarning("No energy consumption for department of type: {}", enumName(_departmentType));
        return 0;
    }
    if (!_departmentData || !_profileDepartmentData || _departmentType == EXPANSION_FLOOR) return 0;
    const int level = _profileDepartmentData->Level;
    const auto& consumption = _departmentData->Staffenergyconsumption;
    // Levels count from 1: with three values, level 3 is the last that fits, and level 4 is logged
    // and gives 0. The test for 1 comes first, so a negative level doesn't reach the cast and turn
    // into a huge number.
    if (level >= 1 && static_cast<std::size_t>(level) <= consumption.size()) return atLevel(consumption, level);
    GameLog::LogError(
        "[DepartmentObjectLogic] getEnergyConsumption(): Trying to retrieve config for invalid level = {}", level);
    return 0;
}

DepartmentLogicType DepartmentObjectLogic::GetDepartmentLogicType() const {
    if (_departmentData) return _departmentData->DEPARTMENTLOGICTYPE;
    GameLog::LogError(
        "[DepartmentObjectLogic] GetDepartmentLogicType() Cannot retrieve logic type as departmentData = null");
    return DepartmentLogicType::None;
}

StaffCategory DepartmentObjectLogic::GetRequiredStaff() const {
    return _departmentData ? _departmentData->STAFFCATEGORY : StaffCategory::NONE;
}

// Names for the publisher

int DepartmentObjectLogic::getDepartmenInstanceNumer() const {
    // Without profile data this counts as the first department of its type, so that names and
    // bundle ids can still be made.
    if (!_profileDepartmentData) return 1;
    return ProfileManager::Instance()->LocalProfileData->GetDepartmentInstanceNumber(*_profileDepartmentData);
}

std::string DepartmentObjectLogic::getDepartmentAnalyticEventName() const {
    return Naming::Conventions::DepartmentAnalyticEventName(_departmentType, getDepartmenInstanceNumer());
}

std::string DepartmentObjectLogic::GetDepartmentUpgradeBundleID() const {
    // The current level goes into the id, so the bundle asked for changes with each upgrade, and a
    // cached id would go stale.
    return Naming::Conventions::DepartmentLevelUpId(_departmentType, getDepartmenInstanceNumer(), _currentLevel);
}

std::string DepartmentObjectLogic::GetDepartmentPerkUpgradeBundleID() const {
    return Naming::Conventions::DepartmentPerkLevelupId(_departmentType, getDepartmenInstanceNumer(),
                                                        _currentPerkLevel);
}

}  // namespace game
