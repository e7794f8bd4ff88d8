/*
 * Shows one place for a staff member, be it free, taken or locked, and answers taps on it.
 * initForSelection or initLocked sets it up; after that setState switches the groups, while
 * showCard and nameForGuidance bring the card and the highlights in line with `_selection`.
 * selectStaffForSlot and removeStaffFromSlot change who has the place and then tell the owner
 * through `staffSelected`. The same slot serves rooms, where `_editLogic` gives the price in
 * energy, and tasks, which hand their demands to CheckMissionRequirements.
 */
#include "game/staff/staff_slot_controller.h"

#include <cmath>
#include "engine/app/window.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/place.h"
#include "engine/ui/text.h"
#include "game/core/conventions/constants.h"
#include "game/core/extensions.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_edit_staff_logic.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/missions/guidance/missions_button_guide.h"
#include "game/missions/mission_staff.h"
#include "game/profile/profile_manager.h"
#include "game/research/boost_indicator_manager.h"
#include "game/services/used_staff_manager.h"
#include "game/staff/not_enough_stamina_pop_up.h"
#include "game/staff/staff_info_card.h"
#include "game/staff/staff_more_info_scene_model.h"
#include "game/staff/staff_slot_requirements_controller.h"
#include "game/staff/staff_tray_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/highlight_manager.h"

namespace game {
namespace {

const Registered<StaffSlotController> registered;

/// Nobody starts to work there without the energy for a whole round.
bool wearsOut(DepartmentType type) {
    return type == DepartmentType::ICU || type == DepartmentType::EMERGENCY_ROOM || type == DepartmentType::CLEAN_ROOM;
}

/// Whoever is chosen from the tray is tapped there and takes a place in the same moment.
void playSelection() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital, false, AudioEventsType::None, false, true);
}

}  // namespace

void StaffSlotController::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_slotButton, _occupiedGroup, _availableGroup, _lockedGroup, _busyGroup, _contextualMenuGroup,
                        _selectionGroup, _availableWithoutCollisionGroup, _requirementsOkGroup, _energyPrice,
                        _statGroup, _trainGroup, _requirements, _statImage, _staffCategoryLabel, _statLevelLabel,
                        _busyLabel, _lockedLabel, _statIcons, _occupiedInfo, _availableHighlight, _occupiedHighlight,
                        _gameObjectsToDeactivateByMainThread, _gameObjectsToHighlightByMainThread));
    fields.method("onClickSlot", this, &StaffSlotController::onClickSlot);
    fields.method("removeStaffFromSlot", this, &StaffSlotController::removeStaffFromSlot);
    fields.method("displayStaffMoreInfoScene", this, &StaffSlotController::displayStaffMoreInfoScene);
    fields.method("hideContextualMenu", this, &StaffSlotController::hideContextualMenu);
}

void StaffSlotController::initForSelection(Selection selection) {
    // Stored before anything else, as setState, showCard and nameForGuidance all read from it.
    _selection = std::move(selection);
    if (_slotButton) _slotButton->setInteractable(_selection.hasCollision);
    if (_staffCategoryLabel)
        _staffCategoryLabel->setText(
            localised(ProfileStaffData::GetLocalizationKeyForStaffCategory(_selection.staffCategory)));
    setShown(_selectionGroup, false);
    setShown(_statGroup, false);
    setState(_selection.currentStaffData ? SlotState::Occupied : SlotState::Available);
    // Must follow setState, which shows the occupied group for anybody; showCard may hide it
    // again.
    showCard();
    nameForGuidance();
}

void StaffSlotController::initLocked(int roomLevel) {
    setState(SlotState::Locked);
    if (!_lockedLabel) return;
    // A level of 0 means that there is none to tell, so the label stays hidden.
    _lockedLabel->object().setActive(roomLevel > 0);
    _lockedLabel->setText(formatText(localised("StaffInfo/Opens_At_Level"), {roomLevel}));
}

