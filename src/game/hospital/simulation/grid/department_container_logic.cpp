/*
 * Swaps what stands on one place of the hospital, and answers questions about it. A swap loads the
 * templates first, then creates the new room, removes the former one and hands the department its
 * building site, if it needs one. Loading takes time, so each swap draws a number and gives up if
 * a later one has been asked for meanwhile. The look of a room depends on its floor and position,
 * which both come from the grid index, so the index must be set before the first swap.
 */
#include "game/hospital/simulation/grid/department_container_logic.h"

#include "engine/scene/component_types.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/rooms/construction_room.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

const Registered<DepartmentContainerLogic> registered;

// Anything but odd or even fits everywhere. Positions count from 0 at the start of the floor: with
// 4 places in a row, grid index 5 is position 1 and therefore odd.
bool fits(DepartmentPlaceToUse use, int position) {
    const bool isOdd = position % 2 == 1;
    return use == DepartmentPlaceToUse::Odd ? isOdd : use != DepartmentPlaceToUse::Even || !isOdd;
}

}  // namespace

Routine DepartmentContainerLogic::Init(Ref<DepartmentGridLogic> gridLogic, DepartmentType type) {
    _gridLogic = gridLogic;
    co_await SelectionChangeRoomRoutine(type, false, true);
}

Routine DepartmentContainerLogic::SelectionChangeRoomRoutine(DepartmentType targetRoomType, bool isNewRoom,
                                                             bool fromHospitalSceneInit) {
    // Drawn before the first wait. An unknown type still uses up a number, so it also cancels a
    // swap that is loading.
    const int request = ++_requests;
    const auto row = DataManager::Instance()->RoomsTypeDataMap.get(targetRoomType);
    if (!row) {
        GameLog::LogError("There's not roomData in DepartmentList data of type: {}", enumName(targetRoomType));
        co_return;
    }
    std::string room, site;
    co_await findTemplate(GetAssetName(*row), row->Assetbundlename, room);
    const bool isBeingBuilt = isStillBeingBuilt(*row);
    // A site is needed for work that begins now and for work that the profile says is still going
    // on. Empty places and floors go without.
    const bool needsSite = (isNewRoom || isBeingBuilt) && targetRoomType != DepartmentType::EMPTY &&
                           targetRoomType != DepartmentType::EXPANSION_FLOOR;
    if (needsSite) co_await findTemplate(row->Onconstructionassetname, AssetLoaderAsyncOperation::NULL_AB_NAME, site);
    // One check after both waits is enough, because nothing in the scene has changed until here.
    // If the room's template is missing, the former room stays. A missing site is no reason to
    // stop: the department then gets none.
    if (room.empty() || request != _requests) co_return;

    const Ref<SceneObject> former = _currentRoomObject;
    // The new object takes the place of the old one in both members before the old one is
    // destroyed, so that they don't refer to a room that is going away.
    _currentRoomObject = &World::get().instantiate(room, &object());
    _currentDepartment = _currentRoomObject->componentBelow<DepartmentObjectLogic>();
    if (former) former->destroy();
    if (!_currentDepartment) {
        GameLog::LogError("Missing Room in grid index #{}", _gridIndex);
        co_return;
    }
    Ref<SceneObject> construction;
    if (!site.empty()) {
        construction = &World::get().instantiate(site, &object());
        if (const auto paint = construction->componentBelow<ConstructionRoom>()) paint->Init(row->DEPARTMENTLOGICTYPE);
    }
    _currentDepartment->Init(this, isNewRoom, isBeingBuilt, construction);
    // A new room that is 3 slots wide at grid index 8 empties the places 9 and 10. When the
    // hospital opens, the plan has already marked them as empty.
    if (isNewRoom)
        for (int i = 1; i < row->Slotsneeded; ++i) _gridLogic->CleanTargetRoom(_gridIndex + i);
    _currentDepartment->InitializePopulation();
    // A swap during play acts as if the player had clicked the room, which must not happen for
    // every room at the opening.
    if (!fromHospitalSceneInit) _currentDepartment->OnAttentionButtonClick();
    // A new floor may be finished while the player looks for a place.
    if (const auto limits = _gridLogic->SceneController()->Limits(); limits && limits->IsInSelectionState())
        _gridLogic->ToggleSelectionState(
            true, DataManager::Instance()->RoomsTypeDataMap.get(limits->SelectionTargetRoom()), {});
}

