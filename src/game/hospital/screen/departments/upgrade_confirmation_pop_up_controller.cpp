/*
 * Sets a department's present figures beside those of its next level, with the price and the
 * building time, and starts the upgrade when the player agrees. showDepartment fills the pop-up,
 * and from then on frameStep keeps the time current. showCost stores the price in _doUpgradeCost,
 * which the accept button and the way to the shop both use, so it has to run before either can be
 * tapped. Accepting checks the builders and the money once more instead of relying on what was
 * shown.
 */
#include "game/hospital/screen/departments/upgrade_confirmation_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/boosts/consumable_manager.h"
#include "game/boosts/perks_helper.h"
#include "game/core/conventions/durations.h"
#include "game/core/extensions.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/logic_rows.h"
#include "game/hospital/screen/departments/department_payments.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/research/research_topic_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/button_highlight_controller.h"

#include <algorithm>

namespace game {
namespace {

const Registered<UpgradeConfirmationPopUpController> registered;

std::string written(float seconds) { return Constants::formatTime(TimeSpan::fromSeconds(seconds), false); }

/// How many questions the player can look into, today or once the research department has its next level.
std::string openTopics(bool atNextLevel) {
    const auto research = ResearchTopicManager::Instance();
    return std::to_string(std::ranges::count_if(research->ResearchTopicStatus, [&](const auto& topic) {
        return research->IsResearchTopicValid(topic.first, atNextLevel);
    }));
}

}  // namespace

void UpgradeConfirmationPopUpController::Comparison::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(container, title, current, arrow, upgraded));
}

// The choice rests on the written text, so two values that are written alike count as equal. With
// "3" and "4" the line reads 3, arrow, 4. With "3" and "3" the first figure and the arrow go, and
// upgraded is left to show 3 in the colour of current.
void UpgradeConfirmationPopUpController::Comparison::show(const std::string& before, const std::string& after) const {
    current->setText(before);
    upgraded->setText(after);
    // What gets better stands out; what doesn't shows once.
    const bool isBetter = before != after;
    for (const auto& part : {current, arrow}) part->object().setActive(isBetter);
    if (!isBetter) upgraded->setColor(current->color());
}

void UpgradeConfirmationPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_notEnoughCurrencyButton, _teamNote, _upgradeCost, _upgradeCostGradient,
                                    _upgradeTimeCostGradient, _upgradeTimeCostLabel, _level, _staff, _time, _poolCap,
                                    _researchTopics, _poolCapIcon, _poolCapIcons, _upgradeConfirmationAcceptText));
    fields.method("OnGoToShop", this, &UpgradeConfirmationPopUpController::OnGoToShop);
}

void UpgradeConfirmationPopUpController::showDepartment() {
    ButtonHighlightController::InitializeBelow(object(), enumName(_department->DepartmentType()));
    _titleText->setText(localised(_department->DepartmentData()->Namelocalizedkey) + " | " +
                        localised("MissionList/Mission_Room_Level") + " " +
                        std::to_string(_department->CurrentLevel()));
    _onCloseAction = [] { AnalyticsManager::UIElementClicked("UPPU_002"); };
    offer(PopUpButtonIndexes::ACCEPT, _upgradeConfirmationAcceptText, [this] { OnDoUpgrade(); });
    offer(PopUpButtonIndexes::DECLINE, "General/Message_Cancel", [this] {
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
        AnalyticsManager::UIElementClicked("UPPU_002");
        Close();
    });
    UpdateDescriptionText();
    showCost();
    showTime();
    _teamNote->setActive(_department->doesTeamLeaveForBuilders());
}

// The price isn't asked for again here, so it stays as showCost found it. showTime dereferences
// _department, hence the check for frames on which there is none.
void UpgradeConfirmationPopUpController::frameStep() {
    DepartmentPopUpController::frameStep();
    // A builder may leave while the question is open.
    if (_department) showTime();
}

