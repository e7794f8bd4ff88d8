/*
 * Opens the screen of one staff member from the id in its model, keeps the energy shown there
 * current, and passes the effects of training and recovery on to the hospital. InitSequence fills
 * the canvas from the player's profile, and OnPostLoading closes the screen again if that gave
 * nothing to show. From then on frameStep looks at the energy at intervals. The static functions
 * use no member of the screen: they find the room or the energy regenerator by themselves and do
 * nothing if there is none.
 */
#include "game/staff/staff_more_info_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/services/used_staff_manager.h"
#include "game/staff/staff_energy_regenerator_manager.h"
#include "game/staff/training_canvas_logic.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<StaffMoreInfoSceneController> registered;

}  // namespace

void StaffMoreInfoSceneController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(fields, MEMBERS(_canvasLogic, _title, _gameObjectsToDeactivateByMainThread));
}

// Runs once; later calls end at `_isInitialized`. A model of another type, or an id that the
// profile doesn't know, leaves the canvas without a person, which OnPostLoading notices.
Routine StaffMoreInfoSceneController::InitSequence(SceneModelPtr model) {
    if (_isInitialized) co_return;
    if (const auto below = hospital()) below->PlayerHudLogic()->toggleTrainingCardsInfo(true);
    const auto person = std::dynamic_pointer_cast<StaffMoreInfoSceneModel>(model);
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    const auto row = person ? profile.GetStaffDataById(person->staffId) : nullptr;
    if (row) {
        _title->setKey(row->Namelocalizedkey);
        _canvasLogic->Init(this, row, profile.GetStaffProfileDataByID(person->staffId));
    }
    // The model can be moved away here because `person` shares its ownership.
    co_await PanelController::InitSequence(std::move(model));
}

Routine StaffMoreInfoSceneController::OnPostLoading() {
    co_await PanelController::OnPostLoading();
    if (_canvasLogic->isReady()) co_return;
    GameLog::LogError("The screen of a staff member was opened for nobody whom the player has");
    // The base version is called directly, so neither the button's sound nor a click is reported
    // for a tap that never happened.
    PanelController::OnBackTransition();
}

void StaffMoreInfoSceneController::OnBackTransition() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    PanelController::OnBackTransition();
    AnalyticsManager::UIElementClicked("TRAI_001");
}

void StaffMoreInfoSceneController::OnFocus() {
    if (const auto below = hospital()) below->PlayerHudLogic()->toggleTrainingCardsInfo(true);
    // Training points or energy may have changed while another screen, such as the store, lay on
    // top.
    _canvasLogic->refresh();
    PanelController::OnFocus();
}

void StaffMoreInfoSceneController::OverrideButtonsConfigurationForFTUE() const {
    for (const auto& waiting : _gameObjectsToDeactivateByMainThread) waiting.TryToDeactivate();
}

// Energy

void StaffMoreInfoSceneController::frameStep() {
    PanelController::frameStep();
    // Until the initialisation is through, the canvas may have no person whose energy could be
    // compared.
    if (_isInitialized && _nextLookAtEnergy.isDue()) checkForEnergyInfoUpdate();
}

void StaffMoreInfoSceneController::checkForEnergyInfoUpdate() {
    // The regenerator goes first, so that the canvas compares with energy that is already up to
    // date.
    if (const auto below = hospital()) below->StaffEnergyRegenerator()->doUpdateStaffEnergy();
    _canvasLogic->checkForEnergyInfoUpdate();
}

// Other screens

void StaffMoreInfoSceneController::loadStoreScene(const std::shared_ptr<StoreSceneModel>& store) {
    // Both fields must be set before the model is handed over; the caller's own object is changed,
    // not a copy.
    store->hospitalController = hospital();
    store->disableOtherTabsButConsumables = true;
    SceneTransitionManager::Instance()->AddSceneAsync(store);
}

void StaffMoreInfoSceneController::refreshTrainingPointsAfterTrainingStatChange(TrainingItemTypes trainingType,
                                                                                int spentPoints) {
    // The counter takes a change, not a total: 5 points spent arrive as -5.
    if (const auto below = hospital()) below->PlayerHudLogic()->updateTrainingPointsInfo(trainingType, -spentPoints);
}

// The hospital

void StaffMoreInfoSceneController::checkDepartmentStateAfterTrainingStatChange(int staffId) {
    const auto place = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staffId);
    // Efficiency is left alone for somebody without a room, for somebody busy, and during an
    // event.
    if (!place || UsedStaffManager::Instance().IsBusy(staffId) || MissionEventManager::Instance()->IsInEventWorld())
        return;
    const auto department = DepartmentGridLogic::departmentInRoom(place->RoomNumber);
    if (!department) return;
    department->UpdateStaffEfficiency();
    department->refreshCurrentStaffStatsBonusFactor();
    department->onStaffTrain();
}

void StaffMoreInfoSceneController::checkStaffStateAfterTrainingStatChange(const RecordPtr<ProfileStaffData>& staffData,
                                                                          TrainingItemTypes trainingStat) {
    // Of the stats, Dedication is the one that raises the most energy somebody can have; the
    // regenerator hears of it only for those who are free.
    if (trainingStat != TrainingItemTypes::Dedication || !UsedStaffManager::Instance().isFree(staffData->StaffID))
        return;
    if (const auto regenerator = World::get().find<StaffEnergyRegeneratorManager>())
        regenerator->onStaffMaxEnergyIncreased(staffData);
}

void StaffMoreInfoSceneController::checkStaffStateAfterEnergyRecovery(const RecordPtr<ProfileStaffData>& staffData) {
    if (!UsedStaffManager::Instance().isFree(staffData->StaffID)) return;
    if (const auto regenerator = World::get().find<StaffEnergyRegeneratorManager>())
        regenerator->onStaffEnergyIncreased(staffData);
}

}  // namespace game
