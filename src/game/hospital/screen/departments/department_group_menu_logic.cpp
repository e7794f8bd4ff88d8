/*
 * Runs the menu of the department that the player has selected. A selection lets go of the former
 * room, listens to the new one if it can be hurried, and chooses the buttons from the department's
 * state, the player's level and a mission. Changes in the room are refreshed in `frameStep`, not
 * in the middle of the room's own work. A press goes from the button to `OnButtonClick`, which
 * opens a pop-up, a scene or the skins submenu, or turns to the grid. `Init` has to come first, as
 * it gives the buttons their menu and reads the conditions for showing them.
 */
#include "game/hospital/screen/departments/department_group_menu_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/core/assets/pictures.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/hospital/screen/departments/department_payments.h"
#include "game/hospital/screen/departments/department_pop_up_models.h"
#include "game/hospital/screen/departments/proportional_cost_logic.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/skins/department_skins_group_menu_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/perks/perk_scene_controller.h"
#include "game/hospital/simulation/rooms/cash_limiter_room.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/button_highlight_controller.h"

#include <algorithm>

namespace game {
namespace {

const Registered<DepartmentGroupMenuButtonLogic> registeredButton;
const Registered<DepartmentGroupMenuLogic> registered;

/// How each button is called in reports to the publisher.
const char* elementOf(DepartmentGroupMenuButtons button) {
    switch (button) {
        case DepartmentGroupMenuButtons::INFO: return "CONT_004";
        case DepartmentGroupMenuButtons::CANCEL: return "CONT_005";
        case DepartmentGroupMenuButtons::FINISH: return "CONT_002";
        case DepartmentGroupMenuButtons::UPGRADE: return "CONT_003";
        case DepartmentGroupMenuButtons::BEDS: return "CONT_006";
        case DepartmentGroupMenuButtons::DISCHARGE: return "CONT_007";
        case DepartmentGroupMenuButtons::THEMES: return "CONT_008";
        case DepartmentGroupMenuButtons::PERKS: return "CONT_009";
        default: return "";
    }
}

}  // namespace

// Buttons

void DepartmentGroupMenuButtonLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(buttonType, statesToShowButton));
    fields.method("OnButtonClick", this, &DepartmentGroupMenuButtonLogic::OnButtonClick);
}

void DepartmentGroupMenuButtonLogic::OnButtonClick() {
    const bool isQuiet =
        buttonType == DepartmentGroupMenuButtons::CANCEL || buttonType == DepartmentGroupMenuButtons::THEMES;
    AudioManager::Instance()->PlaySFX(isQuiet ? AudioEventsType::ButtonSelectHospital : AudioEventsType::ButtonUpgrade);
    _controller->OnButtonClick(buttonType);
}

bool DepartmentGroupMenuButtonLogic::isShownIn(DepartmentState state) const {
    // An empty list fits no state, which hides the button unless `isShown` decides about its type
    // without asking for the state.
    return std::ranges::find(statesToShowButton, state) != statesToShowButton.end();
}

// The menu

void DepartmentGroupMenuLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(DepartmentInformation, _departmentIcon, buttons, _bedsLabel, _dischargeTextLabel,
                                    _discargeIcon, _callToActionImageGroup, _dischargeCostCalculator, _buttonsContainer,
                                    _departmentSkinsGroupMenuLogic, _gameObjectsToDeactivateByMainThread));
}

void DepartmentGroupMenuLogic::Init(Ref<HospitalMainViewController> controller) {
    _sceneController = controller;
    // A press uses the button's `_controller` without a check, so each button has to know its menu
    // before the player can reach it.
    for (const auto& button : buttons) button->Init(this);
    object().setActive(false);
    const auto tables = DataManager::Instance();
    // Both conditions are read once, so the tables have to be loaded before `Init`.
    _missionToUnlockDischargeRush = tables->generalValue(GeneralDataEntriesId::EnableFinishNowMission).Stringvalue;
    _levelToUnlockUpgrade = tables->generalValue(GeneralDataEntriesId::LevelToUnlockUpgradeButton).Intvalue;
}