// The name is written through a reference after the wait, so the caller's string has to live that
// long. Callers await this at once with a string of their own. The other strings are copies for
// the same reason.
Routine DepartmentContainerLogic::findTemplate(std::string assetName, std::string bundleName, std::string& name) {
    std::shared_ptr<const TemplateAsset> found;
    co_await AssetLoaderAsyncOperation::LoadAsset(assetName, bundleName, found);
    if (found)
        name = found->name;
    else
        GameLog::LogError("The target asset is null! Index: {}, roomData.assetName: {}", _gridIndex, assetName);
}

bool DepartmentContainerLogic::isStillBeingBuilt(const DepartmentDataEntriesData& row) const {
    const auto department = ProfileManager::Instance()->GetDepartmentData(WingIdx(), RoomNumber());
    // The record must be of the type that is being put in. Otherwise the start time of another
    // department in this room would give the newcomer a building site.
    if (!department || department->Type != row.DEPARTMENTTYPE || department->ConstructionStartTime <= 0) return false;
    const TimeSpan delay = TimeSpan::fromSeconds(DepartmentObjectLogic::getConstructionDelay(row, *department));
    const DateTime finish = DateTime::fromFileTime(department->ConstructionStartTime) + delay;
    const DateTime now = TimeManager::Instance()->CurrentTime();
    // Work that ends at this very moment still counts as being built.
    if (finish < now) return false;
    GameLog::Log("Room {} -> Construction Finish time: {}, now time: {}", _gridIndex, finish.toString(),
                 now.toString());
    return true;
}

std::string DepartmentContainerLogic::GetAssetName(const DepartmentDataEntriesData& roomData) const {
    const int floor = DepartmentGridLogic::GetFloorFromGrid(_gridIndex);
    const int position = _gridIndex % DepartmentGridLogic::DepartmentsByRow();
    // The first variation that suits both floor and position wins, so their order in the table
    // matters. The list ends early at "NONE", and without a match the usual look is taken.
    for (const std::string& id : roomData.Assetvariations) {
        if (id == "NONE") break;
        const auto row = DataManager::Instance()->DepartmentAssetVariationsMap.get(id);
        // The highest floor comes first in the pair, then the lowest, and both are included. With
        // 5 and 2, floors 2 to 5 pass while 1 and 6 are skipped.
        if (!row || floor > row->Maxminfloor.at(0) || floor < row->Maxminfloor.at(1)) continue;
        if (fits(row->DEPARTMENTPLACETOUSE, position)) return row->Assetname;
    }
    return roomData.Assetname;
}

bool DepartmentContainerLogic::hasLookOfItsFloor() const {
    const auto& row = _currentDepartment->DepartmentData();
    return GetAssetName(*row) != row->Assetname;
}

void DepartmentContainerLogic::DestroyCurrentRoomObject() {
    if (_currentRoomObject) _currentRoomObject->destroy();
}

// What stands here

int DepartmentContainerLogic::RoomNumber() const { return DepartmentGridLogic::GetRoomNumberFromGrid(_gridIndex); }

DepartmentType DepartmentContainerLogic::GetCurrentRoomType() const {
    return _currentDepartment ? _currentDepartment->DepartmentType() : DepartmentType::NONE;
}

// Without a department the answer is a value that equals no working state, so callers can compare
// it without asking first whether something stands here.
DepartmentState DepartmentContainerLogic::GetCurrentRoomState() const {
    return _currentDepartment ? _currentDepartment->State() : DepartmentState::Max;
}

bool DepartmentContainerLogic::IsDepartmentSelected() const {
    return _gridLogic && _gridLogic->IsDepartmentSelected(_gridIndex);
}

void DepartmentContainerLogic::OnRoomDoubleClick(SceneObject& target) {
    _gridLogic->ZoomToTargetRoom(target.position());
}

// Modes of the hospital

bool DepartmentContainerLogic::hasDepartmentFor(std::string_view mode) const {
    if (_currentDepartment) return true;
    GameLog::LogError("[DepartmentContainerLogic] Trying to toggle {} mode when _currentDepartment of {} is null.",
                      mode, object().name);
    return false;
}

void DepartmentContainerLogic::ToggleEditMode(bool enable) {
    if (hasDepartmentFor("edit")) _currentDepartment->ToggleEditMode(enable);
}

// Called for its error message alone.
void DepartmentContainerLogic::TogglePreviewMode(bool /*enable*/) { hasDepartmentFor("preview"); }

}  // namespace game
