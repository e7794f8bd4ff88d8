/*
 * Sets a department up in its place and keeps the signs over it in step with what goes on in it.
 * `Init` stores the container, creates the signs, finds the table row, takes level and staff from
 * the profile, and hands the result to the room behaviour. After that the department either enters
 * construction or takes up what its profile record says was running. From then on `lateStep`
 * derives the signs anew from `_state`, the room behaviour and the last warning and status.
 */
#include "game/hospital/simulation/department/department_object_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/logic_rows.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/seasonal_decorations_manager.h"
#include "game/hospital/screen/skins/skin_loaders.h"
#include "game/hospital/screen/skins/skin_modes.h"
#include "game/hospital/screen/skins/skin_notifiers.h"
#include "game/hospital/simulation/department/department_edit_staff_logic.h"
#include "game/hospital/simulation/department/department_efficiency_logic.h"
#include "game/hospital/simulation/department/department_population_logic.h"
#include "game/hospital/simulation/grid/department_construction_selection.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/rooms/cash_generator_room_base.h"
#include "game/profile/profile_manager.h"
#include "platform/crash_reporter.h"

namespace game {
namespace {

const Registered<DepartmentObjectLogic> registered;

/// Helps to understand a game that ended unexpectedly.
void noteWorkingCycle(const DepartmentObjectLogic& department, const Ref<RoomBehaviourBase>& room) {
    // A missing object becomes the text "NULL", so the line can be logged for a department without
    // signs or a room behaviour.
    const auto name = [](const auto& object) { return object ? object->name : "NULL"; };
    const auto nameOfOwner = [](const auto& component) { return component ? component->object().name : "NULL"; };
    // Takes a pointer to a member, so that one lambda reads whichever group is asked for. The
    // missing config is caught here, a missing group in `name`.
    const auto group = [&](Ref<SceneObject> DepartmentUiConfig::* which) {
        return department.UiConfig() ? name((*department.UiConfig()).*which) : "NULL";
    };
    platform::CrashReporter::Log(fmt::format(
        "StartWorkingCycle= _container: {} _uiConfig.roomUiActiveGroup: {} _uiConfig.roomUiWarningGroup: {} "
        "_uiConfig.roomUiCycleGroup: {} _roomBehaviour: {}",
        nameOfOwner(department.Container()), group(&DepartmentUiConfig::roomUiActiveGroup),
        group(&DepartmentUiConfig::roomUiWarningGroup), group(&DepartmentUiConfig::roomUiCycleGroup),
        nameOfOwner(room)));
}

}  // namespace

void DepartmentObjectLogic::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_roomBehaviour, _departmentType, _departmentRoomObj, _departmentImageButton, _selectionBorder,
                        _selectionObjectsToEnable, _roomUiCanvasGroup, _roomUiTemplate, _warningStaffEfficiencyTexture,
                        _constructionContainer, _finishEffect, _populationLogicHandler));
    // These names are plain strings, so the compiler doesn't notice when a method is renamed and
    // its string is not.
    fields.method("OnSelectionClick", this, &DepartmentObjectLogic::OnSelectionClick);
    fields.method("SetRoomAsSelectedForConstruction", this, &DepartmentObjectLogic::SetRoomAsSelectedForConstruction);
}

// The start

