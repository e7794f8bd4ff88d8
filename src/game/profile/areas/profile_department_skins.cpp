/*
 * Keeps track of which skins the player owns, which ones the departments show, and which
 * departments are locked. A department shows a new skin at once, while the owned number rises only
 * when the callback of the item request runs. Skins for use are requested until there is one for
 * each department of the type. Locks are held in DepartmentsLocked; DepartmentLockState is the
 * older record, still consulted so that an unlocked department isn't locked again when the locks
 * are first filled.
 */
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/skin_tables.h"
#include "game/profile/item_request.h"
#include "game/profile/profile_manager.h"

#include <algorithm>

namespace game {

// Skins

int ProfileHospital::GetUsedDepartmentSkinAmount(std::string_view skinID) const {
    // A department whose skin isn't set equals no id and isn't counted.
    return static_cast<int>(std::ranges::count_if(
        DepartmentsOwned, [&](const auto& department) { return department->CurrentDepartmentSkinId == skinID; }));
}

void ProfileHospital::RegisterDepartmentSkinInstance(const RecordPtr<ProfileDepartmentData>& targetDepartment,
                                                     const std::string& departmentSkinKey, bool registerAsCurrent,
                                                     const std::string& reason, const std::string& location,
                                                     const std::string& reasonDetails) {
    // This branch asks for one more piece and doesn't touch targetDepartment, which must be valid
    // only when the skin is to be shown.
    if (!registerAsCurrent)
        return requestItem(departmentSkinKey, reason, location, reasonDetails, [departmentSkinKey] {
            // The key is captured by value and the profile fetched anew, so the callback needs
            // nothing from this call if it runs later.
            ProfileManager::Instance()->LocalProfileData->AddDepartmentSkinToThePlayer(departmentSkinKey);
        });
    targetDepartment->CurrentDepartmentSkinId = departmentSkinKey;
    requestSkinForEachDepartment(departmentSkinKey, targetDepartment->Type, reason, location, reasonDetails);
}

void ProfileHospital::requestSkinForEachDepartment(const std::string& skin, DepartmentType type,
                                                   const std::string& reason, const std::string& location,
                                                   const std::string& reasonDetails) const {
    const auto departments = static_cast<int>(std::ranges::count(DepartmentsOwned, type, &ProfileDepartmentData::Type));
    // With 3 departments of the type and 1 skin owned, the request goes out for a total of 3; with
    // 3 owned, nothing is asked.
    if (GetOwnedDepartmentSkinAmount(skin) >= departments) return;
    requestMissingItems(skin, departments, reason, location, reasonDetails, [skin, departments] {
        int& owned = ProfileManager::Instance()->LocalProfileData->OwnedDepartmentSkins.findOrAdd(skin);
        // Sets a least number instead of adding. Two requests for 3 that overlap leave 3, not 6,
        // and a number that has meanwhile grown to 4 isn't lowered.
        owned = std::max(owned, departments);
    });
}

void ProfileHospital::RequestMissingDepartmentSkins() const {
    // A type of which the player has no department needs 0 skins, so no request is made for it.
    for (const auto& [type, row] : DataManager::Instance()->RoomsTypeDataMap)
        requestSkinForEachDepartment(DEFAULT_DEPARTMENT_SKIN_PREFIX + enumName(type), type,
                                     PlayerDataUpdateReasons::InitialValue, Constants::QORV_INITIALIZATION,
                                     Constants::REASON_GACHA_SKINS);
}

void ProfileHospital::AddDepartmentSkinToThePlayer(const std::string& departmentSkinKey) {
    ++OwnedDepartmentSkins.findOrAdd(departmentSkinKey);
}

void ProfileHospital::MigrateOldDepartmentSkins() {
    // A single owned skin of whatever type is enough to skip the migration.
    if (!OwnedDepartmentSkins.empty()) return;
    for (const auto& department : DepartmentsOwned) {
        // It was asked for already, and will come.
        if (department->CurrentDepartmentSkinId.value_or("") != "") continue;
        // Several departments of one type may ask for the same total here, which the callback's
        // maximum absorbs.
        RegisterDepartmentSkinInstance(department, DEFAULT_DEPARTMENT_SKIN_PREFIX + enumName(department->Type), true,
                                       PlayerDataUpdateReasons::ItemBought, Constants::QORV_DATA_MIGRATION,
                                       Constants::REASON_GACHA_SKINS);
    }
}

std::vector<std::string> ProfileManager::GetAvailableDepartmentSkinIdsForThisDepartment(
    const ProfileDepartmentData& dept) {
    Index<std::string, int> shownByOthers;
    for (const auto& other : LocalProfileData->DepartmentsOwned) {
        // Room number and wing together tell a department from others of its type.
        const bool isItself = other->RoomNumber == dept.RoomNumber && other->WingId == dept.WingId;
        if (other->Type != dept.Type || isItself) continue;
        // This is a reference into the profile, so asking for the available skins also fills in
        // the default skin of other departments that have none.
        auto& skin = other->CurrentDepartmentSkinId;
        if (!skin || skin->empty()) skin = ProfileHospital::DEFAULT_DEPARTMENT_SKIN_PREFIX + enumName(other->Type);
        ++shownByOthers.findOrAdd(*skin);
    }
    std::vector<std::string> available;
    for (const auto& [skin, owned] : LocalProfileData->OwnedDepartmentSkins) {
        const auto row = DataManager::Instance()->SkinDepartmentDataMap.get(skin);
        if (!row || row->DEPARTMENTTYPE != dept.Type) continue;
        const int shown = shownByOthers.get(skin);
        // The department itself isn't counted among the others: with 2 owned, one shown elsewhere
        // leaves the skin available and two don't. A skin that no other shows is offered even if
        // its owned number is 0.
        if (shown == 0 || shown < owned) available.push_back(skin);
    }
    return available;
}

// Locks

void ProfileHospital::DepartmentLock(DepartmentType type, bool lockState) {
    // Unlocking writes to the older record only if the type was in fact locked, which the result
    // of remove tells.
    if (lockState)
        DepartmentsLocked.set(type, true);
    else if (DepartmentsLocked.remove(type))
        // The start of the game would lock it again.
        DepartmentLockState.set(type, false);
}

void ProfileManager::MigrateDepartmentLockState() {
    // A copy is walked, because DepartmentLock can write to DepartmentLockState during the loop.
    const auto oldLocks = LocalProfileData->DepartmentLockState;
    for (const auto& [type, isLocked] : oldLocks) LocalProfileData->DepartmentLock(type, isLocked);
}

void ProfileManager::InitializeDepartmentLockStateData() {
    // Once a single type is locked, the tables no longer decide.
    if (!LocalProfileData->DepartmentsLocked.empty()) return;
    for (const auto& [type, row] : DataManager::Instance()->RoomsTypeDataMap) {
        const auto& oldLocks = LocalProfileData->DepartmentLockState;
        // A missing entry isn't the same as an unlocked one: only a stored false keeps the table's
        // initial lock away.
        const bool isUnlocked = oldLocks.contains(type) && !oldLocks.get(type);
        // If the row says unlocked, the call finds nothing to remove and changes nothing.
        if (!isUnlocked) LocalProfileData->DepartmentLock(type, row->Initiallylocked);
    }
}

}  // namespace game
