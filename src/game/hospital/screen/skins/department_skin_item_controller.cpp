/*
 * Fills a store card for a department skin, which the player owns in copies, and hands taps on it
 * to the notifiers. Init stores the row, lets the base class show texts and picture, and then
 * RefreshDisplay turns counts from the profile into the State that the base class draws. The base
 * Init isn't called, so the base's own _skinData stays unset; the overrides here work from
 * _skinDepartmentData instead. As canBeBought is false, the base class opens its question for
 * owned skins alone.
 */
#include "game/hospital/screen/skins/department_skin_item_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"
#include "game/data/data_manager.h"
#include "game/data/rows/skin_tables.h"
#include "game/hospital/screen/skins/skin_notifiers.h"
#include "game/hospital/screen/skins/skin_scene_controller.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

const Registered<DepartmentSkinItemController> registered;

constexpr int mainHospital = 0;

}  // namespace

void DepartmentSkinItemController::describe(Fields& fields) {
    SkinItemController::describe(fields);
    fields("_notAvailableText", _notAvailableText);
}

void DepartmentSkinItemController::Init(const RowPtr<SkinDepartmentEntriesData>& skinData,
                                        Ref<SkinSceneController> parentController) {
    _skinDepartmentData = skinData;
    _parentController = parentController;
    showRow(skinData->Departmentskinid, skinData->Namelocalizedkey, skinData->Descriptionlocalizedkey,
            {skinData->Imageassetname, skinData->Imageassetbundlename});
    // A skin whose id starts with the default prefix is described as coming with the room, any
    // other as coming from boxes. Showasavailable is checked first, so a row without it says "not
    // for sale" whatever its id is.
    const bool comesWithRoom = skinData->Departmentskinid.starts_with(ProfileHospital::DEFAULT_DEPARTMENT_SKIN_PREFIX);
    _notAvailableText->setKey(!skinData->Showasavailable ? "Skins/Store_NotForSale"
                              : comesWithRoom            ? "Skins/Store_WithRoom"
                                                         : "Skins/Store_InBoxes");
    RefreshDisplay();
}

void DepartmentSkinItemController::RefreshDisplay() {
    const LocalProfileData& profile = *ProfileManager::Instance()->LocalProfileData;
    const std::string& skin = _skinDepartmentData->Departmentskinid;
    // Copies count what is owned, worn counts those in use. With 3 copies, 1 worn and 1
    // department, hasNoPlace is true: copies are left, but each department is taken. With 2
    // copies, both worn, isWorn is true and hasNoPlace is false, so the two never hold together.
    // Without any copies both are false. The card then reads worn before owned, such as "1/3".
    // Here isCurrent keeps its default, so the picture isn't tinted.
    const int copies = profile.GetOwnedDepartmentSkinAmount(skin), worn = profile.GetUsedDepartmentSkinAmount(skin);
    const int departments = profile.GetOwnedRoomAmount(_skinDepartmentData->DEPARTMENTTYPE, mainHospital);
    InternalUIRefresh({.isOwned = copies > 0,
                       .isWorn = copies > 0 && worn >= copies,
                       .hasNoPlace = worn < copies && worn >= departments,
                       .isAvailable = _skinDepartmentData->Showasavailable,
                       .amount = fmt::format("{}/{}", worn, copies)});
}

// The preview needs a place for this department type; a null answer hides the card's preview
// button at the next refresh.
bool DepartmentSkinItemController::canBePreviewed() const {
    return DepartmentContainerLogic::placeForSkinPreview(_skinDepartmentData->DEPARTMENTTYPE) != nullptr;
}

void DepartmentSkinItemController::OnPreviewSkinTap() {
    _parentController->ActivatePreviewModeOnHospital();
    SkinDepartmentsNotifier::TriggerSkinPreview(_skinDepartmentData->Departmentskinid);
    SkinDepartmentsNotifier::ToggleSkinPreview(true, _skinDepartmentData->Departmentskinid);
}

// Nothing is written to the profile here. The notifier gets the department type and the skin,
// because which department will wear the copy is still to be chosen.
void DepartmentSkinItemController::OnApplySkinTap() {
    SkinDepartmentsNotifier::TriggerChooseMechanic(_skinDepartmentData->DEPARTMENTTYPE,
                                                   _skinDepartmentData->Departmentskinid);
}

}  // namespace game