void DepartmentGroupMenuLogic::OnShowDepartmentGroup(Ref<DepartmentObjectLogic> department) {
    CancelDepartmentSkinsSubMenu();
    // The former room has to be let go before another is taken. Otherwise its changes would go on
    // refreshing this menu, and it would stay in place for a department that can't be hurried,
    // because the assignment below is then skipped.
    UnsubscribeEvents();
    _selectedDepartmentLogic = department;
    const RushType rush = GetRushTypeForDepartmentLogic(department->GetDepartmentLogicType());
    // The value of the rush type is the index of its picture. A value outside the list, a negative
    // one included, leaves the icon as it was.
    if (const auto picture = static_cast<std::size_t>(rush); picture < _callToActionImageGroup.size())
        _discargeIcon->setPicture(_callToActionImageGroup[picture]);
    // For a department that can't be hurried this stays null, which hides the discharge button and
    // ends `frameStep` early.
    if (rush != RushType::None) _selectedDepartmentBehaviour = department->RoomBehaviour();
    if (_selectedDepartmentBehaviour)
        _selectedDepartmentBehaviour->OnResourceAmountUpdated.add(this, &DepartmentGroupMenuLogic::roomChanged);
    // Texts and buttons are set before the menu is switched on, so that it doesn't appear with
    // those of the former department.
    UpdateDepartmentGroupInfo();
    UpdateDepartmentGroupButtons();
    object().setActive(true);
    ButtonHighlightController::InitializeBelow(object(), enumName(department->DepartmentType()));
}

// Has to work with nothing selected too, because `frameStep` calls it when the department is gone.
void DepartmentGroupMenuLogic::OnHideDepartmentGroup() {
    CancelDepartmentSkinsSubMenu();
    UnsubscribeEvents();
    _selectedDepartmentLogic = nullptr;
    object().setActive(false);
}

void DepartmentGroupMenuLogic::UnsubscribeEvents() {
    if (_selectedDepartmentBehaviour) _selectedDepartmentBehaviour->OnResourceAmountUpdated.removeAllOf(this);
    _selectedDepartmentBehaviour = nullptr;
    // A change still waiting belongs to the former room and must not cause a refresh for the next
    // one.
    _isRoomChanged = false;
}

void DepartmentGroupMenuLogic::UpdateDepartmentGroupInfo() {
    const auto& row = _selectedDepartmentLogic->DepartmentData();
    std::string level;
    // A floor has no level to show, so `level` stays empty for it.
    if (row->DEPARTMENTTYPE != DepartmentType::EXPANSION_FLOOR)
        level = formatText(localised("DepartmentMenus/Menu_DepartmentGroup_Level"),
                           {_selectedDepartmentLogic->CurrentLevel()});
    DepartmentInformation->setText(localised(row->Namelocalizedkey) + " " + level);
    showPicture(*_departmentIcon, {row->Signiconname, row->Signiconbundle});
}

void DepartmentGroupMenuLogic::UpdateDepartmentGroupButtons() {
    for (const auto& button : buttons) button->object().setActive(isShown(*button));
    SetBedsInfo();
    // `ResetDischargeCost` uses the room without a check; this condition makes sure that there is
    // one.
    if (CanShowDischargeButton()) ResetDischargeCost();
    // Comes after the buttons have been switched, since the loop above would otherwise undo what
    // is switched off here.
    for (const auto& waiting : _gameObjectsToDeactivateByMainThread) waiting.TryToDeactivate();
    CurrentButtonsList = buttons;
}

bool DepartmentGroupMenuLogic::isShown(const DepartmentGroupMenuButtonLogic& button) const {
    const auto& department = *_selectedDepartmentLogic;
    const bool fitsState = button.isShownIn(department.State());
    const bool hasLevel =
        ProfileManager::Instance()->LocalProfileData->PlayerRankAndLevel->Level >= _levelToUnlockUpgrade;
    // Discharge and themes have conditions of their own and ignore the button's list of states.
    // The other types need a fitting state; upgrades and perks also need the player's level and
    // the department's consent.
    switch (button.type()) {
        case DepartmentGroupMenuButtons::UPGRADE: return fitsState && hasLevel && department.CanUpgrade();
        case DepartmentGroupMenuButtons::PERKS: return fitsState && hasLevel && department.CanPerkUpgrade();
        case DepartmentGroupMenuButtons::BEDS:
            return fitsState && department.GetDepartmentLogicType() == DepartmentLogicType::CashLimiter;
        case DepartmentGroupMenuButtons::DISCHARGE: return CanShowDischargeButton();
        case DepartmentGroupMenuButtons::THEMES: return CanShowThemesButton();
        default: return fitsState;
    }
}