// Gives the highlights the ids by which the guidance finds this place. A free place goes by its
// department's type, a taken one by the person's `StaffTypeID`, with a prefix if a tap selects on
// the tray, so that the card there differs from the same person in a room. Call it after each
// change of staff, or the guidance points to whoever was here before.
void StaffSlotController::nameForGuidance() {
    const auto& staff = _selection.currentStaffData;
    const auto department = _editLogic ? _editLogic->DepartmentObject() : nullptr;
    const std::string place = department ? enumName(department->DepartmentType()) : "";
    const std::string person = staff ? staff->StaffTypeID : place;
    if (_availableHighlight) _availableHighlight->Initialize(place);
    if (_occupiedHighlight)
        _occupiedHighlight->Initialize(
            _selection.clickType == OccupiedSlotClickType::SelectOnTray ? Constants::HIGHLIGHT_TRAY + person : person);
    if (_contextualMenuGroup)
        for (auto* highlight : _contextualMenuGroup->componentsBelow<ButtonHighlightController>())
            highlight->Initialize(person);
    if (const auto highlights = HighlightManager::Instance()) highlights->RequestHighlightRefresh();
}

void StaffSlotController::setState(SlotState state) {
    _state = state;
    setShown(_occupiedGroup, state == SlotState::Occupied);
    const bool isAvailable = state == SlotState::Available;
    // Without a group of its own for places that can't be tapped, such a place looks like any free
    // one.
    const bool isOpen = _selection.hasCollision || !_availableWithoutCollisionGroup;
    setShown(_availableGroup, isAvailable && isOpen);
    setShown(_availableWithoutCollisionGroup, isAvailable && !isOpen);
    setShown(_lockedGroup, state == SlotState::Locked);
    // Each change of state clears the busy mark and closes the menu; showBusyStatus has to be
    // called again if the mark is still wanted.
    setShown(_busyGroup, false);
    setShown(_contextualMenuGroup, false);
    if (state == SlotState::Locked && _slotButton) _slotButton->setInteractable(false);
    OverrideButtonsConfigurationForFTUE();
}

void StaffSlotController::OverrideButtonsConfigurationForFTUE() const {
    // A department's slot outlives the mission that a rule is for.
    for (const auto& waiting : _gameObjectsToDeactivateByMainThread) waiting.showElements();
    for (const auto& marks : _gameObjectsToHighlightByMainThread) marks.ToggleHighlights(false);

    // The rules are applied in loops of their own, after all have been undone. In a single loop,
    // showing one rule's elements could bring back what the rule before it had just hidden.
    for (const auto& waiting : _gameObjectsToDeactivateByMainThread) waiting.TryToDeactivate();
    for (const auto& marks : _gameObjectsToHighlightByMainThread) marks.TryToHighlight();
}

void StaffSlotController::showCard() {
    const auto& staff = _selection.currentStaffData;
    if (!staff || !_occupiedInfo) return;
    const auto row = ProfileManager::Instance()->LocalProfileData->GetStaffDataById(staff->StaffID);
    if (row) _occupiedInfo->SetStaffInfo(staff->StaffID, row);
    // Whoever has left the tables keeps the place, but there is nothing to show of them.
    setShown(_occupiedGroup, row != nullptr);
    // `_state` stays Occupied meanwhile, so a tap still counts as one on a taken place.
    setShown(_availableWithoutCollisionGroup, !row);
    CheckEnergyConsumptionRequirements();
}

void StaffSlotController::updateSlot() {
    if (_state != SlotState::Occupied || !_occupiedInfo) return;
    _occupiedInfo->SetEnergyInfo();
    // The card's energy may have moved across the limit, so the mark for too little is worked out
    // anew.
    CheckEnergyConsumptionRequirements();
}

void StaffSlotController::showStat(TrainingItemTypes stat) {
    // The stat's number is its index in `_statIcons`: with three icons, the stats 0 to 2 are shown
    // and any higher one hides the group.
    const auto icon = static_cast<std::size_t>(stat);
    const bool isShown = _selection.currentStaffData && icon < _statIcons.size();
    setShown(_statGroup, isShown);
    if (!isShown) return;
    _statImage->setPicture(_statIcons[icon]);
    _statLevelLabel->setText(std::to_string(_selection.currentStaffData->getCurrentLevelForTrainingStat(stat)));
}

// What is asked of them

