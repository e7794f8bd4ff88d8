/*
 * Fills a panel that explains one kind of room, named by the scene model. created() checks both
 * references, and InitSequence() touches the description only if neither was missing.
 */
#include "game/store/store_room_information_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/hospital/screen/departments/department_extended_description_handler.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<StoreRoomInformationController> registered;

}  // namespace

void StoreRoomInformationController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(fields, MEMBERS(_descriptionHandler, _backButtonObj));
}

void StoreRoomInformationController::created() {
    PanelController::created();
    if (!_descriptionHandler) GameLog::LogError("Missing Description Handler DepartmentExtendedDescriptionHandler");
    if (!_backButtonObj) GameLog::LogError("Missing Back Button Obj SceneObject");
    _missingRef = !_descriptionHandler || !_backButtonObj;
}

Routine StoreRoomInformationController::InitSequence(SceneModelPtr model) {
    // A second call ends before the new model is stored, so the panel keeps the room that it
    // showed first.
    if (_isInitialized) co_return;
    _sceneModel = model;
    const auto room = std::dynamic_pointer_cast<StoreRoomInformationSceneModel>(model);
    // A model of another type falls back to the default of a fresh one, RECEPTION.
    if (!_missingRef)
        _descriptionHandler->Init(room ? room->departmentType : StoreRoomInformationSceneModel().departmentType);
    _isInitialized = true;
}

void StoreRoomInformationController::OnBackTransition() {
    // Only a button that exists and is hidden blocks the way back; a missing one doesn't.
    if (_backButtonObj && !_backButtonObj->isSelfActive()) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_A);
    PanelController::OnBackTransition();
}

}  // namespace game
