/*
 * Picks which story scene the missions tell next, remembers an ending the player has not seen
 * through, and turns the hospital's camera and hints to what missions are about. The profile's
 * `UntoldEnding` is the lasting record: findUntoldEnding() turns it into a pending mission,
 * getBestNarrativeMission() hands that out once, and endingIsTold() clears the record and saves.
 * The camera and hint parts walk the in-list and hidden missions.
 */
#include "game/backend/bridge/free_screen.h"
#include "game/core/input/input_camera.h"
#include "game/data/rows/mission_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/hospital_floor_manager.h"
#include "game/hospital/simulation/rooms/expansion_floor_room.h"
#include "game/missions/mission_hospital.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/ui/god_box_manager.h"

#include <algorithm>

// What missions tell and show in the hospital.

namespace game {
namespace {

/// The player should see where the new floor begins.
void showWhatFloorNeeds() {
    // A link of this chain may be missing: no hospital, no department of that type, or a room of
    // another class. Then nothing is shown.
    const auto hospital = MissionManager::Instance()->HospitalController;
    const auto place =
        hospital ? hospital->GridLogic()->GetFirstDepartmentOfType(DepartmentType::EXPANSION_FLOOR) : nullptr;
    const auto department = place ? place->CurrentDepartment() : nullptr;
    if (const auto floor = department ? dynamic_cast<ExpansionFloorRoom*>(department->RoomBehaviour().get()) : nullptr)
        floor->ShowFloorPrerequisitesScene();
}

}  // namespace

// An id without a status or without end narratives leaves the pending mission as it was.
void MissionManager::findUntoldEnding() {
    const auto mission = MissionStatus.get(ProfileManager::Instance()->LocalProfileData->UntoldEnding);
    if (mission && !mission->missionEndNarratives.empty()) _missionWithEndNarrativeForStart = mission;
}

// Another mission's ending leaves the record alone, so the one still owed survives. Without the
// save, the ending would come up again after a restart.
void MissionManager::endingIsTold(std::string_view missionId) {
    auto& untold = ProfileManager::Instance()->LocalProfileData->UntoldEnding;
    if (untold != missionId) return;
    untold.clear();
    ProfileManager::Instance()->SaveProfile();
}

MissionManager::Narrative MissionManager::getBestNarrativeMission() {
    // The exchange empties the field, so a pending ending is returned once, ahead of all forced
    // narratives. Among those the first match wins, hidden missions before listed ones.
    if (const auto finished = std::exchange(_missionWithEndNarrativeForStart, nullptr))
        return {finished, nullptr, true};
    for (const auto* list : {&HiddenMissions(), &InListMissions()})
        for (const auto& mission : *list)
            if (const auto status = statusOf(mission); status && status->missionData->Forcenarrative)
                return {status, mission, false};
    return {};
}

void MissionManager::countNarrativeShow(const ActiveMission& mission) {
    if (const auto status = statusOf(mission)) status->hasShowNarrative = true;
    ++mission->displayedIterations;
}

void MissionManager::updateGodVoices() {
    for (const auto* list : {&InListMissions(), &HiddenMissions()})
        for (const auto& mission : *list)
            if (const auto status = statusOf(mission)) MissionHospital::showHints(*status);
}

bool MissionManager::CheckInListMissionsForCameraFocus() {
    // An event's hospital has no rooms.
    if (!HospitalController || HospitalController->GridLogic()->DepartmentContainerList().empty()) return false;
    for (const auto& mission : InListMissions()) {
        const auto& rooms = statusOf(mission)->missionData->Targethospitalroom;
        // Not every player has as many floors by then.
        if (rooms.empty() || !DepartmentGridLogic::departmentInRoom(rooms.front())) continue;
        HospitalController->GridLogic()->SetTargetRoomForCameraPosition(rooms.front(), true);
        return true;
    }
    return false;
}

// Waits at least once, and again as long as there is no floor manager. The box is requested only
// after the zoom's own duration, when the camera has arrived.
Routine MissionManager::ShowHospitalExpansionTutorial() {
    // Its mission may have been collected at a festival.
    do co_await untilPlayerIsFreeFor(Unasked::News);
    while (!HospitalFloorManager::Instance());
    if (!HospitalFloorManager::Instance()->ExistsAFloorInConstruction(onlyWing)) co_return;
    constexpr float roomForNewFloor = 1.5f;
    const auto camera = HospitalController->GridLogic()->InputCamera();
    camera->ZoomOutToWholeHospital(roomForNewFloor);
    co_await seconds(camera->zoomToWorldTotalTime);
    GodBoxManager::RequestGodBoxDisplay(GodBoxID::HospitalExpansion, showWhatFloorNeeds);
}

}  // namespace game
