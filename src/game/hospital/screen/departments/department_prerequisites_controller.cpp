/*
 * Builds the panel of things still needed for the next department, and a variant of it for
 * hospital floors that can also start the building. InitSequence keeps the typed model, shows
 * title and price, then adds a row for each staff or department need below the fixed reputation
 * row. The floor variant extends the general step with its buttons and building time. Its accept,
 * back and shop handlers work on the hospital's selection state and on the floor room, both
 * reached through the model.
 */
#include "game/hospital/screen/departments/department_prerequisites_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/conventions/durations.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/screen/departments/department_payments.h"
#include "game/hospital/screen/departments/department_prerequisite_data_logic.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department_needs.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/rooms/expansion_floor_room.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/models/store_scene_model.h"

namespace game {
namespace {

const Registered<DepartmentPrerequisitesController> registered;
const Registered<HospitalFloorPrerequisitesController> registeredFloor;

/// Of the best rank that a player of this level has.
NamedAsset rankPicture(int level) {
    NamedAsset picture;
    for (const auto& [id, rank] : DataManager::Instance()->PlayerRankDataMap) {
        // Relies on the map giving the ranks by rising level. With requirements of 1, 5 and 10,
        // level 7 stops at the third and keeps the picture of the second. A level below the first
        // requirement gives an empty name, and the row keeps its picture from the scene.
        if (rank->Ranklevelrequirement > level) break;
        picture.name = rank->Rankassetpath;
    }
    return picture;
}

}  // namespace

void DepartmentPrerequisitesController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(fields,
                    MEMBERS(_departmentTitleText, _departmentInstanceText, _departmentCost, _prerequisitesAnchor,
                            _prerequisiteReputation, _prerequisiteTemplate, _backButtonObj, _iconPerStaffCategory));
}

Routine DepartmentPrerequisitesController::InitSequence(SceneModelPtr model) {
    _sceneModel = model;
    _prerequisitesModel = std::dynamic_pointer_cast<DepartmentPrerequisitesSceneModel>(model);
    // Without a typed model and its row of data nothing is filled in, yet the panel still counts
    // as initialized.
    if (_prerequisitesModel && _prerequisitesModel->CurrentDepartmentConfigData) {
        InitializeGeneralData();
        InitializePrerequisitesData();
    }
    _isInitialized = true;
    co_return;
}

// The sound goes only with a visible back button. When the button is hidden, the question about
// leaving the game replaces the way back, unless no hospital lies below or a pop-up is open; the
// base then handles the call.
void DepartmentPrerequisitesController::OnBackTransition() {
    if (_backButtonObj->isActive()) {
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_A);
    } else if (const auto below = hospital(); below && !PopUpManager::Instance()->IsAnyActivePopUp()) {
        // There is no way back from here, only out of the game.
        return below->DisplayExitGamePopUp();
    }
    PanelController::OnBackTransition();
}

GameBundle::Price DepartmentPrerequisitesController::price() const {
    // DepartmentInstanceToCheck counts from 1, while the lookup takes one less: the price of the
    // third department is asked for with 2.
    return DepartmentGridLogic::priceOf(_prerequisitesModel->CurrentDepartmentConfigData->DEPARTMENTTYPE,
                                        _prerequisitesModel->DepartmentInstanceToCheck - 1);
}

void DepartmentPrerequisitesController::InitializeGeneralData() {
    const auto& row = *_prerequisitesModel->CurrentDepartmentConfigData;
    _departmentTitleText->setText(localised(row.Namelocalizedkey));
    // Reputationlimits has an entry for each instance, so its size serves as the total: the second
    // of five reads 2/5.
    _departmentInstanceText->setText(
        fmt::format("{}/{}", _prerequisitesModel->DepartmentInstanceToCheck, row.Reputationlimits.size()));
    _departmentCost.show(price());
}

// What is needed

void DepartmentPrerequisitesController::InitializePrerequisitesData() {
    const auto& rules = *_prerequisitesModel->PrerequisiteValidator;
    const auto row = DataManager::Instance()->DepartmentPrerequisitesDataMap.get(rules.PrerequisiteID());
    // Without a row for this rule no needs are listed, and the reputation row isn't filled in
    // either.
    if (!row) return;
    // The level that the player must reach for this instance. Unlike in price(), the instance goes
    // in counted from 1.
    const int level = atLevel(_prerequisitesModel->CurrentDepartmentConfigData->Reputationlimits,
                              _prerequisitesModel->DepartmentInstanceToCheck);
    _prerequisiteReputation->Initialize(ProfileManager::Instance()->LocalProfileData->PlayerRankAndLevel->Level, level,
                                        localised("General/Reputation_Label"), rankPicture(level));
    if (rules.IsStaffRequired()) addStaff(*row);
    if (rules.IsDeptAmountRequired() || rules.IsDeptLevelRequired()) addDepartments(*row);
}

void DepartmentPrerequisitesController::addStaff(const DepartmentPrerequisitesEntriesData& row) {
    // One row for each staff need. Entries without a category are skipped, as there is neither a
    // name nor an icon to show for them.
    for (const auto& [category, has, needs] : staffNeeds(row)) {
        if (!category) continue;
        // The icons are picked by the category's enum value, so the list in the scene has to
        // follow the order of StaffCategory; an index past its end throws.
        InstantiatePrerequisite().Initialize(has, needs,
                                             localised(ProfileStaffData::GetLocalizationKeyForStaffCategory(*category)),
                                             {_iconPerStaffCategory.at(static_cast<std::size_t>(*category))});
    }
}

