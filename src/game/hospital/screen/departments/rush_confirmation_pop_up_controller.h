#pragma once

#include "game/hospital/screen/departments/department_pop_up_controller.h"
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"

#include <vector>

namespace game {

class ProportionalCostLogic;

/// Asks whether to rush a construction or upgrade: to finish it at once, for a price that falls as time passes.
class RushConfirmationPopUpController : public DepartmentPopUpController {
public:
    void describe(Fields& fields) override;

protected:
    void showDepartment() override;

private:
    /// The story lets the player rush the first departments for nothing.
    bool isFreeRush() const;
    void UpdateButtons() const;
    void OnDoRush();
    void finishProcess();
    std::string reasonDetails() const;

    Ref<SceneObject> _notEnoughCurrencyButton;
    Ref<Text> _countDownTimer;
    Ref<ProportionalCostLogic> _rushProcessCostCalculator;
    std::string _rushProcessConfirmationAcceptText, _closePopUpButtonKey;
    std::vector<ElementsToDeactivateByMainThread> _gameObjectsToDeactivateByMainThread;
    DateTime _tutorialStepStartTime;
};

}  // namespace game
