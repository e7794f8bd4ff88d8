/*
 * Shows how full a ward is, counts down to its next discharge and sells that discharge at once.
 * Opening sets the buttons and the calculator's callbacks, then fills in the figures; after that,
 * a change in the ward or the end of the countdown runs the same refresh. The refresh either
 * starts the calculator, whose cost updates choose between paying and the store, or stops it and
 * tells why nobody leaves. Payment goes through the group menu's `discharge`, so both places
 * charge by the same rule.
 */
#include "game/hospital/screen/departments/department_beds_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"
#include "game/core/conventions/durations.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/hospital/screen/departments/department_group_menu_logic.h"
#include "game/hospital/screen/departments/department_payments.h"
#include "game/hospital/screen/departments/proportional_cost_logic.h"
#include "game/hospital/simulation/rooms/cash_generator_room_base.h"
#include "game/hospital/simulation/rooms/cash_limiter_room.h"
#include "game/profile/records/profile_department_data.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<DepartmentBedsPopUpController> registered;

}  // namespace

void DepartmentBedsPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_notEnoughCurrencyButton, _capacityLabel, _usedBedsLabel, _nextDischargeTitle,
                                    _nextDischargeTimer, _dischargeFacts, _dischargeCostCalculator,
                                    _dischargeConfirmationAcceptText, _closePopUpButtonKey));
    fields.method("OnGoToShop", this, &DepartmentBedsPopUpController::OnGoToShop);
}

void DepartmentBedsPopUpController::showDepartment() {
    // The cast gives null when the department has no room behaviour or isn't a ward, and the
    // pop-up closes before anything below uses `_ward`.
    _ward = dynamic_cast<CashLimiterRoom*>(_department->RoomBehaviour().get());
    if (!_ward) return Close();
    _titleText->setKey("DepartmentInfo/Beds_Menu_Title");
    offer(PopUpButtonIndexes::ACCEPT, _dischargeConfirmationAcceptText, [this] { OnDischargeNow(); });
    offer(PopUpButtonIndexes::DECLINE, _closePopUpButtonKey, [this] { OnClosePopUpButton(); });
    // The callbacks have to stand before `SetBedsInfo` starts the calculator, or its first updates
    // could be missed.
    _dischargeCostCalculator->UpdateCostAction = [this] { UpdateButtons(); };
    _dischargeCostCalculator->UpdateSecondsAction = [this](TimeSpan timeLeft) {
        Constants::formatTimeAndSetText(_nextDischargeTimer, timeLeft, true);
    };
    _dischargeCostCalculator->EndAction = [this] { SetBedsInfo(); };
    SetBedsInfo();
    // Covers changes in the ward that come while the countdown is still running.
    _ward->OnResourceAmountUpdated.add(this, &DepartmentBedsPopUpController::SetBedsInfo);
}

void DepartmentBedsPopUpController::SetBedsInfo() {
    if (!_ward) return;
    _capacityLabel->setText(std::to_string(_ward->GetCapacity()));
    _usedBedsLabel->setText(std::to_string(_ward->GetPatientsInTreatment()));
    ResetDischargeCost();
}

void DepartmentBedsPopUpController::ResetDischargeCost() {
    const TimeSpan timeLeft = _ward->GetWorkingCycleTimeLeft();
    Constants::formatTimeAndSetText(_nextDischargeTimer, timeLeft, true);
    // No time left means that no discharge is coming, so there is nothing to sell: the title gives
    // the reason instead, and both ways to pay are hidden.
    const bool canDischarge = timeLeft != TimeSpan();
    _nextDischargeTitle->setText(canDischarge ? localised("DepartmentInfo/Beds_Next") : whyNobodyLeaves());
    _dischargeFacts->setActive(canDischarge);
    if (canDischarge)
        return _dischargeCostCalculator->Init(
            timeLeft, DepartmentGroupMenuLogic::GetDischargeBundlePrice(DepartmentLogicType::CashLimiter));
    // Stopped before the buttons are hidden, because another cost update would run `UpdateButtons`
    // and bring one of them back.
    _dischargeCostCalculator->StopUpdating();
    setShown(PopUpButtonIndexes::ACCEPT, false);
    _notEnoughCurrencyButton->setActive(false);
}

std::string DepartmentBedsPopUpController::whyNobodyLeaves() const {
    // The ward's own lack of care is named first; only then is a room with a full till looked for,
    // and if there is none, the text says that there is nobody to leave.
    if (_ward->lacksCare()) return localised("DepartmentInfo/Beds_NoCare");
    const auto stopped = CashGeneratorRoomBase::withFullTill(DepartmentType::NONE);
    if (!stopped) return localised("DepartmentInfo/Beds_Nobody");
    const auto room = DataManager::Instance()->RoomsTypeDataMap.get(stopped->Type);
    return formatText(localised("DepartmentInfo/Beds_Till_Full"), {inItsColor(localised(room->Namelocalizedkey))});
}

void DepartmentBedsPopUpController::UpdateButtons() const {
    // Runs again with each cost update, because the price depends on the time left and the player
    // may become able to pay while waiting. One of the two buttons shows, never both.
    const bool canPay = DepartmentPayments::canPay(_dischargeCostCalculator->currentCost());
    setShown(PopUpButtonIndexes::ACCEPT, canPay);
    _notEnoughCurrencyButton->setActive(!canPay);
}

void DepartmentBedsPopUpController::OnDischargeNow() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_D);
    AnalyticsManager::UIElementClicked("BEPU_001");
    // A second press, while the pop-up closes, must not pay for another patient.
    ToggleActionButtons(false);
    // The price isn't taken from the label: `discharge` works it out again from the time left now,
    // and does nothing if the room can't be hurried any more.
    if (_department) DepartmentGroupMenuLogic::discharge(*_department);
}

void DepartmentBedsPopUpController::OnClosePopUpButton() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_D);
    AnalyticsManager::UIElementClicked("BEPU_002");
    Close();
}

void DepartmentBedsPopUpController::OnGoToShop() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_D);
    DepartmentPayments::openStoreFor(_dischargeCostCalculator->currentCost(), openAgain());
    Close();
    AnalyticsManager::UIElementClicked("BEPU_003");
}

}  // namespace game