// Gives null when the menu has no such button. Those who ask for `DISCHARGE` use the result at
// once, so `buttons` must contain one of that type.
Ref<DepartmentGroupMenuButtonLogic> DepartmentGroupMenuLogic::GetDepartmentButtonOfType(
    DepartmentGroupMenuButtons type) const {
    const auto found = std::ranges::find_if(buttons, [type](const auto& button) { return button->type() == type; });
    return found == buttons.end() ? nullptr : *found;
}

// Hurrying a room

void DepartmentGroupMenuLogic::frameStep() {
    if (!_selectedDepartmentLogic) return OnHideDepartmentGroup();
    // Without a room to hurry, there is no countdown, price or number of beds to keep up to date.
    if (!_selectedDepartmentBehaviour) return;
    // The room has told of its change in the middle of it; by now, its next cycle stands.
    const bool isOffered = GetDepartmentButtonOfType(DepartmentGroupMenuButtons::DISCHARGE)->object().isSelfActive();
    // Finds a button that no longer fits the room, even if no event told of it: it shows though
    // the room can't be hurried, or the reverse. Without the mission's condition, a button hidden
    // for the mission's sake would count as outdated for as long as the room can be hurried.
    const bool isOutdated = canShowDischarge() && isOffered != _selectedDepartmentBehaviour->CanBeRushed();
    // The flag is read and cleared in one step and stands first, so it is cleared whatever
    // `isOutdated` says. Several changes between two frames lead to one refresh.
    if (!std::exchange(_isRoomChanged, false) && !isOutdated) return;
    SetBedsInfo();
    ResetDischargeCost();
}

bool DepartmentGroupMenuLogic::CanShowDischargeButton() const {
    return _selectedDepartmentBehaviour && _selectedDepartmentBehaviour->CanBeRushed() && canShowDischarge();
}

bool DepartmentGroupMenuLogic::canShowDischarge() const {
    const std::string& mission = _missionToUnlockDischargeRush;
    // The tables can do without a mission, by an empty id or the word "none"; discharge is then
    // open from the start.
    if (mission.empty() || mission == "none") return true;
    const auto missions = MissionManager::Instance();
    const auto status = missions->MissionStatus.get(mission);
    // A mission that was killed opens discharge just as a completed one does. A mission without a
    // status, or in another state, keeps it closed.
    return missions->MissionHasBeenKilled(mission) || (status && status->missionState == MissionStates::Completed);
}

void DepartmentGroupMenuLogic::SetBedsInfo() {
    // Only a ward has beds to show. For another room, or none, the cast gives null and the label
    // keeps its text. A ward of 8 with 3 patients shows 3/8.
    if (const auto* ward = dynamic_cast<const CashLimiterRoom*>(_selectedDepartmentBehaviour.get()))
        _bedsLabel->setText(fmt::format("{}/{}", ward->GetPatientsInTreatment(), ward->GetCapacity()));
}

void DepartmentGroupMenuLogic::ResetDischargeCost() {
    const bool canBeRushed = _selectedDepartmentBehaviour->CanBeRushed();
    GetDepartmentButtonOfType(DepartmentGroupMenuButtons::DISCHARGE)->object().setActive(canBeRushed);
    // Stops the countdown of the former cycle, which would otherwise run on behind the hidden
    // button.
    if (!canBeRushed) return _dischargeCostCalculator->StopUpdating();
    const DepartmentLogicType logic = _selectedDepartmentLogic->GetDepartmentLogicType();
    // The end of the countdown takes the same way as the room's own event, so the new cycle is
    // read in `frameStep` and the calculator isn't started again from inside its own callback.
    _dischargeCostCalculator->EndAction = [this] { roomChanged(); };
    _dischargeCostCalculator->Init(_selectedDepartmentBehaviour->GetWorkingCycleTimeLeft(),
                                   GetDischargeBundlePrice(logic));
    _dischargeTextLabel->setKey(GetDischargeLabelKey(logic));
}

