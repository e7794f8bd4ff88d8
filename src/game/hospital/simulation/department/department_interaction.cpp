// What happens when the player touches a department.
#include "engine/text/culture.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/core/input/input_camera.h"
#include "game/core/input/input_manager.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/logic_rows.h"
#include "game/hospital/look/room_look.h"
#include "game/hospital/screen/departments/department_group_menu_logic.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_edit_staff_logic.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/department/department_population_logic.h"
#include "game/hospital/simulation/grid/department_construction_selection.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/in_sight.h"
#include "game/hospital/simulation/rooms/room_behaviour_base.h"
#include "game/profile/profile_manager.h"
#include "game/research/boost_indicator_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/hop.h"

namespace game {
namespace {

/// False once a finger has begun to drag the view.
bool acceptsTouches() {
    // Without an input manager, touches count as accepted.
    const auto input = InputManager::Instance();
    return !input || input->NativeInputIsActive();
}

void playSound(AudioEventsType sound) {
    if (const auto audio = AudioManager::Instance()) audio->PlaySFX(sound);
}

// A place where the player can build glows.
constexpr Color offerColor{0.25f, 0.85f, 0.45f, 1};
// Bounds for the alpha of the glow, between which pulseOffer swings.
constexpr float faintestOffer = 0.15f, strongestOffer = 0.5f;
constexpr double offerPulseSeconds = 0.5;

}  // namespace

// Selection

void DepartmentObjectLogic::SetRoomAsSelected() {
    if (_selectionBorder) _selectionBorder->setActive(true);
    // A covered place gets its border but no menu.
    if (_departmentType != DepartmentType::COVERED) showDepartmentMenu();
}

void DepartmentObjectLogic::DeselectRoom() {
    if (_selectionBorder) _selectionBorder->setActive(false);
    if (const auto hospital = getSceneController()) hospital->DepartmentGroupLogic()->OnHideDepartmentGroup();
}

void DepartmentObjectLogic::showDepartmentMenu() {
    const auto hospital = getSceneController();
    // isSelected() must hold by now, so the selection has to be recorded before SetRoomAsSelected
    // is called, or no menu opens.
    if (hospital && isSelected()) hospital->DepartmentGroupLogic()->OnShowDepartmentGroup(this);
}

void DepartmentObjectLogic::OnSelectionClick() {
    // The room doesn't mark itself as selected; it hands its index to the grid. In edit mode a
    // touch selects nothing.
    if (!isHospitalInEditMode()) _container->GridLogic()->OnRoomSelection(gridIndex());
}

// Building sites

void DepartmentObjectLogic::SetRoomAsSelectedForConstruction() {
    playSound(AudioEventsType::ButtonSelectHospital);
    const auto grid = _container->GridLogic();
    // While this place is on offer, the touch chooses it. Otherwise the grid points to the places
    // that are. During a drag neither happens, but the sound and the deselection below still do.
    if (acceptsTouches()) _selectionModeEnabled ? _container->SetCurrentRoomAsSelected() : grid->pointToOffers();
    grid->OnRoomDeselection(grid->CurrentSelectedIndex());
}

void DepartmentObjectLogic::ToggleSelectionForConstructionLogic(bool activate) {
    // Stores the new mode and compares the old one in a single step. A repeated call ends here, so
    // it doesn't start the pulse over.
    if (std::exchange(_selectionModeEnabled, activate) == activate) return;
    for (const auto& offer : _selectionObjectsToEnable) offer->setActive(activate);
    pulseOffer();
}

void DepartmentObjectLogic::pointToOffer() const {
    for (const auto& offer : _selectionObjectsToEnable) hop(*offer);
}

void DepartmentObjectLogic::pulseOffer() {
    // The old tween has to stop first, or it would go on writing its alpha over the colour set
    // below.
    _selectionPulseTween.cancel();
    const Ref<Image> glow = DepartmentImageButton()->component<Image>();
    if (!glow) return;
    // Fully transparent, which is also how the glow stays when the mode is off.
    glow->setColor(offerColor.withAlpha(0));
    if (!_selectionModeEnabled) return;
    _selectionPulseTween = Tweens::get().start(glow->object(), faintestOffer, strongestOffer, offerPulseSeconds,
                                               [glow](float alpha) { glow->setAlpha(alpha); },
                                               {.easing = Easing::sineInOut, .loop = LoopMode::pingPong});
}

void DepartmentObjectLogic::ToggleConstructionSelectConfirmation(bool enable) {
    if (_deptConstructionConfirmSelection) _deptConstructionConfirmSelection->ToggleConfirmationButtons(enable);
}

// Signs

void DepartmentObjectLogic::OnAttentionButtonClick() {
    if (!acceptsTouches()) return;
    // The reason for the sign decides where the touch leads: to the places for staff, to the
    // research screen, or to the room itself, which is selected, told of the touch and then
    // handled as if touched twice.
    const RoomDiagnosticWarning reason = GetLastDiagnosticWarning();
    if (isAboutStaff(reason)) return assignStaff();
    if (reason == RoomDiagnosticWarning::RunningResearch) {
        // Its work is chosen on a screen of its own.
        if (const auto research = BoostIndicatorManager::Instance()) research->CallIndicatorAction();
        return;
    }
    if (!isSelected()) OnSelectionClick();
    if (_roomBehaviour) _roomBehaviour->OnAttentionClick();
    _container->OnRoomDoubleClick(*DepartmentImageButton());
}

void DepartmentObjectLogic::assignStaff() {
    if (!acceptsTouches()) return;
    // Any choice of a building site ends before edit mode is switched.
    getSceneController()->Limits()->stopChoosing();
    const bool isInEditMode = getSceneController()->ToggleEditMode();
    _container->OnRoomDoubleClick(*DepartmentImageButton());
    // ToggleEditMode may also have switched the mode off, and then there is no place to point to.
    // The places are seen in edit mode only, so this has to come after the switch.
    if (isInEditMode && _uiConfig && _uiConfig->editStaffLogic) _uiConfig->editStaffLogic->pointToFreePlace();
}

void DepartmentObjectLogic::OnStatusButtonClick() {
    if (!acceptsTouches()) return;
    // Goes by the status last shown, where OnAttentionButtonClick goes by the latest diagnostic
    // warning. Apart from research, the two take the same path.
    if (isAboutStaff(_lastStatusStateType)) return assignStaff();
    if (!isSelected()) OnSelectionClick();
    if (_roomBehaviour) _roomBehaviour->OnStatusClick();
    _container->OnRoomDoubleClick(*DepartmentImageButton());
}

void DepartmentObjectLogic::playWarningSound() {
    // Sounds once, then stays silent for as long as the flag is set. With the sign hidden, this
    // returns before the flag is set, so the sound isn't used up by a warning that nobody sees.
    if (_playedWarningSFX || !_uiConfig || !_uiConfig->roomUiWarningGroup || !_uiConfig->roomUiWarningGroup->isActive())
        return;
    // Many departments may warn at once, as they do when the hospital opens.
    if (const auto audio = AudioManager::Instance())
        audio->PlaySFX(AudioEventsType::NewScreen, false, AudioEventsType::None, false, true);
    _playedWarningSFX = true;
}

void DepartmentObjectLogic::SetIconForCycle() {
    if (!_uiConfig) return;
    _uiConfig->showName(_departmentType);
    if (_uiConfig->cycleIcon) _uiConfig->cycleIcon->setPicture(_uiConfig->cyclePicture(_departmentType, false));
}

// Money

void DepartmentObjectLogic::OnCollectCashButtonClick(bool displayParticles) {
    // The room has the last word on whether there is anything to collect. OnCollectClick then
    // reports the amount through `cash`, which stays 0 if the room doesn't set it, and no sign
    // appears for 0.
    if (!acceptsTouches() || !_roomBehaviour || !_roomBehaviour->canDoCollectClick()) return;
    int cash = 0;
    _roomBehaviour->OnCollectClick(cash, displayParticles);
    if (_uiConfig && _uiConfig->roomUiActiveCollectedGroup && cash > 0) {
        if (_uiConfig->roomUiActiveCollectedValue)
            _uiConfig->roomUiActiveCollectedValue->setText("+" + formatAmount(cash));
        start(hideActiveCollectedGroup());
    }
}

// A routine, so that the sign can stay for a second while the game goes on.
Routine DepartmentObjectLogic::hideActiveCollectedGroup() {
    show(&DepartmentUiConfig::roomUiActiveCollectedGroup, true);
    co_await seconds(1);
    show(&DepartmentUiConfig::roomUiActiveCollectedGroup, false);
}

// Modes of the hospital

void DepartmentObjectLogic::ToggleEditMode(bool enable) {
    // Work under way keeps a department out of edit mode but doesn't stop it from leaving, so one
    // that began to build in the meantime still puts its places away.
    if (!_uiConfig || _departmentType == DepartmentType::EMPTY || _departmentType == DepartmentType::COVERED ||
        _departmentType == DepartmentType::EXPANSION_FLOOR || (enable && isBuilding()))
        return;
    if (const auto places = _uiConfig->editStaffLogic) {
        if (enable)
            places->initForEditMode(staffPlaces());
        else
            places->onDisableEditMode();
    }
    if (_departmentImageButton) _departmentImageButton->object().setActive(!enable);
    if (enable) {
        // The bonuses are brought up to date on the way in only. The last argument tells whether
        // anybody works here at all.
        _uiConfig->onToggleStaffStatsBoosts(TrainingItemTypes::Skill, _currentStaffSkillBonusFactor,
                                            _currentCharactersNumber > 0);
        _uiConfig->onToggleStaffStatsBoosts(TrainingItemTypes::Empathy, _currentStaffEmpathyBonusFactor,
                                            _currentCharactersNumber > 0);
    }
    _uiConfig->onToggleEditMode(enable);
}

void DepartmentObjectLogic::EnableAllUI(bool shouldEnable) {
    if (_departmentImageButton) _departmentImageButton->setEnabled(shouldEnable);
    const auto signs = _roomUiCanvasGroup ? _roomUiCanvasGroup->component<CanvasGroup>() : nullptr;
    if (!signs) return;
    // Alpha alone would only make the signs invisible, and they would go on catching touches. The
    // two settings below must change along with it.
    signs->setAlpha(shouldEnable ? 1 : 0);
    signs->setInteractable(shouldEnable);
    signs->setBlocksRaycasts(shouldEnable);
}

// The room

void DepartmentObjectLogic::InitializePopulation() {
    // Comes before the test, so that a room without a population still gets its look.
    furnish();
    if (!_populationLogicHandler || !_departmentData) return;
    _populationLogicHandler->ShowAllCurrentStaff(_currentCharactersNumber, _departmentData);
    showTeam();
    if (_roomBehaviour) _roomBehaviour->PatientPopulationUpdate();
}

void DepartmentObjectLogic::OnPostInstantiateDepartmentSkin() {
    // Init has to come first, as InitializePopulation puts the staff into the room through the
    // same handler.
    if (_populationLogicHandler) _populationLogicHandler->Init(getSceneController(), _departmentType);
    InitializePopulation();
}

void DepartmentObjectLogic::furnish() const {
    const auto look = _departmentRoomObj ? _departmentRoomObj->componentBelow<RoomLook>() : nullptr;
    if (!look) return;
    // At level 0 the finish is left as it is. The builders below show for upgrades only, not while
    // the department itself is under construction.
    if (_currentLevel > 0) look->setLuxury(RoomFinish::luxuryAtLevel(_currentLevel));
    look->showBuilders(_state == DepartmentState::Upgrading);
}

Routine DepartmentObjectLogic::celebrate() {
    if (!_finishEffect) co_return;
    // Waits for the player to see the place, so that the effect isn't spent out of view.
    co_await untilInSight(&object());
    // Switched off and on again, because activating an object that is already active wouldn't
    // start the effect over.
    _finishEffect->setActive(false);
    _finishEffect->setActive(true);
}

void DepartmentObjectLogic::ZoomOutToRoom(float yShift) {
    const auto camera = World::get().find<InputCamera>();
    if (!camera) return;
    const glm::vec3 room = DepartmentImageButton()->position();
    // The room gives x and y, with yShift moving the target up or down, while the distance is the
    // camera's own and the same for each room.
    camera->ZoomToWorldPoint({room.x, room.y + yShift, camera->minZDistance}, false);
}

// Boosts

bool DepartmentObjectLogic::IsGameBoostValidForDepartment(const std::shared_ptr<GameBoostStatus>& status) const {
    // A status without data fits no department. The handlers below rely on this test, as they pass
    // on whatever the event brings.
    if (!status || !status->boostData) return false;
    switch (status->boostData->GAMEBOOSTTYPE) {
        case GameBoostType::PatientsGenerator:
            return _departmentType == DepartmentType::AMBULANCE_DEPT || _departmentType == DepartmentType::RECEPTION;
        case GameBoostType::Beds: return _departmentType == DepartmentType::WARD;
        case GameBoostType::BreakRoomEnergyRegen: return _departmentType == DepartmentType::BREAK_ROOM;
    }
    return false;
}

void DepartmentObjectLogic::InitializeGameBoostUIForDepartment() {
    const auto boosts = GameBoostsManager::Instance();
    if (!_uiConfig || !boosts) return;
    // Boosts that run already are looked up here, while the two handlers below take care of those
    // that start or end later.
    for (const auto& boost : boosts->GetActiveGameBoosts())
        if (boost->IsValid() && IsGameBoostValidForDepartment(boost)) _uiConfig->HighlightActiveBoost(true, false);
    // Reached only with a `_uiConfig`, which the handlers use without a test of their own.
    boosts->OnGameBoostStart.add(this, &DepartmentObjectLogic::HandleGameBoostStart);
    boosts->OnGameBoostEnd.add(this, &DepartmentObjectLogic::HandleGameBoostEnd);
}

void DepartmentObjectLogic::HandleGameBoostStart(const std::shared_ptr<GameBoostStatus>& status) {
    if (IsGameBoostValidForDepartment(status)) _uiConfig->HighlightActiveBoost(true, true);
}
void DepartmentObjectLogic::HandleGameBoostEnd(const std::shared_ptr<GameBoostStatus>& status) {
    if (IsGameBoostValidForDepartment(status)) _uiConfig->HighlightActiveBoost(false, true);
}

}  // namespace game
