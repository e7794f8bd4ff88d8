/*
 * Shows one level of a department's perk and starts its upgrade. Initialize stores the department,
 * the perk and the level, then fills the page from the game's tables and the department's profile
 * record. The page's state is derived from that record whenever it is needed and decides which
 * button shows, while the price is worked out once and reused by the buttons and the store. After
 * Initialize only the upgrade time is refreshed at each frame; the buttons change when
 * RefreshButtons is called.
 */
#include "game/hospital/simulation/perks/perk_common_item_handler.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/boosts/consumable_manager.h"
#include "game/boosts/perks_helper.h"
#include "game/core/assets/pictures.h"
#include "game/core/conventions/durations.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/naming.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/hospital/screen/departments/department_payments.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/hospital/simulation/perks/perk_scene_controller.h"
#include "game/profile/records/profile_department_data.h"
#include "game/ui/audio_manager.h"

#include <cmath>

namespace game {
namespace {

const Registered<PerkCommonItemHandler> registered;

/// Rounded up; a share in percent.
int amountOf(float bonus, bool isShare) {
    // The float nearest to 0.15 is a hair more, and must not become 16.
    constexpr double hair = 1e-4;
    // For 0.15 as a share, the product is about 15.0000006; less the hair it is just under 15 and
    // rounds up to 15. A real fraction still goes up: 0.125 gives 13.
    return static_cast<int>(std::ceil(bonus * (isShare ? 100. : 1.) - hair));
}

std::string written(float bonus, bool isShare) {
    return std::to_string(amountOf(bonus, isShare)) + (isShare ? "%" : "");
}

}  // namespace

void PerkCommonItemHandler::describe(Fields& fields) {
    describeMembers(
        fields,
        MEMBERS(_perkTitleText, _perkDescriptionText, _perkTittleIcon, _perkPreviousPercentageIcon,
                _perkNextPercentageIcon, _departmentIcon, _perkPreviousPercentageText, _perkNextPercentageText,
                _perkUpgradeCost, _perkUpgradeTime, _perkUpgradeCostGradient, _perkUpgradeTimeGradient,
                _perkUpgradeButton, _perkInProgressButton, _perkObtained, _perkLockedButton, _needMoreCurrencyButton,
                _departmentLevelMetIcon, _perkLockedText, _perkInProgressText, _needMoreCurrencyText,
                _departmentLevelRequirementText, _departmentLevelRequirementSlider, _teamNote, _builderNote));
    fields.method("OnRequestUpgrade", this, &PerkCommonItemHandler::OnRequestUpgrade);
    fields.method("OnRequestCurrency", this, &PerkCommonItemHandler::OnRequestCurrency);
}

// The order matters: showCost must run before RefreshButtons, which compares the stored price with
// what the player can pay.
void PerkCommonItemHandler::Initialize(Ref<PerkSceneController> controller, Ref<DepartmentObjectLogic> department,
                                       const RowPtr<PerkEntriesData>& perkData, int currentPerkLevel) {
    _controller = controller;
    _department = department;
    _perkData = perkData;
    _perkLevel = currentPerkLevel;
    _perkTitleText->setText(localised(perkData->Namelocalizedkey));
    for (const auto& icon : {_perkTittleIcon, _perkPreviousPercentageIcon, _perkNextPercentageIcon})
        if (icon) showPicture(*icon, {perkData->Iconassetpath, perkData->Iconassetbundle});
    const auto& room = department->DepartmentData();
    showPicture(*_departmentIcon, {room->Signiconname, room->Signiconbundle});
    showBonus();
    showCost();
    showTime();
    RefreshButtons();
    RefreshDepartmentRequirement();
}

void PerkCommonItemHandler::frameStep() {
    // A builder may leave while the page is open.
    if (_department) showTime();
}

void PerkCommonItemHandler::showBonus() {
    const auto level = static_cast<std::size_t>(_perkLevel);
    // Each entry is the whole bonus at that level, not an increase, so the entry before it serves
    // as the previous value. The first level has none and shows 0. at() throws when the table has
    // no entry for this level; once it has passed, the entry below is sure to exist.
    const float bonus = _perkData->Perkvalues.at(level), before = level > 0 ? _perkData->Perkvalues[level - 1] : 0;
    // Values below 1 are shares and others are plain amounts, so 0.2 is written as 20% and 2 as 2.
    // This level's bonus decides for both numbers, which keeps them in the same unit.
    const bool isShare = bonus < 1;
    _perkPreviousPercentageText->setText(written(before, isShare));
    _perkNextPercentageText->setText(written(bonus, isShare));
    _perkDescriptionText->setText(
        formatText(localised(_perkData->Descriptionlocalizedkey), {amountOf(bonus, isShare)}));
}

void PerkCommonItemHandler::showCost() {
    // The price is looked up under a name made of the department's type, its instance number and
    // the perk level, so two departments of one type can have different prices.
    const std::string bundle = Naming::Conventions::DepartmentPerkLevelupId(
        _department->DepartmentType(), _department->getDepartmenInstanceNumer(), _perkLevel);
    _upgradePrice = DepartmentContainerLogic::GetUpgradePrice(bundle);
    _perkUpgradeCost.show(_upgradePrice);
    // The colour depends on the currency of this price: a perk that lowers costs in another
    // currency doesn't count.
    if (_perkUpgradeCostGradient)
        _perkUpgradeCostGradient->setEnabled(
            DepartmentContainerLogic::GetCurrentLowerCostPerkValue(_upgradePrice.currency) > 0);
}

void PerkCommonItemHandler::showTime() const {
    const float seconds = DepartmentObjectLogic::getPerkUpgradeDelay(*_department->DepartmentData(), _perkLevel);
    _perkUpgradeTime->setText(Constants::formatTime(TimeSpan::fromSeconds(seconds), false));
    const auto consumables = ConsumableManager::Instance();
    // Either a builder effect or the build time perk is enough. The consumable manager may be
    // absent, in which case the perk alone decides.
    const bool isFaster = (consumables && consumables->IsBuilderEffectActive()) ||
                          PerksHelper::GetPerkBonus(DepartmentPerksIds::LowerDepartmentBuildTime) > 0;
    if (_perkUpgradeTimeGradient) _perkUpgradeTimeGradient->setEnabled(isFaster);
}

// What the player can do

int PerkCommonItemHandler::levelRequirement() const {
    // The page counts levels from 0 but the lookup is given a number counted from 1: page 0 asks
    // for level 1.
    return atLevel(_perkData->Departmentlevelrequirement, _perkLevel + 1);
}

// The record's perk level is the number of levels already obtained. If it is 2, pages 0 and 1 are
// obtained, page 2 is the next to buy and page 3 is locked. A running upgrade is checked before
// the department's level, so it shows as in progress whatever that level is.
PerkState PerkCommonItemHandler::state() const {
    const auto& record = *_department->ProfileDepartmentData();
    if (record.PerkLevel > _perkLevel) return PerkState::Obtained;
    if (record.PerkLevel < _perkLevel) return PerkState::Locked;
    if (record.IsUpgradingPerk && record.UpgradeStartTime > 0) return PerkState::InProgress;
    return record.Level >= levelRequirement() ? PerkState::Unlocked : PerkState::Locked;
}

void PerkCommonItemHandler::RefreshButtons() {
    const PerkState now = state();
    _perkLockedButton->setActive(now == PerkState::Locked);
    _perkInProgressButton->setActive(now == PerkState::InProgress);
    _perkObtained->setActive(now == PerkState::Obtained);
    _departmentLevelMetIcon->setActive(now != PerkState::Locked);
    // Both buttons are hidden first, and only an unlocked level brings one of them back. Otherwise
    // a button from an earlier state would stay on the page.
    _perkUpgradeButton->setActive(false);
    _needMoreCurrencyButton->setActive(false);
    if (now == PerkState::Unlocked) DisplayBuyUpgradeButton();
    _teamNote->setActive(now == PerkState::Unlocked && _department->doesTeamLeaveForBuilders());
    _builderNote->object().setActive(now == PerkState::Unlocked);
    const DepartmentLogicType work = _department->GetDepartmentLogicType();
    _builderNote->setKey(work == DepartmentLogicType::CashLimiter ? "DepartmentMenus/Perk_Closes_Ward"
                         : work == DepartmentLogicType::Research  ? "DepartmentMenus/Perk_Closes_Lab"
                                                                  : "DepartmentMenus/Perk_Closes_Room");
    // The remaining time is written only here, so it counts down only as often as RefreshButtons
    // is called.
    if (now == PerkState::InProgress)
        _perkInProgressText->setText(
            Constants::formatTime(_department->Container()->GetCurrentProcessRemainingTime(), false));
    // A missing earlier level is named before the department's level. With no perk level obtained,
    // page 2 asks for the previous perk even if the department's level is too low as well.
    const bool needsPrevious = _department->ProfileDepartmentData()->PerkLevel != _perkLevel;
    _perkLockedText->setText(needsPrevious
                                 ? localised("General/Need_Previous_Perk")
                                 : formatText(localised("General/Upgrade_Perk_Unlocks_At"), {levelRequirement()}));
}

// Shows exactly one of two buttons, buy or get more currency, going by the price that showCost
// stored.
void PerkCommonItemHandler::DisplayBuyUpgradeButton() {
    const bool canPay = DepartmentPayments::canPay(_upgradePrice);
    _perkUpgradeButton->setActive(canPay);
    _needMoreCurrencyButton->setActive(!canPay);
    _needMoreCurrencyText->setText(localised(_upgradePrice.currency == CurrencyTypes::HardCurrency
                                                 ? "Store/Message_NotEnoughHCTitle"
                                                 : "Store/Message_NotEnoughSCTitle"));
}

void PerkCommonItemHandler::RefreshDepartmentRequirement() {
    const int level = _department->ProfileDepartmentData()->Level, needed = levelRequirement();
    // Level 3 of a needed 4 fills the slider to 0.75. Where nothing is needed it is full, which
    // also avoids a division by zero.
    _departmentLevelRequirementSlider->setValue(needed > 0 ? static_cast<float>(level) / static_cast<float>(needed)
                                                           : 1);
    _departmentLevelRequirementText->setText(fmt::format("{}/{}", level, needed));
}

void PerkCommonItemHandler::OnRequestUpgrade() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_A);
    const auto limits = _department->getSceneController()->Limits();
    const auto place = _department->Container();
    // The upgrade starts only if upgrading is available and no ordered upgrade had to be explained
    // for this room. In the other cases the player gets an explanation instead.
    if (!limits->IsUpgradingAvailable())
        limits->explainWhyNoUpgrade();
    else if (!limits->explainOrderedUpgrade(place->RoomNumber()))
        place->UpgradeRoom(true);
    // The page closes in each case, whether the upgrade was started or refused.
    SceneTransitionManager::Instance()->CloseAdditiveScene(_controller);
}

void PerkCommonItemHandler::OnRequestCurrency() { DepartmentPayments::openStoreFor(_upgradePrice); }

}  // namespace game