void DepartmentObjectLogic::Init(Ref<DepartmentContainerLogic> container, bool isNewRoom, bool isOnContruction,
                                 Ref<SceneObject> constructionObject) {
    // Has to come first: `initFreePlace`, `getSceneController` and `gridIndex` all read the
    // container further down.
    _container = container;
    // An empty place keeps its container and gets neither signs nor a table row, without which
    // `refreshSigns` returns at once.
    if (_departmentType == DepartmentType::EMPTY) return;
    if (_departmentType == DepartmentType::COVERED) initFreePlace();
    for (const auto& offer : _selectionObjectsToEnable) offer->setActive(false);
    if (_selectionBorder) _selectionBorder->setActive(false);
    // The signs must exist before the room behaviour starts, because `_uiConfig` is passed to it
    // below.
    initUi();
    followSkins();

    _departmentData = DataManager::Instance()->RoomsTypeDataMap.get(_departmentType);
    if (!_departmentData)
        return GameLog::LogError("Data content for room type {} doesn't exist!", enumName(_departmentType));
    if (!_populationLogicHandler) _populationLogicHandler = object().componentBelow<DepartmentPopulationLogic>();
    if (_populationLogicHandler) _populationLogicHandler->Init(getSceneController(), _departmentType);
    // The order matters: efficiency is worked out from the level and staff just read, then saved,
    // and the room behaviour receives the level and the efficiency below.
    if (_departmentData->DEPARTMENTLOGICTYPE != DepartmentLogicType::None) {
        GetCurrentLevelAndStaffFromProfile();
        CalculateCurrentEfficiency();
        saveEfficiency();
    }
    // An expansion floor that isn't being built is still an offer, so it waits for approval
    // instead of idling.
    const bool isOffered = _departmentType == DepartmentType::EXPANSION_FLOOR && !isOnContruction;
    _state = isOffered ? DepartmentState::WaitingApproval : DepartmentState::EfficiencyIdle;
    if (_uiConfig && _uiConfig->efficiencyLogic) _uiConfig->efficiencyLogic->Init(_departmentData->DEPARTMENTLOGICTYPE);
    if (_roomBehaviour) _roomBehaviour->Init(this, _departmentData, _currentStaffEfficiency, _currentLevel, _uiConfig);

    if (isNewRoom || isOnContruction) {
        _constructionObject = constructionObject;
        if (_constructionObject && _constructionContainer) _constructionObject->setParent(_constructionContainer.get());
        // The finished room is hidden while its construction object stands in for it. An expansion
        // floor stays visible.
        if (_departmentRoomObj) _departmentRoomObj->setActive(_departmentType == DepartmentType::EXPANSION_FLOOR);
        SetOnConstructionState();
    } else if (_profileDepartmentData) {
        takeUpProcesses();
    }
    // Comes after the branches above, so that the check meets the department with its construction
    // or upgrade already taken up.
    if (_roomBehaviour) _roomBehaviour->CheckRetuningCondition();
    // A free place has no staff or boosts to show. Its signs, if it has them, first follow in
    // `lateStep`.
    if (_departmentType == DepartmentType::COVERED) return;

    showStaff();
    InitializeGameBoostUIForDepartment();
    // Brings the signs up to date now instead of leaving them as the template has them until the
    // next `lateStep`.
    refreshSigns();
}

void DepartmentObjectLogic::initFreePlace() {
    _deptConstructionConfirmSelection = object().component<DepartmentConstructionSelection>();
    if (_deptConstructionConfirmSelection)
        _deptConstructionConfirmSelection->Init(_container);
    else
        GameLog::LogError("A department of type covered has no DepartmentConstructionSelection component attached! ");
    // The hundreds of a room number are its floor, by integer division: 312 / 100 gives 3 and is
    // decorated, 299 / 100 gives 2 and is not.
    constexpr int lowestDecoratedFloor = 3, roomsPerFloor = 100;
    const auto seasons = SeasonalDecorationsManager::Instance();
    if (seasons && _departmentRoomObj && _container->RoomNumber() / roomsPerFloor >= lowestDecoratedFloor)
        seasons->checkForDepartmentCoverDecoration(*_departmentRoomObj);
}

void DepartmentObjectLogic::initUi() {
    const auto tables = DataManager::Instance();
    // Both mission values are read before the early return below, so a department without signs
    // has them too.
    _missionToEnableDeptDiagnosticButton =
        tables->generalValue(GeneralDataEntriesId::MissionToEnableDepartmentDiagnosticButton).Stringvalue;
    _missionToShowAllAlerts = tables->generalValue(GeneralDataEntriesId::MissionToActiveAllAlerts).Stringvalue;
    if (_roomUiTemplate.empty()) return;
    // Without a canvas group the signs hang below the department's own object.
    SceneObject& ui =
        World::get().instantiate(_roomUiTemplate, _roomUiCanvasGroup ? _roomUiCanvasGroup.get() : &object());
    _uiConfig = ui.componentBelow<DepartmentUiConfig>();
    if (!_uiConfig) return GameLog::LogError("{} has no DepartmentUiConfig", _roomUiTemplate);
    _uiConfig->department = this;
    _uiConfig->SubscribeToDepartmentSkinEvents();
    // `refreshSigns` doesn't touch these two groups, so they are switched off once here.
    show(&DepartmentUiConfig::roomEditGroup, false);
    show(&DepartmentUiConfig::roomUiActiveCollectedGroup, false);
    SetIconForCycle();
    if (const auto floor = dynamic_cast<HospitalFloorUiConfig*>(_uiConfig.get())) floor->UpdateStaticValues();
}

