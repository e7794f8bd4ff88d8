/*
 * Fills a pop-up with the name, status, figures and perk of one department. showDepartment sets
 * the parts that stay the same while the pop-up is open, then hands over to
 * setInfoDescriptionForDepartment, which chooses between a countdown for construction or upgrade
 * and the figures of the work cycle. Both halves are virtual, so a derived pop-up can replace
 * either and keep the choice between them. The choice is remembered in _showsPending; frameStep
 * compares it with the department's state and fills the pop-up again when the two differ. Research
 * departments get a last pass that replaces the usual figures with those of the active boost.
 */
#include "game/hospital/screen/departments/department_info_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/boosts/perks_helper.h"
#include "game/core/conventions/durations.h"
#include "game/core/extensions.h"
#include "game/data/data_manager.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/hospital/simulation/rooms/room_behaviour_base.h"
#include "game/profile/records/profile_department_data.h"
#include "game/ui/audio_manager.h"
#include "game/ui/staff_boost_hud_handler.h"
#include "game/ui/time_label_logic.h"

#include <cmath>

namespace game {
namespace {

const Registered<DepartmentInfoPopUpController> registered;

}  // namespace

void DepartmentInfoPopUpController::describe(Fields& fields) {
    DepartmentPopUpController::describe(fields);
    describeMembers(
        fields,
        MEMBERS(_departmentName, _departmentStatus, _activeInfoContainer, _extraInfoContainer, _extraInfoCurrentValue,
                _extraInfoTotalValue, _extraInfoIcon, _extraInfoIcons, _staffValue, _earningContainer, _earningTitle,
                _earningValue, _dischargingContainer, _dischargingValue, _attractingContainer, _attractingValue,
                _energyConsumptionContainer, _energyConsumptionValue, _onPendingProcessInfoContainer,
                _onPendingProcessTimerValue, _boostTypeContainer, _boostPercentage, _boostTimeRemaining, _boostTypeText,
                _boostPercentageText, _boostTimeRemainingText, _earningsBoostReward, _cycleTimeBoostReward,
                _departmentPerkContainer, _perkTypeTitle, _perkAmount));
}

void DepartmentInfoPopUpController::showDepartment() {
    _titleText->setKey("DepartmentInfo/Info_Menu_Title");
    _departmentName->setText(inItsColor(localised(_department->DepartmentData()->Namelocalizedkey)));
    setInfoDescriptionForDepartment();
    setDepartmentPerkInfo();
    offer(PopUpButtonIndexes::ACCEPT, "General/Message_Confirm",
          [] { AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_D); });
    // A boost may run out while the pop-up is open, which changes the status and boost lines of a
    // research department, so the description is filled again. The handler can also run when no
    // department is held, hence the check before anything reads _department.
    GameBoostsManager::Instance()->OnGameBoostEnd.add(this, [this](const auto& /*ended*/) {
        if (_department) setInfoDescriptionForDepartment();
    });
}

void DepartmentInfoPopUpController::frameStep() {
    DepartmentPopUpController::frameStep();
    // Fills the pop-up again only when construction or an upgrade has started or ended since the
    // last fill, not on each frame. The check of _department must come first, because isPending
    // dereferences it.
    if (_department && shownModel && isPending() != _showsPending) setInfoDescriptionForDepartment();
}

bool DepartmentInfoPopUpController::isPending() const {
    return _department->State() == DepartmentState::OnConstruction ||
           _department->State() == DepartmentState::Upgrading;
}

void DepartmentInfoPopUpController::setInfoDescriptionForDepartment() {
    // Stored before anything else, since the rest of the method and frameStep both rely on it. If
    // it kept an old value, frameStep would see a difference on each frame and refill the pop-up
    // endlessly.
    _showsPending = isPending();
    const std::string status = !_showsPending ? getDepartmentWorkStatus()
                               : _department->State() == DepartmentState::Upgrading
                                   ? "DepartmentInfo/Upgrade_status"
                                   : "DepartmentInfo/Construction_status";
    _departmentStatus->setText(
        formatText(localised("DepartmentInfo/Info_Menu_Status_Desc"), {inItsColor(localised(status))}));
    _activeInfoContainer->setActive(!_showsPending);
    _onPendingProcessInfoContainer->setActive(_showsPending);
    if (_showsPending)
        setPendingDescription();
    else
        setWorkCycleDescription();
    // Has to follow the work cycle figures: it hides the lines of the active container and then
    // turns on its own three, so running it earlier would let the usual lines come back.
    if (_department->GetDepartmentLogicType() == DepartmentLogicType::Research) setInfoForResearchDepartmentType();
}

