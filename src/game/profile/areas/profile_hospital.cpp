/*
 * Keeps the wings, extra floors and rooms of the player's profile, together with the manager's
 * indexes over them. The profile's room list holds the records; the manager points to the same
 * shared records from one map by wing and room number and from another by staff id. A changed
 * field of a room is therefore seen through either way in, while a new or removed room or staff
 * member has to be entered on both sides, which the manager's methods do. A room starts out under
 * construction, is finished, then staffed and upgraded, and a start time of -1 says that no such
 * work is running.
 */
#include "game/profile/areas/profile_hospital.h"

#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/naming.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/logic_rows.h"
#include "game/data/types/mission_types.h"
#include "game/profile/profile_manager.h"

#include <algorithm>
#include <iterator>

namespace game {
namespace {

std::int64_t nowAsFileTime() { return TimeManager::Instance()->CurrentTime().toFileTime(); }

}  // namespace

// Wings and floors

void ProfileHospital::CreateNewHospital() {
    // The size before the push becomes the wing's number, so the number is also its index in the
    // list, which GetHospitalWing relies on. With two wings owned, the new one is number 2.
    const int wing = static_cast<int>(HospitalWingsOwned.size());
    HospitalWingsOwned.push_back(std::make_shared<ProfileHospitalData>(wing, HospitalDepartmentSlots));
}

// Throws std::out_of_range for a wing that isn't owned, where GetDepartment would answer null. A
// negative number becomes a huge index and throws as well.
RecordPtr<ProfileHospitalData> ProfileHospital::GetHospitalWing(int wing) const {
    return HospitalWingsOwned.at(static_cast<std::size_t>(wing));
}

// Rooms under construction already take up a place. With the default of 12 slots, 11 rooms leave
// space and 12 don't.
bool ProfileHospital::HasMoreSpaceInHospital(int wing) const {
    return std::ranges::count(DepartmentsOwned, wing, &ProfileDepartmentData::WingId) < HospitalDepartmentSlots;
}

void ProfileHospital::CreateNewHospitalExpansionFloor(int wing) {
    // The reference is to the map's own slot, so filling it below stores the record. The first
    // floor bought in a wing creates it, and the owned count then runs ahead of the completed one
    // until FinishHospitalFloorExpansion is called.
    auto& floors = HospitalExtraFloors.findOrAdd(wing);
    if (!floors) floors = std::make_shared<ProfileExpansionFloorData>();
    ++floors->ownedExtraFloors;
}

void ProfileHospital::FinishHospitalFloorExpansion(int wing) {
    // Call it once for each bought floor: the completed floors go up by one without a look at how
    // many are owned. A wing that never bought a floor has no record and stays as it is.
    if (const auto floors = HospitalExtraFloors.get(wing)) ++floors->completedExtraFloors;
}

int ProfileHospital::GetExtraFloorsAmount(int wing) const {
    const auto floors = HospitalExtraFloors.get(wing);
    return floors ? floors->completedExtraFloors : 0;
}

// Departments

RecordPtr<ProfileDepartmentData> ProfileHospital::CreateNewDepartmentEntry(int wing, int roomNumber,
                                                                           DepartmentType type) {
    // Neither free space nor a room already standing at this number is checked here;
    // ProfileManager::CreateNewDepartmentEntry looks for the latter before it calls.
    const auto department = std::make_shared<ProfileDepartmentData>(wing, roomNumber, type);
    department->ConstructionStartTime = nowAsFileTime();
    DepartmentsOwned.push_back(department);
    // Counted after the push, so the new room is included and the number starts from 1: the third
    // room of its type in the wing gets 3.
    const int number = static_cast<int>(std::ranges::count_if(
        DepartmentsOwned, [&](const auto& other) { return other->WingId == wing && other->Type == type; }));
    RegisterDepartmentSkinInstance(
        department, DEFAULT_DEPARTMENT_SKIN_PREFIX + enumName(type), true, PlayerDataUpdateReasons::InitialValue,
        Naming::Conventions::DepartmentAnalyticEventName(type, number), Constants::REASON_GACHA_SKINS);
    return department;
}

void ProfileHospital::RemoveDepartmentEntry(int wing, int roomNumber) {
    // Pointers are compared, so just the record that GetDepartment finds is dropped. When it finds
    // none, the null matches no room and the list stays as it was.
    std::erase(DepartmentsOwned, GetDepartment(wing, roomNumber));
}

void ProfileHospital::FinishConstructionInDepartment(int wing, int roomNumber) {
    if (const auto department = GetDepartment(wing, roomNumber)) department->ConstructionStartTime = -1;
}

void ProfileHospital::StartUpgradeInDepartment(int wing, int roomNumber, bool isPerkUpgrade) {
    const auto department = GetDepartment(wing, roomNumber);
    if (!department) return;
    department->UpgradeStartTime = nowAsFileTime();
    // Kept only as a note on the running upgrade. DepartmentLevelUp doesn't read it but is told
    // the kind again by its caller, and the two have to agree.
    department->IsUpgradingPerk = isPerkUpgrade;
}

// Leaves the levels and IsUpgradingPerk alone. DepartmentLevelUp stops the clock itself, so a
// successful upgrade doesn't need this call.
void ProfileHospital::FinishDepartmentUpdate(int wing, int roomNumber) {
    if (const auto department = GetDepartment(wing, roomNumber)) department->UpgradeStartTime = -1;
}

void ProfileHospital::DepartmentLevelUp(int wing, int roomNumber, bool wasPerkUpgrade) {
    const auto department = GetDepartment(wing, roomNumber);
    if (!department) return;
    // The condition picks the field itself, not a copy of it, so the increment lands in the
    // record. No highest level is checked here.
    ++(wasPerkUpgrade ? department->PerkLevel : department->Level);
    department->UpgradeStartTime = -1;
    department->IsUpgradingPerk = false;
}

void ProfileHospital::UpdateDepartmentEfficiency(int wing, int roomNumber, int efficiency) {
    if (const auto department = GetDepartment(wing, roomNumber)) department->Efficiency = efficiency;
}

// Searches the list from the front and answers null when nothing matches, which the methods that
// take a wing and room number must test for. ProfileManager::GetDepartmentData answers the same
// question from its index.
RecordPtr<ProfileDepartmentData> ProfileHospital::GetDepartment(int wing, int roomNumber) const {
    const auto found = std::ranges::find_if(DepartmentsOwned, [&](const auto& department) {
        return department->WingId == wing && department->RoomNumber == roomNumber;
    });
    return found == DepartmentsOwned.end() ? nullptr : *found;
}

// The list is a new one but its records are shared: changing a room in it changes the profile,
// while adding or erasing entries doesn't.
RecordList<ProfileDepartmentData> ProfileHospital::GetDepartmentsbyWing(int wingIdx) const {
    RecordList<ProfileDepartmentData> departments;
    std::ranges::copy_if(DepartmentsOwned, std::back_inserter(departments),
                         [wingIdx](const auto& department) { return department->WingId == wingIdx; });
    return departments;
}

// Numbers follow the order of the list, not the room numbers. If rooms 101, 203 and 102 of one
// type were added in that order, 203 is number 2, and it becomes number 1 once 101 is removed. A
// room that isn't in the list gets 1.
int ProfileHospital::GetDepartmentInstanceNumber(const ProfileDepartmentData& departmentData) const {
    int number = 0;
    for (const auto& other : DepartmentsOwned) {
        if (other->WingId != departmentData.WingId || other->Type != departmentData.Type) continue;
        ++number;
        if (other->RoomNumber == departmentData.RoomNumber) return number;
    }
    return 1;
}

int ProfileHospital::GetOwnedRoomAmount(DepartmentType type, int wing) const {
    const auto floors = HospitalExtraFloors.get(wing);
    // Floors are counted in their own record, not as rooms. A wing without such a record falls
    // through to the count of rooms below.
    if (type == DepartmentType::EXPANSION_FLOOR && floors) return floors->ownedExtraFloors;
    return static_cast<int>(std::ranges::count_if(DepartmentsOwned, [&](const auto& department) {
        return department->WingId == wing && department->Type == type;
    }));
}

int ProfileHospital::GetOwnedRoomAmountNotInConstruction(DepartmentType type, int wing) const {
    return static_cast<int>(std::ranges::count_if(DepartmentsOwned, [&](const auto& department) {
        return department->WingId == wing && department->Type == type && department->isBuilt();
    }));
}

// What goes on in a department

bool ProfileHospital::canAddStaffToDepartment(const RecordPtr<ProfileDepartmentData>& data) {
    // No record, a type without a row in the table and a room still under construction all lead to
    // the answer no.
    const auto row = data ? DataManager::Instance()->RoomsTypeDataMap.get(data->Type) : nullptr;
    if (!row || !data->isBuilt()) return false;
    // The number of places depends on the room's level. With two places, a second member still
    // fits (1 < 2) and a third doesn't (2 < 2 fails).
    return static_cast<int>(data->StaffData.size()) < getStaffSlots(*row, data->Level);
}

// False can mean that there is no such room or that it takes nobody more; only the second case is
// logged. The manager enters the member in its index only on true.
bool ProfileHospital::AddStaffToDepartment(int wing, int roomNumber, int staffId) {
    const auto department = GetDepartment(wing, roomNumber);
    if (!department) return false;
    if (!canAddStaffToDepartment(department)) {
        GameLog::LogError("Trying to put staffId {} in a already level cap reached department!", staffId);
        return false;
    }
    department->StaffData.push_back(staffId);
    return true;
}

int ProfileHospital::RemoveStaffToDepartment(int wing, int roomNumber, int staffId) {
    const auto department = GetDepartment(wing, roomNumber);
    if (!department) return -1;
    auto& staff = department->StaffData;
    const auto place = std::ranges::find(staff, staffId);
    if (place == staff.end()) {
        GameLog::LogError("Trying to remove staffId {} from a department it wasnt there!!", staffId);
        return -1;
    }
    // What follows the erased member moves up, so the returned iterator stands at the place that
    // became free. Taking 9 out of {7, 9, 4} leaves {7, 4} and answers 1.
    return static_cast<int>(staff.erase(place) - staff.begin());
}

void ProfileHospital::SetStartWorkingCycleTime(const RecordPtr<ProfileDepartmentData>& data, std::int64_t time) {
    if (data) data->WorkingStartTime = time;
}

void ProfileHospital::SaveSpecialState(const RecordPtr<ProfileDepartmentData>& data, int value) {
    // Leaving early on an equal value keeps the log to real changes. The state is stored as a
    // plain number and read as a GrindRoomState only for the message.
    if (!data || data->SpecialState == value) return;
    GameLog::LogWarning("Saving : {}, state: {}", enumName(data->Type), enumName(static_cast<GrindRoomState>(value)));
    data->SpecialState = value;
}

void ProfileHospital::SaveInternalValue(const RecordPtr<ProfileDepartmentData>& data, int value) {
    if (data) data->InternalNumber = value;
}

// Departments by room, and staff by department

void ProfileManager::CreateNewDepartmentEntry(int wing, int roomNumber, DepartmentType type) {
    const auto index = static_cast<std::size_t>(wing);
    // GetDepartmentData throws for a wing that has no map yet, so the size is compared first.
    const auto existing = index < DepartmentsByWingMap.size() ? GetDepartmentData(wing, roomNumber) : nullptr;
    if (existing) {
        GameLog::LogError(
            "Unable to create new department. RoomNumber already created. Room: {}; Type Old: {}, New: {}; "
            "PlayerLevel: {}",
            roomNumber, enumName(existing->Type), enumName(type), LocalProfileData->PlayerRankAndLevel->Level);
        return;
    }
    const auto department = LocalProfileData->CreateNewDepartmentEntry(wing, roomNumber, type);
    // The first room of the wing that comes next brings that wing's map with it: with maps for
    // wings 0 and 1, a room in wing 2 adds the third.
    if (index == DepartmentsByWingMap.size()) DepartmentsByWingMap.emplace_back();
    if (index < DepartmentsByWingMap.size()) DepartmentsByWingMap[index].add(roomNumber, department);
}

void ProfileManager::RemoveDepartmentEntry(int wing, int roomNumber) {
    LocalProfileData->RemoveDepartmentEntry(wing, roomNumber);
    DepartmentsByWingMap.at(static_cast<std::size_t>(wing)).remove(roomNumber);
}

RecordPtr<ProfileDepartmentData> ProfileManager::GetDepartmentData(int wing, int roomNumber) const {
    return DepartmentsByWingMap.at(static_cast<std::size_t>(wing)).get(roomNumber);
}

void ProfileManager::AddStaffToDepartment(int wing, int roomNumber, int staffId) {
    // A refused member must leave the index untouched, and then there is nothing to save either.
    if (!LocalProfileData->AddStaffToDepartment(wing, roomNumber, staffId)) return;
    StaffUsedByDepartments.add(staffId, GetDepartmentData(wing, roomNumber));
    SaveAfterFrame();
}

int ProfileManager::RemoveStaffToDepartment(int wing, int roomNumber, int staffId) {
    StaffUsedByDepartments.remove(staffId);
    SaveAfterFrame();
    return LocalProfileData->RemoveStaffToDepartment(wing, roomNumber, staffId);
}

void ProfileManager::ReplaceStaffOfDepartment(const RecordPtr<ProfileDepartmentData>& department,
                                              const std::vector<int>& staffIds) {
    // The old ids have to leave the index before the list is overwritten, or members who lost
    // their place would still point to this room. The department must not be null, its number of
    // places isn't checked, and no save is asked for here.
    for (const int id : department->StaffData) StaffUsedByDepartments.remove(id);
    department->StaffData = staffIds;
    for (const int id : staffIds) StaffUsedByDepartments.set(id, department);
}

// Gives staff members new ids and builds the index again, since its keys are the old ids. newId is
// asked once for each entry, and -1 takes the member out: {4, 7, 9} becomes {4, 5} when 7 maps to
// -1 and 9 to 5. The erase comes before the indexing so that -1 never becomes a key.
void ProfileManager::RenumberStaffOfDepartments(const std::function<int(int)>& newId) {
    StaffUsedByDepartments.clear();
    for (const auto& department : LocalProfileData->DepartmentsOwned) {
        for (int& id : department->StaffData) id = newId(id);
        std::erase(department->StaffData, -1);
        for (const int id : department->StaffData) StaffUsedByDepartments.add(id, department);
    }
}

// Goes through the rooms in the index across the wings, those under construction included; each
// match adds 1.
int ProfileManager::GetTotalDepartmentsOfType(DepartmentType deptType) const {
    int total = 0;
    for (const auto& wing : DepartmentsByWingMap)
        for (const auto& [room, department] : wing) total += department->Type == deptType;
    return total;
}

// Answers 0 when the player has no room of the type.
int ProfileManager::GetHighestLevelForDepartmentsOfType(DepartmentType deptType) const {
    int highest = 0;
    for (const auto& wing : DepartmentsByWingMap)
        for (const auto& [room, department] : wing)
            if (department->Type == deptType) highest = std::max(highest, department->Level);
    return highest;
}

}  // namespace game