bool StaffSlotController::fits(const ProfileStaffData& staff) const {
    // Three things must hold: the type is in the tables, its category can do this work, and the
    // filter doesn't object. The filter answers true for those to be left out.
    const auto row = DataManager::Instance()->StaffConfigurationDataMap.get(staff.StaffTypeID);
    return row && canWorkAs(row->STAFFCATEGORY, _selection.staffCategory) &&
           !(_selection.filterSpecificStaff && _selection.filterSpecificStaff(staff.StaffID));
}

// The energy that a round takes, as a negative number. It is 0 for a slot outside a room and for
// rooms that don't wear their staff out.
float StaffSlotController::energyForWork() const {
    const auto department = _editLogic ? _editLogic->DepartmentObject() : nullptr;
    return department && wearsOut(department->DepartmentType()) ? department->getEnergyConsumption() : 0;
}

bool StaffSlotController::checkEnergyForWork(const ProfileStaffData& staff) const {
    if (staff.hasEnoughEnergyToBeAssigned(energyForWork(), true)) return true;
    // The pop-up names the room, so a slot that can turn somebody down here needs `_editLogic`
    // with a department.
    PopUpManager::Instance()->ShowPopUp(std::make_shared<NotEnoughStaminaPopUpModel>(
        _editLogic->DepartmentObject()->DepartmentType(), static_cast<int>(energyForWork())));
    return false;
}

void StaffSlotController::CheckEnergyConsumptionRequirements() { CheckEnergyConsumption(energyForWork()); }

void StaffSlotController::CheckEnergyConsumption(float energyConsumption) {
    if (_occupiedInfo) _occupiedInfo->SetStaffEnergyConsumptionRequirement(energyConsumption);
}

StaffSlotRequirements StaffSlotController::requirements() const {
    // A room asks for energy alone, turned positive and rounded up: -2.5 becomes 3. A slot without
    // a room answers with what CheckMissionRequirements was last given.
    return _editLogic ? StaffSlotRequirements{.energy = static_cast<int>(std::ceil(-energyForWork()))} : _wantedByTask;
}

void StaffSlotController::CheckMissionRequirements(const StaffSlotRequirements& wanted, bool missionInProgress,
                                                   bool missionFinished) {
    _wantedByTask = wanted;
    // Starts from all that is wanted and strikes out what the person meets. If 20 energy and level
    // 3 are wanted, somebody with 25 energy and level 2 leaves energy 0 and level 3: the full
    // level stays, not the difference.
    StaffSlotRequirements missing = wanted;
    // A finished mission counts as fulfilled, whoever is in the slot.
    bool isWell = missionFinished;
    if (const auto& staff = _selection.currentStaffData; staff && !missionFinished) {
        if (staff->EnergyCurrentFloat >= static_cast<float>(wanted.energy)) missing.energy = 0;
        const bool hasStat = wanted.stat != TrainingItemTypes::Max;
        // `Max` stands for no stat; the level is then 0, which meets a wanted level of 0.
        const int level = hasStat ? staff->getCurrentLevelForTrainingStat(wanted.stat) : 0;
        if (level >= wanted.statLevel) missing.statLevel = 0;
        // Whoever is in the slot has the place already, so the category is asked for only while it
        // is empty.
        missing.category = StaffCategory::NONE;
        isWell = missing.energy == 0 && missing.statLevel == 0;
    }
    setShown(_requirementsOkGroup, isWell);
    if (_energyPrice) {
        // The parent is switched, so that whatever stands around the number goes with it.
        _energyPrice->object().parent()->setActive(wanted.energy > 0 && !missionInProgress && !missionFinished);
        _energyPrice->setText(std::to_string(wanted.energy));
    }
    // Training is offered only when the level is what's lacking, not for tiredness alone. `isWell`
    // has to be asked too, because after a finished mission `missing` still holds everything that
    // was wanted.
    setShown(_trainGroup, _selection.currentStaffData && missing.statLevel > 0 && !isWell && !missionInProgress);
    if (!_requirements) return;
    _requirements->object().setActive(!isWell && !missionInProgress);
    if (!isWell) _requirements->Initialize(missing, _selection.currentStaffData != nullptr);
}

