/*
 * Rebuilds the player's extra floors from the profile and adds new ones, either with their scene
 * objects or in the numbers alone. Both ways of adding ask nextFloor for permission first, and
 * keepFloor writes the result to the profile. The grid has to grow before keepFloor runs, because
 * the new rooms get their numbers from index 0, the left end of the top floor.
 */
#include "game/hospital/simulation/hospital_floor_manager.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/input/input_camera.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/profile/profile_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<HospitalFloorManager> registered;

/// A profile that counts more is damaged.
constexpr int mostCredibleFloors = 60;

/// Floors that the player has and that aren't finished: at most one, if all is well.
int unfinishedFloors() {
    return static_cast<int>(std::ranges::count(profile().DepartmentsOwned, DepartmentType::EXPANSION_FLOOR,
                                               [](const auto& department) { return department->Type; }));
}

/// What a new floor is; none while there can't be one.
RowPtr<DepartmentDataEntriesData> nextFloor() {
    if (!HospitalFloorManager::CanWeConstructAnotherFloor(onlyWing)) {
        GameLog::Log("Reached maximum amount of expansion floors allowed, cancelling this task...");
        return nullptr;
    }
    // The repair in Initialize relies on this rule: it takes exactly one floor off the owned ones.
    if (unfinishedFloors() > 0) {
        GameLog::Log(
            "Trying to build another expansion floor where there is already one in progress, cancelling floor "
            "addition...");
        return nullptr;
    }
    const auto row = DataManager::Instance()->RoomsTypeDataMap.get(DepartmentType::EXPANSION_FLOOR);
    if (!row) GameLog::Log("Department data for type {} couldn't be found", enumName(DepartmentType::EXPANSION_FLOOR));
    return row;
}

/// The profile counts the new floor's places already.
void keepFloor(const DepartmentDataEntriesData& row) {
    const auto profiles = ProfileManager::Instance();
    const int room = DepartmentGridLogic::GetRoomNumberFromGrid(0);
    // The first place stands for the whole floor and the others are empty. With 4 slots and 301 as
    // the first room, 301 becomes the expansion floor and 302 to 304 are EMPTY.
    for (int i = 0; i < row.Slotsneeded; ++i)
        profiles->CreateNewDepartmentEntry(onlyWing, room + i,
                                           i == 0 ? DepartmentType::EXPANSION_FLOOR : DepartmentType::EMPTY);
    profile().FinishConstructionInDepartment(onlyWing, room);
    profile().CreateNewHospitalExpansionFloor(onlyWing);
}

}  // namespace

void HospitalFloorManager::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_hospitalCamera, _floorTemplate, _floorGrid, _roof, _constructionSiblingIndex,
                                    _floorHeight, _gridLogic));
}

void HospitalFloorManager::Initialize() {
    const auto floors = profile().HospitalExtraFloors.get(onlyWing);
    const int unfinished = unfinishedFloors();
    // An unfinished floor can't be among the completed ones. With 3 owned, 3 completed and 1
    // unfinished, the loop below would build 4 floors; lowering completed to 2 makes it 3.
    if (floors && unfinished > 0 && floors->completedExtraFloors >= floors->ownedExtraFloors) {
        GameLog::LogWarning(
            "Fixing Profile. Inconsistensy found between expansion floors and in construction expansion floors. "
            "Fixing it!");
        floors->completedExtraFloors = std::max(0, floors->ownedExtraFloors - 1);
    }
    // The limit of the tables only stops new floors.
    const int completed = floors ? std::clamp(floors->completedExtraFloors, 0, mostCredibleFloors) : 0;
    // These floors are in the profile already, so both flags are false, unlike in
    // AddExpansionFloor.
    for (int i = 0; i < completed + unfinished; ++i) InstanceConstructionFloor(false, false);
}

// Puts one more floor above those built so far and lifts the roof by the same height. Init comes
// before AddHospitalFloor, so the places know their floor when the grid receives them.
HospitalFloor& HospitalFloorManager::InstanceConstructionFloor(bool addDepartments, bool extendHospital) {
    SceneObject& floorObject = World::get().instantiate(_floorTemplate, _floorGrid.get());
    floorObject.setSiblingIndex(_constructionSiblingIndex);
    auto& floor = floorObject.require<HospitalFloor>();
    floor.Init();
    // Must be read before AddHospitalFloor counts this floor. With a height of 3 and 2 floors
    // built, the new one sits at 6.
    floorObject.setLocalPosition({0, _floorHeight * static_cast<float>(_gridLogic->floorsBuilt()), 0});
    if (_roof) _roof->setLocalPosition(_roof->localPosition() + glm::vec3(0, _floorHeight, 0));
    _gridLogic->AddHospitalFloor(&floor, addDepartments, extendHospital);
    if (_hospitalCamera) _hospitalCamera->addFloor(_floorHeight);
    return floor;
}

void HospitalFloorManager::addFloorFromAfar() {
    const auto row = nextFloor();
    if (!row) return;
    // Without this step, index 0 would still be the old top floor, and keepFloor would write to
    // rooms such as 201 in place of 301.
    DepartmentGridLogic::ExtendHospital(DepartmentGridLogic::DepartmentsByRow());
    keepFloor(*row);
}

bool HospitalFloorManager::AddExpansionFloor(bool saveToProfile, bool onRuntime) {
    const auto row = nextFloor();
    if (!row) return false;
    const HospitalFloor& floor = InstanceConstructionFloor(true, true);
    // Comes after the floor has joined the grid, for the room numbers, and before the event, so
    // that listeners find the floor in the profile.
    if (saveToProfile) keepFloor(*row);
    OnNewHospitalFloorAdded.raise();
    if (onRuntime) {
        if (_hospitalCamera) _hospitalCamera->ZoomOutToWholeHospital(0);
        const auto& places = floor.Departments();
        // Runs from right to left, so the place with the expansion floor itself is started last,
        // after its empty neighbours.
        for (int i = static_cast<int>(places.size()) - 1; i >= 0; --i)
            _gridLogic->start(places[static_cast<std::size_t>(i)]->Init(
                _gridLogic, i == 0 ? DepartmentType::EXPANSION_FLOOR : DepartmentType::EMPTY));
    }
    return true;
}

// A profile without an entry for the wing has no floor in construction. With 1 completed of 2
// owned the answer is true.
bool HospitalFloorManager::ExistsAFloorInConstruction(int wingIdx) const {
    const auto floors = profile().HospitalExtraFloors.get(wingIdx);
    return floors && floors->completedExtraFloors < floors->ownedExtraFloors;
}

HospitalFloorManager::FloorAmountAndLimit HospitalFloorManager::GetFloorAmountAndLimit(int wingIdx) {
    const int current = profile().GetOwnedRoomAmount(DepartmentType::EXPANSION_FLOOR, wingIdx);
    const auto limit = DataManager::Instance()->GeneralDataMap.get(GeneralDataEntriesId::MaxExpansionFloors);
    // If the tables hold no limit, the current amount serves as one, which leaves no room for
    // another floor.
    return {current, limit ? limit->Intvalue : current};
}

}  // namespace game
