#pragma once

#include "game/backend/bridge/game_bundle.h"
#include "game/data/index.h"
#include "game/hospital/simulation/grid/building_orders.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/hospital/simulation/hospital_floor.h"

#include <string>
#include <vector>

namespace game {

class HospitalMainViewController;
class InputCamera;
struct HospitalMainViewModel;
struct SmallPopUpModel;

/// The grid is the hospital's places, floor by floor, with the one department (room) that the player has selected.
///
/// A place has an index, from the left of the top floor to the right of the ground floor, which moves on when a floor
/// is added. Its room number stays: the floor times 100, plus its place on the floor from 1.
class DepartmentGridLogic : public Component {
public:
    void describe(Fields& fields) override;

    /// Puts all departments of the profile into their places, or those that the model names.
    Routine Init(Ref<HospitalMainViewController> controller,
                 std::shared_ptr<const HospitalMainViewModel> hospitalModel);
    void DestroyAllDepartments();
    /// The hospital on the screen, once all its departments are in their places; else none.
    static Ref<DepartmentGridLogic> openOne();

    // Places
    static int DepartmentsSlots();
    static int DepartmentsByRow();
    static void setDepartmentsSlots(int slots);
    static void setDepartmentsByRow(int slots);
    static void ExtendHospital(int extraRooms);
    /// `rooms` is the number of places on each floor.
    static void ChangeHospitalDimensions(int rooms, int floors);
    static int HospitalFloorCount() { return DepartmentsSlots() / DepartmentsByRow(); }
    static int GetFloorFromGrid(int gridIndex);
    static int GetPosInFloorFromGrid(int gridIndex);
    static int GetRoomNumberFromGrid(int gridIndex);
    static int GetGridFromRoomNumber(int roomNumber);
    static int GetRoomNumberFromFloorAndSlotIndex(int floor, int slotIndex) { return floor * 100 + slotIndex + 1; }
    /// Adds a floor on top of the others.
    void AddHospitalFloor(Ref<HospitalFloor> hospitalFloor, bool addDepartments, bool extendHospital);

    Ref<game::InputCamera> InputCamera() const { return _inputCamera; }
    Ref<HospitalMainViewController> SceneController() const { return _sceneController; }
    /// All places, by their index.
    const std::vector<Ref<DepartmentContainerLogic>>& DepartmentContainerList() const {
        return _departmentContainerList;
    }
    /// None for an index outside the grid.
    Ref<DepartmentContainerLogic> containerAt(int gridIndex) const;
    Ref<DepartmentObjectLogic> departmentAt(int gridIndex) const;
    /// The department in a room of the hospital that is on the screen; none without one.
    static Ref<DepartmentObjectLogic> departmentInRoom(int roomNumber);
    int floorsBuilt() const { return static_cast<int>(_hospitalFloors.size()); }
    void CleanTargetRoom(int roomIndex);
    void ResetTargetRoom(int roomIndex);

    // ---- Where to build (build_sites.cpp) ----
    bool IsConstructionPossible(int slots, const DepartmentDataEntriesData& data) const;
    /// Offers the free places where a department fits, or ends the offer. A filter leaves only some of them; an empty
    /// one all.
    void ToggleSelectionState(bool activate, const RowPtr<DepartmentDataEntriesData>& data,
                              const std::vector<int>& gridIdxFilter);
    /// Shows whoever taps another place where the department can be built; without one to build, where to get one.
    void pointToOffers() const;
    /// True when the department may NOT stand on the floor.
    bool CheckFloorAvailability(int gridIdx, const DepartmentDataEntriesData& roomData) const;
    /// How many of the type come before the one that the player would buy next.
    static int ownedOrOrdered(DepartmentType type);
    /// The price of the next department of a type, with all discounts.
    static int GetDepartmentCost(DepartmentType depType, int ownedAmount);
    static GameBundle::Price priceOf(DepartmentType type, int ownedAmount);
    /// Begins the work of a paid order, unless that was done before.
    void startWork(const BuildingOrder& order);
    /// Ends at once the construction, upgrade or cycle that began at `startTime`. False when it is over already.
    bool finishWork(int roomNumber, std::int64_t startTime);
    /// Buys the chosen type of department, and builds it there once it is paid.
    void SetRoomAsConfirmedForBuilding(int gridIndex);
    void InstantContructionForRoom(int idx);
    void CompleteHospitalExpansionConstructionFloor(Ref<HospitalFloor> hospitalFloorContainer);
    /// The free place that was tapped last.
    Ref<DepartmentObjectLogic> LastPlacementSelectedForConstruction;