void StaffSlotController::deactiveCollision() {
    if (_slotButton) _slotButton->setInteractable(false);
    // Switched off directly, without the layout animation that showContextualMenu starts.
    setShown(_contextualMenuGroup, false);
}

// Who has it

void StaffSlotController::selectStaffForSlot(const RecordPtr<ProfileStaffData>& staffData) {
    playSelection();
    _selection.currentStaffData = staffData;
    setState(SlotState::Occupied);
    showCard();
    nameForGuidance();
    // Called through a copy and as the last step: the owner finds the slot complete, and may even
    // initialise it anew, which replaces `_selection` and the callback in it.
    if (const auto tell = _selection.staffSelected) tell(_selection.slotNumber, staffData);
}

void StaffSlotController::removeStaffFromSlot() {
    hideContextualMenu();
    _selection.currentStaffData = nullptr;
    setState(SlotState::Available);
    nameForGuidance();
    // A null record tells the owner that the place is empty now.
    if (const auto tell = _selection.staffSelected) tell(_selection.slotNumber, nullptr);
}

bool StaffSlotController::IsStaffBusy() const {
    const auto& staff = _selection.currentStaffData;
    return staff && !UsedStaffManager::Instance().isFree(staff->StaffID);
}

// Reads the mark that showBusyStatus set last, whereas IsStaffBusy asks afresh; the two can differ
// in between.
bool StaffSlotController::isMarkedBusy() const { return _busyGroup && _busyGroup->isSelfActive(); }

bool StaffSlotController::isFilledByGuide() const {
    const auto highlights = HighlightManager::Instance();
    // The id compared is the one from nameForGuidance, so the slot must have been named before.
    return highlights && _availableHighlight && highlights->isPlaceToFill(_availableHighlight->HighlightID());
}

void StaffSlotController::showBusyStatus(bool isGuided) {
    const bool isBusy = IsStaffBusy();
    setShown(_busyGroup, isBusy);
    if (_slotButton) _slotButton->setInteractable(!isBusy);
    // Somebody busy can't be tapped, so the guidance mustn't point there either.
    if (_occupiedHighlight) _occupiedHighlight->ToggleHighlight(isGuided && !isBusy);
    if (!isBusy || !_busyLabel) return;
    const auto place = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(_selection.currentStaffData->StaffID);
    const auto room = place ? DataManager::Instance()->RoomsTypeDataMap.get(place->Type) : nullptr;
    // Whoever is fresh again still has their place there.
    const bool isResting =
        place && place->Type == DepartmentType::BREAK_ROOM && !_selection.currentStaffData->isAtFullEnergy();
    const bool isDone = MissionStaff::waitsForReward(_selection.currentStaffData->StaffID);
    // The first that applies wins. Somebody tired in the break room is resting; at full energy
    // they get the room's name instead. Without a room, a reward that waits comes before plain
    // work.
    _busyLabel->setKey(isResting ? "StaffInfo/Resting"
                       : room    ? room->Namelocalizedkey
                       : isDone  ? "StaffInfo/Reward_Waits"
                                 : "StaffInfo/At_Work");
}

// Taps

void StaffSlotController::pointOut() {
    // Not by this place itself, which is switched off when the player has done with the staff.
    if (MissionsButtonGuide::isExpected()) _selection.hospitalController->start(pointUntilTrayOpens(this));
}

Routine StaffSlotController::pointUntilTrayOpens(Ref<StaffSlotController> place) {
    // Kept as a local, so that the other guidance rests for as long as this routine runs.
    const Hold quiet = MissionsButtonGuide::rest();
    const auto hospital = place->_selection.hospitalController;
    place->_availableHighlight->RequestHighlightNoStep();
    co_await until([=] {
        // `!place` has to come first: the slot may be gone while the routine waits, and the next
        // test reads from it.
        return !place || place->_state != SlotState::Available || !hospital->IsInEditMode() ||
               hospital->StaffTrayManager()->isOpen();
    });
    if (place) place->_availableHighlight->DisableHighlightNoStep();
}

void StaffSlotController::onClickSlot() {
    playSelection();
    closeOtherMenus();
    // Comes before the test for `hospitalController`, as a taken place may react without one, for
    // example with its menu.
    if (_state == SlotState::Occupied) return onClickOccupiedSlot();
    if (_state == SlotState::Locked || !_selection.hospitalController) return;
    _selection.hospitalController->StaffTrayManager()->showTray(this);
    setShown(_selectionGroup, true);
}

