/*
 * Puts the state of a department, or of a floor that can be built, into labels, pictures, bars and
 * groups of scene objects, and passes taps on. For a department, callers push in names,
 * countdowns, boosts and alert states, and each method updates just the signs it concerns; taps go
 * to `department` or open the missions scene. The floor's signs instead work out their own state
 * every frame, once UpdateStaticValues has fetched the row they need. `department` must be set
 * before a tap or a boost update arrives, since those use it without a check, while missing labels
 * and pictures are skipped.
 */
#include "game/hospital/simulation/department/department_ui_config.h"

#include "engine/base/numbers.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/core/assets/pictures.h"
#include "game/core/conventions/durations.h"
#include "game/core/extensions.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/offers/vending_machine_ui_config.h"
#include "game/hospital/simulation/department/department_edit_staff_logic.h"
#include "game/hospital/simulation/department/department_efficiency_logic.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/department/department_passive_mission_ui_logic.h"
#include "game/hospital/simulation/department_prerequisite_validation_logic.h"
#include "game/hospital/simulation/grid/building_orders.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/rooms/expansion_floor_room.h"
#include "game/missions/daily/grind_mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/ui/models/mission_main_scene_model.h"
#include "game/ui/staff_boost_hud_handler.h"
#include "game/ui/time_label_logic.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {
namespace {

const Registered<DepartmentUiConfig> registered;
const Registered<HospitalFloorUiConfig> registeredFloor;

}  // namespace

void DepartmentUiConfig::describe(Fields& fields) {
    describeMembers(
        fields,
        MEMBERS(patientPathUIContainer, roomUiActiveGroup, roomUiFullMark, roomUiBuildingGroup, roomUiOpenGroup,
                roomUiWarningGroup, roomUiWarningMark, roomUiStatusGroup, roomUiCycleGroup, roomEditGroup,
                roomEditShade, roomUiActiveCollectedGroup, nameLabel, nameIcon, buildingLabelTimeLogic, buildingSlider,
                roomUiWarningIcon, roomUiStatusIcon, cycleTimeText, cycleTimeSlider, cycleIcon, roomPassiveMissionGroup,
                efficiencyLogic, roomUiActiveCollectedValue, editStaffLogic, warningCapacityTexture,
                warningFunctionTexture, cyclePatientTexture, cycleMoneyTexture, cycleBedsTexture, cycleEnergyTexture,
                cycleContentUnlockerTexture, cycleResearch, boostCyclePatientTexture, boostCycleBedsTexture,
                boostCycleEnergyTexture, _staffBoostContainer, _staffBoostSkillHandler, _staffBoostEmpathyHandler,
                _onBoostActiveGo, _onBoostRecentlyStartedGo, _showBoostRecentlyStartedDelay, _progressBarBG,
                _progressBarFill, _standardBarFill, _standardBarSliderBG, _videoBoostBarFill, _videoBoostBarSliderBG,
                _departmentAlertsConfig, _departmentSkinHUDContainer, _departmentSkinConfirmButtons, _bubbles));
    // Each method is bound under the quoted name, which is separate from the C++ one: renaming the
    // method leaves the string as it was, and whatever refers to that string depends on it.
    fields.method("OnCollectCashButtonClick", this, &DepartmentUiConfig::OnCollectCashButtonClick);
    fields.method("OnAttentionButtonClick", this, &DepartmentUiConfig::OnAttentionButtonClick);
    fields.method("OnStatusButtonClick", this, &DepartmentUiConfig::OnStatusButtonClick);
    fields.method("OnPassiveMissionButtonClick", this, &DepartmentUiConfig::OnPassiveMissionButtonClick);
    fields.method("OnDailyGrindButtonClick", this, &DepartmentUiConfig::OnDailyGrindButtonClick);
    fields.method("SetRoomAsSelectedForDepartmentSkinApply", this,
                  &DepartmentUiConfig::SetRoomAsSelectedForDepartmentSkinApply);
    fields.method("OnConfirmApplySelectedDepartmentSkin", this,
                  &DepartmentUiConfig::OnConfirmApplySelectedDepartmentSkin);
    fields.method("OnCancelApplySelectedDepartmentSkin", this,
                  &DepartmentUiConfig::OnCancelApplySelectedDepartmentSkin);
}

void DepartmentUiConfig::DepartmentAlertsConfig::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(alertState, objectsToEnableOnState, objectsToDisableOnState, cycleTimeTextForAlert,
                                    cycleTimeTextKey));
}

// Buttons

