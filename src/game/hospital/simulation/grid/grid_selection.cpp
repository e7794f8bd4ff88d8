// The department that the player has selected, and questions about all of them.
#include "game/core/input/input_camera.h"
#include "game/core/input/input_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/profile_department_data.h"
#include "game/ui/audio_manager.h"

#include <algorithm>

namespace game {
namespace {

// Types without a sound of their own share ButtonUpgrade. There is no default case, so a compiler
// that checks switches over enums can point out a new type that was not given a sound.
AudioEventsType soundOf(DepartmentType type) {
    switch (type) {
        case DepartmentType::NONE: return AudioEventsType::None;
        case DepartmentType::AMBULANCE_DEPT: return AudioEventsType::AmbulanceGarage;
        case DepartmentType::EXAMINATION_ROOM: return AudioEventsType::ExaminationRoom;
        case DepartmentType::OPERATING_ROOM: return AudioEventsType::OperatingRoom;
        case DepartmentType::WARD: return AudioEventsType::Ward;
        case DepartmentType::PHARMACY: return AudioEventsType::Pharmacy;
        case DepartmentType::RECEPTION: return AudioEventsType::Reception;
        case DepartmentType::BREAK_ROOM: return AudioEventsType::BreakRoom;
        case DepartmentType::ICU: return AudioEventsType::ICU;
        case DepartmentType::CLEAN_ROOM: return AudioEventsType::CleanRoom;
        case DepartmentType::EMERGENCY_ROOM: return AudioEventsType::EmergencyRoom;
        case DepartmentType::MRI:
        case DepartmentType::RESEARCH_DEPT:
        case DepartmentType::EMPTY:
        case DepartmentType::COVERED:
        case DepartmentType::EXPANSION_FLOOR:
        case DepartmentType::MAX: return AudioEventsType::ButtonUpgrade;
    }
}

}  // namespace

// Works as a toggle. With 3 selected, a call with 5 deselects 3 and selects 5; a second call with
// 5 makes OnRoomDeselection return false, and nothing stays selected.
void DepartmentGridLogic::OnRoomSelection(int gridIndex) {
    if (_sceneController->Limits()->IsInSelectionState() || !InputManager::Instance()->NativeInputIsActive()) return;
    _sceneController->HudLogic()->ResetContainerButton();
    if (!OnRoomDeselection(gridIndex)) return;
    const auto department = departmentAt(gridIndex);
    // The old selection is gone by now, so an index without a department leaves the grid with none
    // selected.
    if (!department) return;
    AudioManager::Instance()->PlaySFX(soundOf(department->DepartmentType()));
    // Set before SetRoomAsSelected, so whatever that call asks the grid already gets the new
    // selection as the answer.
    _currentSelectedIndex = gridIndex;
    // An expansion floor whose construction has not begun has no profile data, or a start time of
    // 0 or less. It becomes the current index and plays its sound, but its department isn't told
    // that it is selected.
    const bool isOfferedFloor =
        department->DepartmentType() == DepartmentType::EXPANSION_FLOOR &&
        (!department->ProfileDepartmentData() || department->ProfileDepartmentData()->ConstructionStartTime <= 0);
    if (!isOfferedFloor) department->SetRoomAsSelected();
}

// Ends the present selection whatever the argument is; the argument only decides the result. With
// 3 selected, both 5 and 3 deselect 3, but 5 gives true and 3 gives false. The test for -1 keeps
// DeselectLastRoom from reporting a deselected room when there was none.
bool DepartmentGridLogic::OnRoomDeselection(int gridIndex) {
    const bool wasSelected = gridIndex != -1 && gridIndex == _currentSelectedIndex;
    // Called while the index still names this department; it is cleared only afterwards.
    if (const auto department = departmentAt(_currentSelectedIndex)) department->DeselectRoom();
    _currentSelectedIndex = -1;
    return !wasSelected;
}

// Clears the index without calling DeselectRoom. If the click leads to OnRoomSelection for the
// same place, that selects it instead of toggling it off.
void DepartmentGridLogic::ForceOnAttentionButtonClick(int idx) {
    _currentSelectedIndex = -1;
    if (const auto department = departmentAt(idx)) department->OnAttentionButtonClick();
}

// The selected department

Ref<DepartmentObjectLogic> DepartmentGridLogic::selected(std::string_view question) const {
    // Two different errors are possible: a negative index logs the question below, while an index
    // without a department is logged by expectedAt. In both cases the caller gets null and has to
    // supply its own fallback.
    if (_currentSelectedIndex >= 0) return expectedAt(_currentSelectedIndex);
    GameLog::LogError("Current selected index is invalid in {}", question);
    return nullptr;
}

// Null is a possible result even without an error, since an empty grid stays silent. Callers must
// test it in either case.
Ref<DepartmentObjectLogic> DepartmentGridLogic::expectedAt(int gridIndex) const {
    const auto department = departmentAt(gridIndex);
    // An event's hospital has no places at all.
    if (!department && !_departmentContainerList.empty()) GameLog::LogError("Container index {} is null!!", gridIndex);
    return department;
}

// Asks departmentAt directly and not selected(), so having no selection is an ordinary answer,
// NONE, and logs nothing. GetRequiredStaffForCurrentDepartment does the same.
DepartmentType DepartmentGridLogic::GetCurrentDepartmentType() const {
    const auto department = departmentAt(_currentSelectedIndex);
    return department ? department->DepartmentType() : DepartmentType::NONE;
}

// Having no selection counts as a mistake of the caller here: selected() logs it, and the level is
// 0.
int DepartmentGridLogic::GetCurrentDepartmentLevel() const {
    const auto department = selected("GetCurrentDepartmentLevel");
    return department ? department->CurrentLevel() : 0;
}

StaffCategory DepartmentGridLogic::GetRequiredStaffForCurrentDepartment() const {
    const auto department = departmentAt(_currentSelectedIndex);
    return department ? department->GetRequiredStaff() : StaffCategory::NONE;
}

// The fallback is -1 and not 0, so that a missing department doesn't look like one with no
// efficiency.
float DepartmentGridLogic::GetCurrentDepartmentEfficiency() const {
    const auto department = selected("GetCurrentDepartmentEfficiency");
    return department ? department->CurrentStaffEfficiency() : -1;
}

bool DepartmentGridLogic::CanAddStaffToCurrentDepartment() const {
    const auto department = selected("CanAddStaffToCurrentDepartment");
    return department && department->CanAddCharacterToRoom();
}

// Staff and missions

bool DepartmentGridLogic::AddStaffToSelectedRoom(int staffId) {
    const auto department = selected("AddStaffToSelectedRoom");
    return department && department->externalAddCharacterToRoom(staffId);
}

// Unlike the methods that go through expectedAt, this one logs an error for a missing department
// even when the grid has no places.
bool DepartmentGridLogic::AddStaffToRoom(int gridIdx, int staffId) {
    const auto department = departmentAt(gridIdx);
    if (department) return department->externalAddCharacterToRoom(staffId);
    GameLog::LogError("GridIdx selected index is invalid in AddStaffToRoom");
    return false;
}

bool DepartmentGridLogic::IsStaffAssignedToSelectedRoom(int staffID) const {
    const auto department = selected("IsStaffAssignedToSelectedRoom");
    return department && department->IsStaffAssignedToDepartment(staffID);
}

std::vector<int> DepartmentGridLogic::GetStaffAssignedToSelectedRoom() const {
    const auto department = selected("GetStaffAssignedToSelectedRoom");
    return department ? department->GetStaffAssignedToSelectedRoom() : std::vector<int>{};
}

void DepartmentGridLogic::RemoveStaffFromCurrentDepartment(int staffId) {
    if (const auto department = selected("RemoveStaffFromCurrentDepartment"))
        department->externalRemoveCharacterFromRoom(staffId);
}

// A department on the grid handles the removal itself. Without one the change goes straight to the
// profile, by room number, which the static GetRoomNumberFromGrid can work out without any places.
// An index that has no department in a filled grid takes this path too, after expectedAt has
// logged it.
void DepartmentGridLogic::RemoveStaffFromDepartment(int gridIdx, int staffId) {
    if (const auto department = expectedAt(gridIdx))
        department->externalRemoveCharacterFromRoom(staffId);
    else  // In an event's hospital only the profile knows of the rooms.
        ProfileManager::Instance()->RemoveStaffToDepartment(onlyWing, GetRoomNumberFromGrid(gridIdx), staffId);
}

// Without a department the mission is dropped here and the caller isn't told; expectedAt logs it
// unless the grid is empty. The same goes for endPassiveMission.
void DepartmentGridLogic::startPassiveMission(
    int gridIdx, const std::shared_ptr<ProfileProcessingPassiveMissionData>& passiveMission) {
    if (const auto department = expectedAt(gridIdx)) department->startPassiveMission(passiveMission);
}

void DepartmentGridLogic::endPassiveMission(
    int gridIdx, const std::shared_ptr<ProfileProcessingPassiveMissionData>& passiveMission) {
    if (const auto department = expectedAt(gridIdx)) department->endPassiveMission(passiveMission);
}

// Goes to the places and not to their departments, so a place that holds no department switches as
// well.
void DepartmentGridLogic::ToggleEditMode(bool enable) {
    for (const auto& place : _departmentContainerList) place->ToggleEditMode(enable);
}

void DepartmentGridLogic::TogglePreviewMode(bool enable) {
    for (const auto& place : _departmentContainerList) place->TogglePreviewMode(enable);
}

// All departments

Ref<DepartmentContainerLogic> DepartmentGridLogic::GetFirstDepartmentOfType(DepartmentType type) const {
    // The search runs by index, so of several matches the one on the highest floor wins, and on
    // that floor the leftmost. The state doesn't matter: a department under construction counts
    // too.
    const auto place = std::ranges::find_if(_departmentContainerList,
                                            [&](const auto& at) { return at->GetCurrentRoomType() == type; });
    return place == _departmentContainerList.end() ? nullptr : *place;
}

// Places without a department are skipped before their state is compared, so the result holds no
// null and its users can dereference each entry. The order is that of the indexes.
std::vector<Ref<DepartmentObjectLogic>> DepartmentGridLogic::GetDepartmentsInState(DepartmentState state) const {
    std::vector<Ref<DepartmentObjectLogic>> found;
    for (const auto& place : _departmentContainerList)
        if (place->CurrentDepartment() && place->GetCurrentRoomState() == state)
            found.push_back(place->CurrentDepartment());
    return found;
}

std::vector<Ref<DepartmentObjectLogic>> DepartmentGridLogic::GetAllDepartmentsOfTypeInState(
    DepartmentType type, DepartmentState state) const {
    auto found = GetDepartmentsInState(state);
    // Keeps the order of the remaining entries, which is why front() in
    // GetFirstDepartmentOfTypeInConstruction is the match with the lowest index.
    std::erase_if(found, [type](const auto& department) { return department->DepartmentType() != type; });
    return found;
}

Ref<DepartmentObjectLogic> DepartmentGridLogic::GetFirstDepartmentOfTypeInConstruction(DepartmentType type) const {
    const auto found = GetAllDepartmentsOfTypeInState(type, DepartmentState::OnConstruction);
    return found.empty() ? nullptr : found.front();
}

// Camera

void DepartmentGridLogic::ZoomToTargetRoom(const glm::vec3& roomPosition) {
    _inputCamera->ZoomToWorldPoint(roomPosition, true);
}
void DepartmentGridLogic::ZoomToWholeHospital() { _inputCamera->ZoomOutToWholeHospital(0); }
void DepartmentGridLogic::ZoomOut() { _inputCamera->ZoomOut(); }
void DepartmentGridLogic::ZoomOutInstantly() {
    // The free places stay in sight while the player chooses one. An event's hospital has none.
    const bool isChoosing = _sceneController && _sceneController->Limits()->IsInSelectionState();
    if (!isChoosing) _inputCamera->ZoomOutInstantly();
}

// Takes a room number, which stays valid when a floor is added on top. An index would not: with 4
// places on each floor, index 2 becomes 6.
void DepartmentGridLogic::SetTargetRoomForCameraPosition(int roomNumber, bool useZoomOut) {
    if (const auto department = departmentAt(GetGridFromRoomNumber(roomNumber)))
        _inputCamera->SetTargetPosition(department->DepartmentImageButton()->position(), useZoomOut);
    else
        GameLog::LogError("Target room number {} has an invalid grid idx!", roomNumber);
}

}  // namespace game