std::string DepartmentInfoPopUpController::getDepartmentWorkStatus() const {
    const DepartmentLogicType logic = _department->GetDepartmentLogicType();
    RoomDiagnosticWarning warning = _department->GetLastDiagnosticWarning();
    // Max stands for no warning. In that case the last diagnostic status decides instead, and only
    // when that is Max too does the department count as working well.
    if (warning == RoomDiagnosticWarning::Max) warning = _department->GetLastDiagnosticStatus();
    if (logic == DepartmentLogicType::Research) {
        // Research is judged by whether a boost is active, not by the room's diagnostics, so the
        // warning found above plays no part here.
        return GameBoostsManager::Instance()->GetFirstActiveGameBoost(true)
                   ? "ResearchDepartment/OnGoingResearch_Status"
                   : "ResearchDepartment/Idle_Status";
    }
    switch (warning) {
        case RoomDiagnosticWarning::Capacity:
            // The same lack of capacity reads differently by department: a patient generator is
            // reported as full, the others as short of beds.
            return logic == DepartmentLogicType::PatientGenerator ? "DepartmentInfo/Work_status_Full"
                                                                  : "DepartmentInfo/Work_status_Beds";
        case RoomDiagnosticWarning::Function: return "DepartmentInfo/Work_status_Patients";
        case RoomDiagnosticWarning::StaffEfficiency: return "DepartmentInfo/Work_status_Staff";
        case RoomDiagnosticWarning::StaffEnergy: return "DepartmentInfo/Work_status_Staff_Energy";
        case RoomDiagnosticWarning::Max: return "DepartmentInfo/Work_status_OK";
        default: return "";
    }
}

void DepartmentInfoPopUpController::setPendingDescription() {
    const auto& record = *_department->ProfileDepartmentData();
    const DateTime start = DateTime::fromFileTime(
        _department->State() == DepartmentState::Upgrading ? record.UpgradeStartTime : record.ConstructionStartTime);
    // The countdown starts only when the end lies after the start. Otherwise the label keeps what
    // it showed before.
    if (_department->ProcessEnd() > start)
        _onPendingProcessTimerValue->Init(start, _department->ProcessEnd(), nullptr, nullptr);
}

// Figures

void DepartmentInfoPopUpController::setWorkCycleDescription() {
    // A room at rest tells how long it would take.
    const float running = _department->GetWorkingCycleTime();
    // A running time of zero or less means that no cycle is going on, and the ideal time for the
    // current level takes its place. With 0 running and an ideal of 90 seconds, the lines below
    // show 90 seconds.
    const TimeSpan cycle = TimeSpan::fromSeconds(
        running > 0 ? running : _department->GetIdealWorkingCycleTime(_department->CurrentLevel(), false));
    _staffValue->setText(std::to_string(_department->ProfileDepartmentData()->StaffData.size()));
    // All the optional lines go off first, because the method runs again on each refill and the
    // switch only turns lines on. A type without a case of its own, such as Research, leaves them
    // all hidden.
    for (const auto& line : {_extraInfoContainer, _earningContainer, _dischargingContainer, _attractingContainer,
                             _energyConsumptionContainer})
        line->setActive(false);
    switch (_department->GetDepartmentLogicType()) {
        case DepartmentLogicType::PatientGenerator:
            Constants::formatTimeAndSetText(_attractingValue, cycle, false);
            _attractingContainer->setActive(true);
            showStored("DepartmentInfo/Info_Menu_Desc_Patients");
            break;
        case DepartmentLogicType::CashGenerator:
        case DepartmentLogicType::SecondaryCashGenerator:
            _earningTitle->setText(formatText(localised("DepartmentInfo/Info_Menu_Desc_Earnings"),
                                              {inItsColor(formatAmount(_department->GetCashGenerated()))}));
            Constants::formatTimeAndSetText(_earningValue, cycle, false);
            _earningContainer->setActive(true);
            showStored("DepartmentInfo/Info_Menu_Desc_Earning_Pool");
            break;
        case DepartmentLogicType::CashLimiter:
            Constants::formatTimeAndSetText(_dischargingValue, cycle, false);
            _dischargingContainer->setActive(true);
            break;
        case DepartmentLogicType::ContentUnlocker:
            // The sign is dropped, so a consumption of -5 is shown as 5.
            _energyConsumptionValue->setText(fmt::format("{}", std::abs(_department->getEnergyConsumption())));
            _energyConsumptionContainer->setActive(true);
            break;
        default: break;
    }
    _earningsBoostReward->set(_department->CurrentStaffSkillBonusFactor());
    showCycleTimeBonus(true);
}