void DepartmentUiConfig::OnCollectCashButtonClick() { department->OnCollectCashButtonClick(true); }
// The department itself decides whether a tap counts at the moment; a refused one is dropped, not
// kept for later. The status button goes through the same gate.
void DepartmentUiConfig::OnAttentionButtonClick() {
    if (department->canDoAttentionOrStatusClickLogic()) department->OnAttentionButtonClick();
}
void DepartmentUiConfig::OnStatusButtonClick() {
    if (department->canDoAttentionOrStatusClickLogic()) department->OnStatusButtonClick();
}
void DepartmentUiConfig::OnPassiveMissionButtonClick() {
    // The model is filled in before it is handed over, so the scene has its mission from the
    // start.
    const auto missions = std::make_shared<MissionMainSceneModel>();
    missions->selectedPassiveMission = department->getPassiveMission();
    SceneTransitionManager::Instance()->AddSceneAsync(missions, Closes::Last);
}
void DepartmentUiConfig::OnDailyGrindButtonClick() {
    // While the player is choosing something in the hospital, this tap must not open a scene over
    // the choice.
    if (department->getSceneController()->Limits()->IsInSelectionState()) return;
    const auto missions = std::make_shared<MissionMainSceneModel>();
    // The mission is looked up by this room's number, so the scene opens on the one that belongs
    // here, with the task tab in front.
    missions->selectedGrindMission =
        GrindMissionManager::Instance()->InListRoomByMissionData(department->Container()->RoomNumber());
    missions->startWithTaskTabSelected = true;
    SceneTransitionManager::Instance()->AddSceneAsync(missions, Closes::Last);
}

// Looks

void DepartmentUiConfig::showName(DepartmentType type) {
    const auto row = DataManager::Instance()->RoomsTypeDataMap.get(type);
    // A type without a row leaves the name and the icon as they were.
    if (!row) return;
    if (nameLabel) nameLabel->setKey(row->Namelocalizedkey);
    if (nameIcon) showPicture(*nameIcon, {row->Signiconname, row->Signiconbundle});
}

// Gives the name of the picture for what a cycle of this type brings. `isBoosted` matters just for
// patients, beds and energy; the other types have one picture either way. Types without a cycle
// give an empty name. There is no default case, so a new department type needs its own case here,
// or the function would end without a value.
std::string DepartmentUiConfig::cyclePicture(DepartmentType type, bool isBoosted) const {
    switch (type) {
        case DepartmentType::AMBULANCE_DEPT:
        case DepartmentType::RECEPTION: return isBoosted ? boostCyclePatientTexture : cyclePatientTexture;
        case DepartmentType::EXAMINATION_ROOM:
        case DepartmentType::OPERATING_ROOM:
        case DepartmentType::PHARMACY:
        case DepartmentType::MRI: return cycleMoneyTexture;
        case DepartmentType::WARD: return isBoosted ? boostCycleBedsTexture : cycleBedsTexture;
        case DepartmentType::BREAK_ROOM: return isBoosted ? boostCycleEnergyTexture : cycleEnergyTexture;
        case DepartmentType::ICU:
        case DepartmentType::CLEAN_ROOM:
        case DepartmentType::EMERGENCY_ROOM: return cycleContentUnlockerTexture;
        case DepartmentType::RESEARCH_DEPT: return cycleResearch;
        case DepartmentType::NONE:
        case DepartmentType::EMPTY:
        case DepartmentType::COVERED:
        case DepartmentType::EXPANSION_FLOOR:
        case DepartmentType::MAX: return "";
    }
}

// The bar moves on every call, but the text is rewritten only when the whole second changes, which
// spares formatting it each time.
void DepartmentUiConfig::showCycle(TimeSpan timeLeft, float progress) {
    if (cycleTimeSlider) cycleTimeSlider->setValue(progress);
    // Rounds up, so the countdown reaches 0 only when the time is really over: 4.2 seconds left
    // show as 5, 0.3 as 1. Time already past, such as -2 seconds, shows as 0.
    const int secondsLeft = std::max(0, saturated<int>(std::ceil(timeLeft.totalSeconds())));
    // The exchange stores the new value and compares the old one in a single step. The field
    // starts at -1, which the clamped value can't be, so the first call always writes the text,
    // even for 0.
    if (std::exchange(_shownSeconds, secondsLeft) != secondsLeft)
        Constants::formatTimeAndSetText(cycleTimeText, TimeSpan::fromSeconds(secondsLeft), true);
}

