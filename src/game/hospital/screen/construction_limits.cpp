/*
 * Decides whether another building site or upgrade may start, leads the player through choosing a
 * place, and explains refusals in pop-ups. Two lists hold the grid places being built and being
 * upgraded. Running work and orders under way are counted together and compared with a limit from
 * the game's data, raised by builders from an active consumable. Init() has to come first, as it
 * reads the limits and sets the controller through which the grid is reached. SetSelectionState()
 * begins the choice of a place, and DeactivateSelectionState() ends it, also for the cancelling
 * methods.
 */
#include "game/hospital/screen/construction_limits.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/boosts/consumable_manager.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/hospital_floor_manager.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/models/store_scene_model.h"

#include <algorithm>

namespace game {
namespace {

const Registered<ConstructionLimits> registered;

void readLimit(GeneralDataEntriesId id, std::string_view name, int& limit) {
    // Without a row the limit keeps the value it had, which the log then shows.
    if (const auto row = DataManager::Instance()->GeneralDataMap.get(id))
        limit = row->Intvalue;
    else
        GameLog::LogError("{} entry doesn's exist in GeneralDataMap! {}: {}", enumName(id), name, limit);
}

void removeOne(std::vector<int>& places, int place) {
    // Takes out one entry at most, and ignores a place that isn't in the list.
    if (const auto found = std::ranges::find(places, place); found != places.end()) places.erase(found);
}

int activeBuilders() {
    const auto consumables = ConsumableManager::Instance();
    // Counts as none while there is no manager.
    return consumables ? consumables->GetActiveBuilderEffectAmount() : 0;
}

/// More builders than the player has now would make room for one more building site.
bool wouldBuildersHelp(int running, int limit) {
    const auto consumables = ConsumableManager::Instance();
    // With a limit of 2 and one extra builder to be had, 2 running jobs give true, 3 give false.
    // While the effect is active the answer is no, whatever the numbers.
    return consumables && !consumables->IsBuilderEffectActive() &&
           running < limit + consumables->GetRawBuilderEffectAmount();
}

void closePopUp() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    PopUpManager::Instance()->CloseCurrentPopUp();
}

}  // namespace

void ConstructionLimits::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_buildAlertTitle, _buildAlertDescription, _buildSpaceAlertTitle, _buildSpaceAlertDescription,
                        _buildAlertAcceptText, _buildAlertDeclineText, _buildAlertWarningText));
}

void ConstructionLimits::Init(Ref<HospitalMainViewController> controller) {
    _controller = controller;
    readLimit(GeneralDataEntriesId::PlayerConstructionLimit, "_playerConstructionLimit", _playerConstructionLimit);
    readLimit(GeneralDataEntriesId::PlayerUpgradeLimit, "_playerUpgradeLimit", _playerUpgradeLimit);
    // The lists hold grid places, which shift when a floor is added; this subscription keeps them
    // right.
    if (const auto floors = HospitalFloorManager::Instance())
        floors->OnNewHospitalFloorAdded.add(this, &ConstructionLimits::OnNewHospitalFloorAdded);
}

void ConstructionLimits::OnNewHospitalFloorAdded() {
    for (auto* places : {&_roomIndexesUnderContruction, &_roomIndexesUnderUpgrading})
        for (int& place : *places) place += DepartmentGridLogic::DepartmentsByRow();
}

// What goes on

int ConstructionLimits::GetCurrentConstructionsAmount() const {
    return static_cast<int>(std::ranges::count_if(_roomIndexesUnderContruction, [&](int place) {
        const auto department = _controller->GridLogic()->departmentAt(place);
        // Only floor expansions are left out; a place where the grid has no department still
        // counts.
        return !department || department->DepartmentType() != DepartmentType::EXPANSION_FLOOR;
    }));
}

int ConstructionLimits::busyBuilders() const {
    // Orders under way occupy builders as well, though they are in neither list.
    return GetCurrentTotalConstructAndUpgradeAmount() + BuildingOrder::underWay();
}

bool ConstructionLimits::IsConstructionAvailable() const {
    // Building and upgrading compare the same count of busy builders with limits of their own.
    // With one busy, no consumable, and limits of 2 for building and 1 for upgrading, a building
    // may start but an upgrade may not.
    return busyBuilders() < _playerConstructionLimit + activeBuilders();
}

bool ConstructionLimits::IsUpgradingAvailable() const {
    return busyBuilders() < _playerUpgradeLimit + activeBuilders();
}

void ConstructionLimits::SetTargetRoomIndexOnConstruction(int idx) {
    // Taken out first, so that a place is in the list only once and a single removal is enough
    // when the work ends.
    SetTargetRoomIndexAsFinished(idx);
    _roomIndexesUnderContruction.push_back(idx);
}
void ConstructionLimits::SetTargetRoomIndexAsFinished(int idx) { removeOne(_roomIndexesUnderContruction, idx); }

