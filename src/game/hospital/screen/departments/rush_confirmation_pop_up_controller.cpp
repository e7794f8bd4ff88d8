/*
 * Asks whether to pay for the end of a construction or upgrade, and pays on a yes. showDepartment
 * wires the buttons and the cost calculator, which from then on drives the countdown, the choice
 * between the accept and get-more buttons, and the closing at the end. OnDoRush either sends the
 * player to the store or goes on to finishProcess. Some constructions are free at a set step of
 * the story, and then the calculator reports a cost of 0.
 */
#include "game/hospital/screen/departments/rush_confirmation_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"
#include "game/backend/reasons.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/durations.h"
#include "game/data/data_manager.h"
#include "game/hospital/screen/departments/department_payments.h"
#include "game/hospital/screen/departments/department_pop_up_models.h"
#include "game/hospital/screen/departments/proportional_cost_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"

namespace game {
namespace {

const Registered<RushConfirmationPopUpController> registered;

}  // namespace

void RushConfirmationPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_notEnoughCurrencyButton, _countDownTimer, _rushProcessCostCalculator,
                                    _rushProcessConfirmationAcceptText, _closePopUpButtonKey,
                                    _gameObjectsToDeactivateByMainThread));
}

void RushConfirmationPopUpController::showDepartment() {
    offer(PopUpButtonIndexes::ACCEPT, _rushProcessConfirmationAcceptText, [this] { OnDoRush(); });
    offer(PopUpButtonIndexes::DECLINE, _closePopUpButtonKey, _onDeclineAction);
    _tutorialStepStartTime = TimeManager::Instance()->CurrentTime();
    if (isFreeRush()) {
        GameLog::Log("This rush is for free! DepartmentType: {}, MissionIdx: {}",
                     enumName(_department->DepartmentType()), profile().MainNarrativeThread);
        // Done before the actions are set and before Init, so the first cost that UpdateButtons
        // sees is already 0.
        _rushProcessCostCalculator->makeFree();
    }
    // The actions must be in place before Init, because Init shows the price at once, and that
    // call gives the buttons their first state.
    _rushProcessCostCalculator->UpdateCostAction = [this] { UpdateButtons(); };
    _rushProcessCostCalculator->UpdateSecondsAction = [this](TimeSpan timeLeft) {
        Constants::formatTimeAndSetText(_countDownTimer, timeLeft, true);
    };
    // The work is done without it.
    _rushProcessCostCalculator->EndAction = [this] { Close(); };
    _rushProcessCostCalculator->Init(_department->Container()->GetCurrentProcessRemainingTime(),
                                     _department->GetCostsToRushCurrentProcess());
    for (const auto& waiting : _gameObjectsToDeactivateByMainThread) waiting.TryToDeactivate();
}

bool RushConfirmationPopUpController::isFreeRush() const {
    // Only constructions can be free, and only for the three types below, while the main story
    // stands exactly at the step named in the data. If that row is missing, the rush has its
    // normal price.
    if (_department->State() != DepartmentState::OnConstruction) return false;
    const auto isStoryAt = [](GeneralDataEntriesId step) {
        const auto row = DataManager::Instance()->GeneralDataMap.get(step);
        return row && ProfileManager::Instance()->LocalProfileData->MainNarrativeThread == row->Intvalue;
    };
    switch (_department->DepartmentType()) {
        case DepartmentType::OPERATING_ROOM: return isStoryAt(GeneralDataEntriesId::OpRoomFreeConstructionMissionIdx);
        case DepartmentType::WARD: return isStoryAt(GeneralDataEntriesId::WardFreeConstructionMissionIdx);
        case DepartmentType::EXAMINATION_ROOM:
            return isStoryAt(GeneralDataEntriesId::ExamRoomFreeConstructionMissionIdx);
        default: return false;
    }
}

void RushConfirmationPopUpController::UpdateButtons() const {
    // Runs with each new price, so a falling price can bring the accept button back: with 10 in
    // the wallet, it appears when the cost drops from 11 to 10.
    const bool canPay = DepartmentPayments::canPay(_rushProcessCostCalculator->currentCost());
    setShown(PopUpButtonIndexes::ACCEPT, canPay);
    _notEnoughCurrencyButton->setActive(!canPay);
}

void RushConfirmationPopUpController::OnDoRush() {
    // Checked again on the press, because the balance may have changed since the buttons were last
    // updated.
    if (!DepartmentPayments::canPay(_rushProcessCostCalculator->currentCost())) {
        DepartmentPayments::openStoreFor(_rushProcessCostCalculator->currentCost());
        return AnalyticsManager::UIElementClicked("FIPU_002");
    }
    // Holds the price at the amount the player agreed to, since finishProcess reads it again. The
    // buttons go off before the payment, so that a second press can't place another.
    _rushProcessCostCalculator->StopUpdating();
    ToggleActionButtons(false);
    AnalyticsManager::UIElementClicked("FIPU_003");
    finishProcess();
}

void RushConfirmationPopUpController::finishProcess() {
    // The work may have ended since the question came up.
    if (!_department || _department->Container()->GetCurrentProcessRemainingTime() <= TimeSpan()) return;
    // The tutorial step below is reported only for a rush that was placed.
    if (!DepartmentPayments::hurry(*_department, _rushProcessCostCalculator->currentCost(), reasonDetails())) return;
    if (_rushProcessCostCalculator->isFreeRush() && AnalyticsManager::isTutorialStepTarvoMissionActive())
        AnalyticsManager::GeneralTutorialStepTarvo("023", "RushWard", "022", "BuildWard",
                                                   TimeManager::Instance()->CurrentTime() - _tutorialStepStartTime);
}

std::string RushConfirmationPopUpController::reasonDetails() const {
    // The floor comes first, so an expansion keeps its own reason whatever its state. Other
    // departments count as under construction unless they are upgrading.
    if (_department->DepartmentType() == DepartmentType::EXPANSION_FLOOR) return Constants::REASON_HOSPITAL_EXPANSION;
    return _department->State() == DepartmentState::Upgrading ? Constants::REASON_DEPARTMENT_UPGRADE
                                                              : Constants::REASON_DEPARTMENT_CONSTRUCTION;
}

}  // namespace game
