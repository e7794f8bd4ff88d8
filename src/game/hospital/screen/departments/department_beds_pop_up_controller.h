#pragma once

#include "game/hospital/screen/departments/department_pop_up_controller.h"

namespace game {

class CashLimiterRoom;
class ProportionalCostLogic;

/// Shows a ward's beds, and sends the next patient home at once if the player pays for it.
class DepartmentBedsPopUpController : public DepartmentPopUpController {
public:
    void describe(Fields& fields) override;

protected:
    void showDepartment() override;

private:
    void SetBedsInfo();
    void ResetDischargeCost();
    std::string whyNobodyLeaves() const;
    void UpdateButtons() const;
    void OnDischargeNow();
    void OnClosePopUpButton();
    void OnGoToShop();

    Ref<SceneObject> _notEnoughCurrencyButton;
    Ref<Text> _capacityLabel, _usedBedsLabel, _nextDischargeTitle, _nextDischargeTimer;
    /// When the next patient goes home, and what it costs to have that now.
    Ref<SceneObject> _dischargeFacts;
    Ref<ProportionalCostLogic> _dischargeCostCalculator;
    std::string _dischargeConfirmationAcceptText, _closePopUpButtonKey;
    Ref<CashLimiterRoom> _ward;
};

}  // namespace game
