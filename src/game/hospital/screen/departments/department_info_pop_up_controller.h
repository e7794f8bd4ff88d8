#pragma once

#include "game/hospital/screen/departments/department_pop_up_controller.h"

#include <vector>

namespace game {

class StaffBoostHUDHandler;
class TimeLabelLogic;

/// Tells how a department does: what it is busy with, and what its work brings.
class DepartmentInfoPopUpController : public DepartmentPopUpController {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

protected:
    void showDepartment() override;
    /// Shows the figures of the department's work.
    virtual void setWorkCycleDescription();
    /// Shows what is left of the department's construction or upgrade.
    virtual void setPendingDescription();

    void showCycleTimeBonus(bool isPartlyOfStaff) const;

    Ref<Text> _departmentName, _departmentStatus;
    Ref<SceneObject> _activeInfoContainer;

private:
    void setInfoDescriptionForDepartment();
    void showStored(const std::string& titleKey) const;
    void setInfoForResearchDepartmentType() const;
    void setDepartmentPerkInfo() const;
    /// The key of the text that says what the department is doing.
    std::string getDepartmentWorkStatus() const;
    bool isPending() const;

    // Each line of the figures, and what it says
    Ref<SceneObject> _extraInfoContainer;
    Ref<Text> _extraInfoCurrentValue, _extraInfoTotalValue, _staffValue;
    Ref<Image> _extraInfoIcon;
    /// Pictures of what a department keeps, by `DepartmentLogicType`.
    std::vector<std::string> _extraInfoIcons;
    Ref<SceneObject> _earningContainer;
    Ref<Text> _earningTitle, _earningValue;
    Ref<SceneObject> _dischargingContainer;
    Ref<Text> _dischargingValue;
    Ref<SceneObject> _attractingContainer;
    Ref<Text> _attractingValue;
    Ref<SceneObject> _energyConsumptionContainer;
    Ref<Text> _energyConsumptionValue;
    Ref<SceneObject> _onPendingProcessInfoContainer;
    Ref<TimeLabelLogic> _onPendingProcessTimerValue;
    Ref<SceneObject> _boostTypeContainer, _boostPercentage, _boostTimeRemaining;
    Ref<Text> _boostTypeText, _boostPercentageText;
    Ref<TimeLabelLogic> _boostTimeRemainingText;
    Ref<StaffBoostHUDHandler> _earningsBoostReward;
    std::vector<Ref<StaffBoostHUDHandler>> _cycleTimeBoostReward;
    Ref<SceneObject> _departmentPerkContainer;
    Ref<Text> _perkTypeTitle, _perkAmount;

    bool _showsPending = false;
};

}  // namespace game
