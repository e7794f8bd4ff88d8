/*
 * Puts a skin's template under an object and replaces the one before it. The base class loads and
 * swaps, while its two subclasses only decide which asset is wanted: one for a piece of the
 * hospital's outside, one for a room. Both read the profile for the starting look, then follow the
 * notifiers' events. Each request ends in show(), whose routine waits for the asset and gives up
 * if a newer request has come meanwhile.
 */
#include "game/hospital/screen/skins/skin_loaders.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/data/data_manager.h"
#include "game/data/rows/skin_tables.h"
#include "game/hospital/screen/skins/skin_notifiers.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

const Registered<SkinCompositeLoader> registeredComposite;
const Registered<SkinDepartmentLoader> registeredDepartment;

}  // namespace

void SkinLoader::show(const std::string& assetName, const std::string& assetBundleName) {
    // Not its object's own: that may be switched off meanwhile.
    Routines::get().start(DoInstantiateAsset(assetName, assetBundleName), "skin " + assetName);
}

// Both names are taken by value, since the routine goes on after its caller's strings may be gone.
Routine SkinLoader::DoInstantiateAsset(std::string assetName, std::string assetBundleName) {
    // Counted before the check for the shown asset, so that going back to the present look also
    // cancels a load on its way. With A shown, a request for B is number 1 and one for A number 2:
    // the second ends at once, and B finds 1 != 2 and is dropped.
    const int request = ++_requests;
    if (assetName == _shownAsset) co_return;
    std::shared_ptr<const TemplateAsset> look;
    co_await AssetLoaderAsyncOperation::LoadAsset(assetName, assetBundleName, look);
    if (request != _requests) co_return;
    if (look) {
        // Comes after the load and only if it succeeded, while the former look is still in place.
        OnPreLoadSkin.raise();
        for (const auto& former : object().children()) {
            former->setActive(false);
            former->destroy();
        }
        // Who looks for something in the new skin must not find the old one, which goes at the end of the frame.
        World::get().instantiate(look->name, &object()).setSiblingIndex(0);
        // Set only on success, so that an asset that failed can be asked for again.
        _shownAsset = assetName;
    } else {
        // The former look stays, as no child has been touched yet.
        GameLog::Log("Missing asset: {}, bundleName: {}", assetName, assetBundleName);
    }
    OnPostInstantiateSkin.raise();
}

// The outside

void SkinCompositeLoader::describe(Fields& fields) { fields("CompositeType", CompositeType); }

void SkinCompositeLoader::created() {
    ShowCurrentSkinComposite();
    SkinComponentsNotifier::OnSkinChanged.add(this, &SkinCompositeLoader::ShowCurrentSkinComposite);
    SkinComponentsNotifier::OnSkinPreview.add(this, &SkinCompositeLoader::ShowSkinComposite);
}

// Reads the skin from the profile anew, which also ends the show of a previewed one. An id that
// the composition table doesn't know gives way to the default skin.
void SkinCompositeLoader::ShowCurrentSkinComposite() {
    const std::string& skin = ProfileManager::Instance()->LocalProfileData->CurrentSkinId;
    const bool isKnown = DataManager::Instance()->SkinCompositionBySkinIdDataMap.contains(skin);
    ShowSkinComposite(isKnown ? skin : ProfileHospital::DEFAULT_HOSPITAL_SKIN);
}

// Each loader picks the row for its own CompositeType, so one skin id gives different assets to
// different parts. Without an id or a row the present look stays.
void SkinCompositeLoader::ShowSkinComposite(const std::string& skinId) {
    if (skinId.empty())
        return GameLog::LogError(
            "A skinId is needed to load a skin composite. Assuming default skin, so loading nothing.");
    const auto row = DataManager::Instance()->GetSkinCompositeBySkinIdAndType(skinId, CompositeType);
    if (!row)
        return GameLog::LogError("A skin composite was not found with skinId {0} and type {1}. Aborting.", skinId,
                                 enumName(CompositeType));
    show(row->Assetname, row->Assetbundlename);
}

// Rooms

void SkinDepartmentLoader::describe(Fields& fields) { fields("departmentObjectLogic", departmentObjectLogic); }

// The child already there counts as shown, so a later request for that same asset loads nothing.
// Without a child both names stay empty, and ShowDepartmentSkin then has no usual look to return
// to.
void SkinDepartmentLoader::created() {
    // Rooms are named as their templates.
    if (!object().children().empty()) _usualLook = _shownAsset = object().children().front()->name;
}

void SkinDepartmentLoader::started() {
    if (!departmentObjectLogic)
        return GameLog::LogError(
            "SkinDepartmentLoader needs a DepartmentObjectLogic to retrieve specific department data. Ensure it's "
            "hooked up through the editor.");
    start(showWhenBuilt());
}

Routine SkinDepartmentLoader::showWhenBuilt() {
    // The condition holds its own copy of the reference and tests it first, as it is asked again
    // and again while the department may change.
    co_await until([department = departmentObjectLogic] {
        return department && department->ProfileDepartmentData() &&
               department->State() != DepartmentState::OnConstruction;
    });
    ShowCurrentDepartmentSkin();
    // Added only now, because the handler uses the department without a check. A skin set during
    // the wait isn't lost: the line before has just read it from the record.
    SkinDepartmentsNotifier::OnDepartmentSkinChanged.add(this, &SkinDepartmentLoader::OnDepartmentSkinChanged);
}

void SkinDepartmentLoader::ShowCurrentDepartmentSkin() {
    if (const auto& record = departmentObjectLogic->ProfileDepartmentData())
        ShowDepartmentSkin(record->CurrentDepartmentSkinId.value_or(""));
}

void SkinDepartmentLoader::ShowDepartmentSkin(const std::string& departmentSkinId) {
    if (departmentSkinId.empty())
        return GameLog::LogError(
            "A departmentSkinId is needed to load a department skin. Assuming default skin, so loading nothing.");
    const auto row = DataManager::Instance()->SkinDepartmentDataMap.get(departmentSkinId);
    // A default skin goes back to the look the room was made with if it has no row, or if the
    // floor has a look of its own. For a room made as A and now in B, a default id without a row
    // shows A again; were A still shown, the load would be skipped.
    const bool isUsual = departmentSkinId.starts_with(ProfileHospital::DEFAULT_DEPARTMENT_SKIN_PREFIX);
    // A new floor has no skins.
    if (isUsual && !_usualLook.empty() && (!row || departmentObjectLogic->Container()->hasLookOfItsFloor()))
        return show(_usualLook, AssetLoaderAsyncOperation::NULL_AB_NAME);
    if (!row)
        return GameLog::LogError("A department skin was not found with departmentSkinId {0}. Aborting.",
                                 departmentSkinId);
    show(row->Assetname, row->Assetbundlename);
}

// The event reaches the loader of each finished room, so the record is compared by wing, room
// number and type, and only the room it belongs to reacts.
void SkinDepartmentLoader::OnDepartmentSkinChanged(const RecordPtr<ProfileDepartmentData>& profileDepartmentDataToUse) {
    const auto& own = departmentObjectLogic->ProfileDepartmentData();
    const ProfileDepartmentData& changed = *profileDepartmentDataToUse;
    if (own && own->WingId == changed.WingId && own->RoomNumber == changed.RoomNumber && own->Type == changed.Type)
        ShowDepartmentSkin(changed.CurrentDepartmentSkinId.value_or(""));
}

}  // namespace game