void ConstructionLimits::SetTargetRoomIndexUpgrading(int idx) {
    removeOne(_roomIndexesUnderUpgrading, idx);
    _roomIndexesUnderUpgrading.push_back(idx);
}

void ConstructionLimits::FinishUpgradingInRoomIndex(int idx) {
    // Off the list before the pop-up closes, and also when there is no pop-up manager.
    removeOne(_roomIndexesUnderUpgrading, idx);
    const auto popUps = PopUpManager::Instance();
    // Only a pop-up of the BasePopUp kind is closed; the player keeps any other that is open.
    if (popUps && popUps->IsAnyActivePopUp() &&
        popUps->CurrentPopUpController()->popUpIndex == PopUpSceneIndex::BasePopUp)
        popUps->CloseCurrentPopUp();
}

// Choosing a place

void ConstructionLimits::SetSelectionState(DepartmentType roomToBuildType) {
    // The checks run from the builders to the space, and the first that fails ends the call with
    // the selection state as it was. The zoom comes before them, so the view can change even when
    // building is refused.
    const auto grid = _controller->GridLogic();
    if (!MissionManager::Instance()->CheckInListMissionsForCameraFocus() &&
        roomToBuildType != DepartmentType::EXPANSION_FLOOR)
        grid->ZoomToWholeHospital();
    if (BuildingOrder::newOnOrder())
        return explain("DepartmentInfo/Builders_Ordered", "DepartmentInfo/Builders_Ordered_Desc");
    if (!IsConstructionAvailable()) return explainBusyBuilders();
    // A second call during the choice changes nothing: the room type of the first stays the
    // target.
    if (_selectionStateActivated) return;
    const auto row = DataManager::Instance()->RoomsTypeDataMap.get(roomToBuildType);
    if (!row) return GameLog::Log("There's no data for room type : {}", enumName(roomToBuildType));
    // Asked before edit mode is left and the state is set, so a hospital without space stays as it
    // is behind the message.
    if (!grid->IsConstructionPossible(row->Slotsneeded, *row))
        return explain(_buildSpaceAlertTitle, _buildSpaceAlertDescription);
    // The signs of full rooms lead to the store from there, too.
    if (_controller->IsInEditMode()) _controller->ToggleEditMode();
    _selectionStateActivated = true;
    _selectionTargetRoom = roomToBuildType;
    // The grid also gets the places that the tutorial wants; the list is empty when none of its
    // steps is running.
    grid->ToggleSelectionState(true, row, placesOfTutorial());
}

std::vector<int> ConstructionLimits::placesOfTutorial() const {
    std::vector<int> places;
    for (const auto id :
         {GeneralDataEntriesId::FTUEFirstConstructionSlotIdx, GeneralDataEntriesId::FTUESecondConstructionSlotIdx,
          GeneralDataEntriesId::FTUEThirdConstructionSlotIdx}) {
        // The row's text names the mission of the step, its number the room where that step
        // builds.
        const GeneralDataData& step = DataManager::Instance()->generalValue(id);
        // The mission may be run by either manager, so one of them knowing it is enough.
        if (MissionManager::Instance()->isMissionActive(step.Stringvalue) ||
            PassiveMissionManager::Instance()->isMissionInList(step.Stringvalue))
            places.push_back(DepartmentGridLogic::GetGridFromRoomNumber(step.Intvalue));
    }
    return places;
}

void ConstructionLimits::DeactivateSelectionState() {
    // Clears the flag and reads its old value in one go, so the grid is told once, and calls
    // outside a choice do nothing.
    if (!std::exchange(_selectionStateActivated, false)) return;
    _controller->GridLogic()->ToggleSelectionState(false, nullptr, {});
}

void ConstructionLimits::CancelConstructionState(bool showFastBuildingPopUp) {
    const auto lastPlace = _controller->GridLogic()->LastPlacementSelectedForConstruction;
    // There is no last place while the player hasn't picked one.
    if (lastPlace) lastPlace->ToggleConstructionSelectConfirmation(false);
    DeactivateSelectionState();
    ResetLastSelectedForConstructionRoom();
    // Callers that only want to tidy up pass false; otherwise a pop-up follows, which offers
    // builders if they would help.
    if (showFastBuildingPopUp)
        ShowBuilderConsumableConditionalPopup(_playerConstructionLimit, _buildAlertWarningText, _buildAlertTitle,
                                              _buildAlertDescription);
}

void ConstructionLimits::stopChoosing() {
    // CancelConstructionState() does its work even when no choice is going on, so the check is
    // made here.
    if (_selectionStateActivated) CancelConstructionState(false);
}

