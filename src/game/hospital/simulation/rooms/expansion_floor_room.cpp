/*
 * Lets the player look at and accept a new floor. ShowFloorPrerequisitesScene fills the validator
 * and opens a panel around it; OnAcceptBuildingExpansionFloor then marks the chosen place on the
 * grid as confirmed. The two calls share no state here: the second relies on the scene's limits to
 * know whether a floor is being placed.
 */
#include "game/hospital/simulation/rooms/expansion_floor_room.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/input/input_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/hospital/screen/departments/prerequisites_scene_models.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<ExpansionFloorRoom> registered;

}  // namespace

void ExpansionFloorRoom::describe(Fields& fields) { fields("_prerequisitesValidator", _prerequisitesValidator); }

void ExpansionFloorRoom::ShowFloorPrerequisitesScene() {
    if (!InputManager::Instance()->NativeInputIsActive()) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    // As after a tap on any other place, the menu of the last room is closed.
    _roomLogic->Container()->GridLogic()->DeselectLastRoom();
    // The same count goes to the validator and to the model, so the panel and its check speak of
    // the same floor.
    const int owned =
        ProfileManager::Instance()->LocalProfileData->GetOwnedRoomAmount(_roomData->DEPARTMENTTYPE, onlyWing);
    _prerequisitesValidator->InitPrerequisitesData(*_roomData, owned);
    const auto model = std::make_shared<HospitalFloorPrerequisitesSceneModel>(this, _roomLogic->getSceneController());
    model->CurrentDepartmentConfigData = _roomData;
    model->DepartmentInstanceToCheck = owned;
    model->PrerequisiteValidator = _prerequisitesValidator;
    SceneTransitionManager::Instance()->AddSceneAsync(model);
    AnalyticsManager::UIElementClicked("STDP_009");
}

void ExpansionFloorRoom::OnAcceptBuildingExpansionFloor() {
    const auto limits = _roomLogic->getSceneController()->Limits();
    // An accept counts only while a place is being chosen, and only for a floor. Otherwise it is
    // dropped silently, without a click being reported.
    if (!limits->IsInSelectionState() || limits->SelectionTargetRoom() != DepartmentType::EXPANSION_FLOOR) return;
    const auto place = _roomLogic->Container();
    place->GridLogic()->SetRoomAsConfirmedForBuilding(place->GridIndex());
    AnalyticsManager::UIElementClicked("STDP_010");
}

// Reads the department's profile record without a null check, so call it only for a room that has
// one.
TimeSpan ExpansionFloorRoom::buildingTime() const {
    return TimeSpan::fromSeconds(
        DepartmentObjectLogic::getConstructionDelay(*_roomData, *_roomLogic->ProfileDepartmentData()));
}

}  // namespace game