// Icon, label and price all follow from this choice. `None` marks a department that can't be
// hurried, and `OnShowDepartmentGroup` then doesn't keep its room. A new kind of room needs a case
// here, and also in the switches for the label and the price.
RushType DepartmentGroupMenuLogic::GetRushTypeForDepartmentLogic(DepartmentLogicType logicType) {
    switch (logicType) {
        case DepartmentLogicType::PatientGenerator: return RushType::PatientGeneration;
        case DepartmentLogicType::CashGenerator: return RushType::RushPatientToWard;
        case DepartmentLogicType::SecondaryCashGenerator: return RushType::SecondaryCashRush;
        case DepartmentLogicType::CashLimiter: return RushType::RushPatientDischarge;
        default: return RushType::None;
    }
}

std::string DepartmentGroupMenuLogic::GetDischargeLabelKey(DepartmentLogicType logicType) {
    switch (GetRushTypeForDepartmentLogic(logicType)) {
        case RushType::PatientGeneration: return "General/Rush_PatientGeneration";
        case RushType::RushPatientToWard: return "General/Rush_Patient";
        case RushType::SecondaryCashRush: return "General/Rush_SecondaryCash";
        case RushType::RushPatientDischarge: return "General/Rush_Discharge";
        default: return "missingLoc";
    }
}

// Gives the price of a whole hour, which `discharge` and the calculator scale to the time left. If
// the department has no rush type or its bundle is missing, a warning is logged and the price is
// -1 in the currency `Max`, which callers have to recognise.
GameBundle::Price DepartmentGroupMenuLogic::GetDischargeBundlePrice(DepartmentLogicType logicType) {
    const char* id = nullptr;
    switch (GetRushTypeForDepartmentLogic(logicType)) {
        case RushType::PatientGeneration: id = "RushPatientGenerationPerHour"; break;
        // The ids don't match the names of the rush types: this one, with "Discharge" in it,
        // prices the way to the ward, while a discharge from the ward is priced by
        // `RushBedPerHour`.
        case RushType::RushPatientToWard: id = "RushPatientDischargePerHour"; break;
        case RushType::SecondaryCashRush: id = "SecondaryRush"; break;
        case RushType::RushPatientDischarge: id = "RushBedPerHour"; break;
        default: break;
    }
    if (const auto bundle = id ? GameData::Bundles()->get(id) : nullptr) return bundle->BundlePrice();
    GameLog::LogWarning("No price defined for: {}", enumName(logicType));
    return {-1, CurrencyTypes::Max};
}

// Serves both this menu and the beds pop-up. It asks the room again instead of relying on what the
// screen shows, because the cycle may have ended between the last update and the press. False
// means that there was no room, nothing to hurry, no price, or no successful payment.
bool DepartmentGroupMenuLogic::discharge(const DepartmentObjectLogic& department) {
    const auto room = department.RoomBehaviour();
    const GameBundle::Price perHour = GetDischargeBundlePrice(department.GetDepartmentLogicType());
    // The test for a negative price keeps the -1 of a missing bundle from being scaled and
    // charged.
    if (!room || !room->CanBeRushed() || perHour.price < 0) return false;
    const GameBundle::Price price = ProportionalCostLogic::priceOf(room->GetWorkingCycleTimeLeft(), perHour);
    return DepartmentPayments::hurry(department, price, Constants::REASON_RUSH_DISCHARGE);
}

void DepartmentGroupMenuLogic::checkForDischargeFlow() {
    // The cost on display decides between store and payment, while `discharge` works out the
    // amount from the time left at that moment.
    if (!DepartmentPayments::canPay(_dischargeCostCalculator->currentCost())) {
        DepartmentPayments::openStoreFor(_dischargeCostCalculator->currentCost());
        // The ids are those of the beds pop-up, so they don't tell the two places apart;
        // `OnButtonClick` reports `CONT_007` as well, which does.
        return AnalyticsManager::UIElementClicked("BEPU_003");
    }
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    AnalyticsManager::UIElementClicked("BEPU_001");
    discharge(*_selectedDepartmentLogic);
    // Asks for a refresh whether or not the payment went through, so the button and the price fit
    // the room again by the next `frameStep`.
    roomChanged();
}

// What the buttons do

