#pragma once

#include "engine/base/enums.h"
#include "engine/base/hold.h"
#include "game/backend/bridge/game_bundle.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"

#include <string>
#include <vector>

namespace game {

class DepartmentGroupMenuLogic;
class DepartmentSkinsGroupMenuLogic;
class HospitalMainViewController;
class ProportionalCostLogic;
class RoomBehaviourBase;

/// `DISCHARGE` ends the running cycle of the room at once.
NAMED_ENUM(DepartmentGroupMenuButtons, INFO, CANCEL, FINISH, UPGRADE, BEDS, DISCHARGE, THEMES, PERKS, MAX)

/// What the player can rush (finish at once, for a price) in a room.
NAMED_ENUM(RushType, None, PatientGeneration, RushPatientDischarge, RushPatientToWard, SecondaryCashRush)

/// One button of a department's menu.
class DepartmentGroupMenuButtonLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init(Ref<DepartmentGroupMenuLogic> controller) { _controller = controller; }
    void OnButtonClick();

    bool isShownIn(DepartmentState state) const;
    DepartmentGroupMenuButtons type() const { return buttonType; }

private:
    DepartmentGroupMenuButtons buttonType{};
    /// The states of the department in which the button shows. Some buttons have rules of their own.
    std::vector<DepartmentState> statesToShowButton;
    Ref<DepartmentGroupMenuLogic> _controller;
};

/// The "department group" is the menu of the selected room: what the player can do with it.
class DepartmentGroupMenuLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    void Init(Ref<HospitalMainViewController> controller);
    void OnShowDepartmentGroup(Ref<DepartmentObjectLogic> department);
    void OnHideDepartmentGroup();
    bool isChoosingSkin() const { return _gestureBlock.isHeld(); }

    void OnButtonClick(DepartmentGroupMenuButtons button);
    /// None when there is no such button.
    Ref<DepartmentGroupMenuButtonLogic> GetDepartmentButtonOfType(DepartmentGroupMenuButtons type) const;

    /// The buttons of the menu that was shown last, for the guide.
    static inline std::vector<Ref<DepartmentGroupMenuButtonLogic>> CurrentButtonsList;

    static RushType GetRushTypeForDepartmentLogic(DepartmentLogicType logicType);
    static std::string GetDischargeLabelKey(DepartmentLogicType logicType);
    /// The price of ending a room's cycle at once, for each hour that is left.
    static GameBundle::Price GetDischargeBundlePrice(DepartmentLogicType logicType);
    /// Ends the running cycle of a department's room for what that costs now. False, and nothing is paid, when there is
    /// nothing to end or the player lacks the money.
    static bool discharge(const DepartmentObjectLogic& department);

private:
    void UnsubscribeEvents();
    void UpdateDepartmentGroupInfo();
    void UpdateDepartmentGroupButtons();
    bool isShown(const DepartmentGroupMenuButtonLogic& button) const;
    bool CanShowDischargeButton() const;
    bool canShowDischarge() const;
    void roomChanged() { _isRoomChanged = true; }
    void SetBedsInfo();
    void ResetDischargeCost();

    void ShowUpgradeDepartmentMenu();
    void ShowPerkUpgradeDepartmentMenu();
    bool CanShowThemesButton() const;
    void ShowDepartmentSkinsSubMenu();
    void CancelDepartmentSkinsSubMenu();
    void checkForDischargeFlow();

    // From the scene
    Ref<Text> DepartmentInformation;
    Ref<Image> _departmentIcon;
    std::vector<Ref<DepartmentGroupMenuButtonLogic>> buttons;
    Ref<Text> _bedsLabel, _dischargeTextLabel;
    Ref<Image> _discargeIcon;
    /// Pictures by `RushType`.
    std::vector<std::string> _callToActionImageGroup;
    Ref<ProportionalCostLogic> _dischargeCostCalculator;
    Ref<SceneObject> _buttonsContainer;
    Ref<DepartmentSkinsGroupMenuLogic> _departmentSkinsGroupMenuLogic;
    std::vector<ElementsToDeactivateByMainThread> _gameObjectsToDeactivateByMainThread;

    Ref<HospitalMainViewController> _sceneController;
    Ref<DepartmentObjectLogic> _selectedDepartmentLogic;
    /// The room whose cycle can be rushed; none for other departments.
    Ref<RoomBehaviourBase> _selectedDepartmentBehaviour;
    bool _isRoomChanged = false;
    /// While the player chooses a skin, the view stands still.
    Hold _gestureBlock;
    std::string _missionToUnlockDischargeRush;
    int _levelToUnlockUpgrade = -1;
};

}  // namespace game
