/*
 * Carries changes in missions over to the hospital view, which it reaches through the
 * MissionManager's HospitalController. That reference can be empty, so it is tested on each call
 * before the view is used. Hints, counters and season pictures are then simply skipped, while
 * staff who leave are still taken out of their department in the profile.
 */
#include "game/missions/mission_hospital.h"

#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/mission_season_pictures.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/hospital_floor_manager.h"
#include "game/missions/guidance/god_voice_controler_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/used_staff_manager.h"
#include "game/staff/staff_energy_regenerator_manager.h"

namespace game {
namespace {

Ref<HospitalMainViewController> missionsHospital() { return MissionManager::Instance()->HospitalController; }
// Empty without a hospital, so callers need to test only this one result.
Ref<GodVoiceControlerLogic> hints() {
    return missionsHospital() ? missionsHospital()->GodVoiceControlerLogic() : nullptr;
}

RecordPtr<ProfileStaffData> memberOf(int staffId) {
    return ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByID(staffId);
}

}  // namespace

void MissionHospital::showHints(const MissionStatus& mission) {
    // A mission that only waits for its prize needs no more explaining, so its hints are not
    // added.
    const bool isDone = mission.missionState == MissionStates::CompletedWaitPrize;
    if (hints() && !isDone) hints()->addGodVoices(mission.godVoices);
}

void MissionHospital::hideHints(const MissionStatus& mission) {
    if (hints()) hints()->removeGodVoices(mission.godVoices);
}

void MissionHospital::forgetHints() {
    if (hints()) hints()->resetGodVoices();
}

void MissionHospital::showListCount() {
    if (missionsHospital()) missionsHospital()->HudLogic()->updateListMissionCount();
}

void MissionHospital::showPrizes() {
    if (missionsHospital()) missionsHospital()->HudLogic()->updateReadyToClaimIcons();
}

void MissionHospital::showSeason() {
    if (missionsHospital()) missionsHospital()->SeasonPictures()->onMissionSeasonChange();
}

void MissionHospital::addFloor() {
    if (!missionsHospital()) return;
    if (const auto floors = HospitalFloorManager::Instance())
        floors->AddExpansionFloor(true, true);
    else
        HospitalFloorManager::addFloorFromAfar();
}

void MissionHospital::sendOff(int staffId) {
    const auto profiles = ProfileManager::Instance();
    const auto department = profiles->GetDepartmentStaffIsAssignedTo(staffId);
    if (!missionsHospital()) {
        // Without a view, the profile is changed directly so that the member does not stay
        // assigned to the room.
        if (department) profiles->RemoveStaffToDepartment(onlyWing, department->RoomNumber, staffId);
        return;
    }
    // With a view, the removal goes through the room's grid, found by its room number.
    if (department)
        missionsHospital()->GridLogic()->RemoveStaffFromDepartment(
            DepartmentGridLogic::GetGridFromRoomNumber(department->RoomNumber), staffId);
    // Runs even for a member who had no department, since that member could be regaining energy
    // too.
    missionsHospital()->StaffEnergyRegenerator()->onStaffAssignedToTask(memberOf(staffId));
}

void MissionHospital::takeBack(int staffId) {
    // A member who already has other work is not free, and is therefore not reported as
    // unassigned.
    if (missionsHospital() && UsedStaffManager::Instance().isFree(staffId))
        missionsHospital()->StaffEnergyRegenerator()->onStaffUnassignedFromTask(memberOf(staffId));
}

}  // namespace game
