/*
 * Switches the hospital between its normal screen and two modes, one for looking at a skin and one
 * for picking the room that gets it. Each mode has a flag, flipped by its toggle, which also shows
 * the mode's own HUD and hides the usual bars. The closing methods turn a mode off only if it is
 * on, and then hand control back to the store. Init has to come first, since the toggles reach the
 * grid and the player's bar through the controller it stores.
 */
#include "game/hospital/screen/skins/skin_modes.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/core/input/input_camera.h"
#include "game/data/data_manager.h"
#include "game/data/rows/skin_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/screen/skins/skin_notifiers.h"
#include "game/hospital/screen/skins/skin_scene_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/profile/records/profile_department_data.h"

#include <algorithm>
#include <ranges>

namespace game {
namespace {

const Registered<SkinModes> registered;

}  // namespace

void SkinModes::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_hudSkinPreviewMode, _hudDepartmentSkinChooseMechanic, _topBar, _eventHud, _previewedSkinName));
    fields.method("ClosePreviewMode", this, &SkinModes::ClosePreviewMode);
    fields.method("CloseDepartmentSkinChooseMechanic", this, &SkinModes::CloseDepartmentSkinChooseMechanic);
}

void SkinModes::Init(Ref<HospitalMainViewController> controller) {
    _sceneController = controller;
    // This flag is static and outlives the hospital's screen, so a preview left open before must
    // not carry over.
    SkinDepartmentsNotifier::IsInPreviewMode = false;
    _hudSkinPreviewMode->setActive(false);
    _hudDepartmentSkinChooseMechanic->setActive(false);
    SkinComponentsNotifier::OnSkinPreview.add(this, &SkinModes::nameHospitalSkin);
    SkinDepartmentsNotifier::OnDepartmentSkinPreviewToggle.add(this, &SkinModes::nameDepartmentSkin);
    // The skin id is copied into the routine, which needs it a frame after the event is over.
    SkinDepartmentsNotifier::OnDepartmentSkinChooseMechanic.add(
        this, [this](DepartmentType type, const std::string& skin) { start(showRoomFor(type, skin)); });
}

// An id without a row leaves the label as it was.
void SkinModes::nameHospitalSkin(const std::string& skinId) {
    if (const auto row = DataManager::Instance()->SkinDataDataMap.get(skinId))
        _previewedSkinName->setText(localised(row->Namelocalizedkey));
}

void SkinModes::nameDepartmentSkin(bool /*isPreviewed*/, const std::string& departmentSkinId) {
    if (const auto row = DataManager::Instance()->SkinDepartmentDataMap.get(departmentSkinId))
        _previewedSkinName->setText(localised(row->Namelocalizedkey));
}

void SkinModes::hideScreen(bool isHidden) const {
    _topBar->setActive(!isHidden);
    // The event's HUD may be absent; the top bar and the player's bar are required.
    if (_eventHud) _eventHud->setActive(!isHidden);
    const auto playerBar = _sceneController->PlayerHudLogic();
    playerBar->ToggleHospitalInfo(!isHidden);
    playerBar->ToggleReputationInfo(!isHidden);
    playerBar->ShowButtons(!isHidden);
    // They came with the other buttons.
    playerBar->ToggleResourceItemsInfo(false);
}

// Looking at a skin

bool SkinModes::TogglePreviewMode() {
    // Flipped first, since the grid, the HUD, the bars and the listeners below are all given the
    // new value.
    _isInPreviewMode = !_isInPreviewMode;
    _sceneController->GridLogic()->TogglePreviewMode(_isInPreviewMode);
    _hudSkinPreviewMode->setActive(_isInPreviewMode);
    _sceneController->GridLogic()->DeselectLastRoom();
    hideScreen(_isInPreviewMode);
    OnToggleHospitalPreviewMode.raise(_isInPreviewMode);
    return _isInPreviewMode;
}

void SkinModes::ClosePreviewMode() {
    // A room's preview and the hospital's are separate flags, and each is ended only if set: an
    // unconditional toggle would start the mode instead.
    if (SkinDepartmentsNotifier::IsInPreviewMode) SkinDepartmentsNotifier::ToggleSkinPreview(false);
    if (_isInPreviewMode) TogglePreviewMode();
    // The store comes last. Leaving the mode shows the hospital and reputation info again, and the
    // store then hides them for itself.
    if (const auto store = SkinSceneController::onScreen()) store->ComeBackFromPreviewMode();
}

// Choosing a department

bool SkinModes::ToggleChooseDepartmentSkinMechanic() {
    _isInChooseDepartmentSkinMechanic = !_isInChooseDepartmentSkinMechanic;
    _sceneController->GridLogic()->DeselectLastRoom();
    _hudDepartmentSkinChooseMechanic->setActive(_isInChooseDepartmentSkinMechanic);
    hideScreen(_isInChooseDepartmentSkinMechanic);
    return _isInChooseDepartmentSkinMechanic;
}

// Moves the camera to the first room that can wear the skin, and stops there. If none can, the
// camera stays where it is.
Routine SkinModes::showRoomFor(DepartmentType type, std::string departmentSkinId) {
    // By then, the store has made way.
    co_await nextFrame();
    // From the ground up.
    for (const auto& place : _sceneController->GridLogic()->DepartmentContainerList() | std::views::reverse) {
        const auto room = place->CurrentDepartment();
        // A place can be without a room, and a room without its record; neither can be asked what
        // it may wear.
        if (!room || !room->ProfileDepartmentData()) continue;
        if (!room->ProfileDepartmentData()->canWear(type, departmentSkinId)) continue;
        const auto camera = _sceneController->GridLogic()->InputCamera();
        // A floor above the middle, since the question covers the lower edge.
        constexpr float floorHeight = 3.5f;
        // For a room at height 20 the view centres on 16.5. For one at 6 it would be 2.5, so if
        // the first view were at 5, the camera would stay at 5 and not sink below it.
        const float middle = room->DepartmentImageButton()->position().y - floorHeight;
        camera->ZoomToWorldPoint({0, std::max(middle, camera->heightOfFirstView), camera->minZDistance}, false);
        co_return;
    }
}

void SkinModes::CloseDepartmentSkinChooseMechanic() {
    // The mode ends before the cancel event, because the store answers that event by coming back
    // and hiding parts of the player's bar, which the toggle has just shown.
    if (_isInChooseDepartmentSkinMechanic) ToggleChooseDepartmentSkinMechanic();
    SkinDepartmentsNotifier::TriggerCancelDepartmentSkinChooseMechanic();
}

}  // namespace game