void DepartmentObjectLogic::followSkins() {
    if (const auto hospital = getSceneController())
        hospital->Skins()->OnToggleHospitalPreviewMode.add(this, &DepartmentObjectLogic::OnPreviewMode);
    // This event belongs to the class and not to a screen, so a department without a hospital
    // screen hears it as well.
    SkinDepartmentsNotifier::OnCancelDepartmentSkinChooseMechanic.add(
        this, &DepartmentObjectLogic::OnCancelDepartmentSkinChooseMechanic);
    if (const auto room = object().componentBelow<SkinDepartmentLoader>())
        room->OnPostInstantiateSkin.add(this, &DepartmentObjectLogic::OnPostInstantiateDepartmentSkin);
}

void DepartmentObjectLogic::takeUpProcesses() {
    // A start time of 0 or less means that nothing runs. A construction start still on record here
    // belongs to a building that is done, since `Init` sends rooms under construction down its
    // other branch.
    if (_profileDepartmentData->UpgradeStartTime <= 0) {
        if (_profileDepartmentData->ConstructionStartTime <= 0)
            UpdateCurrentEfficiency();
        else
            SetRoomConstructionAsFinished();
        return;
    }
    const bool isPerk = _profileDepartmentData->IsUpgradingPerk;
    const float seconds = isPerk ? getPerkUpgradeDelay(*_departmentData, _currentPerkLevel)
                                 : getUpgradeDelay(*_departmentData, _currentLevel);
    // With a start at 10:00 and a delay of 3600 seconds the end is 11:00. At 11:30 the upgrade is
    // finished on the spot; at 10:40, or at 11:00 exactly, it goes on as a running one.
    const DateTime end =
        DateTime::fromFileTime(_profileDepartmentData->UpgradeStartTime) + TimeSpan::fromSeconds(seconds);
    const DateTime now = TimeManager::Instance()->CurrentTime();
    if (end < now) return finishUpgrade(isPerk);
    GameLog::Log("Room {} -> Upgrade Finish time: {}, now time: {}", gridIndex(), end.toString(), now.toString());
    SetUpgradingState(false, isPerk);
}

void DepartmentObjectLogic::showStaff() {
    if (!_profileDepartmentData) return;
    const int slots = staffPlaces();
    while (_currentCharactersNumber > slots) RemoveStaffToDepartment(_profileDepartmentData->StaffData.back());
    showStaffIcons();
    if (_roomBehaviour) _roomBehaviour->checkForEnergyNotifications();
    if (_uiConfig && _uiConfig->editStaffLogic)
        _uiConfig->editStaffLogic->init(_departmentData->STAFFCATEGORY, this, _profileDepartmentData,
                                        getSceneController());
}

void DepartmentObjectLogic::showStaffIcons() const {
    if (!_uiConfig || !_uiConfig->efficiencyLogic) return;
    // With 2 members and 3 places, slots 0 and 1 show staff and slot 2 shows the empty icon.
    for (int slot = 0; slot < staffPlaces(); ++slot) {
        if (slot < _currentCharactersNumber)
            showStaffIcon(slot);
        else
            _uiConfig->efficiencyLogic->ShowEmptyStaffIcon(slot);
    }
}

// Work

void DepartmentObjectLogic::SetEfficiencyIdleState() { _state = DepartmentState::EfficiencyIdle; }

void DepartmentObjectLogic::StartWorkingCycle(bool onFastSimulation) {
    if (!onFastSimulation) noteWorkingCycle(*this, _roomBehaviour);
    // Must be read before `_state` changes, because the warning counts only while the department
    // is blocked. If `OnWorkingState` blocks the room again for the same reason, the warning sound
    // is marked as already played.
    const auto formerReason = GetLastDiagnosticWarning();
    _state = DepartmentState::Working;
    if (_roomBehaviour) _roomBehaviour->OnWorkingState();
    // A room that tries again in vain says nothing new.
    if (formerReason != RoomDiagnosticWarning::Max && GetLastDiagnosticWarning() == formerReason)
        _playedWarningSFX = true;
}

// Signs

void DepartmentObjectLogic::lateStep() { refreshSigns(); }

