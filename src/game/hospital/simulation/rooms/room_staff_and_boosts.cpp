/*
 * Tires a room's staff when a cycle ends, marks exhausted members over the room and lets boosts of
 * the room's type change the length of its cycle. Staff are found in the player's profile by the
 * ids in the room's record, and an id's place in that list is its slot on the screen. The check
 * for work and the one for tiring use the same consumption and the same minimum rule, so they
 * agree on who can go on. Boosts share one factor and one count.
 */
#include "game/boosts/game_boosts_manager.h"
#include "game/data/rows/condition_tables.h"
#include "game/hospital/simulation/department/department_efficiency_logic.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/rooms/room_behaviour_base.h"
#include "game/profile/profile_manager.h"

#include <algorithm>

namespace game {
namespace {

RecordPtr<ProfileStaffData> findStaff(int id) {
    return ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByID(id);
}

}  // namespace

// Staff tire

void RoomBehaviourBase::UpdateStaffEnergyOnFinishedState() {
    if (!_roomProfileData) return;
    const float consumption = _roomLogic->getEnergyConsumption();
    // Members who fail the energy check lose nothing, and an id without a record is logged while
    // the rest still tire.
    for (const int id : _roomProfileData->StaffData) {
        const auto staff = findStaff(id);
        if (!staff)
            GameLog::LogError(
                "[RoomBehaviourBase] UpdateStaffEnergyOnFinishedState(): ProfileStaffData of staff with ID {} is null",
                id);
        else if (staff->hasEnoughEnergyToBeAssigned(consumption, _requireMinimumEnergy))
            staff->updateEnergy(consumption);
    }
}

bool RoomBehaviourBase::HasEnoughStaffEnergyForWorkingState() {
    // One able member is enough; a room without staff answers false, since `any_of` finds nobody.
    return _roomProfileData && std::ranges::any_of(_roomProfileData->StaffData, [&](int id) {
               const auto staff = findStaff(id);
               return staff &&
                      staff->hasEnoughEnergyToBeAssigned(_roomLogic->getEnergyConsumption(), _requireMinimumEnergy);
           });
}

// Their marks

void RoomBehaviourBase::checkForEnergyNotifications() {
    if (!_roomProfileData)
        return GameLog::LogError(
            "[RoomBehaviourBase] trying to check for energy notifications when room profile data is null");
    for (std::size_t slot = 0; slot < _roomProfileData->StaffData.size(); ++slot)
        if (const auto staff = findStaff(_roomProfileData->StaffData[slot]))
            updateEnergyNotificationState(staff, static_cast<int>(slot));
}

void RoomBehaviourBase::checkForEnergyNotifications(const RecordPtr<ProfileStaffData>& profileStaffData,
                                                    int slotInRoom) {
    updateEnergyNotificationState(profileStaffData, slotInRoom);
}

void RoomBehaviourBase::updateEnergyNotificationState(const RecordPtr<ProfileStaffData>& profileStaffData,
                                                      int slotInRoom) {
    // The mark looks for empty energy alone, not for whether the rest covers a cycle.
    markStaff(slotInRoom, profileStaffData->EnergyCurrentFloat <= 0);
}

void RoomBehaviourBase::markStaff(int slotInRoom, bool isMarked) const {
    // A room without its part of the screen is simulated all the same, so missing faces are no
    // error.
    const auto faces = _uiConfig ? _uiConfig->efficiencyLogic : nullptr;
    if (!faces) return;
    isMarked ? faces->ShowStaffEnergyNotification(slotInRoom) : faces->HideStaffEnergyNotification(slotInRoom);
}

void RoomBehaviourBase::onStaffAdded(const RecordPtr<ProfileStaffData>& staffAdded, int slotInRoom) {
    checkForEnergyNotifications(staffAdded, slotInRoom);
}

// Boosts

void RoomBehaviourBase::HandleGameBoostsStart() {
    const auto boosts = GameBoostsManager::Instance();
    if (!boosts) return;
    // Boosts that already run are handed over here, because the events below only tell of later
    // changes.
    for (const auto& boost : boosts->GetActiveGameBoosts()) OnGameBoostStartHandler(boost);
    boosts->OnGameBoostStart.add(this, &RoomBehaviourBase::OnGameBoostStartHandler);
    boosts->OnGameBoostEnd.add(this, &RoomBehaviourBase::OnGameBoostEndHandler);
}

bool RoomBehaviourBase::applyBoost(const GameBoostStatus& boost, GameBoostType type, bool starts) {
    // A multiplier of 0.25 gives the factor 0.75. With a second boost of 0.5 the product is 0.375,
    // and when the first ends, dividing by 0.75 leaves 0.5. A factor of zero or less is refused,
    // as it could not be divided out again.
    const float factor = 1 - boost.localEffectMultiplier();
    if (!boost.boostData || boost.boostData->GAMEBOOSTTYPE != type || factor <= 0) return false;
    _activeBoosts = std::max(0, _activeBoosts + (starts ? 1 : -1));
    // With no boost left the multiplier is set to exactly 1, which drops the rounding errors of
    // earlier products and divisions.
    if (_activeBoosts == 0)
        _generationCycleInSecsMultiplier = 1;
    else if (starts)
        _generationCycleInSecsMultiplier *= factor;
    else
        _generationCycleInSecsMultiplier /= factor;
    return true;
}

}  // namespace game