void DepartmentUiConfig::onToggleEditMode(bool editModeEnabled) {
    setShown(patientPathUIContainer, !editModeEnabled);
    setShown(roomEditGroup, editModeEnabled);
    setShown(roomEditShade, editModeEnabled);
    // Leaving edit mode takes the staff bonuses away with it. Entering doesn't bring them up; that
    // waits for a call that shows them.
    if (!editModeEnabled) hideAllStaffStatsBoosts();
}

void DepartmentUiConfig::ToggleShowAllStaffStatsBoosts(bool show) { setShown(_staffBoostContainer, show); }

void DepartmentUiConfig::onToggleStaffStatsBoosts(TrainingItemTypes trainingStat, float totalStaffBoost, bool show) {
    const DepartmentLogicType logic = department->GetDepartmentLogicType();
    const auto badge = trainingStat == TrainingItemTypes::Skill     ? _staffBoostSkillHandler
                       : trainingStat == TrainingItemTypes::Empathy ? _staffBoostEmpathyHandler
                                                                    : nullptr;
    // Nobody pays for a bed, or for coming in.
    const bool earnsNothing =
        logic == DepartmentLogicType::CashLimiter || logic == DepartmentLogicType::PatientGenerator;
    // The skill badge alone is hidden here, and the return leaves the container untouched, so an
    // empathy badge in it can still be seen.
    if (trainingStat == TrainingItemTypes::Skill && earnsNothing) {
        if (badge) badge->hide();
        return;
    }
    // The badge gets its value even if the container stays hidden, so the number is right whenever
    // the container is shown.
    if (badge) badge->set(totalStaffBoost);
    // For this kind of department the whole container is hidden, whatever `show` and the bonus
    // say.
    if (logic == DepartmentLogicType::ContentUnlocker)
        hideAllStaffStatsBoosts();
    else if (totalStaffBoost > 0 && show)
        ToggleShowAllStaffStatsBoosts(true);
}

// Sets the cycle picture, the bar's colour and the boost marks together. `state` is what the
// caller knows, and the active boosts can only raise it to true. Called with false while one valid
// research boost applies here, it shows the boosted picture and the active mark, but no start
// mark.
void DepartmentUiConfig::HighlightActiveBoost(bool state, bool recentlyUnlocked) {
    // Must be taken before the loop raises `state`: otherwise a boost that merely still runs could
    // be announced as new.
    const bool hasJustBegun = state && recentlyUnlocked;
    bool isFromResearch = false;
    if (const auto boosts = GameBoostsManager::Instance())
        for (const auto& boost : boosts->GetActiveGameBoosts()) {
            if (!boost->IsValid() || !department->IsGameBoostValidForDepartment(boost)) continue;
            // Another one may still run.
            state = true;
            isFromResearch = isFromResearch || boost->isFromResearch();
        }
    if (cycleIcon) cycleIcon->setPicture(cyclePicture(department->DepartmentType(), state));
    colorCycleBar();
    setShown(_onBoostActiveGo, isFromResearch);
    // The start mark is hidden and the pending wait stopped before a new one begins. Without the
    // stop, an earlier wait could bring the mark up after its boost no longer matters.
    setShown(_onBoostRecentlyStartedGo, false);
    _boostStart.stop();
    if (hasJustBegun && _onBoostRecentlyStartedGo) _boostStart = start(showBoostStart());
}

void DepartmentUiConfig::colorCycleBar() {
    const auto machine = VendingMachineUiConfig::Instance();
    const auto boosts = GameBoostsManager::Instance();
    // With a bar image, the machine or the boosts manager missing, the colours stay as they are.
    if (!_progressBarBG || !_progressBarFill || !machine || !boosts) return;
    bool isFromVideo = false;
    for (const auto& boost : boosts->GetActiveGameBoosts())
        if (boost->IsValid() && department->IsGameBoostValidForDepartment(boost))
            isFromVideo = boost->boostId == machine->VideoGameBoostId();
    _progressBarBG->setColor(isFromVideo ? _videoBoostBarSliderBG : _standardBarSliderBG);
    _progressBarFill->setColor(isFromVideo ? _videoBoostBarFill : _standardBarFill);
}

// Runs as a routine over several frames. It only shows the mark; the next HighlightActiveBoost
// hides it again.
Routine DepartmentUiConfig::showBoostStart() {
    co_await seconds(_showBoostRecentlyStartedDelay);
    setShown(_onBoostRecentlyStartedGo, true);
}

