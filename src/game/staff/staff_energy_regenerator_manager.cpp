/*
 * Keeps a list of resting staff and regularly hands the current time to their records, which work
 * out what has been regained. `init` has to run first: it reads the cycle from the table and fills
 * the list. After that, an assignment takes a member out, the end of a task puts them back, and
 * whoever reaches full energy drops out during an update.
 */
#include "game/staff/staff_energy_regenerator_manager.h"

#include "engine/scene/component_types.h"
#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/simulation/hospital_simulation_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/used_staff_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<StaffEnergyRegeneratorManager> registered;

float configured(const char* id) {
    const auto row = DataManager::Instance()->StaffEnergyManagerConfigDataMap.get(id);
    return row ? row->Energyconfigurationamount : 0;
}

}  // namespace

void StaffEnergyRegeneratorManager::init() {
    // The cast cuts off fractions, so an amount of 0.5 becomes 0 and turns regeneration off, as a
    // missing row does.
    _energyRegeneratedPerCycle = static_cast<int>(configured("EnergyToRestoreOnCycle"));
    _lapseInSecsForEnergyRegeneration = configured("EnergyRestoreCycleSecs");
    if (_energyRegeneratedPerCycle <= 0 || _lapseInSecsForEnergyRegeneration <= 0)
        return GameLog::LogError("Staff can't regain energy: the table has no cycle for it");

    // Rested members are added too; the update below removes them again.
    for (const auto& staff : ProfileManager::Instance()->LocalProfileData->StaffOwned)
        if (UsedStaffManager::Instance().isFree(staff->StaffID)) _staffInRegeneration.push_back(staff);
    doUpdateStaffEnergy();
}

void StaffEnergyRegeneratorManager::frameStep() {
    if (_nextLook.isDue()) doUpdateStaffEnergy();
}

DateTime StaffEnergyRegeneratorManager::now() const {
    const auto clock = HospitalSimulationManager::Instance();
    return clock && clock->isCatchingUp() ? clock->CurrentSimulationTime() : TimeManager::Instance()->CurrentTime();
}

void StaffEnergyRegeneratorManager::doUpdateStaffEnergy() {
    if (_energyRegeneratedPerCycle <= 0 || _lapseInSecsForEnergyRegeneration <= 0) return;
    // The condition does the work as well: it updates the member first, then tells whether they
    // can leave the list.
    std::erase_if(_staffInRegeneration, [&](const auto& staff) {
        staff->checkForEnergyRegenerationUpdate(now(), _lapseInSecsForEnergyRegeneration,
                                                static_cast<float>(_energyRegeneratedPerCycle));
        return staff->isAtFullEnergy();
    });
}

void StaffEnergyRegeneratorManager::onStaffAssignedToTask(const RecordPtr<ProfileStaffData>& staff) {
    std::erase(_staffInRegeneration, staff);
}

// Also serves new staff and raised maximums, hence the checks. Somebody already listed is left
// alone, so that they are neither entered twice nor have their regeneration started anew.
void StaffEnergyRegeneratorManager::onStaffUnassignedFromTask(const RecordPtr<ProfileStaffData>& staff) {
    // A lab that is upgraded sends away its team, which works on.
    if (!staff || staff->isAtFullEnergy() || UsedStaffManager::Instance().IsBusy(staff->StaffID) ||
        std::ranges::find(_staffInRegeneration, staff) != _staffInRegeneration.end())
        return;
    _staffInRegeneration.push_back(staff);
    ProfileStaff::startStaffEnergyRegeneration(staff, now());
}

void StaffEnergyRegeneratorManager::onStaffEnergyIncreased(const RecordPtr<ProfileStaffData>& staff) {
    // Full energy ends the rest just as a task does; removing somebody who isn't listed changes
    // nothing.
    if (staff && staff->isAtFullEnergy()) onStaffAssignedToTask(staff);
}

}  // namespace game