void DepartmentInfoPopUpController::showStored(const std::string& titleKey) const {
    _extraInfoCurrentValue->setKey(titleKey);
    // Reads as the amount in store over the most that fits, for example 3/10.
    _extraInfoTotalValue->setText(formatAmount(_department->GetCurrentResourceGenerated()) + "/" +
                                  formatAmount(_department->GetTotalResourceCapacity()));
    showPictureOf(_department->GetDepartmentLogicType(), _extraInfoIcons, *_extraInfoIcon);
    _extraInfoContainer->setActive(true);
}

void DepartmentInfoPopUpController::showCycleTimeBonus(bool isPartlyOfStaff) const {
    const auto room = _department->RoomBehaviour();
    // Rounded to two decimals, so 0.1262 becomes 0.13. A department without a room shows a bonus
    // of 0.
    const float bonus = room ? std::round(room->GetTotalBonusPercent() * 100) / 100 : 0;
    // With false, the staff's share counts as 0 and the whole bonus is treated as extra.
    const float ofStaff = isPartlyOfStaff ? _department->CurrentStaffEmpathyBonusFactor() : 0;
    for (const auto& view : _cycleTimeBoostReward) {
        view->set(bonus);
        // The highlight marks a bonus that the staff's share does not account for. The tolerance
        // is half of the 0.01 rounding step: a share of 0.124 against a rounded bonus of 0.12
        // differs by 0.004 and stays plain, while 0.20 against 0.25 is highlighted.
        view->ShowExtraBoostHighlightContainer(std::abs(bonus - ofStaff) > 0.005f);
    }
}

void DepartmentInfoPopUpController::setInfoForResearchDepartmentType() const {
    // The children are hidden before the three boost lines are shown; in the opposite order, those
    // among the children would vanish again.
    for (const auto& line : _activeInfoContainer->children()) line->setActive(false);
    for (const auto& line : {_boostTypeContainer, _boostPercentage, _boostTimeRemaining}) line->setActive(true);
    const auto boost = GameBoostsManager::Instance()->GetFirstActiveGameBoost(true);
    // A boost without its data row is treated like no boost at all, since the description key
    // comes from that row. The timer is not started then, so the dash goes straight into its
    // label.
    if (!boost || !boost->boostData) {
        for (const auto& value : {_boostTypeText, _boostPercentageText, _boostTimeRemainingText->TextLabel})
            value->setText("–");
        return;
    }
    _boostTypeText->setKey(boost->boostData->Boosttypedesc);
    // The multiplier is a fraction: 0.25 shows as 25%.
    _boostPercentageText->setText(fmt::format("{}%", std::lrint(boost->localEffectMultiplier() * 100)));
    _boostTimeRemainingText->Init(boost->startTimeDt(), boost->endTime(), nullptr, nullptr);
}

void DepartmentInfoPopUpController::setDepartmentPerkInfo() const {
    const auto tables = DataManager::Instance();
    const DepartmentPerksIds perk = tables->GetPerkIDforDepartmentType(_department->DepartmentType());
    const auto row = tables->PerkEntriesDataMap.get(perk);
    const int level = _department->CurrentPerkLevel();
    // The row is tested first because the lines below read its name and values. A perk at level 0,
    // or one whose bonus is not above zero, hides the whole container, so atLevel is never asked
    // for a level below 1.
    const bool hasPerk = row && level >= 1 && PerksHelper::GetPerkBonus(perk) > 0;
    _departmentPerkContainer->setActive(hasPerk);
    if (!hasPerk) return;
    _perkTypeTitle->setKey(row->Namelocalizedkey);
    const float value = atLevel(row->Perkvalues, level);
    // Values below 1 are taken as fractions and shown as a percentage, the others as plain whole
    // numbers: 0.15 gives 15%, 5 gives 5, and exactly 1 gives 1, not 100%.
    _perkAmount->setText(value < 1 ? fmt::format("{}%", std::lrint(value * 100))
                                   : fmt::format("{}", std::lrint(value)));
}

}  // namespace game