// Works everything out from the present state and remembers nothing, so it can be called at any
// time and as often as needed.
void DepartmentObjectLogic::refreshSigns() const {
    if (!_uiConfig || !_departmentData) return;
    const bool isOpen = !isBuilding(), isFloor = _departmentType == DepartmentType::EXPANSION_FLOOR;
    const bool canCollect = _roomBehaviour && _roomBehaviour->canDoCollectClick() && !isHospitalInEditMode();
    show(&DepartmentUiConfig::roomUiBuildingGroup, !isOpen);
    show(&DepartmentUiConfig::roomUiOpenGroup, isOpen);
    // An open floor shows this group all the time, another room only while there is something to
    // collect outside edit mode.
    show(&DepartmentUiConfig::roomUiActiveGroup, isOpen && (isFloor || canCollect));
    // The cast is tried only when collecting is possible, so the full mark disappears together
    // with the chance to collect.
    const auto* till = canCollect ? dynamic_cast<const CashGeneratorRoomBase*>(_roomBehaviour.get()) : nullptr;
    show(&DepartmentUiConfig::roomUiFullMark, till && till->State() == CashGeneratorState::WaitForCash);
    if (const auto faces = _uiConfig->efficiencyLogic) isOpen ? faces->ShowGroup() : faces->HideGroup();
    CheckUICycleGroupActivation();
    showWhatIsMissing();
}

void DepartmentObjectLogic::CheckUICycleGroupActivation() const {
    // A department under construction or upgrade isn't asked for a cycle, which hides the group
    // even if the behaviour still has one.
    const auto cycle = _roomBehaviour && !isBuilding() ? _roomBehaviour->runningCycle() : std::nullopt;
    show(&DepartmentUiConfig::roomUiCycleGroup, cycle.has_value());
    if (cycle) _uiConfig->showCycle(cycle->timeLeft, cycle->progress);
}

void DepartmentObjectLogic::showWhatIsMissing() const {
    const bool hasStatus = !isBuilding() && _lastStatusStateType != RoomDiagnosticWarning::Max;
    // A full ward holds up the whole hospital, which counts for more than its own staff.
    const bool givesWay =
        _lastStatusStateType == RoomDiagnosticWarning::Capacity && isAboutStaff(_lastBlockedStateType);
    // With status `Capacity` and a block about staff, only the status shows. With the same status
    // and a block for another reason, both can show.
    const bool warns = !givesWay && isWarningShown();
    show(&DepartmentUiConfig::roomUiWarningGroup, warns);
    show(&DepartmentUiConfig::roomUiStatusGroup, hasStatus);
    if (warns) {
        SetIconForWarning(_lastBlockedStateType);
        const auto places = _uiConfig->editStaffLogic;
        // The mark is left out only when the block is about staff and the team is called away; the
        // warning icon itself stays.
        show(&DepartmentUiConfig::roomUiWarningMark,
             !(places && isAboutStaff(_lastBlockedStateType) && places->isTeamCalledAway()));
    }
    if (hasStatus && _uiConfig->roomUiStatusIcon)
        _uiConfig->roomUiStatusIcon->setPicture(pictureOf(_lastStatusStateType));
}

void DepartmentObjectLogic::SetIconForWarning(RoomDiagnosticWarning warningType) const {
    if (_uiConfig->roomUiWarningIcon) _uiConfig->roomUiWarningIcon->setPicture(pictureOf(warningType));
}

// Does nothing when the signs or the chosen group are missing, so callers can name any group
// without checking first.
void DepartmentObjectLogic::show(Ref<SceneObject> DepartmentUiConfig::* group, bool isShown) const {
    if (_uiConfig && (*_uiConfig).*group) ((*_uiConfig).*group)->setActive(isShown);
}

// Where it is

Ref<HospitalMainViewController> DepartmentObjectLogic::getSceneController() const {
    // Looked up on each call and null without a container or grid, so callers have to check the
    // result before using it.
    return _container && _container->GridLogic() ? _container->GridLogic()->SceneController() : nullptr;
}

Ref<SceneObject> DepartmentObjectLogic::DepartmentImageButton() const {
    // Falls back to the department's own object, so there is something to tap and look at even
    // without a button.
    return _departmentImageButton ? &_departmentImageButton->object() : &object();
}

Ref<SceneObject> DepartmentObjectLogic::UIParticlesSource() const {
    return _uiConfig ? _uiConfig->roomUiActiveGroup : nullptr;
}

// These four ask the container directly and can be used only once `Init` has set it.
int DepartmentObjectLogic::wing() const { return _container->WingIdx(); }
int DepartmentObjectLogic::roomNumber() const { return _container->RoomNumber(); }
int DepartmentObjectLogic::gridIndex() const { return _container->GridIndex(); }
bool DepartmentObjectLogic::isSelected() const { return _container->IsDepartmentSelected(); }

bool DepartmentObjectLogic::isHospitalInEditMode() const {
    const auto hospital = getSceneController();
    // Without a hospital screen there is no edit mode, so collecting isn't held back there.
    return hospital && hospital->IsInEditMode();
}

}  // namespace game