void DepartmentPrerequisitesController::addDepartments(const DepartmentPrerequisitesEntriesData& row) {
    for (const DepartmentTypeNeed& need : departmentNeeds(row)) {
        // A need without a kind, or with a kind that has no row in the data, is left out of the
        // list.
        const auto department = need.kind ? DataManager::Instance()->RoomsTypeDataMap.get(*need.kind) : nullptr;
        if (!department) continue;
        std::string name = localised(department->Namelocalizedkey);
        // A need can ask for a number of departments or for a level. For a level the plain name is
        // put into a localised phrase, so that the two kinds of rows can be told apart.
        if (need.isLevel) name = formatText(localised("Store/PopUp_Prerequisites_Label_Level"), {name});
        InstantiatePrerequisite().Initialize(need.has, need.needs, name,
                                             {department->Signiconname, department->Signiconbundle});
    }
}

DepartmentPrerequisiteDataLogic& DepartmentPrerequisitesController::InstantiatePrerequisite() {
    // Each call adds a new row under the anchor. The template must carry a
    // DepartmentPrerequisiteDataLogic.
    return World::get()
        .instantiate(_prerequisiteTemplate, _prerequisitesAnchor.get())
        .require<DepartmentPrerequisiteDataLogic>();
}

// Floors

void HospitalFloorPrerequisitesController::describe(Fields& fields) {
    DepartmentPrerequisitesController::describe(fields);
    describeMembers(fields, MEMBERS(_acceptButton, _getMoreButton, _buildingTimeText));
    fields.method("OnAccept", this, &HospitalFloorPrerequisitesController::OnAccept);
    fields.method("OnBackButtonPressed", this, &HospitalFloorPrerequisitesController::OnBackButtonPressed);
    fields.method("OnGoToShop", this, &HospitalFloorPrerequisitesController::OnGoToShop);
}

std::shared_ptr<HospitalFloorPrerequisitesSceneModel> HospitalFloorPrerequisitesController::floorModel() const {
    // Null when the panel was opened with a plain department model, so callers check the result
    // before they use it.
    return std::dynamic_pointer_cast<HospitalFloorPrerequisitesSceneModel>(_prerequisitesModel);
}

void HospitalFloorPrerequisitesController::InitializeGeneralData() {
    DepartmentPrerequisitesController::InitializeGeneralData();
    // Three outcomes: with needs still open the accept button shows but can't be pressed; with all
    // needs met but too little money the get-more button takes its place; with both in order it
    // can be pressed. Money is looked at only once the needs are met.
    const bool isReady = _prerequisitesModel->PrerequisiteValidator->AreAllPrerequisitesDone();
    const bool lacksMoney = isReady && !DepartmentPayments::canPay(price());
    _acceptButton->setInteractable(isReady);
    _acceptButton->object().setActive(!lacksMoney);
    _getMoreButton->setActive(lacksMoney);
    if (const auto model = floorModel(); model && model->RoomBehavior)
        Constants::formatTimeAndSetText(_buildingTimeText, model->RoomBehavior->buildingTime(), false);
}

void HospitalFloorPrerequisitesController::OnAccept() {
    const auto model = floorModel();
    if (!model || !model->Controller || !model->RoomBehavior) return;
    const auto limits = model->Controller->Limits();
    // The request can be turned down, so the state is read back right after it. Building starts
    // only if the selection is now on for a floor.
    limits->SetSelectionState(DepartmentType::EXPANSION_FLOOR);
    // All builders are busy, and a message says so.
    if (!limits->IsInSelectionState() || limits->SelectionTargetRoom() != DepartmentType::EXPANSION_FLOOR) return;
    model->RoomBehavior->OnAcceptBuildingExpansionFloor();
    // Leaves through the override below, which also clears the selection state set above.
    OnBackTransition();
}

void HospitalFloorPrerequisitesController::OnBackTransition() {
    // Accepting and pressing back both pass through here, so the selection ends on either path. It
    // is cleared before the base runs, since the base may return early with the question about
    // leaving the game.
    if (const auto model = floorModel(); model && model->Controller)
        model->Controller->Limits()->DeactivateSelectionState();
    DepartmentPrerequisitesController::OnBackTransition();
}

void HospitalFloorPrerequisitesController::OnBackButtonPressed() {
    AnalyticsManager::UIElementClicked("STDP_011");
    OnBackTransition();
}

void HospitalFloorPrerequisitesController::OnGoToShop() {
    const auto store = std::make_shared<StoreSceneModel>();
    store->SeekMoneyFor(price());
    store->disableOtherTabs = true;
    if (const auto model = floorModel()) {
        store->hospitalController = model->Controller;
        // Coming back from the store opens the floor's panel anew. The action holds the room and
        // not this panel, and does nothing if the room is gone.
        store->OnBackTransitionAction = [floor = model->RoomBehavior] {
            if (floor) floor->ShowFloorPrerequisitesScene();
        };
    }
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    SceneTransitionManager::Instance()->AddSceneAsync(store, Closes::Last);
    AnalyticsManager::UIElementClicked("UPPU_003");
}

}  // namespace game