// Applies the first entry configured for the new state. A state without an entry changes nothing,
// and objects that an entry doesn't list keep the look of the state before, so each entry has to
// undo what others may have left.
void DepartmentUiConfig::onChangeRoomAlertState(GrindRoomState newState) {
    const auto look = std::ranges::find(_departmentAlertsConfig, newState, &DepartmentAlertsConfig::alertState);
    if (look == _departmentAlertsConfig.end()) return;
    if (look->cycleTimeTextForAlert && !look->cycleTimeTextKey.empty())
        look->cycleTimeTextForAlert->setText(localised(look->cycleTimeTextKey));
    // Showing comes first, so an object in both lists ends up hidden.
    for (const auto& shown : look->objectsToEnableOnState) setShown(shown, true);
    for (const auto& hidden : look->objectsToDisableOnState) setShown(hidden, false);
}

// A floor to build

void HospitalFloorUiConfig::describe(Fields& fields) {
    // The floor's signs are department signs too, so the base's fields and methods have to be
    // described as well as its own.
    DepartmentUiConfig::describe(fields);
    describeMembers(fields, MEMBERS(_buildFloorText, _floorPriceText, _priceGroup, _currencyIcon, _softCurrencyIcon,
                                    _hardCurrencyIcon, _prerequisitesValidator, _buildButton,
                                    _internalBuildButtonObjects, _enoughColor, _notEnoughColor));
    fields.method("OnBuildButtonClick", this, &HospitalFloorUiConfig::OnBuildButtonClick);
}

void HospitalFloorUiConfig::UpdateStaticValues() {
    _roomData = DataManager::Instance()->RoomsTypeDataMap.get(DepartmentType::EXPANSION_FLOOR);
    // Refreshes at once, so the signs needn't wait for the next frame.
    frameStep();
}

// Works out price, money and prerequisites anew each frame, so signs follow any change without
// being told. Until the row, the hospital, the game data and the validator are all there, it
// leaves everything as it is.
void HospitalFloorUiConfig::frameStep() {
    const auto hospital = department ? department->getSceneController() : nullptr;
    if (!_roomData || !hospital || !GameData::Bundles() || !_prerequisitesValidator) return;
    const int owned =
        ProfileManager::Instance()->LocalProfileData->GetOwnedRoomAmount(DepartmentType::EXPANSION_FLOOR, onlyWing);
    // The validator has to get the row and the number of floors owned before it is asked below
    // whether everything is done.
    _prerequisitesValidator->InitPrerequisitesData(*_roomData, owned);
    // A perk may make it cheaper meanwhile.
    const auto [price, currency] = DepartmentGridLogic::priceOf(DepartmentType::EXPANSION_FLOOR, owned - 1);
    const auto money = GameData::Currencies()->get(currency);
    // Having exactly the price is enough. A currency that isn't found counts as no money.
    const bool hasMoney = money && money->CurrentAmount() >= price;
    const bool isAvailable = _prerequisitesValidator->AreAllPrerequisitesDone() && hasMoney;
    if (_floorPriceText) {
        _floorPriceText->setText(formatAmount(price));
        _floorPriceText->setColor(hasMoney ? _enoughColor : _notEnoughColor);
    }
    if (_currencyIcon)
        _currencyIcon->setPicture(currency == CurrencyTypes::HardCurrency ? _hardCurrencyIcon : _softCurrencyIcon);
    const bool isOrdered = BuildingOrder::isUnderWayFor(department->Container()->RoomNumber());
    if (_buildFloorText)
        _buildFloorText->setKey(isOrdered ? "DepartmentInfo/Builders_Ordered" : "DepartmentInfo/Build_New_Floor");
    setShown(_priceGroup, !isOrdered);
    // Missing money or prerequisites don't block the button, as the tap leads to the scene that
    // lists them. With a price of 500 and 400 in hand, the price takes `_notEnoughColor` and the
    // inner objects hide, yet the button can still be tapped.
    const bool canTap = !isOrdered && !hospital->Limits()->IsInSelectionState() && !hospital->IsInEditMode();
    // Set only on a change, as this runs every frame.
    if (_buildButton && _buildButton->isInteractable() != canTap) _buildButton->setInteractable(canTap);
    for (const auto& shown : _internalBuildButtonObjects) setShown(shown, isAvailable && !isOrdered);
}

void HospitalFloorUiConfig::OnBuildButtonClick() {
    // The site around the button is tapped, too.
    if (_buildButton && !_buildButton->isInteractable()) return;
    // A department whose behaviour isn't an expansion floor ignores the tap.
    if (const auto floor = dynamic_cast<ExpansionFloorRoom*>(department->RoomBehaviour().get()))
        floor->ShowFloorPrerequisitesScene();
}

}  // namespace game
