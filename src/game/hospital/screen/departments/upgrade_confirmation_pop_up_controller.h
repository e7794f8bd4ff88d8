#pragma once

#include "game/hospital/screen/departments/department_pop_up_controller.h"
#include "game/hospital/screen/departments/price_view.h"

namespace engine {
class TextGradient;
}

namespace game {

/// Compares a department with its next level, and starts the upgrade.
class UpgradeConfirmationPopUpController : public DepartmentPopUpController {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

protected:
    void showDepartment() override;

private:
    /// A figure before and after the upgrade.
    struct Comparison {
        Ref<SceneObject> container;
        Ref<Text> title, current, arrow, upgraded;

        void describe(Fields& fields);
        void show(const std::string& before, const std::string& after) const;
    };

    void UpdateDescriptionText() const;
    void showCost();
    void showTime() const;
    void OnDoUpgrade() const;
    void OnGoToShop();

    Ref<SceneObject> _notEnoughCurrencyButton;
    /// Says that the team has to leave.
    Ref<SceneObject> _teamNote;
    PriceView _upgradeCost;
    /// These colours show that the price and the time are lower than usual.
    Ref<TextGradient> _upgradeCostGradient, _upgradeTimeCostGradient;
    Ref<Text> _upgradeTimeCostLabel;
    Comparison _level, _staff, _time, _poolCap, _researchTopics;
    Ref<Image> _poolCapIcon;
    /// Pictures of what there will be more room for, by `DepartmentLogicType`.
    std::vector<std::string> _poolCapIcons;
    std::string _upgradeConfirmationAcceptText;
    GameBundle::Price _doUpgradeCost;
};

}  // namespace game