    // ---- Cancelling, rushing, upgrading (department_changes.cpp) ----
    void CancelCurrentDepartmentProcess();
    void OnCancelConstructionConfirmed();
    void OnCancelUpgradeConfirmed();
    void FinishCurrentDepartmentProcess();

    // ---- The selected department, and questions about all (grid_selection.cpp) ----
    /// The index of the selected department; -1 for none.
    int CurrentSelectedIndex() const { return _currentSelectedIndex; }
    void OnRoomSelection(int gridIndex);
    /// False when the department was the selected one.
    bool OnRoomDeselection(int gridIndex);
    void DeselectLastRoom() { OnRoomDeselection(_currentSelectedIndex); }
    bool IsDepartmentSelected(int gridIndex) const { return gridIndex == _currentSelectedIndex; }
    void ForceOnAttentionButtonClick(int idx);

    DepartmentType GetCurrentDepartmentType() const;
    int GetCurrentDepartmentLevel() const;
    StaffCategory GetRequiredStaffForCurrentDepartment() const;
    float GetCurrentDepartmentEfficiency() const;
    bool CanAddStaffToCurrentDepartment() const;

    bool AddStaffToSelectedRoom(int staffId);
    bool AddStaffToRoom(int gridIdx, int staffId);
    bool IsStaffAssignedToSelectedRoom(int staffID) const;
    std::vector<int> GetStaffAssignedToSelectedRoom() const;
    void RemoveStaffFromCurrentDepartment(int staffId);
    void RemoveStaffFromDepartment(int gridIdx, int staffId);
    void startPassiveMission(int gridIdx, const std::shared_ptr<ProfileProcessingPassiveMissionData>& passiveMission);
    void endPassiveMission(int gridIdx, const std::shared_ptr<ProfileProcessingPassiveMissionData>& passiveMission);

    void ToggleEditMode(bool enable);
    void TogglePreviewMode(bool enable);

    Ref<DepartmentContainerLogic> GetFirstDepartmentOfType(DepartmentType type) const;
    std::vector<Ref<DepartmentObjectLogic>> GetDepartmentsInState(DepartmentState state) const;
    std::vector<Ref<DepartmentObjectLogic>> GetDepartmentsInConstruction() const {
        return GetDepartmentsInState(DepartmentState::OnConstruction);
    }
    Ref<DepartmentObjectLogic> GetFirstDepartmentOfTypeInConstruction(DepartmentType type) const;
    std::vector<Ref<DepartmentObjectLogic>> GetAllDepartmentsOfTypeInState(DepartmentType type,
                                                                           DepartmentState state) const;

    // Camera
    void ZoomToTargetRoom(const glm::vec3& roomPosition);
    void ZoomToWholeHospital();
    void ZoomOut();
    void ZoomOutInstantly();
    void SetTargetRoomForCameraPosition(int roomNumber, bool useZoomOut);

private:
    void numberPlaces();
    /// What stands where, in the order in which it opens.
    struct PlannedPlace {
        int gridIndex;
        DepartmentType type;
    };
    using Plan = std::vector<PlannedPlace>;
    /// The plan that the profile holds. What makes no sense there is left out.
    Plan savedPlan() const;
    static Plan presetPlan(const std::vector<DepartmentType>& types);
    /// The department in a place that should have one, or none with an error.
    Ref<DepartmentObjectLogic> expectedAt(int gridIndex) const;
    /// The selected department, or none with an error that names the question.
    Ref<DepartmentObjectLogic> selected(std::string_view question) const;
    bool fitsAt(int gridIndex, const DepartmentDataEntriesData& data) const;

    Ref<game::InputCamera> _inputCamera;
    /// The floors, from top to bottom.
    std::vector<Ref<HospitalFloor>> _hospitalFloors;
    std::vector<Ref<DepartmentContainerLogic>> _departmentContainerList;
    Ref<HospitalMainViewController> _sceneController;
    int _currentSelectedIndex = -1;
    bool _isOpen = false;

    // Keys of the questions before a construction or upgrade is cancelled or rushed
    std::string _cancelConfirmationGenericTitle;
    std::string _cancelBuildConfirmationTitle, _cancelBuildConfirmationDescription;
    std::string _cancelUpgradeConfirmationTitle, _cancelUpgradeConfirmationDescription;
    std::string _cancelBuildConfirmationAcceptText, _cancelBuildConfirmationDeclineText;
    std::string _finishBuildConfirmationTitle, _finishBuildConfirmationDesc;
    std::string _finishUpgradingConfirmationTitle, _finishUpgradingConfirmationDesc;
    std::string _finishBuildConfirmationDeclineText;
};

}  // namespace game
