// A skin that the player tries shows in the first department that could wear it, and the view comes near.
#include "engine/render/camera.h"
#include "game/core/input/input_camera.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/skin_tables.h"
#include "game/hospital/screen/skins/skin_loaders.h"
#include "game/hospital/screen/skins/skin_notifiers.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"

#include <algorithm>

namespace game {

// Each place listens, so one toggle reaches them all, and OnDepartmentPreview has to sort out
// which of them acts.
void DepartmentContainerLogic::created() {
    SkinDepartmentsNotifier::OnDepartmentSkinPreviewToggle.add(this, &DepartmentContainerLogic::OnDepartmentPreview);
}

// The choice depends only on the grid and the type, so all places that ask during one toggle agree
// on the answer. Departments under construction are passed over. Null when there is no grid or no
// match.
Ref<DepartmentContainerLogic> DepartmentContainerLogic::placeForSkinPreview(DepartmentType type) {
    const auto grid = World::get().find<DepartmentGridLogic>();
    if (!grid) return nullptr;
    const auto& places = grid->DepartmentContainerList();
    const auto found = std::ranges::find_if(places, [type](const auto& place) {
        return place->GetCurrentRoomType() == type && place->GetCurrentRoomState() != DepartmentState::OnConstruction;
    });
    return found == places.end() ? nullptr : *found;
}

void DepartmentContainerLogic::OnDepartmentPreview(bool toggle, const std::string& departmentSkinIdToPreview) {
    const auto room = _currentRoomObject ? _currentRoomObject->componentBelow<SkinDepartmentLoader>() : nullptr;
    if (!room) return;
    const auto camera = _gridLogic->InputCamera();
    // An empty skin id ends the preview just as switching it off does.
    if (!toggle || departmentSkinIdToPreview.empty()) {
        // Only the place that showed the preview goes on. Clearing the flag in the same step keeps
        // a second switch-off from moving the camera again.
        if (!std::exchange(amITheDepartmentUsedForSkinPreview, false)) return;
        room->ShowCurrentDepartmentSkin();
        return camera->SetCameraToPosition(_prePreviewCameraPos);
    }
    const auto tables = DataManager::Instance();
    const auto row = tables->SkinDepartmentDataMap.get(departmentSkinIdToPreview);
    if (!row)
        return GameLog::LogError("A department skin was not found with departmentSkinId {} to preview. Aborting.",
                                 departmentSkinIdToPreview);
    if (!tables->RoomsTypeDataMap.contains(row->DEPARTMENTTYPE))
        return GameLog::LogError("A department type data was not found with DEPARTMENTTYPE {}. Aborting.",
                                 enumName(row->DEPARTMENTTYPE));
    // The other places stop here, so one department changes and the camera gets one target.
    if (placeForSkinPreview(row->DEPARTMENTTYPE) != this) return;
    amITheDepartmentUsedForSkinPreview = true;
    // Read before the zoom below moves the camera.
    _prePreviewCameraPos = camera->GetMainCamera()->object().position();
    room->ShowDepartmentSkin(departmentSkinIdToPreview);
    _gridLogic->ZoomToTargetRoom(object().position());
}

}  // namespace game