void ConstructionLimits::InstantConstruction(int gridIdx, DepartmentType roomType) {
    // The grid is passed only the place; the type of room is stored beforehand, without entering
    // the selection state.
    _selectionTargetRoom = roomType;
    _controller->GridLogic()->InstantContructionForRoom(gridIdx);
}

// What the player reads

void ConstructionLimits::explainBusyBuilders() {
    // Work on a new department decides title and text; otherwise upgrades are given as the reason.
    const bool isBuilding = HasDepartmentInConstruction();
    std::string description =
        isBuilding ? "Store/PopUp_Room_Build_Alert_Desc_Custom" : "DepartmentInfo/Upgrade_In_Progress_Custom";
    // Replaces the text, but not the title, when an upgrade is running and extra builders wouldn't
    // make room. The pop-up below makes the same test with the same limit, so the text fits the
    // buttons it shows.
    if (IsAnyRoomUpgrading() && !wouldBuildersHelp(GetCurrentTotalConstructAndUpgradeAmount(), _playerUpgradeLimit))
        description = "DepartmentInfo/Upgrade_In_Progress";
    ShowBuilderConsumableConditionalPopup(
        _playerUpgradeLimit, "General/Message_Warning",
        isBuilding ? "Store/PopUp_Room_Build_Alert_Title_Custom" : "DepartmentInfo/Cannot_Build", description);
}

void ConstructionLimits::explainWhyNoUpgrade() {
    // The same test with the same limit picks the buttons in the pop-up, so text and offer agree.
    const bool wouldHelp = wouldBuildersHelp(GetCurrentTotalConstructAndUpgradeAmount(), _playerUpgradeLimit);
    ShowBuilderConsumableConditionalPopup(
        _playerUpgradeLimit, "General/Message_Warning", "DepartmentInfo/Cannot_Upgrade_Title",
        wouldHelp ? "DepartmentInfo/Cannot_Upgrade_Desc_Custom" : "DepartmentInfo/Cannot_Upgrade_Desc_Builder");
}

bool ConstructionLimits::explainOrderedUpgrade(int roomNumber) {
    const bool isOrdered = BuildingOrder::isUnderWayFor(roomNumber);
    if (isOrdered) explain("DepartmentInfo/Builders_Ordered", "DepartmentInfo/Builders_Ordered_Upgrade_Desc");
    // Tells the caller whether the message was shown, which happens only if an upgrade of this
    // room is on order.
    return isOrdered;
}

void ConstructionLimits::explain(const std::string& titleKey, const std::string& descriptionKey) {
    // A plain message with a single button that closes it; no builders are offered here.
    const auto message = std::make_shared<SmallPopUpModel>();
    message->titleTextKey = _buildAlertWarningText;
    message->secondaryTitleKey = titleKey;
    message->descriptionTextKey = descriptionKey;
    message->buttonAcceptTextKey = _buildAlertAcceptText;
    message->onAcceptAction = closePopUp;
    PopUpManager::Instance()->ShowPopUp(message);
}

void ConstructionLimits::ShowBuilderConsumableConditionalPopup(int buildLimit, const std::string& titleTextKey,
                                                               const std::string& secondaryTitleTextKey,
                                                               const std::string& descTextKey) {
    const auto message = std::make_shared<SmallPopUpModel>();
    message->titleTextKey = titleTextKey;
    message->secondaryTitleKey = secondaryTitleTextKey;
    // The number for the title is the full limit at this moment: a limit of 2 with one extra
    // builder active gives 3.
    message->secondaryTitleParams = {std::to_string(activeBuilders() + buildLimit)};
    message->descriptionTextKey = descTextKey;
    // Two buttons, of which one leads to the store, appear only if buying would let one more job
    // start. Otherwise a single button closes the message.
    if (wouldBuildersHelp(GetCurrentTotalConstructAndUpgradeAmount(), buildLimit)) {
        message->is2ButtonsDisplay = true;
        message->buttonAcceptTextKey = "General/Builder_Consumable_Button";
        // Accepting goes to the store and, unlike declining, doesn't run closePopUp().
        message->onAcceptAction = [self = Ref(this)] { self->InvitePlayerToBuyBuilderConsumable(); };
        message->buttonDeniedTextKey = _buildAlertDeclineText;
        message->onDeclineAction = closePopUp;
    } else {
        message->buttonAcceptTextKey = _buildAlertAcceptText;
        message->onAcceptAction = closePopUp;
    }
    PopUpManager::Instance()->ShowPopUp(message);
}

void ConstructionLimits::InvitePlayerToBuyBuilderConsumable() {
    const auto store = std::make_shared<StoreSceneModel>();
    // The model is filled in completely before it is handed over, since the scene is added
    // asynchronously.
    store->hospitalController = _controller;
    store->SeekMoreOf(ConsumableType::BuilderConsumable);
    SceneTransitionManager::Instance()->AddSceneAsync(store, Closes::Last);
}

}  // namespace game