void UpgradeConfirmationPopUpController::UpdateDescriptionText() const {
    const auto& row = *_department->DepartmentData();
    const int level = _department->CurrentLevel();
    // Each line hands over a function from a level to its text, which is called twice: for a
    // department at level 2, with 2 and with 3. Every such function must therefore have an answer
    // for the level after the current one.
    const auto compare = [level](const Comparison& line, const auto& valueAt) {
        line.show(valueAt(level), valueAt(level + 1));
    };
    compare(_level, [](int at) { return std::to_string(at); });
    compare(_staff, [&](int at) { return std::to_string(getStaffSlots(row, at)); });
    compare(_time, [&](int at) { return written(_department->GetIdealWorkingCycleTime(at, false)); });
    compare(_poolCap, [&](int at) { return std::to_string(DepartmentObjectLogic::getPoolCapacity(row, at)); });
    _poolCap.title->setText(DepartmentObjectLogic::getPoolCapacityName(row));
    showPictureOf(row.DEPARTMENTLOGICTYPE, _poolCapIcons, *_poolCapIcon);
    // The whole line goes when the department has no name for its capacity, so the title has to be
    // written before this test.
    _poolCap.container->setActive(!_poolCap.title->text().empty());
    if (row.DEPARTMENTLOGICTYPE == DepartmentLogicType::EnergyRegenerator)
        _time.title->setKey("DepartmentMenus/PopUp_DoUpgrade_Rest");
    if (row.DEPARTMENTLOGICTYPE == DepartmentLogicType::SecondaryCashGenerator)
        _time.title->setKey("DepartmentMenus/PopUp_DoUpgrade_Sale");
    // Judged by the next level, so a first place counts: with 0 now and 1 after the upgrade the
    // line shows, with 0 after it the line goes.
    _staff.container->setActive(getStaffSlots(row, level + 1) > 0);
    // Each research has its own time.
    const bool isResearch = row.DEPARTMENTLOGICTYPE == DepartmentLogicType::Research;
    // Time and research topics take each other's place, so exactly one of these two lines is
    // switched on.
    _time.container->setActive(!isResearch);
    _researchTopics.container->setActive(isResearch);
    if (isResearch) _researchTopics.show(openTopics(false), openTopics(true));
}

void UpgradeConfirmationPopUpController::showCost() {
    _doUpgradeCost = DepartmentContainerLogic::GetUpgradePrice(_department->GetDepartmentUpgradeBundleID());
    _upgradeCost.show(_doUpgradeCost);
    // The perk is looked up by the currency of this price, so showCost has to fetch the price
    // first.
    _upgradeCostGradient->setEnabled(DepartmentContainerLogic::GetCurrentLowerCostPerkValue(_doUpgradeCost.currency) >
                                     0);
    const bool canPay = DepartmentPayments::canPay(_doUpgradeCost);
    // Both buttons follow from the same answer, so the player gets either the accept button or the
    // one for too little currency, not both.
    setShown(PopUpButtonIndexes::ACCEPT, canPay);
    _notEnoughCurrencyButton->setActive(!canPay);
}

void UpgradeConfirmationPopUpController::showTime() const {
    // The delay is that of the level the upgrade starts from, not of the one it leads to.
    _upgradeTimeCostLabel->setText(
        written(DepartmentObjectLogic::getUpgradeDelay(*_department->DepartmentData(), _department->CurrentLevel())));
    _upgradeTimeCostGradient->setEnabled(ConsumableManager::Instance()->IsBuilderEffectActive() ||
                                         PerksHelper::GetPerkBonus(DepartmentPerksIds::LowerDepartmentBuildTime) > 0);
}

void UpgradeConfirmationPopUpController::OnDoUpgrade() const {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_A);
    // Null when the department is gone. Both branches below test it, so neither touches
    // _department without having one; the tap is then sounded and reported, and nothing is built.
    const auto limits = _department ? _department->getSceneController()->Limits() : nullptr;
    // A builder may have left since the question came up.
    if (limits && !limits->IsUpgradingAvailable())
        limits->explainWhyNoUpgrade();
    else if (limits && DepartmentPayments::canPay(_doUpgradeCost))
        _department->Container()->UpgradeRoom(false);
    AnalyticsManager::UIElementClicked("UPPU_001");
}

void UpgradeConfirmationPopUpController::OnGoToShop() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    DepartmentPayments::openStoreFor(_doUpgradeCost, openAgain());
    Close();
    AnalyticsManager::UIElementClicked("UPPU_003");
}

}  // namespace game
