#include "game/missions/mission_hospital.h"

#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/mission_season_pictures.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/hospital_floor_manager.h"
#include "game/missions/god_voice_controler_logic.h"
#include "game/missions/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/staff/staff_energy_regenerator_manager.h"
#include "game/staff/used_staff_manager.h"

namespace game {
namespace {

Ref<HospitalMainViewController> hospital() { return MissionManager::Instance()->HospitalController; }
Ref<GodVoiceControlerLogic> hints() { return hospital() ? hospital()->GodVoices() : nullptr; }

RecordPtr<ProfileStaffData> memberOf(int staffId) {
    return ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByID(staffId);
}

}  // namespace

void MissionHospital::showHints(const MissionStatus& mission) {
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
    if (hospital()) hospital()->HudLogic()->updateListMissionCount();
}

void MissionHospital::showPrizes() {
    if (hospital()) hospital()->HudLogic()->updateReadyToClaimIcons();
}

void MissionHospital::showSeason() {
    if (hospital()) hospital()->SeasonPictures()->onMissionSeasonChange();
}

void MissionHospital::addFloor() {
    if (!hospital()) return;
    if (const auto floors = HospitalFloorManager::Instance())
        floors->AddExpansionFloor(true, true);
    else
        HospitalFloorManager::addFloorFromAfar();
}

void MissionHospital::sendOff(int staffId) {
    if (!hospital()) return;
    if (const auto department = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staffId))
        hospital()->GridLogic()->RemoveStaffFromDepartment(
            DepartmentGridLogic::GetGridFromRoomNumber(department->RoomNumber), staffId);
    hospital()->StaffEnergyRegenerator()->onStaffAssignedToTask(memberOf(staffId));
}

void MissionHospital::takeBack(int staffId) {
    if (hospital() && UsedStaffManager::Instance().isFree(staffId))
        hospital()->StaffEnergyRegenerator()->onStaffUnassignedFromTask(memberOf(staffId));
}

}  // namespace game
