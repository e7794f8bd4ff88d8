#pragma once

#include "game/backend/bridge/game_bundle.h"
#include "game/data/index.h"
#include "game/hospital/simulation/department/department_object_logic.h"

#include <glm/vec3.hpp>

#include <string>

namespace game {

class DepartmentGridLogic;
class HospitalFloor;

/// A container is a place of the hospital. It holds a department (a room) or a building site, and swaps them as needed.
class DepartmentContainerLogic : public Component {
public:
    void created() override;
    /// Puts in what stands here at the start.
    Routine Init(Ref<DepartmentGridLogic> gridLogic, DepartmentType type);
    /// Replaces what stands here. The last request wins.
    Routine SelectionChangeRoomRoutine(DepartmentType targetRoomType, bool isNewRoom, bool fromHospitalSceneInit);
    void ChangeRoomToEmpty() { start(SelectionChangeRoomRoutine(DepartmentType::EMPTY, true, true)); }
    void ChangeRoomToCovered() { start(SelectionChangeRoomRoutine(DepartmentType::COVERED, false, true)); }
    void DestroyCurrentRoomObject();

    Ref<DepartmentGridLogic> GridLogic() const { return _gridLogic; }
    Ref<DepartmentObjectLogic> CurrentDepartment() const { return _currentDepartment; }
    /// The index moves on when a floor is added above.
    int GridIndex() const { return _gridIndex; }
    void setGridIndex(int gridIndex) { _gridIndex = gridIndex; }
    int WingIdx() const { return onlyWing; }
    int RoomNumber() const;
    Ref<HospitalFloor> HospitalFloorContainer;

    // What stands here
    DepartmentType GetCurrentRoomType() const;
    DepartmentState GetCurrentRoomState() const;
    bool IsDepartmentSelected() const;
    void OnRoomDoubleClick(SceneObject& target);

    // Modes of the hospital
    void ToggleEditMode(bool enable);
    /// Departments follow the preview by themselves; a place without one is reported.
    void TogglePreviewMode(bool enable);

    // Building (build_sites.cpp)
    void SetCurrentRoomAsSelected();
    void SelectAndBuildRoom();
    /// Starts the construction of a department or floor that is paid.
    void build(DepartmentType type);

    // Cancelling, rushing, upgrading (department_changes.cpp)
    bool CancelRoomConstruction();
    /// What is left of the construction or upgrade: negative when it is overdue, 0 when nothing runs.
    TimeSpan GetCurrentProcessRemainingTime() const;
    /// Pays for the next level, or that of the perk, and starts the work.
    void UpgradeRoom(bool isPerkUpgrade);
    void OnUpgradeFinished();
    /// What an upgrade costs with all discounts.
    static GameBundle::Price GetUpgradePrice(const std::string& bundleId);
    static float GetCurrentLowerCostPerkValue(CurrencyTypes upgradeCurrencyType);

    /// On some floors, the usual look of a department isn't that of the others.
    bool hasLookOfItsFloor() const;

    // Trying a skin (skin_preview.cpp)
    /// Where the player gets to see a skin for this type; none without such a department.
    static Ref<DepartmentContainerLogic> placeForSkinPreview(DepartmentType type);

private:
    void OnDepartmentPreview(bool toggle, const std::string& departmentSkinIdToPreview);

    bool hasDepartmentFor(std::string_view mode) const;
    /// A room looks different on some floors.
    std::string GetAssetName(const DepartmentDataEntriesData& roomData) const;
    bool isStillBeingBuilt(const DepartmentDataEntriesData& row) const;
    /// Waits until the template is there. Its name stays empty when there is none.
    Routine findTemplate(std::string assetName, std::string bundleName, std::string& name);

    Ref<DepartmentGridLogic> _gridLogic;
    Ref<DepartmentObjectLogic> _currentDepartment;
    int _gridIndex = -1;
    Ref<SceneObject> _currentRoomObject;
    bool amITheDepartmentUsedForSkinPreview = false;
    glm::vec3 _prePreviewCameraPos{0};
    /// Counts the requests for another room, so that a late answer to an older one does nothing.
    int _requests = 0;
};

}  // namespace game
