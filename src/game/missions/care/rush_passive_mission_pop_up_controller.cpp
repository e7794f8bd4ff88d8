/*
 * Runs the pop-up that offers to end a care mission at once. Init hands the remaining time and the
 * hourly price to the cost calculator, whose callbacks then drive the buttons, the countdown and
 * the closing. Accepting leads to OnDoRush, which places the order at the current cost, or opens
 * the store when the player can't pay.
 */
#include "game/missions/care/rush_passive_mission_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/durations.h"
#include "game/core/extensions.h"
#include "game/hospital/screen/departments/department_payments.h"
#include "game/hospital/screen/departments/proportional_cost_logic.h"
#include "game/missions/care/care_rush_order.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/profile/records/profile_mission_data.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/internet_not_detected_pop_up_controller.h"

#include <stdexcept>

namespace game {
namespace {

const Registered<RushPassiveMissionPopUpController> registered;

}  // namespace

void RushPassiveMissionPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_notEnoughCurrencyButton, _countDownTimer, _rushProcessCostCalculator,
                                    _gameObjectsToDeactivateByMainThread));
}

void RushPassiveMissionPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    _popUpModel = std::dynamic_pointer_cast<RushPassiveMissionPopUpModel>(model);
    if (!_popUpModel) throw std::invalid_argument("the pop-up for a rush needs its own model");
    // The model is shared and may outlive the pop-up, so the action checks its Ref before it
    // calls.
    model->onAcceptAction = [self = Ref(this)] {
        if (self) self->OnDoRush();
    };
    model->onDeclineAction = [this] { Close(); };
    PopUpController::Init(model);
    _tutorialStepStartTime = TimeManager::Instance()->CurrentTime();
    // The free price and the callbacks are set before the calculator's Init, so that whatever it
    // reports from then on finds them in place.
    if (PassiveMissionManager::isRushFree(_popUpModel->passiveMission->id)) _rushProcessCostCalculator->makeFree();
    _rushProcessCostCalculator->UpdateCostAction = [this] { UpdateButtons(); };
    _rushProcessCostCalculator->UpdateSecondsAction = [this](TimeSpan timeLeft) {
        Constants::formatTimeAndSetText(_countDownTimer, timeLeft, true);
    };
    // The patient is well without it.
    _rushProcessCostCalculator->EndAction = [this] { Close(); };
    _rushProcessCostCalculator->Init(_popUpModel->ProcessRemainingTime, _popUpModel->pricePerHour);
    for (const auto& waiting : _gameObjectsToDeactivateByMainThread) waiting.TryToDeactivate();
    // The second callback closes the pop-up, while the empty first one leaves it open. The answer
    // may come after the pop-up has gone, hence the Ref.
    start(InternetNotDetectedPopUpController::CheckNetworkConnectionRoutine([] {},
                                                                            [self = Ref(this)] {
                                                                                if (self) self->Close();
                                                                            }));
}

void RushPassiveMissionPopUpController::UpdateButtons() const {
    // Exactly one of the two buttons shows. As the cost falls from 6 to 5, a player who owns 5
    // gets the accept button.
    const bool canPay = DepartmentPayments::canPay(_rushProcessCostCalculator->currentCost());
    setShown(_buttonObjects.at(static_cast<std::size_t>(PopUpButtonIndexes::ACCEPT)), canPay);
    setShown(_notEnoughCurrencyButton, !canPay);
}

void RushPassiveMissionPopUpController::OnDoRush() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    // Read once, so that the check, the store and the order all use the same cost although it
    // keeps falling.
    const GameBundle::Price cost = _rushProcessCostCalculator->currentCost();
    if (!DepartmentPayments::canPay(cost)) return DepartmentPayments::openStoreFor(cost);
    _rushProcessCostCalculator->StopUpdating();
    // A refused order stops here, so the tutorial step is reported only for a rush that was
    // placed.
    if (!CareRushOrder::place(_popUpModel->passiveMission->id, cost)) return;
    if (_rushProcessCostCalculator->isFreeRush() && AnalyticsManager::isTutorialStepTarvoMissionActive())
        AnalyticsManager::GeneralTutorialStepTarvo("037", "RushPassive", "036", "StartPassive",
                                                   TimeManager::Instance()->CurrentTime() - _tutorialStepStartTime);
}

}  // namespace game