void DepartmentGroupMenuLogic::OnButtonClick(DepartmentGroupMenuButtons button) {
    // A press can still arrive after the department is gone; it is then neither carried out nor
    // reported.
    if (!_selectedDepartmentLogic) return;
    const auto popUps = PopUpManager::Instance();
    switch (button) {
        case DepartmentGroupMenuButtons::INFO: {
            const auto info = std::make_shared<DepartmentInfoPopUpModel>(_selectedDepartmentLogic);
            info->onCloseAction = [] { AnalyticsManager::UIElementClicked("INPU_001"); };
            popUps->ShowPopUp(info);
            break;
        }
        // Cancelling and finishing act on the grid's current department. The selection held here
        // isn't passed on, so the two have to be the same.
        case DepartmentGroupMenuButtons::CANCEL: _sceneController->GridLogic()->CancelCurrentDepartmentProcess(); break;
        case DepartmentGroupMenuButtons::FINISH: _sceneController->GridLogic()->FinishCurrentDepartmentProcess(); break;
        case DepartmentGroupMenuButtons::UPGRADE: ShowUpgradeDepartmentMenu(); break;
        case DepartmentGroupMenuButtons::BEDS:
            popUps->ShowPopUp(std::make_shared<DepartmentBedsPopUpModel>(_selectedDepartmentLogic));
            break;
        case DepartmentGroupMenuButtons::DISCHARGE: checkForDischargeFlow(); break;
        case DepartmentGroupMenuButtons::THEMES: ShowDepartmentSkinsSubMenu(); break;
        case DepartmentGroupMenuButtons::PERKS: ShowPerkUpgradeDepartmentMenu(); break;
        default: break;
    }
    // Uses only `button`, because the action above may already have ended the selection.
    AnalyticsManager::UIElementClicked(elementOf(button));
}

void DepartmentGroupMenuLogic::ShowUpgradeDepartmentMenu() {
    const auto limits = _sceneController->Limits();
    // Asked before the limits, so that the player hears about the order for this very department
    // and not about busy builders in general.
    if (limits->explainOrderedUpgrade(_selectedDepartmentLogic->Container()->RoomNumber())) return;
    // An upgrade needs both answers: a free place among the upgrades isn't enough while nothing
    // can be constructed.
    if (limits->IsUpgradingAvailable() && limits->IsConstructionAvailable())
        return PopUpManager::Instance()->ShowPopUp(
            std::make_shared<UpgradeConfirmationPopUpModel>(_selectedDepartmentLogic));
    limits->explainWhyNoUpgrade();
}

bool DepartmentGroupMenuLogic::CanShowThemesButton() const {
    const auto& department = *_selectedDepartmentLogic;
    // A department being built or upgraded can't change its look. The check for the profile's
    // record has to come before the record is used below.
    if (department.State() == DepartmentState::OnConstruction || department.State() == DepartmentState::Upgrading ||
        !department.ProfileDepartmentData())
        return false;
    // One skin leaves nothing to choose, so the button needs at least two.
    return ProfileManager::Instance()
               ->GetAvailableDepartmentSkinIdsForThisDepartment(*department.ProfileDepartmentData())
               .size() > 1;
}

void DepartmentGroupMenuLogic::ShowDepartmentSkinsSubMenu() {
    // Gestures stay blocked for as long as this is held. `CancelDepartmentSkinsSubMenu` gives it
    // up, so every way out of the submenu has to go through there.
    _gestureBlock = InputManager::Instance()->DeactivateInput(true);
    _buttonsContainer->setActive(false);
    _departmentSkinsGroupMenuLogic->object().setActive(true);
    _departmentSkinsGroupMenuLogic->Init(_selectedDepartmentLogic->ProfileDepartmentData(),
                                         *_selectedDepartmentLogic->DepartmentData(),
                                         [this] { CancelDepartmentSkinsSubMenu(); });
}

// Puts the normal buttons back whether or not the submenu was open, so it can be called at each
// change of selection, and twice in a row without effect.
void DepartmentGroupMenuLogic::CancelDepartmentSkinsSubMenu() {
    _buttonsContainer->setActive(true);
    _departmentSkinsGroupMenuLogic->object().setActive(false);
    _gestureBlock = {};
}

void DepartmentGroupMenuLogic::ShowPerkUpgradeDepartmentMenu() {
    const auto perks = std::make_shared<PerkSceneModel>();
    // The scene learns of its department only through the model, so this has to be set before the
    // scene is asked for.
    perks->DepartmentLogic = _selectedDepartmentLogic;
    SceneTransitionManager::Instance()->AddSceneAsync(perks);
}

}  // namespace game