void StaffSlotController::onClickOccupiedSlot() {
    switch (_selection.clickType) {
        case OccupiedSlotClickType::ContextualMenu:
            // A second tap closes the menu again.
            return showContextualMenu(_contextualMenuGroup && !_contextualMenuGroup->isSelfActive());
        case OccupiedSlotClickType::SelectOnTray:
            return _selection.hospitalController->StaffTrayManager()->onStaffSelected(_selection.currentStaffData);
        case OccupiedSlotClickType::ResearchDetail:
            // Edit mode is left before the indicator's action starts.
            if (_selection.hospitalController->IsInEditMode()) _selection.hospitalController->ToggleEditMode();
            return BoostIndicatorManager::Instance()->CallIndicatorAction();
        default: return _occupiedInfo->onStaffMoreInfoSceneButtonClick();
    }
}

void StaffSlotController::closeOtherMenus() const {
    World::get().forEachComponent([this](Component& component) {
        auto* other = dynamic_cast<StaffSlotController*>(&component);
        // This slot's own menu is left as it is. Were it closed here, onClickOccupiedSlot would
        // find it closed and open it again, and a second tap could never close it.
        if (other && other != this && other->_contextualMenuGroup && other->_contextualMenuGroup->isSelfActive())
            other->hideContextualMenu();
    });
}

// Moves the menu to the other side of the card if it would reach under the top bar. Positions are
// in canvas units, the comparison in pixels, with y growing upwards.
void StaffSlotController::keepMenuBelowTopBar() const {
    constexpr float topBar = 74;
    const auto* canvas = object().componentAbove<Canvas>();
    if (!_contextualMenuGroup || !canvas) return;
    Place &card = Place::of(object()), &menu = Place::of(*_contextualMenuGroup);
    const auto corners = card.corners();
    const auto low = canvas->pixelOf(corners[0]), high = canvas->pixelOf(corners[2]);
    if (!low || !high) return;
    // Above the card and below it, the menu is as far from its middle.
    const float one = menu.position().y, other = menu.height() - card.height() - one;
    const float above = std::max(one, other), pixelsPerUnit = (high->y - low->y) / card.height();
    const glm::vec2 window = Window::currentSize();
    // At 2 pixels per unit, a card whose top is at 850 needs 850 + 50 * 2 = 950. In a window 1000
    // high with a bar of 74 pixels the limit is 926, so the menu takes the lower place, 10.
    const bool isHidden = high->y + above * pixelsPerUnit > window.y - topBar * Canvas::pixelsPerUnitIn(window);
    menu.setPosition({menu.position().x, isHidden ? std::min(one, other) : above});
}

void StaffSlotController::showContextualMenu(bool isShown) {
    setShown(_contextualMenuGroup, isShown);
    if (isShown) {
        // The rules are applied again now that the menu's buttons are on, and before the player
        // can tap them.
        OverrideButtonsConfigurationForFTUE();
        keepMenuBelowTopBar();
    }
    // The layout gets true when the menu closes, as it does from removeSelection.
    if (_editLogic) _editLogic->ExecuteLayoutAnimation(!isShown);
}

void StaffSlotController::displayStaffMoreInfoScene() {
    if (!_selection.currentStaffData) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    hideContextualMenu();
    // The tray would lie over the page.
    if (_selection.hospitalController) _selection.hospitalController->StaffTrayManager()->hideTray();
    // Only the id travels along; the screen looks the person up in the profile by itself.
    SceneTransitionManager::Instance()->AddSceneAsync(
        std::make_shared<StaffMoreInfoSceneModel>(_selection.currentStaffData->StaffID));
}

void StaffSlotController::markAsTarget(bool isTarget) { setShown(_selectionGroup, isTarget); }

// Unlike markAsTarget(false), this also sends the room's layout back.
void StaffSlotController::removeSelection() {
    setShown(_selectionGroup, false);
    if (_editLogic) _editLogic->ExecuteLayoutAnimation(true);
}

}  // namespace game
